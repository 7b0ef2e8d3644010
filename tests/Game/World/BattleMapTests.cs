/*
 * Changes battle maps and checks what follows from it: bases, lanes, weather, ground and scenery.
 * MapManager.ChangeMap is the way in, and the results are read back from WaypointManager,
 * TileMapGenerator, FieldScenery and WeatherEffect. A seed fixes ground and scenery, and drawing
 * them must leave Game.GameChance as it was, or the look of a map would alter the play.
 */
using Vellumbra.Drawing;
using Vellumbra.Tests.Levels;

namespace Vellumbra.Tests.World;

public class BattleMapTests : LevelFixture
{
    private static MapManager Maps => MapManager.Instance;

    private TileMapGenerator Ground => Game.Scene.FindAll<TileMapGenerator>().Single();

    [Fact]
    public void Every_map_of_the_random_pool_can_be_shown()
    {
        foreach (var name in MapManager.MapNames)
        {
            Maps.ChangeMap(name);
            Assert.Equal(name, Maps.CurrentMap!.Name);
            Assert.Equal(Maps.CurrentMap.TopBase, WaypointManager.Instance.GetTopBasePosition());
        }
    }

    [Fact]
    public void Each_map_has_lanes_of_its_own()
    {
        Maps.GetMap("Cave1").Waypoints[Lane.Left] = [new(4, 40), new(4, 20)];
        // Cave1 comes twice because reading a lane must not reorder or extend the stored points.
        // Mine1 has none here, so its path is the top base alone and shows that nothing is carried
        // over.
        foreach (var (name, points) in ((string, int)[])[("Cave1", 2), ("Cave1", 2), ("Mine1", 0)])
        {
            Maps.ChangeMap(name);
            Assert.Equal([.. ((Vector2[])[new(4, 20), new(4, 40)]).Take(points), Maps.CurrentMap!.TopBase], WaypointManager.Instance.GetLanePath(Lane.Left, up: true));
        }
    }

    [Fact]
    public void The_weathers_of_all_maps_exist()
    {
        var weathers = Game.Content!.Names("maps/").SelectMany(file => BattleMap.Read(Game.Content.Text(file)).Weather).ToList();
        // Assert.All passes on an empty list, so this makes sure that there was something to
        // check.
        Assert.NotEmpty(weathers);
        Assert.All(weathers, name => Assert.Equal(name, Game.Templates.Find(name).Name));
    }

    [Fact]
    public void A_seed_always_lays_the_same_ground_and_leaves_the_games_chance_alone()
    {
        var chance = Game.GameChance.State;
        Maps.ChangeMap("Cave1", 5);
        var (first, map) = (Ground.Cells, Maps.CurrentMap!);
        Assert.Equal(map.Size.X * map.Size.Y, first.Count);
        Assert.Equal(4, first.Select(cell => cell.Orientation).Distinct().Count());
        Assert.InRange(first.Count(cell => cell.Doodad != null), 1, first.Count / 4);

        Maps.ChangeMap("Cave1", 6);
        Assert.NotEqual(first, Ground.Cells);
        Maps.ChangeMap("Cave1", 5);
        // Without a seed, Cave1 must come back with the ground of seed 5, even after another map
        // in between.
        Maps.ChangeMap("Mine1");
        Maps.ChangeMap("Cave1");
        Assert.Equal(first, Ground.Cells);
        Assert.Equal(chance, Game.GameChance.State);
    }

    [Fact]
    public void Scenery_stands_only_where_somebody_looks_and_never_twice()
    {
        Maps.ChangeMap("Cave1", 5);
        Assert.Empty(Game.Scene.FindAll<FieldScenery>().Single().Object.GetAllBelow<SpriteView>(true));
        // Scenery is placed on a map change while the game is shown, so the map has to be changed
        // again after this.
        Game.IsShown = true;
        var chance = Game.GameChance.State;
        Maps.ChangeMap("Cave1", 5);
        var first = Places();
        Maps.ChangeMap("FieldMap2", 5);
        // Sprites left over from an earlier map would lengthen the list of places and break the
        // comparison below.
        Maps.ChangeMap("Cave1", 5);
        Assert.NotEmpty(first);
        Assert.Equal(first, Places());
        Assert.Equal("ClearSky", Game.Scene.FindAll<WeatherEffect>().Single().CurrentEffect?.Name);
        Assert.Equal(chance, Game.GameChance.State);

        List<Vector2> Places() => [.. Game.Scene.FindAll<FieldScenery>().Single().Object.GetAllBelow<SpriteView>(true).Select(view => view.Object.Position)];
    }

    [Fact]
    public void An_unknown_map_leaves_the_present_one()
    {
        Maps.ChangeMap("Mine2", 1);
        // The name leads out of the folder of maps. The call has to fail before CurrentMap is
        // replaced.
        Assert.Throws<ContentException>(() => Maps.ChangeMap("../figures/hero", 1));
        Assert.Equal("Mine2", Maps.CurrentMap!.Name);
    }
}
