namespace Vellumbra.Levels;

/// <summary>Works out what battles pay.</summary>
public static partial class BattleRewardCalculator
{
    /// <summary>Pays the rewards of the daily zone that the conquests of today have reached.</summary>
    [Soon]
    public static void CollectAnyAvailableAdaptiveZoneRewards(int worldId, int zoneId)
    {
    }
}
