/*
 * Walks the player through arranging a formation, emptying the vault and visiting the shop. Each
 * script is an iterator that hands back one wait at a time, so a step begins only after the one
 * before has been waited for. RegisterTutorials pairs the scripts with the conditions that start
 * them: the formation needs the battle setup open, the vault a quiet game, and the shop the result
 * of a lost battle on screen. The vault and the shop also give gems, and both mark their tutorial
 * completed just before the gift.
 */
namespace Vellumbra.Tutorial;

/// <summary>What helps in battle, and what is earned between battles: formation and spells, the vault, and the shop.</summary>
public partial class TutorialManager
{
    /// <summary>
    /// Also the limit for the vault's upgrade step: at a cost of 100 the player is asked to
    /// upgrade, at 101 he is not.
    /// </summary>
    private const int GiftedGems = 100;
    /// <summary>
    /// Must stay the item that the shop's speech recommends by name.
    /// </summary>
    private const int SackOfPotions = 600001;

    /// <summary>
    /// Its condition asks for exactly two heroes, not at least two, so the words about two heroes
    /// hold when it starts.
    /// </summary>
    private IEnumerator<Wait> ArrangeFormation()
    {
        yield return Say("Hi Commander! Now that you have two heroes, it is important to know how to use them effectively.");
        yield return Say("Hero formations are made up of a 3x3 grid. You can use this screen to move heroes into positions that best suit their job and loadout. Touch a hero for details or touch and drag to move them.", "BattleSetupSpellsButton");
        yield return Say("Your front line should generally be made up of melee heroes that can absorb a lot of damage and protect those behind them.", "BattleSetupSpellsButton");
        yield return Say("Anything goes in the back two lines. It is up to you to strike the correct balance between Damage, Healing and Protection.", "BattleSetupSpellsButton");
        yield return Say("Next, let's have a look at spells.", "BattleSetupSpellsButton");
        yield return Tap("BattleSetupSpellsButton");
        yield return Say("Spells are powerful, cast manually and can crucially turn the tide of battle.");
        yield return Say("The spells available to you are based on the jobs of your active heroes.");
        yield return Say("You start with a single spell slot, but will quickly unlock more as you progress through the game.");
        yield return Say("As you currently have two heroes, you can use the left and right arrows on the bottom panel, to change the spell currently in your available spell slot.", "BattleSetupNextSpellButton");
        yield return Tap("BattleSetupNextSpellButton");
        yield return Say("That is it! The active spells will show up on the right hand side of the screen during battles. Simply touch them to activate, when in range.");
    }

    private IEnumerator<Wait> EmptyVault()
    {
        yield return Say(Speaker.ShowSweatDrop, "It looks like your offline loot vault is full :(");
        yield return Tap("MapMenuVaultButton");
        yield return Say("You may have noticed that when completing stages, you gain a boost to your offline income.");
        yield return Say(Speaker.ShowGreedy, "This vault is where all that Gold and Experience end up.");
        yield return Say(Speaker.ShowGreedy, "The vault can be upgraded to increase its capacity. Let me gift you some gems to upgrade now.", "VaultUpgradeButton");
        // Marked before the gems are given, so a script that breaks off during the gift or later
        // leaves the tutorial already marked.
        MarkTutorialCompleted(Vault);
        yield return GiveGems(GiftedGems);
        // Compares the cost with the gift alone, not with all the gems the player owns. Where the
        // cost is higher, the script goes straight on to collecting.
        if (GameStats.GetVaultUpgradeCost() <= GiftedGems)
        {
            yield return Tap("VaultUpgradeButton");
        }

        yield return Say(Speaker.ShowGreedy, "Simple. Now, all that's left is to collect the contents of the vault.", "VaultCollectButton");
        yield return Tap("VaultCollectButton");
        yield return Say(Speaker.ShowGreedy, "The vault fills up constantly, so be sure to not leave it full for too long, as you'll be missing out on vital Gold and Experience!");
    }

    /// <summary>
    /// Starts over the open defeat popup, so unlike the vault's script it cannot ask for IsAtPeace
    /// first; it leads the player out of the popup and waits for peace afterwards.
    /// </summary>
    private IEnumerator<Wait> VisitShop()
    {
        // In a ranked league the next fight would begin behind these words.
        StageCompletePopup.Instance.StopCountdown();
        yield return Say(Speaker.ShowInjured, "Ouch that smarts. There certainly are some strong enemies out there!\n\nNow is probably a good time to show you where we can pick up some items.");
        yield return Tap("StageCompleteReturnButton");
        // Both checks are needed: IsAnyPopupOpen passes over the stage result and the battle
        // setup, which IsAtPeace covers, along with an honour level-up still to come.
        yield return WaitUntil(() => IsAtPeace() && !IsAnyPopupOpen());
        if (!IsShown("ShopButton"))
        {
            // The shop's button is not in sight here, and the next step has to point at it.
            UIUpdater.Instance.CloseTabs();
        }

        yield return Tap("ShopButton");
        // Done before the speeches, so that the sack is already in front when it is recommended.
        ShopManager.Instance.PutInFront(SackOfPotions);
        yield return Say("Welcome to Ye Olde Shoppe, or something like that.");
        yield return Say("There are a few useful things we can do here.");
        yield return Say("The Shoppe allows you to buy equipment chests and various parts for upgrading items and heroes.");
        yield return Say("I'll give you some Gems to get you started. Look through the Items tab and see if you can find something useful! I recommend a Sack of Potions.");
        yield return Say("Once purchased and opened in your Bag, potions can give your heroes a temporary boost to their stats.");
        MarkTutorialCompleted(Shop);
        yield return GiveGems(GiftedGems);
        yield return Say(Speaker.ShowInLove, "Another useful thing to know in the shoppe, is the Daily rewards. This allows you to view a short Ad to receive a small token of appreciation.\n\nEvery ad view and purchase helps ensure the future of the game!");
        yield return Say("Good luck and happy shopping!");
    }
}
