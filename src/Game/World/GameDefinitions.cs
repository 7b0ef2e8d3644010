namespace Vellumbra.World;

/// <summary>Worlds, zones and dungeons, and the rules that follow from them and from the player's progress.</summary>
public static partial class GameDefinitions
{
    /// <summary>The daily zone never begins below this creep level.</summary>
    private const int LowestAdaptiveLevel = 100;

    /// <summary>High enough that rounding does not matter when a creep's power per level is measured.</summary>
    private const int MeasuringLevel = 10_000;

    public static List<WorldDefinition> LoadWorldDefinitions() =>
        AssetBundleManager.GetDownloadedAssetBundle("world_definitions").ReadAll<WorldDefinition>();

    public static List<DungeonDefinition> LoadDungeonDefinitions() =>
        AssetBundleManager.GetDownloadedAssetBundle("dungeon_definitions").ReadAll<DungeonDefinition>();

    /// <summary>A star for each mode in which a zone with a map was completed.</summary>
    public static int GetCollectedStarsForWorld(WorldProgressionData progress)
    {
        if (!StageManager.Instance.WorldDefinitions.TryGetValue(progress.WorldDefinitionId, out var world))
        {
            return 0;
        }

        return progress.CompletedZonesById
            .Where(zone => zone.Key >= 0 && zone.Key < world.ZoneDefinitions.Count && world.ZoneDefinitions[zone.Key].ZoneType == ZoneType.TileMap)
            .Sum(zone => zone.Value.Distinct().Count());
    }

    public static int GetTotalStarsForWorld(WorldDefinition world) => 3 * StageManager.MapZones(world).Count();

    /// <summary>Without those that only come as bosses.</summary>
    public static IEnumerable<int> GetCreepIdsInWorld(WorldDefinition world) =>
        world.TileDefinitions.OfType<FiniteStage>().SelectMany(stage => stage.UnitTable.Keys).Distinct();

    /// <summary>The items that look like what the world's creeps wear.</summary>
    public static List<EquipmentItem> GetEquipmentUsedByCreepsInWorld(WorldDefinition world)
    {
        List<EquipmentItem> equipment = [.. ItemManager.Instance.ItemIndex.Values.OfType<EquipmentItem>()];
        return [.. GetCreepIdsInWorld(world)
            .Select(UnitFactory.Instance.GetCreepModel)
            .Select(creep => creep?.DefaultEquipment)
            .OfType<CharEquipmentMulti>()
            .SelectMany(worn => (List<string>?[])
            [
                worn.Armor, worn.Back, worn.Boots, worn.Cape, worn.Earrings, worn.Glasses, worn.Gloves, worn.Helmet, worn.Mask, worn.Shield, worn.Weapons,
            ])
            .SelectMany(names => names ?? [])
            .Distinct()
            .SelectMany(name => equipment.Where(item => item.SpriteName == name))];
    }

    public static int GetStageLevelCount(FiniteStage stage, ZoneMode mode) => mode switch
    {
        ZoneMode.Endurance => stage.NumberOfLevels * 3,
        ZoneMode.Horde => 1,
        _ => stage.NumberOfLevels,
    };

    /// <summary>How many creeps come at once at this creep level.</summary>
    public static int GetCreepsPerLevel(int level) => Math.Min((level / 20) + 1, GameStats.Configuration.MaxCreepsPerLevel);

    public static int GetBaseCreepLevel(WorldDefinition world, ZoneDefinition zone, ZoneMode mode) => zone.ZoneType == ZoneType.AdaptiveTileMap
        ? StageManager.Instance.WorldProgress[world.Id].DailyZoneBaseLevel ?? LowestAdaptiveLevel
        : GetWorldCreepLevel(world, zone, mode);

    public static int GetWorldCreepLevel(WorldDefinition world, ZoneDefinition zone, ZoneMode mode) =>
        (int)(world.BaseCreepLevelByMode[mode] + (world.CreepLevelPerZoneByMode[mode] * zone.Id));

    /// <summary>The creep level at which this creep is as strong as the part of the power asks.</summary>
    public static double GetCreepLevelForPower(int creepId, double targetPower, float factor, float healthFactor, float damageFactor)
    {
        var measured = UnitFactory.Instance.BuildScaledCreep(MeasuringLevel, MeasuringLevel, creepId, healthFactor, damageFactor);
        return Math.Ceiling(factor * targetPower / (measured.PowerRating / MeasuringLevel));
    }

    public static double GetRandomCreepLevelForPower(double targetPower, float factor) =>
        GetCreepLevelForPower(RandomGenerator.Random(UnitFactory.Instance.CreepModels).Id, targetPower, factor, 1, 1);

    /// <summary>The level of the world's daily zone, which grows with the player.</summary>
    public static double GetAdaptiveCreepLevel(WorldDefinition world)
    {
        var castle = world.GetCastle(world.ZoneDefinitions.Single(zone => zone.ZoneType == ZoneType.AdaptiveTileMap));
        var power = Math.Truncate(HeroManager.Instance.GetPlayerPowerIncludingInactive(false) * GameStats.Configuration.CreepAdaptivePowerMultiplier);
        var level = castle.UnitTable.Keys.Min(id => GetCreepLevelForPower(id, power, GameStats.Configuration.CreepAdaptiveBaseLevelMultiplier, 1, 1));
        return Math.Max(level, LowestAdaptiveLevel);
    }

    /// <summary>What a wave of the zone is worth, on average over its creeps.</summary>
    public static double GetAverageWavePower(WorldDefinition world, ZoneDefinition zone, ZoneMode mode)
    {
        var creeps = world.GetStages(zone).OfType<FiniteStage>().SelectMany(stage => stage.UnitTable.Keys).Distinct();
        return AverageWavePower(creeps, GetBaseCreepLevel(world, zone, mode));
    }

    public static double GetAverageWavePower(FiniteStage stage, int level) => Math.Round(AverageWavePower(stage.UnitTable.Keys, level));

    private static double AverageWavePower(IEnumerable<int> creepIds, int level) =>
        creepIds.Select(id => UnitFactory.Instance.BuildScaledCreep(level, level, id, 1, 1).PowerRating * GetCreepsPerLevel(level)).DefaultIfEmpty().Average();
}
