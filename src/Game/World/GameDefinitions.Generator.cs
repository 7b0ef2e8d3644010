/*
 * Draws whole worlds from the tables below, under a fixed seed. GenerateWorldDefinitions makes the
 * first world and lets WithRandomWorldDefinitions add the others; both go through GenerateWorld.
 * That method creates the stages first, since zones refer to them by id, then adds ten map zones,
 * a survival zone and last the daily zone. A draft's id is its position in TileDrafts, so the
 * order of that table matters to the lists of ids.
 */
namespace Vellumbra.World;

/// <summary>
/// Draws worlds from tables of their own, always the same ones but for their names. The game plays those of the content; a
/// drawn world is a beginning for a new one, and lacks creep levels, loot and rewards.
/// </summary>
public static partial class GameDefinitions
{
    /// <summary>
    /// Also the base of the zones' own seeds: zone 3 gets 1340.
    /// </summary>
    private const int GeneratorSeed = 1337;
    /// <summary>
    /// Lies beyond the positions in TileDrafts, 0 to 21, so it cannot clash with a drafted stage in
    /// the same list.
    /// </summary>
    private const int SurvivalStageId = 888;
    /// <summary>
    /// A world takes two ids more than this, for survival and daily: the first world has map zones
    /// 0 to 9, then 10 and 11.
    /// </summary>
    private const int MapZoneCount = 10;

    /// <summary>Tiles of a drawn zone before the types that its table asks for.</summary>
    private const int DrawnTiles = 3;

    private static readonly string[] GrassMaps = ["FieldMap1", "GeneratedMapGrassLand1", "GeneratedMapGrassLand2"];
    private static readonly string[] DungeonMaps = ["Dungeon1", "Dungeon2", "Dungeon3"];
    private static readonly string[] MineMaps = ["Mine1", "Mine2", "Mine3"];
    private static readonly string[] GloomyMaps = ["FieldMap1Gloomy"];

    /// <summary>Without creeps, all kinds may come.</summary>
    private static readonly TileDraft[] TileDrafts =
    [
        new("Safe Farmlands", "hexPlainsFarm00", 1, [8, 9, 18], GrassMaps, 3, TileType.Common, 1),
        new("Farmlands", "hexPlainsFarm01", 1.25f, [8, 9], GrassMaps, 3, TileType.Common, 1.25),
        new("Abandoned Farmlands", "hexPlainsFarm02", 1.5f, [1, 2], ["GeneratedMapIce"], 3, TileType.Common, 1.5),
        new("Temple Ruins", "hexPlainsTempleRuins00", 1.5f, [1, 2, 4], DungeonMaps, 5, TileType.Rare, 4, Gems: 1),
        new("Hill Mine", "hexHillsMine02", 1, [5, 6, 7], MineMaps, 5, TileType.Mine, 1),
        new("Castle", "hexPlainsCastle00", 1, [], DungeonMaps, 5, TileType.Final, 10, Gems: 10),
        new("Fortress", "hexMountainFortress00", 1, [], DungeonMaps, 5, TileType.Final, 10, Gems: 10),
        new("Lawless Farmlands", "hexPlainsFarm03", 1.5f, [5, 6], GrassMaps, 3, TileType.Common, 1.5),
        new("Ruins", "hexMarshGraveyard00", 1.5f, [12, 15, 16, 17], GloomyMaps, 4, TileType.Uncommon, 3, Bosses: [12, 17]),
        new("Bandit Hideout", "hexForestBroadleafForester01", 1, [5, 6, 7], MineMaps, 5, TileType.Uncommon, 5),
        new("Small Hostile Village", "hexPlainsVillageSmall03", 1, [1, 2], ["FieldMap2"], 5, TileType.Uncommon, 4),
        new("Haunted Farmlands", "hexForestBroadleafForester00", 1.5f, [15, 16, 17], GloomyMaps, 3, TileType.Common, 1.5, Bosses: [17]),
        new("Bouncy Plains", "hexPlainsFarm02", 1, [18], GrassMaps, 3, TileType.Common, 1),
        new("Cactus Desert", "hexDesertDunesOasis00", 1, [13], ["GeneratedMapDesert", "GeneratedMapDesertHot"], 3, TileType.Common, 1),
        new("Mushroom Cave", "hexMountainCave00", 1, [14], ["Cave1"], 3, TileType.Common, 1),
        new("Bouncy Plains 2", "hexPlainsFarm00", 1, [20, 21], GrassMaps, 3, TileType.Common, 1),
        new("Bouncy Castle", "hexPlainsCastle00", 1, [18, 19, 20, 21, 22], DungeonMaps, 5, TileType.Final, 10, Gems: 10),
        new("Hill Mine", "hexHillsMine00", 1, [18, 19, 20, 21], MineMaps, 5, TileType.Mine, 1),
        new("Haunted Bouncy Plains", "hexForestBroadleafForester00", 1.25f, [21], GloomyMaps, 3, TileType.Uncommon, 1),
        new("Bouncy Plains 4", "hexForestBroadleafForester00", 1.5f, [18, 19, 20, 22], GrassMaps, 3, TileType.Rare, 1),
        new("Bouncy Plains 5", "hexForestBroadleafForester00", 1, [22], GrassMaps, 3, TileType.Common, 1),
        new("Cold Mountain", "hexVolcanoDormant03", 1, [22], ["Ice1"], 3, TileType.Common, 1),
    ];

