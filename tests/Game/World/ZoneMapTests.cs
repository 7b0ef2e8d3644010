/*
 * Plays the zone map through its buttons, tiles and keys, and then reads the outcome from the map
 * and the stage manager. A test enters a zone, picks a tile and taps or presses its way into a
 * fight; FightFor walks that whole path once, up to the return to the map. Tests about special
 * tiles replace a stage with a known one first, so that the layout that was drawn doesn't matter.
 * Map, Stages and the popups are shared singletons, so the order of the taps, waits and reads in a
 * test counts.
 */
using Vellumbra.Tests.Levels;

namespace Vellumbra.Tests.World;

/// <summary>The road over the map, by its buttons.</summary>
public class ZoneMapTests : StageFixture
{
    /// <summary>
    /// Looked up anew at each use, so no test holds on to an instance from before a load.
    /// </summary>
    private static WorldTileMapScript Map => WorldTileMapScript.Instance;

    private static StageTileDescriptionScript Description => Map.StageTileDescription;

    [Fact]
    public void A_new_player_fights_his_way_over_the_first_tiles_and_finds_everything_as_he_left_it()
    {
        Stages.RestoreMapView();
        Tap("ZoneEnterButton");
        // The defeat comes first: the heroes must still stand on (0, 0) with nothing completed.
        // The victory on the same tile then moves them to (0, 1) and counts one.
        FightFor(0, 1, win: false);
        Assert.Equal((new Coordinate(0, 0), 0), StandingAndWon());
        FightFor(0, 1, win: true);
        Assert.Equal((new Coordinate(0, 1), 1), StandingAndWon());

        Load(Saved());
        // Loading alone doesn't rebuild the map, so the view is restored before the standing is
        // read.
        Stages.RestoreMapView();
        Assert.Equal((new Coordinate(0, 1), 1), StandingAndWon());
        FightFor(0, 2, win: true);
        Assert.True(Stages.IsZoneComplete(0, 0));
        Assert.Equal("Lower Fields - Normal", WorldZoneSelectScript.Instance.ZoneInfoDisplayScript.ZoneModeLabel.Text);

        Tap("ZoneEnterButton");
        // ConvertAll makes a new list, so these names stay as they were through the fight and the
        // load. If the zone were laid out anew on loading, the comparison below would fail.
        var before = Tiles();
        FightFor(1, 0, win: true);
        Load(Saved());
        Stages.RestoreMapView();
        Assert.Equal(before, Tiles());
        Assert.Equal((new Coordinate(1, 0), 1), StandingAndWon());

        static List<string> Tiles() => Map.TilesList.ConvertAll(tile => tile.Stage.Name);
    }

    [Fact]
    public void The_battle_button_leads_to_the_next_fight()
    {
        UIUpdater.Instance.CloseTabs();
        Tap("To Battle");
        Assert.Equal((true, 1), (Map.Object.IsActive, Map.Selected?.Y));
    }

