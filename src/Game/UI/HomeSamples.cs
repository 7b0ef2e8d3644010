/*
 * Sets up named views of the interface with made-up data. Each class hands its base a name and an
 * action that receives the engine. The action either brings the game into a certain state through
 * its shared instances, or opens a sample page and fills the controls on it. Two of them leave a
 * last step, a click or a move of the pointer, to engine.Post.
 */
namespace Vellumbra.UI;

/// <summary>The home screen before the endless battle, with all buttons out.</summary>
internal sealed class HomeSample() : Sample("home", engine =>
{
    /// <summary>
    /// Comes first, because the lines after it change the screen that this other sample has set up.
    /// </summary>
    new Tools.LateStruggleSample().Show(engine);
    UIUpdater.Instance.ShopButtonIndicator.Active = true;
    LootManager.Instance.SetActiveLimitedTimePurchase(ShopManager.TIMED_PACK_1_ID, ServerManager.Instance.GetServerNow().AddHours(48));
    UIUpdater.Instance.CloseTabs();
    /// <summary>
    /// MoreButtonScript folds its buttons in when it starts, so a single click folds them out. A
    /// click before that start would be undone by it.
    /// </summary>
    engine.Post(() => engine.Scene.FindAll<MoreButtonScript>()[0].ButtonClicked());
});

/// <summary>Every control in each of its states, to be looked at and played with.</summary>
internal sealed class WidgetSample() : Sample("widgets", engine =>
{
    var page = SampleGame.OpenPage(engine, "SampleWidgets");
    page.GetAllBelow<KeyValueTextLineScript>()[0].Set("Health", UiUtils.FormatStatChange(1e33, 0), showBackground: true);
    /// <summary>
    /// One line has the stripe and the other has not, so both looks can be compared. Set adds the
    /// colon after the name itself.
    /// </summary>
    page.GetAllBelow<KeyValueTextLineScript>()[1].Set("Chance of a critical hit", UiUtils.FormatStatChange(0.25, 0.3, asPercentages: true), showBackground: false);
    /// <summary>
    /// The first text lies on the slot; the second appears in an OkayDialog once the overlay is
    /// pressed.
    /// </summary>
    page.GetBelow<DisableOverlayScript>()!.Set("REQ: MASTERY LV 3", "Reach mastery level 3 with this hero to unlock.");
    page.GetAllBelow<Grid>().ForEach(grid => grid.Reposition());
    page.Find("UsedButton")!.Get<Button>()!.CanUse = false;
    engine.Post(() => engine.Input.PointerMove(page.Find("Tipped")!.Position));
});

/// <summary>The parts that screens are put together from, each with its name.</summary>
internal sealed class PartsSample() : Sample("parts", engine => SampleGame.OpenPage(engine, "SampleParts"));

/// <summary>A thousand players, of whom only those in sight have rows.</summary>
internal sealed class LongListSample() : Sample("longlist", engine => SampleGame.OpenPage(engine, "SampleList").GetBelow<Grid>()!
    .Fill(Enumerable.Range(1, 1000), engine.Templates.Find("PlayerRow"), (LineItemSummaryScript row, int rank) => row
        .Set(rank % 3 == 0 ? "[FF0000]Lord Everard the Long-Winded of the Seven Hills and Some More" : "Maren")
        .SetAvatar(new PlayerInfo { AvatarBodyParts = HeroManager.Instance.Heroes[rank % 9].BodyParts, AvatarEquipment = HeroManager.Instance.Heroes[rank % 9].ActiveJob.Job.DefaultEquipment })
        .SetSlot1("RANK", rank.ToString())
        .SetSlot3("PWR", UiUtils.AbbreviateNumber(987_654_321.0 / rank))
        .SetSlot4("W/L", "1024/998")
        .SetSlot5("POINTS", "2,471")
        .SetRankStyle(rank)));

/// <summary>A battle with a gap in the formation and three bosses.</summary>
internal sealed class BattleInterfaceSample() : Sample("battle-bars", engine =>
{
    /// <summary>
    /// Has to precede the first use of the shared instances below.
    /// </summary>
    SampleGame.Start(engine);
    var bars = UIUpdater.Instance;
    MapManager.Instance.ChangeMap("FieldMap2", 1);
    HeroManager.Instance.Heroes.ForEach(hero => SampleGame.Teach(hero, 3));
    /// <summary>
    /// The numbers run from 0 to 8 without 5, which leaves the gap. The result feeds both rows of
    /// portraits, and the lookup of 4 further down needs that number to be among them.
    /// </summary>
    var heroes = SampleGame.PlaceHeroes(engine, 0, 1, 2, 3, 4, 6, 7, 8);
    MenuButtonPanelScript.Instance.ShowGameButtons();
    bars.SetGameMenuVisibility(true);
    bars.SetSurrenderButtonActive(true);
    bars.SetSpeedUpAvailable(125);
    bars.UpdateLevel(137);
    bars.CreateHeroPortaits(heroes);
    /// <summary>
    /// Three of the placed heroes serve as the bosses, so the bars can be seen without any enemy.
    /// </summary>
    bars.CreateBossPortaits(heroes.Values.Take(3));
    heroes[4].Get<AIInterface>()!.SetCurrentHealth(40);
    bars.ShowLevelStart("The Old Quarry, Level 42", "Skeleton Warriors, Ogres and something that sings in the dark", 0);
});
