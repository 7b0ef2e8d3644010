using System.Text.Json;

namespace Vellumbra.World;

/// <summary>Shows the battle maps, one at a time, and tells the battle where their bases lie.</summary>
public partial class MapManager : Single<MapManager>, IManager
{
    /// <summary>The map of the endless struggle always looks the same.</summary>
    private const int StruggleSeed = 1337;

    private readonly Dictionary<string, BattleMap> maps = [];
    private readonly Dictionary<string, int> seeds = [];
    private TileMapGenerator ground;
    private FieldScenery scenery;
    private SceneObject waypoints;
    private SceneObject topBase;
    private SceneObject bottomBase;

    /// <summary>The maps that a battle without a stage draws from.</summary>
    public static IReadOnlyList<string> MapNames { get; } = ["Dungeon1", "Dungeon2", "Dungeon3", "Cave1", "FieldMap2", "Mine1", "Mine2", "Mine3"];

    public BattleMap? CurrentMap { get; private set; }

    /// <summary>Lays the ground anew from the seed, also when the map is shown already.</summary>
    public void ChangeMap(string mapName, int seed)
    {
        var map = GetMap(mapName);
        seeds[mapName] = seed;
        ground.Generate(map, seed);
        scenery.Lay(map, seed);
        CurrentMap = map;
        ground.Object.Active = true;
        (topBase.Position, bottomBase.Position) = (map.TopBase, map.BottomBase);
        SceneObjectUtils.ClearChildren(waypoints);
        WaypointManager.Instance.UpdateWaypoints(Mark(map, Lane.Left), Mark(map, Lane.Middle), Mark(map, Lane.Right), topBase, bottomBase);
        Engine.One<BorderScript>()?.UpdateWaypoints(topBase, bottomBase);
    }

    /// <summary>The map as it was when it was last seen.</summary>
    public void ChangeMap(string mapName) => ChangeMap(mapName, seeds.GetValueOrDefault(mapName));

    public void ChangeToRandomMap() => ChangeMap(RandomGenerator.Random(MapNames));

    /// <summary>The first map that the stages of the present world name.</summary>
    public void ChangeToQuorrelStruggleMap()
    {
        var world = StageManager.Instance.GetCurrentWorld() ?? throw new InvalidOperationException("The player is in no world.");
        ChangeMap(world.TileDefinitions.OfType<FiniteStage>().SelectMany(stage => stage.UsableMaps).First(), StruggleSeed);
    }

    /// <exception cref="ContentException">There is no such map, or its file is wrong.</exception>
    public BattleMap GetMap(string mapName)
    {
        if (!maps.TryGetValue(mapName, out var map))
        {
            // Names come from tables, so they are looked up among the files that there are.
            var file = BattleMap.EntryName(mapName);
            try
            {
                maps[mapName] = map = BattleMap.Read(Engine.Content!.Text(file));
            }
            catch (JsonException e)
            {
                throw new ContentException($"{file}: {e.Message}", e);
            }
        }

        return map;
    }

    protected override void Created()
    {
        var field = Engine.Templates.Find("Battlefield").Build(Object);
        ground = field.GetBelow<TileMapGenerator>(true)!;
        scenery = field.GetBelow<FieldScenery>(true)!;
        (waypoints, topBase, bottomBase) = (field.Find("Waypoints")!, field.Find("TopBase")!, field.Find("BottomBase")!);
    }

    private List<SceneObject> Mark(BattleMap map, Lane lane) => [.. (map.Waypoints.GetValueOrDefault(lane) ?? []).Select(point =>
    {
        var mark = new SceneObject($"{lane}") { LocalPosition = point };
        mark.SetParent(waypoints, keepPlace: true);
        return mark;
    })];
}