    [Fact]
    public void The_battle_button_leads_back_to_the_hero()
    {
        Enter(11);
        Game.Run(2);
        var place = Map.CurrentTile!.Position;
        // Position changes when the view scrolls, though the tile stays the same. The check that
        // it differs proves that the map has really moved away before the button has to bring it
        // back.
        Map.ScrollView.CentreOn(Map.TilesList[^1].Object);
        Game.Run(2);
        Assert.NotEqual(place, Map.CurrentTile.Position);
        UIUpdater.Instance.CloseTabs();
        Tap("To Battle");
        Game.Run(2);
        Assert.Equal(place, Map.CurrentTile.Position);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Enter_leads_to_the_next_fight_from_wherever_the_arrows_begin(bool withArrows)
    {
        Enter(0);
        if (withArrows)
        {
            Press(Key.Up);
        }

        // The first Enter only selects the next tile, (0, 1), whether or not an arrow was pressed
        // before; the second one opens the battle setup for it.
        Press(Key.Enter);
        Assert.Equal(new Coordinate(0, 1), Map.Selected?.Coordinate);
        Press(Key.Enter);
        Assert.True(BattleSetupPanelScript.Instance.IsOpen);
    }

    /// <summary>He takes what lies on his way, and stops when he can't win.</summary>
    [Fact]
    public void Conquest_goes_on_by_itself_over_every_kind_of_tile_until_a_defeat()
    {
        RaiseHonour(5);
        EnterLowerFields();
        Tap("Auto Conquest");
        Game.Run(1);
        Assert.Equal("Auto Conquest (4)", WorldMapPanelScript.Instance.AutoConquestLabel.Text);
        // A tap on a tile in row 0 must not disturb the running conquest: the selection stays in
        // row 1.
        Tap("HexTile", Map.Tiles[1, 0]);
        Assert.Equal(1, Map.Selected!.Y);
        RunUntil(() => Stages.IsStageRunning, 6);
        // The condition itself strikes the enemies whenever it is evaluated, so waiting here also
        // wins the fight that takes the heroes to row 1.
        RunUntil(() => Strike(UnitSide.Enemy) && Map.CurrentTile!.Get<StageTileScript>()!.Y == 1, 60);
        // The next tile may hold a fight or something that is simply taken, so either a running
        // stage or a row beyond 1 counts as going on.
        RunUntil(() => Stages.IsStageRunning || Map.CurrentTile!.Get<StageTileScript>()!.Y > 1, 12);
        RunUntil(() => Strike(UnitSide.Player) && Result.IsOpen && Result.Title.Text == "Defeat", 90);
        Tap("Return to Map");
        // Leaves enough time for a conquest that had not stopped to start another fight.
        Game.Run(8);
        Assert.Equal((false, false), (Stages.IsAutoConquestOn(), Stages.IsStageRunning));
    }

    [Theory]
    [InlineData("Bag")]
    [InlineData("Map")]
    public void Who_leaves_the_map_ends_the_conquest_by_itself(string button)
    {
        RaiseHonour(5);
        EnterLowerFields();
        Tap("Auto Conquest");
        Tap(button);
        Game.Run(10);
        Assert.Equal((false, false), (Stages.IsAutoConquestOn(), Stages.IsStageRunning));
    }

    [Fact]
    public void Whoever_sends_nobody_is_told_so()
    {
        RaiseHonour(5);
        EnterLowerFields();
        // Emptied after the zone is entered and before the conquest starts, so that the refusal
        // comes from the conquest itself.
        Heroes.GetFormation(FormationKey.PVE_1).HeroIdByPosition.Clear();
        Tap("Auto Conquest");
        Game.Run(6);
        Assert.StartsWith("There are no heroes in the selected formation.", OkayDialog.Instance.DialogText.Text);
    }

    [Fact]
    public void Gold_is_paid_at_once_and_a_shrine_helps_for_some_battles()
    {
        Enter(0);
        Assert.Equal("No Active Bonuses", WorldMapPanelScript.Instance.BonusesLabel.Text);
        Lay(new CurrencyBonusStage { Name = "Vein", GoldReward = 100, GemReward = 2 });
        var gold = Gold;
        // Set after the tile is laid and still expected to count in the reward. With a base stage
        // level of 1 the gain would be 100 + 2.5 × 1 = 102.5.
        GameStats.Configuration.FiniteGoldBonusTileMultiplier = 2.5;
        Tap("HexTile", Map.Tiles[0, 1]);
        Assert.Contains("Gold", Description.TextOnlyDescription.Text);
        Tap("StageEnterButton");
        Assert.Equal(gold + 100 + (2.5 * Map.BaseStageLevel), Gold);
        Assert.Equal((new Coordinate(0, 1), 1), StandingAndWon());

        Enter(0);
        // An amount of 1.5 is a factor and is shown as what it adds, +50%. The duration of 1 is
        // used up by a single battle, even a lost one, which leaves the list of effects empty.
        Lay(new BonusEffectStage { Name = "Shrine", BonusType = BonusType.GoldDropRate, PercentageAmount = 1.5, Duration = 1 });
        Tap("HexTile", Map.Tiles[0, 1]);
        Tap("StageEnterButton");
        Assert.Equal("+50% GoldDropRate(1)\n", WorldMapPanelScript.Instance.BonusesLabel.Text);
        FightFor(0, 2, win: false);
        Assert.Empty(Stages.CurrentZoneProgress!.BonusEffects);

        // Relies on index 1 of the list being the tile at (0, 1), and passes a callback that
        // selects the tile, so that a tap on it works as usual.
        static void Lay(StageBase stage) =>
            Map.TilesList[1].Setup(0, 1, Map.BaseStageLevel, tile => Map.SelectTile(tile, force: false), stage, ZoneMode.Normal);
    }

    /// <summary>Be it a castle, a fight or a find.</summary>
    [Theory]
    [InlineData(0)]
    [InlineData(4)]
    public void Conquest_goes_on_over_any_of_the_next_tiles(int row)
    {
        EnterLowerFields();
        Map.Tiles[1, 1].Get<StageTileScript>()!.Setup(1, 1, 1, _ => { }, new CurrencyBonusStage { Name = "Vein", GoldReward = 100 }, ZoneMode.Normal);
        Stages.CurrentZoneProgress!.CurrentTile = new(1, row);
        HashSet<Coordinate> chosen = [];
        // If both neighbours are equally likely, 40 draws miss one of them about twice in 10^12
        // runs. From (1, 0) the choices are (0, 1) and (1, 1), from (1, 4) they are (0, 5) and (1,
        // 5).
        for (var i = 0; i < 40; i++)
        {
            Map.SelectRandomNextTile();
            chosen.Add(Map.Selected!.Coordinate);
        }

        Assert.Equal([new(0, row + 1), new(1, row + 1)], chosen);
    }

    private static (Coordinate, int) StandingAndWon() => (Map.CurrentTile!.Get<StageTileScript>()!.Coordinate, Stages.CurrentZoneProgress!.CompletedTiles.Count);

    /// <summary>The heroes stand on the first tile.</summary>
    [Theory]
    [InlineData(0, 2, false)]
    [InlineData(2, 4, true)]
    public void A_tile_that_cannot_be_entered_can_be_looked_at(int row, int waves, bool isTooFar)
    {
        Enter(0);
        Tap("HexTile", Map.Tiles[0, row]);
        Tap("View");
        var setup = BattleSetupPanelScript.Instance;
        // Neither tile can be fought: row 0 is where the heroes stand, so only the button is
        // missing, while row 2 lies beyond the next tile and shows the label as well.
        Assert.Equal((waves, false, isTooFar), (setup.StageDefinitionDisplayScript.WavesGrid.Count, setup.ProceedButton.Object.Active, setup.TooFarLabel.Active));
    }

    [Fact]
    public void Enemies_on_a_page_that_was_closed_still_stand_side_by_side()
    {
        Enter(0);
        Tap("HexTile", Map.Tiles[0, 1]);
        var grid = Description.EnemiesGrid;
        UiUtils.CreateCreepPreview(grid.Object, grid, UnitFactory.Instance.CreepModels[^1].Id, 1);
        grid.Reposition();
        var places = Places();
        // Switching the page off and on must not move the previews. Places copies the positions
        // into a list, so the first reading can't change along with the grid.
        Description.Object.Active = false;
        Description.Object.Active = true;
        Assert.Equal(places, Places());

        List<Vector2> Places() => [.. grid.Object.Children.Select(one => one.LocalPosition)];
    }

    private static void EnterLowerFields()
    {
        Enter(0);
        // Marking zone 0 as completed by hand spares its fights. Enter(0) has to come first,
        // because the progress of the current world is used without a null check.
        Stages.GetCurrentWorldProgress()!.CompletedZonesById[0] = [ZoneMode.Normal];
        Enter(1);
    }

    /// <summary>Chooses the tile, unless it is still chosen after a defeat; fights, looks at the result and returns to the map.</summary>
    private void FightFor(int x, int y, bool win)
    {
        Game.Run(1);
        if (Map.Selected?.Object != Map.Tiles[x, y])
        {
            Tap("HexTile", Map.Tiles[x, y]);
        }

        Tap("StageEnterButton");
        Tap("To Battle");
        // Strikes the losing side at each evaluation until the result is open, so later waves fall
        // too.
        RunUntil(() => Strike(win ? UnitSide.Enemy : UnitSide.Player) && Result.IsOpen, 60);
        Assert.Equal(win ? "Victory!" : "Defeat", Result.Title.Text);
        Tap("Return to Map");
        // The map is busy for a moment after the return; a caller that read the standing or tapped
        // at once could meet the old state.
        RunUntil(() => !Map.IsBusy(), 2);
    }
}
