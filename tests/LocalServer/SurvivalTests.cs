/*
 * Plays one run in the survival zone from the map and back: looking at the ranking and its
 * rewards, being turned away without supplies, entering, surrendering and finding the wave in the
 * ranking. The steps build on each other, as the wave read from the closing popup is what the
 * panel and the zone button must show later.
 */
namespace Vellumbra.Tests.LocalServer;

/// <summary>The survival zone, by its buttons and against the real server.</summary>
public sealed class SurvivalTests : HostFixture
{
    private const int Honour = 18;

    private static SurvivalZoneInfoDisplayScript Panel => SurvivalZoneInfoDisplayScript.Instance;

    [Fact]
    public void A_run_costs_supplies_and_its_wave_counts_among_the_best()
    {
        using var server = StartServer();
        using var game = Start(Task.FromResult(server.Url), () => ManagersInitializer.IsGameReady);
        Veteran.Grow(Honour);
        WorldZoneSelectScript.Instance.Refresh();
        var hand = new Hand(game.Engine);
        hand.Tap("Collect");
        hand.Tap("Proving Ground");
        Until(game, () => Panel.EnterButton.Object.Active);
        Assert.Equal(("N/A", 10), (Panel.YourRankLabel.Text, Panel.TopSurvivorsGrid.Count));

        hand.Tap("Rewards");
        Assert.True(RankingTableRewardPopup.Instance.RewardGrid.Count > 1);
        hand.Press(Key.Escape);

        hand.Tap("EnterButton", Panel.Object);
        Assert.StartsWith("Not enough supplies.", OkayDialog.Instance.DialogText.Text);
        hand.Tap("Ok");
        // Three are added and two are left after entering, so a run costs one.
        ItemManager.Instance.AddItem(ItemHelper.SURVIVAL_SUPPLIES_ITEM_ID, 3);
        hand.Tap("EnterButton", Panel.Object);
        Assert.Equal(2, ItemManager.Instance.GetItemCount(ItemHelper.SURVIVAL_SUPPLIES_ITEM_ID));
        // Surrendering waits until the first level is passed, so that the run has a wave to its
        // credit.
        Until(game, () => ZorvaneLevelManager.Instance.CurrentLevel > 1);
        StageManager.Instance.SurrenderBattle();
        game.Engine.Step();
        UntilAnswered(game, () => StageCompletePopup.Instance.IsOpen);
        // Cuts the title down to its number, "WAVE 7" to "7", as the labels below are compared
        // with that.
        var wave = StageCompletePopup.Instance.Title.Text["WAVE ".Length..];
        hand.Tap("Return to Map");

        hand.Tap("Proving Ground");
        // The panel gets its figures from the server, so the new wave may take some steps to
        // appear.
        Until(game, () => Panel.SurvivedWavesLabel.Text == wave);
        hand.Tap("Friends");
        Until(game, () => Panel.TopSurvivorsGrid.Count == 1);
        Assert.EndsWith($"Wave {wave}", WorldZoneSelectScript.Instance.ZoneButtons[10].SurvivalCountText.Text);
    }
}
