namespace Vellumbra.Progression;

/// <summary>How far the player has come, and what he has collected.</summary>
public partial class AchievementManager
{
    public bool IsCollected(int achievementId) => state != null
        && (state.CollectedAchievementIds.Contains(achievementId) || state.DailyCollectedAchievementIds.Contains(achievementId) || state.WeeklyCollectedAchievementIds.Contains(achievementId));

    /// <summary>What the player can work on or collect: the tasks of the day or week, and of the campaign the next of each chain.</summary>
    public List<AchievementEntry> GetOpenAchievements(AchievementType type) =>
    [
        .. GetAchievements(type).Where(one => !IsCollected(one.Id) && (one.PriorAchievementId is not { } prior || IsCollected(prior))),
    ];

    public int GetUncollectedRewardsCount(AchievementType type) => GetOpenAchievements(type).Count(IsComplete);

    /// <summary>How much of an item lies ready, also in the later links of a chain.</summary>
    public double GetUncollected(int itemId) => Enum.GetValues<AchievementType>().SelectMany(GetAchievements).Where(one => !IsCollected(one.Id) && IsComplete(one))
        .SelectMany(one => one.Rewards).Where(reward => reward.Item.ItemId == itemId).Sum(reward => reward.Count);

    public bool IsComplete(AchievementEntry achievement) => GetProgressValue(achievement).Fraction >= 1;

    /// <summary>The share of the goal, which may be more than 1, and "3/5".</summary>
    public (float Fraction, string Text) GetProgressValue(AchievementEntry achievement)
    {
        var (value, goal) = achievement switch
        {
            StatisticAchievement statistic => (CountersOf(statistic.AchievementType)[statistic.StatisticType], statistic.Count),
            JobLevelAchievement job => (HeroManager.Instance.Heroes.Max(hero => hero.GetJobLevel(job.JobId)), job.JobLevel),
            StageLevelAchievement world => GetZones(world.WorldDefinitionId),
            _ => throw new NotSupportedException("Unknown achievement type"),
        };
        return ((float)(value / goal), $"{UiUtils.AbbreviateNumber(value)}/{UiUtils.AbbreviateNumber(goal)}");
    }

    /// <summary>Gives the rewards. False when there are none any more: they have been given, or the day has just turned.</summary>
    public bool TryCollect(AchievementEntry achievement)
    {
        lock (GameStats.StatisticsLock)
        {
            CheckForResets(true);
            if (!GetOpenAchievements(achievement.AchievementType).Exists(one => one.Id == achievement.Id && IsComplete(one)))
            {
                return false;
            }

            CollectedOf(achievement.AchievementType).Add(achievement.Id);
        }

        AnalyticsEvents.CustomEvent(
            "Achievement_Collected",
            new() { ["AchievementType"] = $"{achievement.AchievementType}", ["AchievementDescription"] = achievement.Description },
            new() { ["AchievementId"] = achievement.Id });
        ItemManager.Instance.AddItemStacks(achievement.Rewards, notify: true);
        SaveTimer.Ask();
        RefreshUncollectedBadge();
        return true;
    }

    /// <summary>Tells beside the awards' button how many wait.</summary>
    public void RefreshUncollectedBadge()
    {
        if (Engine.One<UIUpdater>() is { } bars)
        {
            UiUtils.ShowBadge(bars.PendingAchievementLabel, Enum.GetValues<AchievementType>().Sum(GetUncollectedRewardsCount));
        }
    }

    private static (double Won, double All) GetZones(int worldId)
    {
        List<ZoneDefinition> zones = [.. StageManager.MapZones(StageManager.Instance.WorldDefinitions[worldId])];
        return (zones.Count(zone => StageManager.Instance.IsZoneComplete(worldId, zone.Id)), zones.Count);
    }

    private static StatisticCounters CountersOf(AchievementType type) => type switch
    {
        AchievementType.Daily => GameStats.DailyStatistics,
        AchievementType.Weekly => GameStats.WeeklyStatistics,
        _ => GameStats.AllTimeStatistics,
    };

    private List<int> CollectedOf(AchievementType type) => type switch
    {
        AchievementType.Daily => state!.DailyCollectedAchievementIds,
        AchievementType.Weekly => state!.WeeklyCollectedAchievementIds,
        _ => state!.CollectedAchievementIds,
    };

    private IEnumerable<AchievementEntry> GetAchievements(AchievementType type) => type switch
    {
        AchievementType.Daily => GetTasks(state?.DailyAchievementIds),
        AchievementType.Weekly => GetTasks(state?.WeeklyAchievementIds),
        _ => Achievements.Where(one => one.AchievementType == type),
    };

    private IEnumerable<AchievementEntry> GetTasks(List<int>? ids) => ids == null ? [] : Achievements.Where(one => ids.Contains(one.Id));
}
