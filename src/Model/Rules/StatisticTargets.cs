/*
 * Answers from fixed tables how far a statistic must climb for each achievement tier and what the
 * campaign's tiers pay. Campaign, CampaignBooks and CampaignGold line up by tier index: the fourth
 * tier of HeroesKilled, index 3, asks for 100 and pays 750 books and 5e8 gold. Daily and Weekly
 * hold targets only. An empty array means that the statistic has no tiers there, while one without
 * an arm throws, so a new PlayerStatistic needs an arm in all four switches.
 */
using static ZorvaneServer.Model.Model.PlayerInfo.PlayerStatistic;

namespace Vellumbra.Rules;

/// <summary>What each statistic must reach for its achievements, and what the campaign's tiers pay. Every call makes a new array.</summary>
public static class StatisticTargets
{
    /// <summary>
    /// Targets ascend within a row. Each row must be as long as the one for the same statistic in
    /// CampaignBooks and no longer than the 12 entries of CampaignGold: TournamentsWon uses all 12,
    /// TotalHeroCount the first 5. A tier added here alone would have no books to pay. The type is
    /// double because TotalGoldEarned runs to 1e21, beyond the range of int and long. The last
    /// target of MaxHeroReincarnation, 39, equals HeroMaxReincarantionCount of StatConfiguration
    /// for a highest hero level of 2000, as 2000 / 50 - 1 is 39.
    /// </summary>
    public static double[] Campaign(PlayerStatistic statistic) => statistic switch
    {
        TilesCompleted => [1, 30, 100, 500, 1000, 5000, 10000, 20000, 50000, 100000, 1000000],
        ZonesCompleted or DailyZonesCompleted => [1, 5, 25, 100, 200, 400, 800, 1600, 4000, 10000, 20000],
        CreepsKilled => [10, 500, 5000, 50000, 100000, 200000, 600000, 1200000, 2500000],
        HeroesKilled => [5, 25, 50, 100, 200, 500, 1000, 2500, 5000, 10000, 50000, 100000],
        LootChestsCollected => [5, 50, 200, 500, 5000, 10000, 20000, 60000, 120000, 250000],
        ItemsCrafted => [1, 3, 7, 10, 20, 40, 60, 125, 250, 500, 1000],
        ItemLevelsUpgraded => [5, 25, 125, 250, 500, 1000, 3250, 7500, 15000, 30000],
        ItemsCombined => [10, 100, 500, 1000, 2000, 5000, 10000, 50000, 100000],
        TotalGoldEarned => [1e7, 1e9, 1e12, 1e15, 1e18, 1e21],
        TotalGemsEarned => [250, 1000, 5000, 25000, 100000, 250000, 1000000],
        PvpGamesWon or PvpGamesPlayed or FiveVFiveGamesWon or FiveVFiveGamesPlayed or SurvivalGamesPlayed or DungeonsCompleted
            or NineVNineGamesWon or NineVNineGamesPlayed => [5, 10, 25, 50, 100, 200, 500, 1000, 5000, 10000],
        TournamentsWon => [1, 2, 3, 5, 7, 9, 12, 15, 20, 25, 50, 100],
        TournamentsPlayed => [1, 2, 4, 6, 8, 10, 15, 20, 25, 30, 60, 120],
        TotalCharacterLevels => [50, 150, 400, 1000, 2500, 10000, 20000, 40000, 50000],
        MaxEverCharacterLevel => [25, 125, 250, 400, 500, 750, 1000, 1500, 1750, 2000],
        TotalJobLevels => [1, 5, 10, 15, 20, 25, 50, 75, 100, 150],
        MaxHeroReincarnation => [1, 5, 10, 15, 20, 30, 39],
        ReincarnationCount => [1, 10, 25, 100, 200, 400, 500],
        TotalHeroCount => [2, 5, 25, 50, 100],
        ItemsExchanged => [10, 100, 250, 750, 2000, 4000, 8000, 16000, 32000],
        AdsViewed => [5, 25, 50, 100, 500, 1000, 5000],
        ItemsPurchased => [],
        _ => throw NotSupported(),
    };

    /// <summary>Skill books, for the same tiers as <see cref="Campaign"/>.</summary>
    public static int[] CampaignBooks(PlayerStatistic statistic) => statistic switch
    {
        TilesCompleted or ZonesCompleted or DailyZonesCompleted => [100, 200, 300, 400, 500, 1000, 2500, 5000, 7500, 15000, 40000],
        CreepsKilled => [100, 250, 500, 1000, 2500, 5000, 7500, 15000, 40000],
        HeroesKilled => [200, 250, 500, 750, 1000, 1500, 2000, 2500, 5000, 7500, 15000, 25000],
        LootChestsCollected => [100, 250, 500, 1000, 2000, 3000, 4000, 5000, 10000, 20000],
        ItemsCrafted => [200, 300, 400, 500, 750, 1000, 2000, 3000, 4000, 5000, 10000],
        ItemLevelsUpgraded => [200, 250, 300, 350, 500, 2000, 3000, 4000, 5000, 10000],
        ItemsCombined => [100, 250, 500, 1000, 2000, 3000, 4000, 5000, 10000],
        TotalGoldEarned => [250, 500, 1000, 3000, 5000, 10000],
        TotalGemsEarned => [250, 500, 1000, 2000, 3000, 5000, 10000],
        PvpGamesWon => [300, 400, 500, 750, 1000, 2000, 5000, 10000, 25000, 50000],
        PvpGamesPlayed or FiveVFiveGamesWon or FiveVFiveGamesPlayed or SurvivalGamesPlayed or DungeonsCompleted
            or NineVNineGamesWon or NineVNineGamesPlayed => [200, 300, 400, 500, 1000, 2000, 3000, 5000, 12500, 25000],
        TournamentsWon => [2500, 3500, 5000, 7500, 10000, 12000, 15000, 20000, 25000, 50000, 100000, 200000],
        TournamentsPlayed => [200, 300, 400, 500, 750, 1000, 1250, 2500, 5000, 10000, 15000, 30000],
        TotalCharacterLevels => [125, 250, 500, 750, 1250, 2500, 5000, 10000, 50000],
        MaxEverCharacterLevel => [200, 300, 400, 500, 750, 1250, 2500, 5000, 10000, 25000],
        TotalJobLevels => [1000, 2000, 3000, 4000, 5000, 7500, 12500, 15000, 20000, 50000],
        MaxHeroReincarnation => [100, 250, 500, 1500, 2500, 10000, 20000],
        ReincarnationCount => [250, 500, 750, 1250, 2500, 10000, 40000],
        TotalHeroCount => [250, 1000, 2500, 10000, 20000],
        ItemsExchanged => [150, 200, 250, 500, 750, 1250, 2500, 5000, 20000],
        AdsViewed => [500, 1000, 2000, 3000, 4000, 5000, 10000],
        ItemsPurchased => [],
        _ => throw NotSupported(),
    };

