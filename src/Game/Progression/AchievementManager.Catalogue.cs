/*
 * Builds the list of achievements and draws tasks from it. CreateAchievements appends worlds, then
 * campaign, daily and weekly statistics, then jobs, and publishes the list only when it is
 * complete; DrawTasks reads that list and so must come after it. Statistics get their ids from a
 * running counter, while worlds and jobs compute theirs, so the order of creation is part of the
 * ids. Rewards and tasks are picked with seeded Chance objects, which makes the order of picks and
 * of the pools matter too.
 */
namespace Vellumbra.Progression;

/// <summary>
/// The catalogue: all achievements of the campaign, and the tasks from which those of a day and a week are drawn. What is drawn
/// depends only on the date, so that everybody has the same tasks.
/// </summary>
public partial class AchievementManager
{
    // Players' records name achievements by their ids, so none may ever change: worlds take 1, 2 and then those from 2000001 on,
    // jobs three each from 1000001 on, statistics those between.
    private const int WorldsBeforeStatistics = 2;
    /// <summary>
    /// The id of world 2, the first that no longer fits before the statistics.
    /// </summary>
    private const int LaterWorlds = 2_000_001;
    private const int JobRanks = 1_000_001;

    private const int GemsForAds = 500;

    /// <summary>
    /// Picked from with a fixed seed, so a change to the order or number of entries changes which
    /// rewards the campaign's achievements get.
    /// </summary>
    private static readonly (int ItemId, double Amount)[] CampaignExtras =
    [
        (ItemHelper.POTION_1_ITEM_ID, 5), (ItemHelper.POTION_2_ITEM_ID, 3), (ItemHelper.POTION_3_ITEM_ID, 1), (ItemHelper.RECRUIT_REFRESH_ITEM_ID, 10),
        (ItemHelper.SCROLL_ITEM_ID, 2), (ItemHelper.COSMETIC_REROLL_ITEM_ID, 3),
    ];

    private static readonly (int ItemId, double Amount)[] DailyRewards =
    [
        (ItemHelper.BLUEPRINT_SHOP_TOKEN_ITEM_ID, 400), (ItemHelper.RECRUIT_REFRESH_ITEM_ID, 25), (ItemHelper.SCROLL_ITEM_ID, 20), (ItemHelper.SKILL_BOOK_ITEM_ID, 200),
        (ItemHelper.GEMS_ITEM_ID, 200), (ItemHelper.COSMETIC_REROLL_ITEM_ID, 4), (ItemHelper.DUNGEON_TOKEN_ITEM_ID, 2), (ItemHelper.SURVIVAL_SUPPLIES_ITEM_ID, 1),
        (ItemHelper.PREMIUM_REFRESH_ITEM_ID, 1),
    ];

    private static readonly (int ItemId, double Amount)[] WeeklyRewards =
    [
        (ItemHelper.BLUEPRINT_SHOP_TOKEN_ITEM_ID, 2000), (ItemHelper.CERTIFICATE_ITEM_ID, 20), (ItemHelper.RECRUIT_REFRESH_ITEM_ID, 100), (ItemHelper.SCROLL_ITEM_ID, 100),
        (ItemHelper.SKILL_BOOK_ITEM_ID, 1000), (ItemHelper.GEMS_ITEM_ID, 1000), (ItemHelper.COSMETIC_REROLL_ITEM_ID, 20), (ItemHelper.DUNGEON_TOKEN_ITEM_ID, 10),
        (ItemHelper.SURVIVAL_SUPPLIES_ITEM_ID, 3), (ItemHelper.MASTERY_CERTIFICATE_ITEM_ID, 1), (ItemHelper.PREMIUM_REFRESH_ITEM_ID, 2),
    ];

    /// <summary>Of the campaign, and all that a day or week may ask for.</summary>
    public IReadOnlyList<AchievementEntry> Achievements { get; private set; } = [];

    /// <summary>
    /// One date for the whole week, so the weekly rewards come out the same on whichever day the
    /// catalogue is built.
    /// </summary>
    private static DateTime Monday => DateTimeHelper.GetLastWeekday(Today, DayOfWeek.Monday);

