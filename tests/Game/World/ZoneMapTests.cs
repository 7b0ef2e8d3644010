using Vellumbra.Tests.Levels;

namespace Vellumbra.Tests.World;

/// <summary>The road over the map, by its buttons.</summary>
public class ZoneMapTests : StageFixture
{
    private static WorldTileMapScript Map => WorldTileMapScript.Instance;

    [Fact]
    public void A_new_player_fights_his_way_over_the_first_tiles_and_finds_everything_as_he_left_it()
    {
        Stages.RestoreMapView();
        Tap("ZoneEnterButton");
        FightFor(0, 1, win: false);
        Assert.Equal((new Coordinate(0, 0), 0), StandingAndWon());
        FightFor(0, 1, win: true);
        Assert.Equal((new Coordinate(0, 1), 1), StandingAndWon());

        Load(Saved());
        Stages.RestoreMapView();
        Assert.Equal((new Coordinate(0, 1), 1), StandingAndWon());
        FightFor(0, 2, win: true);
        Assert.True(Stages.IsZoneComplete(0, 0));
        Assert.Equal("Lower Fields - Normal", WorldZoneSelectScript.Instance.ZoneInfoDisplayScript.ZoneModeLabel.Text);

        Tap("ZoneEnterButton");
        var before = Tiles();
        FightFor(1, 0, win: true);
        Load(Saved());
        Stages.RestoreMapView();
        Assert.Equal(before, Tiles());
        Assert.Equal((new Coordinate(1, 0), 1), StandingAndWon());

        static List<string> Tiles() => Map.TilesList.ConvertAll(tile => tile.Stage.Name);
    }

    private static (Coordinate, int) StandingAndWon() => (Map.CurrentTile!.Get<StageTileScript>()!.Coordinate, Stages.CurrentZoneProgress!.CompletedTiles.Count);

    /// <summary>Chooses the tile, unless it is still chosen after a defeat; fights, looks at the result and returns to the map.</summary>
    private void FightFor(int x, int y, bool win)
    {
        Game.Run(1);
        if (Map.Selected?.Object != Map.Tiles[x, y])
        {
            Tap("HexTile", Map.Tiles[x, y]);
        }

        Tap("StageEnterButton");
        RunUntil(() => Strike(win ? UnitSide.Enemy : UnitSide.Player) && Result.IsOpen, 60);
        Assert.Equal(win ? "Victory!" : "Defeat", Result.Title.Text);
        Tap("Return to Map");
        RunUntil(() => !Map.IsBusy(), 2);
    }
}
