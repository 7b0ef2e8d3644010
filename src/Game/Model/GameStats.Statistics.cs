namespace Vellumbra.Model;

public static partial class GameStats
{
    /// <summary>Guards the counters of all three periods.</summary>
    public static Lock StatisticsLock => Own.Statistics.Lock;

    /// <summary>What the player has done since the account was made.</summary>
    public static StatisticCounters AllTimeStatistics => Own.Statistics.AllTime;

    public static StatisticCounters DailyStatistics => Own.Statistics.Daily;

    public static StatisticCounters WeeklyStatistics => Own.Statistics.Weekly;

    /// <summary>Goes on from what the player's record holds.</summary>
    public static void SetStats(PlayerInfo player) => Own.Statistics.Load(player);

    /// <summary>Puts copies of the counters into the player's record, before it is saved.</summary>
    public static void StoreStats(PlayerInfo player) => Own.Statistics.Store(player);

    /// <summary>Counts in all three periods; the first count of a new day or week begins them anew.</summary>
    public static void IncrementStatistic(PlayerStatistic statistic, double amount)
    {
        var statistics = Own.Statistics;
        lock (statistics.Lock)
        {
            Engine.Current.One<AchievementManager>()?.CheckForResets(false);
            statistics.Increment(statistic, amount);
        }
    }

    /// <summary>For the highest ever reached.</summary>
    public static void SetStatisticMax(PlayerStatistic statistic, double value) => Own.Statistics.Raise(statistic, value);

    public static double GetDailyStatistic(PlayerStatistic statistic) => DailyStatistics[statistic];

    /// <summary>Whoever counts first on a new day does this, on any thread: the player's record follows with the next save.</summary>
    public static void ResetDailyStatistics() => Reset(DailyStatistics);

    public static void ResetWeeklyStatistics() => Reset(WeeklyStatistics);

    /// <summary>What the campaign's achievements ask for, tier by tier.</summary>
    public static double[] GetCampaignStatisticThresholds(PlayerStatistic statistic) => StatisticTargets.Campaign(statistic);

    /// <summary>Gold by tier.</summary>
    public static double[] GetCampaignGoldRewards() => StatisticTargets.CampaignGold();

    /// <summary>Skill books by tier.</summary>
    public static int[] GetCampaignBookRewards(PlayerStatistic statistic) => StatisticTargets.CampaignBooks(statistic);

    public static int[] GetDailyStatisticThresholds(PlayerStatistic statistic) => StatisticTargets.Daily(statistic);

    /// <summary>What the week's achievements ask for.</summary>
    public static int[] GetStatisticThresholds(PlayerStatistic statistic) => StatisticTargets.Weekly(statistic);

    private static void Reset(StatisticCounters counters)
    {
        Own.Statistics.Reset(counters);
        SaveTimer.Ask();
    }
}