    private static readonly (string Name, string Sprite)[] FriendlyMines =
        [("Friendly Mine", "hexMountainMine00"), ("Friendly Mine II", "hexMountainMine01"), ("Friendly Mine III", "hexMountainMine02"), ("Friendly Mine IV", "hexMountainMine03")];

    private static readonly (string Name, string Sprite)[] FriendlyVillages =
    [
        ("Holy Temple", "hexPlainsTemple00"), ("Inn", "hexPlainsInn00"), ("Village I", "hexPlainsVillage00"),
        ("Village II", "hexPlainsVillage01"), ("Village III", "hexPlainsVillage02"), ("Village IV", "hexPlainsVillage03"),
    ];

    /// <summary>A first world and five more.</summary>
    public static Dictionary<int, WorldDefinition> GenerateWorldDefinitions()
    {
        // The seed holds until the method ends, so it covers the world drawn here.
        using var seeded = Chance.Game.Seeded(GeneratorSeed);
        // Positions in TileDrafts: 16 is the Bouncy Castle and 17 a Hill Mine. Moving a draft in
        // the table changes what these numbers mean.
        var first = GenerateWorld(0, "Westerlands", [12, 15, 16, 17, 18, 19, 20], firstZone: 0);

        // In this world the last zone is a map like the others.
        first.ZoneDefinitions[^1].ZoneType = ZoneType.TileMap;
        // The second method seeds anew, so its worlds do not depend on how many draws the first
        // one took.
        return WithRandomWorldDefinitions(new() { [first.Id] = first }, 5);
    }

    /// <summary>
    /// Fills the dictionary that it is given and returns the same one. Worlds under the ids 1 to
    /// count are replaced, others stay, and a count of 0 changes nothing.
    /// </summary>
    public static Dictionary<int, WorldDefinition> WithRandomWorldDefinitions(Dictionary<int, WorldDefinition> worlds, int count)
    {
        using var seeded = Chance.Game.Seeded(GeneratorSeed);
        // World 1 starts at zone 13 and world 2 at 25. The step of 12 makes room for ten map
        // zones, survival and daily, so that zone ids do not overlap between these worlds.
        for (var (id, zone) = (1, MapZoneCount + 3); id <= count; (id, zone) = (id + 1, zone + MapZoneCount + 2))
        {
            worlds[id] = GenerateWorld(id, NameHelper.GetRandomName(), [.. Enumerable.Range(0, TileDrafts.Length)], zone);
        }

        return worlds;
    }

