/*
 * Drives the page on which worlds and zones are chosen, and checks what is open, what a lock says
 * and which rewards and timers appear. Nearly every test begins with Win, which writes victories
 * straight into the progress of the world and refreshes the page, so no battle is fought. Then the
 * test taps or calls the page and reads its labels. The constructor fills the request cache with
 * an empty ranking before each test, under the key for the survival zone of world 0.
 */
using Vellumbra.Tests.Levels;

namespace Vellumbra.Tests.World;

/// <summary>Choosing among worlds and zones.</summary>
public class WorldZoneSelectTests : StageFixture
{
    /// <summary>There is no server to ask who has survived.</summary>
    public WorldZoneSelectTests() => ServerManager.Instance.GetCachedRequest("survival world 0", () => new SurvivalZoneRanking { Players = [] });

    private static WorldZoneSelectScript Page => WorldZoneSelectScript.Instance;

    /// <summary>Zones won so far, each with its mode, and those that are open then besides the first.</summary>
    [Theory]
    [InlineData("", "")]
    [InlineData("0H", "")]
    [InlineData("0N", "1")]
    [InlineData("3N", "4")]
    [InlineData("4H", "10")]
    [InlineData("8N", "9")]
    [InlineData("9E", "11")]
    public void A_zone_opens_the_next_one_and_some_open_others_sideways(string won, string open)
    {
        Win(won);
        // The first zone is open from the start and is filtered out by its id of 0. Zones 10 and
        // 11 are the ones opened sideways, by 4 in horde and 9 in endurance mode.
        Assert.Equal(open, string.Join(' ', Page.ZoneButtons.Where(button => button.IsOpen).Select(button => button.ZoneDefinition.Id).Where(id => id > 0)));
    }

    [Theory]
    [InlineData(2, "Conquer Lower Fields to unlock Slime Fen")]
    [InlineData(10, "Conquer Hill Country to unlock Proving Ground")]
    public void A_shut_zone_tells_what_opens_it(int zone, string condition)
    {
        Win("0N");
        Tap("Lock", Page.ZoneButtons[zone].Object);
        // Notifications collect in the grid, so the last one belongs to the tap just made.
        Assert.Equal(condition, TransientNotifcationPopup.Instance.NotificationsGrid.Object.GetAllBelow<TransientNotificationScript>().Last().DialogText.Text);
    }

    [Fact]
    public void A_shut_mode_tells_what_opens_it()
    {
        Win("0N");
        Tap("Endurance");
        Assert.Equal("Conquer Lower Fields in Horde mode to unlock Endurance", Page.ZoneInfoDisplayScript.NotOpen.Text);
    }

    [Fact]
    public void The_panel_of_zones_with_a_map_knows_survival_zones_as_well()
    {
        Win("4H");
        var panel = Page.ZoneInfoDisplayScript;
        panel.Setup(Worlds[0], Worlds[0].ZoneDefinitions[10], showEnter: false, [], ZoneMode.Normal);
        // The button shows although showEnter is false, because the panel treats a survival zone
        // differently.
        Assert.True(panel.EnterButton.Object.Active);
        // The description is not there at once, so the game runs until it is.
        Hand.Until(Game, () => panel.Description.Text.StartsWith("Complete survival mode", StringComparison.Ordinal));
    }

    [Theory]
    [InlineData("0N 1N 2N 3N 4N 5N 6N 7N 8N", "Get 10 stars in Greenmarch to unlock this zone")]
    [InlineData("0N 0H 0E 1N 1H 1E 2N 2H 2E 3N", "Conquer Castle Gate in Greenmarch to unlock this zone")]
    [InlineData("0N 1N 2N 3N 4N 5N 6N 7N 8N 9N", null)]
    public void The_next_world_opens_behind_the_last_castle(string won, string? condition)
    {
        // Each mode won is a star. The first case has 9 of the 10 needed and also lacks the
        // castle, and the label names the stars. The second has 9 + 1 = 10 stars but not zone 9.
        // The third has both.
        Win(won);
        // The stars just won bring up a reward that has to be collected before the page can be
        // used.
        Tap("Collect");
        Tap("NextZoneButton");
        Assert.Equal("Ashlands", Page.WorldNameLabel.Text);
        // The label counts only while the shroud is up, so null stands for an open zone.
        Assert.Equal(condition, Page.ZoneLockShroud.Active ? Page.ZoneLockLabel.Text : null);
        Assert.Equal(condition == null, Page.ZoneInfoDisplayScript.EnterButton.Object.Active);
    }

