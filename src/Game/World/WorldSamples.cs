/*
 * Sets up ready-made game states that can be shown by name: a half-conquered zone map, the world
 * page in several conditions, and castle battles. Each one first shows LateStruggleSample, then
 * changes the progress held by the StageManager singleton, and only then enters a zone, starts a
 * battle or refreshes the page that reads that progress. The lists hold names with delegates, so
 * no state is touched until a delegate runs.
 */
namespace Vellumbra.World;

/// <summary>The map of a zone, half conquered.</summary>
internal sealed class ZoneMapSample() : Sample("Map", engine =>
{
    const int HillCountry = 4;
    new LateStruggleSample().Show(engine);
    var world = StageManager.Instance.GetCurrentWorld()!;
    /// <summary>
    /// Zone ids count from 0, so this marks zone 3, the one before the zone that is entered, as won
    /// in normal mode.
    /// </summary>
    StageManager.Instance.GetCurrentWorldProgress()!.CompletedZonesById[HillCountry - 1] = [ZoneMode.Normal];
    ZoneProgressionData progress = new()
    {
        ZoneId = HillCountry,
        CompletedTiles = [new(0, 0), new(1, 0), new(2, 0), new(0, 1), new(1, 1), new(1, 2)],
        CurrentTile = new(1, 2),
        BonusEffects = [new() { BonusType = BonusType.Damage, PercentageAmount = 0.25, Duration = 3 }, new() { BonusType = BonusType.GoldDropRate, PercentageAmount = 2, Duration = 1 }],
    };
    StageManager.Instance.EnterZone(world, world.ZoneDefinitions[HillCountry], progress, ZoneMode.Normal, autoConquest: false);
    /// <summary>
    /// Comes after entering the zone, because Tiles is an empty array until a map is generated. The
    /// tile (1, 3) borders on the current one, (1, 2), and is not among the completed ones. Forcing
    /// the choice also leaves the input focus where it is.
    /// </summary>
    WorldTileMapScript.Instance.SelectTile(WorldTileMapScript.Instance.Tiles[1, 3].Get<StageTileScript>()!, force: true);
});

/// <summary>A world with zones in all modes, and the others that a player may see: <c>Worlds</c> first.</summary>
internal sealed class WorldSamples : ISamples
{
    private const int SurvivalZone = 10;
    private const int DailyZone = 11;

    public IEnumerable<(string Name, Action<Engine> Show)> In(ContentPack content) =>
    [
        ("Worlds", engine => Show(engine, 5)),
        ("WorldDaily", engine => Select(Show(engine, 10), DailyZone)),
        ("WorldSurvival", engine => ShowSurvival(Show(engine, 5))),
        ("WorldLocked", engine =>
        {
            Show(engine, 3);
            WorldZoneSelectScript.Instance.NextWorld();
        }),
    ];

    /// <summary>The player has won so many zones, the first ones in all modes.</summary>
    private static WorldDefinition Show(Engine engine, int won)
    {
        new LateStruggleSample().Show(engine);
        var (world, progress) = (StageManager.Instance.GetCurrentWorld()!, StageManager.Instance.GetCurrentWorldProgress()!);
        for (var id = 0; id < won; id++)
        {
            // Two zones share each step: ids 0 and 1 get up to four modes, 2 and 3 three, 4 and 5
            // two, later ones a single mode. Without the lower bound, id 8 would get 4 - 4 = 0
            // modes and count as won in none.
            progress.CompletedZonesById[id] = [.. Enum.GetValues<ZoneMode>().Take(Math.Max(1, 4 - (id / 2)))];
        }

        progress.CollectedRewardStars = [3, 6, 10, 15, 20];
        (progress.DailyZoneConquestCount, progress.DailyZoneCollectedRewards) = (4, [1, 3]);
        // The key carries the world's id, so that rankings of different worlds stay apart, and the
        // ranking is made locally by the delegate.
        ServerManager.Instance.GetCachedRequest($"survival world {world.Id}", () => MakeRanking(world.Id));
        WorldZoneSelectScript.Instance.Refresh();
        return world;
    }

    private static void Select(WorldDefinition world, int zone) => WorldZoneSelectScript.Instance.SelectZone(world.ZoneDefinitions[zone], showEnter: true);

    /// <summary>The panel asks for the best players; hidden for a moment, it forgets that. A sample has no server.</summary>
    private static void ShowSurvival(WorldDefinition world)
    {
        Select(world, SurvivalZone);
        var panel = SurvivalZoneInfoDisplayScript.Instance;
        panel.Object.Active = false;
        panel.Object.Active = true;
        string[] names = ["Old Nettle", "MAXIMILIANTHEMAGNIFICENT", "Wendric", "Bram", "Pip the Tall", "Hazel"];
        // The ids come from IdOf, as in the ranking, so the six names belong to its first six
        // places. Levels fall from 58 to 38, and power is divided by the place in whole numbers:
        // 18200, 9100, 6066 and so on.
        panel.ShowRanking(MakeRanking(world.Id), [.. names.Select((name, i) => new PlayerInfo { PlayerId = IdOf(i), Name = name, CaptainLevel = 58 - (4 * i), Power = 18_200 / (i + 1) })]);
    }

    /// <summary>
    /// Points fall by one with each place, from 250 down to 1, so the list is already in order and
    /// has no ties. The end is counted from now, which keeps the ranking open whenever the sample
    /// is shown.
    /// </summary>
    private static SurvivalZoneRanking MakeRanking(int worldId) => new()
    {
        PK = "ranking",
        WorldDefinitionId = worldId,
        EndDateTime = DateTime.UtcNow.AddDays(2.3),
        Players = [.. Enumerable.Range(0, 250).Select(place => new RankingTablePlayer { PlayerId = IdOf(place), Points = 250 - place })],
    };

    /// <summary>
    /// Places count from 0, so the player himself stands third; the others have their place as
    /// their id.
    /// </summary>
    private static string IdOf(int place) => place == 2 ? ServerManager.GetPlayerId() : $"{place}";
}

/// <summary>The bosses of each castle: <c>castle:0-2</c> is that of the first world's third zone.</summary>
internal sealed class CastleSamples : ISamples
{
    public IEnumerable<(string Name, Action<Engine> Show)> In(ContentPack content) =>
        from world in Enumerable.Range(0, content.Names("tables/world_definitions/").Count())
        from zone in Enumerable.Range(0, 10)
        select ($"castle:{world}-{zone}", (Action<Engine>)(engine => Show(engine, world, zone)));

    private static void Show(Engine engine, int worldId, int zoneId)
    {
        new LateStruggleSample().Show(engine);
        var stages = StageManager.Instance;
        stages.SelectWorld(stages.WorldDefinitions[worldId]);
        var world = stages.GetCurrentWorld()!;
        // The castle is cut to one level below; working on a clone keeps that change out of the
        // world's definition.
        var castle = DeepCloneHelper.DeepClone(world.GetCastle(world.ZoneDefinitions[zoneId]));
        castle.NumberOfLevels = 1;
        stages.GetCurrentWorldProgress()!.CompletedZonesById[zoneId - 1] = [ZoneMode.Normal];
        stages.EnterZone(world, world.ZoneDefinitions[zoneId], null, ZoneMode.Normal, autoConquest: false);
        // The callback does nothing, so the end of this battle moves no hero on the map.
        stages.StartStage(GameDefinitions.GetWorldCreepLevel(world, world.ZoneDefinitions[zoneId], ZoneMode.Normal), castle, new(0, 1), _ => { });
    }
}
