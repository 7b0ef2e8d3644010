/*
 * Covers the static GameStats class, the balance lookups and the conversions between models and
 * saved records. GameStats looks static but works on the state of the current Engine, so each test
 * owns an engine and sets a tiny balance on it. The conversion tests go from model to record, and
 * mostly back, with distinct numbers, so that a swapped or lost field shows.
 */
namespace Vellumbra.Tests;

public sealed class GameStatsTests : IDisposable
{
    /// <summary>
    /// Field initializers run before the constructor body, so an engine is already current when the
    /// configuration is assigned.
    /// </summary>
    private readonly Engine game = new();

    /// <summary>
    /// Level 2 has no perks on purpose: it is the last level and also the case of a level without
    /// entries.
    /// </summary>
    public GameStatsTests() => GameStats.Configuration = new()
    {
        VipPerksPerLevel = new() { [1] = new() { [VipPerk.ItemBagSpace] = 10 }, [2] = [] },
        LootTable5v5 = new() { [1000] = new() { [500142] = 8 } },
    };

    public void Dispose() => game.Dispose();

    [Fact]
    public void Each_game_counts_for_itself()
    {
        GameStats.SetStats(new() { WeeklyStatistics = new() { [PlayerStatistic.AdsViewed] = 2 } });
        // The weekly count goes from 2 to 3, while the daily one, absent from the state set above,
        // starts at 0 and becomes 1.
        GameStats.IncrementStatistic(PlayerStatistic.AdsViewed, 1);
        // A new engine becomes current as it is built. Its count of 5 must not reach the first
        // game, and it has no configuration until one is set.
        using (var other = new Engine())
        {
            GameStats.IncrementStatistic(PlayerStatistic.AdsViewed, 5);
            Assert.Throws<InvalidOperationException>(() => GameStats.Configuration);
        }

        // Disposing of the other engine is not relied on to bring this one back, so it is made
        // current explicitly.
        game.MakeCurrent();
        var record = new PlayerInfo();
        GameStats.StoreStats(record);
        Assert.Equal(1, GameStats.GetDailyStatistic(PlayerStatistic.AdsViewed));
        Assert.Equal(3, record.WeeklyStatistics![PlayerStatistic.AdsViewed]);
    }

    [Fact]
    public void Perks_and_levels_end_with_the_balance()
    {
        // A level without that perk and a level beyond the table both yield 0 instead of failing.
        Assert.Equal([10, 0, 0], new[] { (VipPerk.ItemBagSpace, 1), (VipPerk.ItemBagSpace, 2), (VipPerk.DailyItems, 3) }
            .Select(perk => GameStats.GetVipPerkValue(perk.Item1, perk.Item2)));
        // Experience far beyond the table stops at the highest configured level.
        Assert.Equal(2, LevelCurves.GetVipLevelForExperience(1e9));
        Assert.Equal(8, GameStats.LootTable5v5[1000].Single().Count);
    }

    [Fact]
    public void A_set_is_described_tier_by_tier()
    {
        // With null as the second argument each of the three tiers is listed in grey. A category
        // without set bonuses gives an empty string, not null.
        Assert.Equal(
            "Item Affinity - [fa6bff]Trickster[-]\n[808080](2) - 5.00% Damage, 3.00% DodgeRate[-]\n"
            + "[808080](4) - 12.50% Damage, 7.50% DodgeRate[-]\n[808080](6) - 25.00% Damage, 15.00% DodgeRate[-]",
            GameStats.GetDescription(EquipmentCategory.Trickster, null));
        Assert.Equal("", GameStats.GetDescription(EquipmentCategory.Basic, null));
    }

    [Fact]
    public void A_production_queue_keeps_its_kinds_and_drops_empty_entries()
    {
        List<ProductionItem> queue = [new ItemUpgradeProductionItem { UpgradableItemId = 3 }, null!, new BlueprintProductionItem { BlueprintId = 4, Id = 9 }];
        var records = queue.ToClientRecord();
        Assert.Equal(3, Assert.IsType<ItemUpgradeProductionRecord>(records[0]).UpgradableItemId);
        // Three entries went in and two come back: the empty one is gone, so the blueprint moves
        // from index 2 to 1. Each entry must keep its concrete type.
        var back = records.ToModelRecord();
        Assert.Equal((2, 4, 9), (back.Count, Assert.IsType<BlueprintProductionItem>(back[1]).BlueprintId, back[1].Id));
    }

    [Fact]
    public void Achievements_keep_their_goals_in_their_records()
    {
        var record = StatisticAchievement.ToModel(new()
        {
            Id = 5,
            Description = "Win",
            AchievementType = AchievementType.Weekly,
            PriorAchievementId = 4,
            Rewards = [],
            StatisticType = PlayerStatistic.ZonesCompleted,
            Count = 7,
        });
        var back = StatisticAchievement.FromModel(record)!;
        Assert.Equal((5, "Win", AchievementType.Weekly, 4), (back.Id, back.Description, back.AchievementType, back.PriorAchievementId));
        Assert.Equal((PlayerStatistic.ZonesCompleted, 7), (back.StatisticType, back.Count));
        Assert.Equal((3, 20), (JobLevelAchievement.FromModel(new() { JobId = 3, JobLevel = 20, Rewards = [] })!.JobId, StageLevelAchievement.ToModel(new() { ZoneId = 20, Rewards = [] })!.ZoneId));
    }

    [Fact]
    public void Equal_stacks_stay_two_stacks()
    {
        // Builds a new object at each call, so the two stacks are equal in content but separate.
        ItemStack Stack() => new() { Item = new() { ItemId = 7 }, Count = 3.5 };
        var stacks = new List<ItemStack> { Stack(), Stack(), null! }.ToClientRecord();
        Assert.Equal((3, 3.5, 7), (stacks.Count, stacks[1].Count, stacks[1].Item.ItemId));
        // Unlike the production queue, a list of stacks keeps its empty places, and with them the
        // positions of the others.
        Assert.Null(stacks[2]);
    }
}