    [Fact]
    public void Rewards_for_stars_come_together_and_once()
    {
        Win("0N 0H 0E 1N 1H 1E");
        Assert.Equal("Greenmarch - 6 stars", LootRewardPopup.Instance.InfoLabel.Text);
        Tap("Collect");
        foreach (var item in Worlds[0].RewardStarsByItemId!.Values.Take(3))
        {
            // The keys of the table are numbers of stars. With 6 stars the reward for 10 is still
            // out of reach, and the others have come once.
            Assert.Equal(item == Worlds[0].RewardStarsByItemId![10] ? 0 : 1, Items.GetItemCount(item));
        }

        // Goes through saving and loading, because the rewards already handed out have to be
        // remembered there as well.
        Load(Saved());
        Stages.RestoreMapView();
        Game.Step();
        Assert.False(LootRewardPopup.Instance.IsOpen);
    }

    /// <summary>Only the places of the others are unknown.</summary>
    [Fact]
    public void The_map_opens_without_a_network()
    {
        Win("4H");
        // A rank is shown first, so that the text after the refresh proves that it was replaced
        // and not merely never set.
        Page.ZoneButtons[10].ShowRank(new() { Players = [new() { PlayerId = Player.PlayerId, Points = 12 }] });
        Assert.Equal("Rank 1\nWave 12", Page.ZoneButtons[10].SurvivalCountText.Text);
        Game.SetOwn<Platform>(new Hermitage());
        Page.Refresh();
        Assert.Equal((true, "Not\nRanked"), (Page.ZoneButtons[10].IsOpen, Page.ZoneButtons[10].SurvivalCountText.Text));
        Assert.False(OkayDialog.Instance.IsOpen);
    }

    [Fact]
    public void The_clock_runs_on_while_the_player_reads_about_a_daily_reward()
    {
        Win("9N");
        Tap("Daily Hunt");
        // The pointer rests on the reward while the game runs for three seconds, and the tooltip
        // has to be standing at the end of them.
        Game.Input.PointerMove(AdaptiveZoneInfoDisplay.Instance.RewardGrid.Object.GetBelow<ItemDisplayBoxScript>()!.Object.Position);
        Game.Run(3);
        Assert.True(UIItemTooltip.Instance.IsVisible);
    }

    [Fact]
    public void The_daily_zone_shows_the_new_day_when_it_comes()
    {
        Win("9N");
        Tap("Daily Hunt");
        Stages.GetCurrentWorldProgress()!.DailyZoneConquestCount = 5;
        // The count was changed behind the page's back, so the buttons are reloaded before the
        // zone is selected.
        Page.ReloadZoneButtons();
        Page.SelectZone(Worlds[0].ZoneDefinitions[11], showEnter: true);
        var panel = AdaptiveZoneInfoDisplay.Instance;
        Assert.Equal(("5/21 Conquests", "Zone will reset in 12h 0m 0s "), (panel.StarsProgressBarText.Text, panel.ZoneResetTimerText.Text));
        // Thirteen hours pass with 12 left, which is one hour into the new day, so 23 remain. The
        // seconds stay at 0 because Game.Run does not move Clock.Now.
        Clock.Now = Clock.Now.AddHours(13);
        // Saving after the day has turned, but before the game has run, must not keep the old
        // count alive.
        Stages.SaveState();
        Game.Run(2);
        Assert.Equal(("0/21 Conquests", "Zone will reset in 23h 0m 0s "), (panel.StarsProgressBarText.Text, panel.ZoneResetTimerText.Text));
        Assert.Equal("0/21 Conquests", Page.ZoneButtons[11].AdaptiveCountText.Text);
    }

    /// <param name="won">"2H" for the third zone in the mode of hordes.</param>
    private static void Win(string won)
    {
        // Asks for the map view first, so that the progress read below belongs to the world on
        // show.
        Stages.RestoreMapView();
        foreach (var one in won.Split(' ', StringSplitOptions.RemoveEmptyEntries))
        {
            var modes = Stages.GetCurrentWorldProgress()!.CompletedZonesById;
            // One digit is read, so zones 0 to 9 can be won this way. The rules are not asked:
            // "4H" works without "4N".
            var zone = one[0] - '0';
            // The new mode is added to those already won, so "0N 0H" ends with both. Single throws
            // if the letter fits no mode or more than one.
            modes[zone] = [.. modes.GetValueOrDefault(zone) ?? [], Enum.GetValues<ZoneMode>().Single(mode => mode.ToString()[0] == one[1])];
        }

        Page.Refresh();
    }
}