    /// <summary>A zone that grows with its id, with a stage for each type of tile that it may have, and a castle.</summary>
    public static ZoneDefinition GenerateZoneDefinition(IEnumerable<int> tileIds, IEnumerable<int> bonusTileIds, int zoneId, WorldDefinition world)
    {
        // Whole division makes the growth go in steps. Zone 0 is 1 by 3 tiles, zone 5 is 2 by 5,
        // and from zone 14 on it stays at 3 by 10. The weights for zone 5 are 5 common, 2
        // uncommon, 1 mine and 1 rare; in zone 0 they are all 0.
        var zone = new ZoneDefinition
        {
            Id = zoneId,
            Name = $"Zone {zoneId:00}",
            Seed = zoneId + GeneratorSeed,
            TilesWidth = Math.Min((zoneId / 3) + 1, 3),
            TilesHeight = Math.Min((zoneId / 2) + 3, 10),
            BonusTileDefinitionIds = [.. bonusTileIds],
            TileDefinitionIds = RandomGenerator.Random(tileIds, DrawnTiles, allowDuplicates: true, null),
            TileTypeProbabilityTable = new() { [TileType.Common] = zoneId, [TileType.Uncommon] = zoneId / 2, [TileType.Mine] = zoneId / 4, [TileType.Rare] = zoneId / 5 },
        };
        // A type with a weight needs at least one stage to draw from, and a final one is needed
        // even in zone 0, where no type has a weight. Thus the list may grow beyond the three
        // stages drawn.
        foreach (var type in zone.TileTypeProbabilityTable.Where(entry => entry.Value > 0).Select(entry => entry.Key).Append(TileType.Final))
        {
            // Single demands that each id in the list belongs to exactly one stage of the world,
            // so the world's stages must be complete before zones are made.
            if (!zone.TileDefinitionIds.Exists(id => world.TileDefinitions.Single(stage => stage.Id == id).TileType == type))
            {
                // Looks through all stages of the world, not just tileIds, and takes the first of
                // the type. For a missing final stage that is the Castle, id 5.
                zone.TileDefinitionIds.Add(world.TileDefinitions.First(stage => stage.TileType == type).Id);
            }
        }

        Log.Info($"{zone.Name} has {DrawnTiles} TileDefinitions");
        return zone;
    }

    /// <summary>
    /// Ids come from the position, starting at 0. Each call makes new stages with newly drawn creep
    /// tables, so worlds do not share them.
    /// </summary>
    public static List<StageBase> GenerateTileDefinitions() => [.. TileDrafts.Select((draft, id) => draft.Make(id))];

    /// <summary>Mines that give gems and gold, and villages that strengthen the heroes.</summary>
    public static List<StageBase> GenerateBonusTileDefinitions()
    {
        List<StageBase> stages = [];
        // Four steps give gems of 1 to 4 and gold of 100 to 400. The name is drawn apart from the
        // step, so a higher numeral does not mean a higher reward; the two stages of a step share
        // it.
        for (var step = 1; step <= FriendlyMines.Length; step++)
        {
            var (name, sprite) = RandomGenerator.Random(FriendlyMines);
            stages.Add(new CurrencyBonusStage { Name = name, TileSpriteName = sprite, TileType = TileType.Bonus, GemReward = step });
            stages.Add(new CurrencyBonusStage { Name = name, TileSpriteName = sprite, TileType = TileType.Bonus, GoldReward = 100 * step });
        }

        foreach (var type in Enum.GetValues<BonusType>())
        {
            // Stronger means shorter: step 1 gives 1 percent with a duration of 3, step 3 gives 3
            // percent with a duration of 1.
            for (var step = 1; step <= 3; step++)
            {
                var (name, sprite) = RandomGenerator.Random(FriendlyVillages);
                stages.Add(new BonusEffectStage { Name = name, TileSpriteName = sprite, TileType = TileType.StatusEffect, BonusType = type, Duration = 4 - step, PercentageAmount = step });
            }
        }

        // Numbered at the end in the order of adding. These ids start at 0 like those of the
        // ordinary stages, so the two kinds have to stay in separate lists.
        foreach (var (id, stage) in stages.Index())
        {
            stage.Id = id;
        }

        return stages;
    }

    /// <summary>A stage with all that live on the zones' tiles.</summary>
    public static ZorvaneStage GetSurvivalStageDefinition(IEnumerable<FiniteStage> stages) => new()
    {
        Id = SurvivalStageId,
        Name = "Survival",
        TileSpriteName = "hexMountainFortress00",
        UnitHealthMultiplier = 1,
        UnitDamageMultiplier = 1,
        GoldMultiplier = 1,
        LootTable = [],
        UnitTable = MergeUnitTables(stages.Select(stage => stage.UnitTable)),
        UsableMaps = [.. stages.SelectMany(stage => stage.UsableMaps).Distinct()],
    };