    private void CreateAchievements()
    {
        List<AchievementEntry> all = [.. StageManager.Instance.WorldDefinitions.Values.Select(CreateWorldAchievement)];
        // The counter is raised before use, so the first statistic gets id 3, right after worlds 0
        // and 1 with ids 1 and 2.
        var lastId = WorldsBeforeStatistics;

        // The constant seed gives the campaign the same rewards at each start. Only tiers from the
        // third on, and not those for ads, take a pick, so another such tier shifts the picks of
        // all that follow.
        var chance = new Chance(0);
        List<ClientItemStack> pool = [.. CampaignExtras.Select(Stack), ItemHelper.CreateLootBox(Rarity.Uncommon, LootBoxType.Misc), ItemHelper.CreateLootBox(Rarity.Uncommon, LootBoxType.Potions)];
        // Gold and books are indexed by tier, so their arrays must be at least as long as the
        // thresholds. The lambda runs within this call, so giving chance and pool new values
        // further down leaves these rewards as they are.
        AddStatistics(AchievementType.Campaign, GameStats.GetCampaignStatisticThresholds, (statistic, tier) =>
        [
            Stack((ItemHelper.GOLD_ITEM_ID, GameStats.GetCampaignGoldRewards()[tier])),
            Stack((ItemHelper.SKILL_BOOK_ITEM_ID, GameStats.GetCampaignBookRewards(statistic)[tier])),
            IsForAds(statistic) ? Gems() : tier < 2 ? Stack((ItemHelper.POTION_1_ITEM_ID, 1)) : chance.Pick(pool),
        ]);

        chance = ChanceOf(Today);
        pool = [.. DailyRewards.Select(Stack), ItemHelper.CreateLootBox(Rarity.Rare, LootBoxType.Misc)];
        // Two picks may hit the same stack; Distinct then leaves a single reward instead of paying
        // it twice.
        AddStatistics(AchievementType.Daily, statistic => GameStats.GetDailyStatisticThresholds(statistic), (statistic, _) =>
            [.. new[] { chance.Pick(pool), IsForAds(statistic) ? Gems() : chance.Pick(pool) }.Distinct()]);

        chance = ChanceOf(Monday);
        pool = [.. WeeklyRewards.Select(Stack), ItemHelper.CreateLootBox(Rarity.Epic, LootBoxType.Misc)];
        AddStatistics(AchievementType.Weekly, statistic => GameStats.GetStatisticThresholds(statistic), (statistic, _) =>
        {
            // All three are drawn even for ads, where gems replace the third, so the picks for
            // later statistics do not depend on that case.
            var drawn = Draw(chance, pool, 3, stack => stack);
            return IsForAds(statistic) ? [drawn[0], drawn[1], Gems()] : drawn;
        });

        // Jobs compute their own ids and leave the counter alone, so their number does not affect
        // the statistics.
        all.AddRange(HeroFactory.Instance.JobDefinitions.SelectMany(CreateJobAchievements));
        Achievements = all;

        // Generic because campaign thresholds are doubles and the others ints. It advances lastId
        // across all three calls, so the calls must keep their order.
        void AddStatistics<T>(AchievementType type, Func<PlayerStatistic, T[]> targets, Func<PlayerStatistic, int, List<ClientItemStack>> rewards) where T : IConvertible
        {
            // Goes by enum value and then by tier. A tier added anywhere moves the ids of all
            // statistic achievements after it, those of later types included.
            foreach (var statistic in Enum.GetValues<PlayerStatistic>())
            {
                foreach (var (tier, target) in targets(statistic).Index())
                {
                    var count = Convert.ToDouble(target);
                    // Initializers run from top to bottom, so lastId is already this entry's own
                    // id when the prior one is computed: a second tier with id 4 follows id 3.
                    // Tasks of a day or week form no chain.
                    all.Add(new StatisticAchievement
                    {
                        Id = ++lastId,
                        AchievementType = type,
                        PriorAchievementId = type == AchievementType.Campaign && tier > 0 ? lastId - 1 : null,
                        Description = UiUtils.GetDescription(statistic, count),
                        Rewards = rewards(statistic, tier),
                        StatisticType = statistic,
                        Count = count,
                    });
                }
            }
        }
    }

