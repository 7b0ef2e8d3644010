namespace Vellumbra.World;

/// <summary>Worlds, zones and dungeons, and the rules that follow from them and from the player's progress.</summary>
public static partial class GameDefinitions
{
    public static List<WorldDefinition> LoadWorldDefinitions() =>
        AssetBundleManager.GetDownloadedAssetBundle("world_definitions").ReadAll<WorldDefinition>();

    public static List<DungeonDefinition> LoadDungeonDefinitions() =>
        AssetBundleManager.GetDownloadedAssetBundle("dungeon_definitions").ReadAll<DungeonDefinition>();

    public static int GetCollectedStarsForWorld(WorldProgressionData progress) => throw new NotImplementedException();

    public static int GetTotalStarsForWorld(WorldDefinition world) => throw new NotImplementedException();

    public static int GetStageLevelCount(FiniteStage stage, ZoneMode mode) => throw new NotImplementedException();

    /// <summary>How many creeps come at once at this creep level.</summary>
    public static int GetCreepsPerLevel(int level) => throw new NotImplementedException();

    public static int GetBaseCreepLevel(WorldDefinition world, ZoneDefinition zone, ZoneMode mode) => throw new NotImplementedException();

    public static int GetWorldCreepLevel(WorldDefinition world, ZoneDefinition zone, ZoneMode mode) => throw new NotImplementedException();

    /// <summary>The creep level at which this creep is as strong as the part of the power asks.</summary>
    public static double GetCreepLevelForPower(int creepId, double targetPower, float factor, float healthFactor, float damageFactor) =>
        throw new NotImplementedException();

    public static double GetRandomCreepLevelForPower(double targetPower, float factor) => throw new NotImplementedException();

    public static double GetAdaptiveCreepLevel(WorldDefinition world) => throw new NotImplementedException();

    /// <summary>Scrolls of all breakthroughs that the hero has made.</summary>
    public static double GetTotalReincarnationCost(JobBasedHeroViewModel hero) => throw new NotImplementedException();

    /// <summary>Certificates of all promotions in the hero's active job.</summary>
    public static double GetTotalPromotionCost(JobBasedHeroViewModel hero) => throw new NotImplementedException();

    public static double GetBooksSpentOnSkills(JobBasedHeroViewModel hero, double factor) => throw new NotImplementedException();

    /// <summary>Of one mastery level.</summary>
    public static double GetBooksSpentOnMastery(JobBasedHeroViewModel hero, int masteryLevel) => throw new NotImplementedException();

    /// <summary>Of all mastery levels, times the factor. Write 1.0: a whole number means one level.</summary>
    public static double GetBooksSpentOnMastery(JobBasedHeroViewModel hero, double factor) => throw new NotImplementedException();

    public static double GetMasteryItemsSpent(JobBasedHeroViewModel hero, double factor) => throw new NotImplementedException();

    public static int GetVipLevel() => throw new NotImplementedException();

    /// <summary>Free dungeon runs a day.</summary>
    public static int GetDailyDungeonTokens(bool includeVip) => throw new NotImplementedException();

    public static bool IsZoneModeUnlocked(int worldId, int zoneId, ZoneMode mode) => throw new NotImplementedException();

    public static int GetMaxHeroCount() => throw new NotImplementedException();

    /// <summary>How many heroes a formation holds at this captain level.</summary>
    public static int GetFormationSlotCount(int captainLevel) => Math.Min((captainLevel / 4) + 1, 9);

    public static int GetMaxHeroBreakthroughCount() => throw new NotImplementedException();
}