    /// <summary>
    /// Builds a new table and leaves the given ones as they are; no tables give an empty one.
    /// </summary>
    public static OrderedDictionary<int, double> MergeUnitTables(IEnumerable<OrderedDictionary<int, double>> tables)
    {
        var merged = new OrderedDictionary<int, double>();
        foreach (var (creep, weight) in tables.SelectMany(table => table))
        {
            // Adds up the weights of a creep that occurs in several tables. {1: 2, 5: 1} and {5:
            // 3} become {1: 2, 5: 4}, in the order in which creeps first appear.
            merged[creep] = merged.GetValueOrDefault(creep) + weight;
        }

        return merged;
    }

    private static WorldDefinition GenerateWorld(int id, string name, List<int> tileIds, int firstZone)
    {
        var world = new WorldDefinition { Id = id, Name = name, ZoneDefinitions = [], TileDefinitions = GenerateTileDefinitions(), BonusTileDefinitions = GenerateBonusTileDefinitions() };
        List<int> bonusIds = [.. world.BonusTileDefinitions.Select(stage => stage.Id)];
        Log.Info($"{tileIds.Count} Total TileDefinitions");
        for (var zone = firstZone; zone < firstZone + MapZoneCount; zone++)
        {
            world.ZoneDefinitions.Add(GenerateZoneDefinition(tileIds, bonusIds, zone, world));
        }

        // Taken after the ten map zones and before the other two, so the survival stage draws on
        // creeps and maps of the map zones; what the daily zone alone adds does not count.
        var used = world.ZoneDefinitions.SelectMany(zone => zone.TileDefinitionIds).ToHashSet();
        // The stages are copied into a list before the new one is added, as the world's own list
        // must not change while it is read.
        world.TileDefinitions.Add(GetSurvivalStageDefinition([.. world.TileDefinitions.OfType<FiniteStage>().Where(stage => used.Contains(stage.Id))]));
        world.ZoneDefinitions.Add(new()
        {
            Id = firstZone + MapZoneCount,
            Name = "Survival",
            ZoneType = ZoneType.Survival,
            Seed = GeneratorSeed,
            TileDefinitionIds = [SurvivalStageId],
        });
        // Its id sets its size like any other zone: in the first world it is 11, which gives 3 by
        // 8 tiles.
        var daily = GenerateZoneDefinition(tileIds, bonusIds, firstZone + MapZoneCount + 1, world);
        (daily.ZoneType, daily.Name) = (ZoneType.AdaptiveTileMap, "Adaptive");
        // Must stay the last zone, because GenerateWorldDefinitions finds it by that place.
        world.ZoneDefinitions.Add(daily);
        return world;
    }

    /// <param name="Bosses">Those of the creeps that come as bosses; none for all.</param>
    private sealed record TileDraft(
        string Name, string Sprite, float Strength, int[] Creeps, string[] Maps, int Levels, TileType Type, double Gold, double Gems = 0, int[]? Bosses = null)
    {
        /// <summary>
        /// The creeps are drawn before the bosses, and a change of that order would change later
        /// draws. A draft without creeps, such as the Castle, draws both tables without a limit;
        /// Ruins limits its bosses to 12 and 17, and Farmlands, which names none, uses its creeps 8
        /// and 9 for both. Strength raises health and damage alike, and mines alone add to offline
        /// gold.
        /// </summary>
        public StageBase Make(int id) => new FiniteStage
        {
            Id = id,
            Name = Name,
            TileSpriteName = Sprite,
            TileType = Type,
            UnitHealthMultiplier = Strength,
            UnitDamageMultiplier = Strength,
            UnitTable = Creeps.Length == 0 ? RandomGenerator.GetRandomUnitTable() : RandomGenerator.GetRandomUnitTable(Creeps),
            BossTable = Creeps.Length == 0 ? RandomGenerator.GetRandomBossTable() : RandomGenerator.GetRandomBossTable(Bosses ?? Creeps),
            UsableMaps = [.. Maps],
            NumberOfLevels = Levels,
            GoldMultiplier = Gold,
            GemReward = Gems,
            OfflineGoldIncrement = Type == TileType.Mine ? 1 : 0,
        };
    }
}
