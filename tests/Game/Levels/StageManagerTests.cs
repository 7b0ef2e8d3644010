/*
 * Checks how StageManager enters and leaves zones, what survives a save and a reload, and how it
 * treats records that no longer fit the shipped worlds. A restart is played by saving, reading the
 * record back and setting it again. Where the record names a missing place, the tests compare two
 * things: where the player stands now and what the next save still contains. The last test moves
 * the clock to find when the daily values begin anew.
 */
namespace Vellumbra.Tests.Levels;

public class StageManagerTests : LevelFixture
{
    private static WorldDefinition World => Worlds[0];

    [Fact]
    public void A_won_tile_and_a_won_zone_survive_a_restart()
    {
        Stages.EnterZone(World, World.ZoneDefinitions[0], null, ZoneMode.Normal, autoConquest: false);
        Stages.UpdateCurrentZoneCoordinate(new(0, 1));
        // Winning the same tile twice must leave one entry in the list.
        Stages.UpdateCurrentZoneCoordinate(new(0, 1));
        Load(Saved());
        Assert.Equal([new Coordinate(0, 1)], Stages.CurrentZoneProgress!.CompletedTiles);

        // Leaving the zone as completed records the victory, and EnterNextZone then goes on from
        // the zone just left.
        Stages.ExitZone(completed: true);
        Stages.EnterNextZone();
        Load(Saved());
        Assert.True(Stages.IsZoneComplete(0, 0));
        Assert.Equal((1, ZoneMode.Normal), (Stages.CurrentZoneProgress!.ZoneId, Stages.CurrentZoneProgress.ZoneMode));
        Assert.False(Stages.IsWorldComplete(0));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void The_first_tutorial_begins_outside_the_zones_unless_the_first_zone_is_won(bool isWon)
    {
        Player.CompletedTutorialIds = [];
        var won = new WorldProgressionData { CompletedZonesById = new() { [0] = isWon ? [ZoneMode.Normal] : [] } };
        // Calls SetState directly, because Load would mark the first tutorial as done. The record
        // has zone 1 open, which is honoured only when zone 0 has been won.
        Stages.SetState(new() { PlayerId = Player.PlayerId, CurrentZoneProgress = new() { ZoneId = 1 }, WorldProgress = new() { [0] = won } }, Worlds, []);
        Assert.Equal(isWon, Stages.IsInZone());
    }

    [Fact]
    public void A_closed_mode_can_not_be_entered()
    {
        // The fixture's record holds no victories, so the horde is still closed. The player is
        // told so and stays outside.
        Stages.EnterZone(World, World.ZoneDefinitions[0], null, ZoneMode.Horde, autoConquest: false);
        Assert.False(Stages.IsInZone());
        Assert.True(OkayDialog.Instance.IsOpen);
    }

    /// <summary>The open zone as it was saved, and where the player stands in it after a start with today's worlds.</summary>
    [Theory]
    [InlineData(0, 0, 2, true)]
    [InlineData(0, 0, 9, false)]
    [InlineData(0, 77, 0, false)]
    [InlineData(9, 0, 0, false)]
    public void A_zone_that_is_gone_or_smaller_now_is_left_until_it_is_there_again(int worldId, int zoneId, int row, bool isThere)
    {
        // Row 2 exists in zone 0 and row 9 does not; zone 77 and world 9 are unknown. In those
        // last three cases the player starts outside the zones of world 0.
        ZoneProgressionData progress = new() { ZoneId = zoneId, CurrentTile = new(0, row), CompletedTiles = [], BonusEffects = [] };
        OfflineGame.LogIn(new() { PlayerInfo = Player, StateLevelData = new() { PlayerId = "me", CurrentWorldDefinitionId = worldId, CurrentZoneProgress = progress, WorldProgress = [] } });
        Stages.RestoreMapView();
        Assert.Equal((0, isThere), (Stages.CurrentWorldDefinitionId, Stages.IsInZone()));
        Assert.Same(Struggle, Stages.CurrentLevelManager);
        var saved = Saved();
        // The save still names the old world, zone and row, although the player stands elsewhere.
        // Writing the present place instead would lose the progress for good.
        Assert.Equal((worldId, zoneId, row), (saved.CurrentWorldDefinitionId, saved.CurrentZoneProgress!.ZoneId, saved.CurrentZoneProgress.CurrentTile.Y));
    }

    [Fact]
    public void Progress_in_a_world_that_is_gone_is_kept_and_an_unknown_present_world_gives_way_to_the_first()
    {
        Load(new() { CurrentWorldDefinitionId = 9, WorldProgress = new() { [9] = new() { WorldDefinitionId = 9, CompletedZonesById = new() { [3] = [ZoneMode.Normal] } } } });
        Stages.RestoreMapView();
        Assert.Equal(0, Stages.CurrentWorldDefinitionId);
        // World 9 keeps its entry and world 0 gets a new one after it.
        Assert.Equal([9, 0], Saved().WorldProgress!.Keys);
    }

    [Theory]
    [InlineData(0, 3)]
    [InlineData(11, 3)]
    [InlineData(12, 0)]
    [InlineData(-24, 0)]
    public void The_daily_zone_begins_anew_with_the_first_save_after_midnight(int hoursLater, int conquests)
    {
        Stages.RestoreMapView();
        var progress = Stages.GetCurrentWorldProgress()!;
        Assert.True(progress.DailyZoneBaseLevel >= 100);
        // Saved once before the values are set, so that a reset still due could not wipe them out
        // later and blur the result.
        Stages.SaveState();
        progress.DailyZoneConquestCount = 3;
        Stages.RemainingFreeDungeonsToday = 1;
        // Eleven hours later is still the same day and twelve is the next, so the fixture's clock
        // has to stand in the hour after noon. A clock set back by a day also counts as another
        // day.
        Clock.Now = Clock.Now.AddHours(hoursLater);
        Stages.SaveState();
        Assert.Equal(conquests, progress.DailyZoneConquestCount);
        // The free dungeons follow the same rule: a new day restores the daily number, and
        // otherwise the 1 set above remains.
        Assert.Equal(conquests == 0 ? GameDefinitions.GetDailyDungeonTokens(true) : 1, Stages.RemainingFreeDungeonsToday);
        // The next reset is the midnight after the present clock, even when that clock was set
        // back.
        Assert.Equal(Clock.Now.Date.AddDays(1), Stages.GetNextDailyReset());
    }
}