    /// <summary>
    /// Worlds form one chain from world 0, across the gap in the ids: world 2 has id 2000001 and
    /// follows id 2. ZoneId is the highest zone id of the world.
    /// </summary>
    private static StageLevelAchievement CreateWorldAchievement(WorldDefinition world) => new()
    {
        Id = GetWorldId(world.Id),
        AchievementType = AchievementType.Campaign,
        PriorAchievementId = world.Id == 0 ? null : GetWorldId(world.Id - 1),
        Description = $"Complete World {world.Name}",
        Rewards = [Stack((ItemHelper.MASTERY_CERTIFICATE_ITEM_ID, 1)), Stack((ItemHelper.CERTIFICATE_ITEM_ID, 5)), ItemHelper.CreateLootBox(Rarity.Epic, LootBoxType.Misc)],
        WorldDefinitionId = world.Id,
        ZoneId = StageManager.MapZones(world).Max(zone => zone.Id),
    };

    /// <summary>
    /// Worlds 0 and 1 give 1 and 2; world 2 gives 2000001 and world 3 gives 2000002.
    /// </summary>
    private static int GetWorldId(int world) => world < WorldsBeforeStatistics ? world + 1 : LaterWorlds + world - WorldsBeforeStatistics;

    private static IEnumerable<JobLevelAchievement> CreateJobAchievements(JobTypeDefinition job)
    {
        // Counts on job ids from 1: job 1 takes 1000001 to 1000003, job 2 takes 1000004 to
        // 1000006.
        var firstId = JobRanks + (3 * (job.Id - 1));
        // A job of 3 stars pays 30 times the base rate at rank 3, then 60 times at rank 7 and 120
        // times at rank 10.
        var gold = LootManager.Instance.BaseOfflineExpRate * job.StarRating * 10;
        return
        [
            Create(0, 3, gold, Stack((ItemHelper.COSMETIC_REROLL_ITEM_ID, 5))),
            Create(1, 7, 2 * gold, ItemHelper.CreateLootBox(Rarity.Rare, LootBoxType.Misc)),
            Create(2, 10, 4 * gold, ItemHelper.CreateLootBox(Rarity.Epic, LootBoxType.Misc)),
        ];

        // The place, 0 to 2, sets both the id and the link to the rank before. The article depends
        // on a capital vowel, and the name must not be empty.
        JobLevelAchievement Create(int place, int rank, double gold, ClientItemStack extra) => new()
        {
            Id = firstId + place,
            AchievementType = AchievementType.Campaign,
            PriorAchievementId = place == 0 ? null : firstId + place - 1,
            Description = $"Get {("AEIOU".Contains(job.Name[0]) ? "an" : "a")} {job.Name} to rank {rank}",
            Rewards = [Stack((ItemHelper.GOLD_ITEM_ID, gold)), Stack((ItemHelper.CERTIFICATE_ITEM_ID, 5)), extra],
            JobId = job.Id,
            JobLevel = rank,
        };
    }

    /// <summary>The tasks of a day or week: of each statistic one at most. On Mondays, both begin with the same date and yet differ.</summary>
    private List<int> DrawTasks(AchievementType type, DateTime date) =>
        [.. Draw(ChanceOf(date.AddHours((int)type)), [.. Achievements.OfType<StatisticAchievement>().Where(one => one.AchievementType == type)], TasksAtOnce, one => one.StatisticType).Select(one => one.Id)];

    /// <summary>So many that differ in their key.</summary>
    private static List<T> Draw<T, TKey>(Chance chance, IReadOnlyList<T> from, int count, Func<T, TKey> key) where TKey : notnull
    {
        // Keeps the order of drawing, which the weekly rewards use when they take the first two.
        var drawn = new OrderedDictionary<TKey, T>();
        // Repeated keys are refused and drawn again, so the list must hold at least count
        // different keys, or the loop does not end.
        while (drawn.Count < count)
        {
            var one = chance.Pick(from);
            drawn.TryAdd(key(one), one);
        }

        return [.. drawn.Values];
    }

    /// <summary>Of its own, as the day may turn on any thread and in the middle of a battle.</summary>
    private static Chance ChanceOf(DateTime date) => new(unchecked((int)date.Ticks));

    /// <summary>
    /// Achievements for ads pay a fixed amount of gems in place of one drawn reward.
    /// </summary>
    private static bool IsForAds(PlayerStatistic statistic) => statistic == PlayerStatistic.AdsViewed;

    private static ClientItemStack Gems() => Stack((ItemHelper.GEMS_ITEM_ID, GemsForAds));

    private static ClientItemStack Stack((int ItemId, double Amount) reward) => ItemHelper.CreateItemStack(reward.ItemId, reward.Amount, 1, 0);
}
