/*
 * Holds the step routines for crafting in the workshop and for a first tournament battle, with the
 * searches for the list entries they point at. Both are run by Lead, which resumes them after each
 * yielded Wait. UseWorkshop goes from tap to tap and gives its gifts on the way, while
 * JoinTournament uses WaitUntil to leave the player alone until the next screen is ready.
 */
namespace Vellumbra.Tutorial;

/// <summary>What opens late: the workshop, and the league of the day.</summary>
public partial class TutorialManager
{
    private IEnumerator<Wait> UseWorkshop()
    {
        yield return Say("Well done unlocking the workshop! We can now make use of those Basic Item Parts and Blueprints that have been dropping!");
        yield return Say("Touch the first workshop in the list.");
        yield return HighlightFirstWorkshop();
        // Five speeches, each with its own Ok, and in each the speaker stands clear of the trade
        // button that is to be pressed afterwards.
        foreach (var words in (string[])
        [
            "There are three categories of items to craft.",
            "Blueprints. These allow you to craft a single piece of equipment that has a level above that of your current heroes.",
            "Upgrades. This allows you to upgrade items you currently own. The maximum level and cost of upgrade, is based on the rarity of the item.",
            "Trade. Trades allow you to craft items that are used in upgrades and blueprints, as well as consumables. Such as game speed up items.",
            "Let's try this out by crafting some Breakthrough Scrolls.",
        ])
        {
            yield return Say(words, "WorkshopPopupTradeButton");
        }

        yield return Tap("WorkshopPopupTradeButton");
        yield return Say("I'll give you the required items this first time.");
        // Stands before the first gift, so gold, parts and gems can't be had a second time by
        // starting over.
        MarkTutorialCompleted(Workshops);

        // Both at once: whoever closes the game while he reads of the first has the second, too.
        GiveGold(2.5e7);
        // GiveGold has paid at its call, though its Wait is dropped. Only this announcement holds
        // the routine up.
        yield return GiveItem(ItemHelper.ITEM_PARTS_ITEM_ID, 1, 500);
        yield return HighlightBlueprintFromGrid(BlueprintSelectPopupScript.Instance.BlueprintSelectGrid, ItemHelper.SCROLL_ITEM_ID);
        yield return Tap("BlueprintSelectQueueButton");
        yield return Say("Great! You can see that the item is now being crafted.");
        yield return Say(Speaker.ShowWanting, "I'm a bit impatient though, so let's speed things up a little!");
        yield return GiveGems(40);
        yield return Tap("WorkshopPopupCompleteNowButton");
        yield return Tap("ConfirmationDialogYesButton");
        yield return Say("That's it! Keep crafting and upgrading equipment to make your team stronger!");
    }

    /// <summary>
    /// Gives nothing away and so sets no mark of its own: Lead does it after the last step. If it
    /// ends early, it can begin again after a restart.
    /// </summary>
    private IEnumerator<Wait> JoinTournament()
    {
        yield return Say(Speaker.ShowEnraged, "Looks like you are ready to take on some real enemies!");

        // The page opens where the player has left it.
        PvPMenuPanelScript.Instance.Show(PvPMenuPanelScript.Instance.ButtonPanel);
        yield return Tap("PvpButton");
        yield return Tap("PvpDailyButton");
        yield return Say(Speaker.ShowEnraged, "When you open up the PvP menu, you are automatically enrolled into the current tournament.");
        yield return Say(Speaker.ShowEnraged, "Tournaments run for 24 hours each and offer different types of rewards.");
        yield return Say(Speaker.ShowEnraged, "You must complete at least one battle to be eligible for rewards.");
        yield return Say(Speaker.ShowEnraged, "Let's find an opponent now.");
        // Lead asks this about every half second and goes on as soon as it holds. An open popup or
        // a league that is still null keeps the tutorial waiting instead of letting the tap fail.
        yield return WaitUntil(() => IsAtPeace() && !IsAnyPopupOpen() && IsShown("PvpFindOpponentButton") && PvPSummaryPanelScript.Instance.League != null);
        yield return Tap("PvpFindOpponentButton");
        // The grid must have at least one line, because the step that points at the last opponent
        // would find null in an empty one and give up.
        yield return WaitUntil(() => IsAtPeace() && !IsAnyPopupOpen() && OpponentSelectionPanelScript.Instance is { IsOpen: true, OpponentGrid.Count: > 0 });
        yield return Say(Speaker.ShowEnraged, "It is normally up to you to choose who to fight, but since this is your first battle, I think we should choose the easiest opponent.");
        yield return HighlightEasiestOpponent();
        yield return Say(Speaker.ShowEnraged, "It is important to note that weaker opponents also mean less points and rewards.");
        // Until the button is on view a tap on it would end the tutorial, so the player gets the
        // time he needs to reach the battle setup.
        yield return WaitUntil(() => !IsAnyPopupOpen() && IsShown("BattleSetupToBattleButton"));
        yield return Tap("BattleSetupToBattleButton");
        yield return Say(Speaker.ShowEnraged, "Fighting more battles allows us to climb the leaderboard, giving us access to more powerful weapons and armor!");
    }

    /// <summary>
    /// With no workshop in the grid this yields null, and the tutorial is given up.
    /// </summary>
    private Wait HighlightFirstWorkshop() => Tap(() => WorkshopPanelScript.Instance.WorkshopsPanelGrid.Object.GetBelow<WorkshopDisplayScript>()?.Get<Control>(), "The first workshop");

    /// <summary>
    /// Goes by the first product alone, so a blueprint that yields the item only as its second
    /// product isn't found, and each blueprint tested must have at least one.
    /// </summary>
    private Wait HighlightBlueprintFromGrid(Grid grid, int itemId) => Tap(
        () => grid.Show<ClientBlueprintStack>(stack => CraftingHelper.GetBlueprint(stack).ProducedItems[0].Item.ItemId == itemId)?.Get<Control>(), "The blueprint");

    /// <summary>The strongest stand first.</summary>
    private Wait HighlightEasiestOpponent() => Tap(() => OpponentSelectionPanelScript.Instance.OpponentGrid.Object.GetAllBelow<PlayerLineSummaryScript>().LastOrDefault()?.ActionButton, "The last opponent");
}