    /// <summary>Gold by tier, the same for all statistics.</summary>
    public static double[] CampaignGold() => [1e5, 1e6, 1e8, 5e8, 1e9, 5e8, 1e11, 5e11, 1e12, 5e12, 1e14, 1e16];

    /// <summary>
    /// Targets ascend, three to a statistic, except that TournamentsPlayed has a single one; go by
    /// the length of the array and don't count on three. Seven statistics, such as TotalGoldEarned
    /// and TotalHeroCount, give an empty array, so reading index 0 unchecked would throw for them.
    /// DailyZonesCompleted has other targets here than ZonesCompleted, though the two share a row
    /// in Campaign.
    /// </summary>
    public static int[] Daily(PlayerStatistic statistic) => statistic switch
    {
        TilesCompleted => [30, 60, 120],
        ZonesCompleted => [5, 10, 25],
        CreepsKilled => [500, 1200, 2400],
        HeroesKilled => [25, 50, 100],
        LootChestsCollected => [50, 100, 150],
        ItemsCrafted or SurvivalGamesPlayed => [1, 3, 5],
        ItemLevelsUpgraded or DailyZonesCompleted => [15, 30, 60],
        ItemsCombined => [10, 25, 50],
        PvpGamesWon or AdsViewed => [3, 5, 10],
        PvpGamesPlayed => [5, 10, 15],
        TournamentsPlayed => [1],
        TotalCharacterLevels => [200, 300, 500],
        TotalJobLevels => [1, 2, 3],
        ReincarnationCount => [4, 8, 12],
        ItemsExchanged => [20, 30, 50],
        FiveVFiveGamesWon or DungeonsCompleted or NineVNineGamesWon => [5, 10, 20],
        FiveVFiveGamesPlayed or NineVNineGamesPlayed => [20, 40, 60],
        TotalGoldEarned or TotalGemsEarned or TournamentsWon or MaxEverCharacterLevel or MaxHeroReincarnation or TotalHeroCount
            or ItemsPurchased => [],
        _ => throw NotSupported(),
    };

    /// <summary>
    /// Three ascending targets for each statistic, or none for the same seven that are empty in
    /// Daily. The numbers are set by hand and can't be derived from the daily ones: TilesCompleted
    /// asks for seven times as much, 210 against 30, but LootChestsCollected for only three times,
    /// 150 against 50. A change in Daily therefore needs its own look here.
    /// </summary>
    public static int[] Weekly(PlayerStatistic statistic) => statistic switch
    {
        TilesCompleted => [210, 420, 840],
        ZonesCompleted => [50, 100, 200],
        CreepsKilled => [10000, 30000, 50000],
        HeroesKilled => [200, 300, 500],
        LootChestsCollected => [150, 300, 600],
        ItemsCrafted => [7, 14, 21],
        ItemLevelsUpgraded => [400, 600, 1000],
        ItemsCombined => [400, 800, 1200],
        PvpGamesWon => [21, 35, 49],
        PvpGamesPlayed => [35, 70, 115],
        TournamentsPlayed => [2, 4, 6],
        TotalCharacterLevels => [500, 750, 1000],
        TotalJobLevels => [4, 6, 8],
        ReincarnationCount => [20, 30, 40],
        ItemsExchanged => [50, 100, 150],
        AdsViewed => [20, 35, 50],
        FiveVFiveGamesWon or NineVNineGamesWon => [30, 60, 120],
        FiveVFiveGamesPlayed or DailyZonesCompleted or NineVNineGamesPlayed => [100, 200, 300],
        SurvivalGamesPlayed => [5, 10, 20],
        DungeonsCompleted => [15, 25, 40],
        TotalGoldEarned or TotalGemsEarned or TournamentsWon or MaxEverCharacterLevel or MaxHeroReincarnation or TotalHeroCount
            or ItemsPurchased => [],
        _ => throw NotSupported(),
    };

    /// <summary>
    /// Builds the exception and leaves the throwing to the switch arm, which needs a throw
    /// expression where the other arms give an array.
    /// </summary>
    private static NotSupportedException NotSupported() => new("PlayerStatistic not supported");
}
