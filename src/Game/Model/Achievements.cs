namespace Vellumbra.Model;

/// <summary>All zones of a world's map have been won.</summary>
public sealed class StageLevelAchievement : AchievementEntry
{
    public int WorldDefinitionId { get; set; }

    /// <summary>The world's last zone.</summary>
    public int ZoneId { get; set; }
}

/// <summary>A statistic has reached a count: ever, today or this week.</summary>
public sealed class StatisticAchievement : AchievementEntry
{
    public PlayerStatistic StatisticType { get; set; }

    public double Count { get; set; }
}

/// <summary>Any hero has reached a rank in a job.</summary>
public sealed class JobLevelAchievement : AchievementEntry
{
    public int JobId { get; set; }

    public int JobLevel { get; set; }
}
