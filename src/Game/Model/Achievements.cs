/*
 * Defines three kinds of achievement goal and converts each to and from its stored definition. The
 * FromModel and ToModel methods copy the fields of their own kind in an object initializer, then
 * leave the common ones, such as id, rewards and prior achievement, to the inherited Fill. A new
 * goal field therefore has to be added in both directions, or it is lost on the way.
 */
namespace Vellumbra.Model;

/// <summary>All zones of a world's map have been won.</summary>
public sealed class StageLevelAchievement : AchievementEntry
{
    public int WorldDefinitionId { get; set; }

    /// <summary>The world's last zone.</summary>
    public int ZoneId { get; set; }

    /// <summary>
    /// Null gives null, so an absent definition can be passed in without a check; Fill is reached
    /// only with a real one.
    /// </summary>
    public static StageLevelAchievement? FromModel(AchievementDefinitionStageLevel? definition) =>
        definition is null ? null : Fill(new StageLevelAchievement { WorldDefinitionId = definition.WorldDefinitionId, ZoneId = definition.ZoneId }, definition);

    public static AchievementDefinitionStageLevel? ToModel(StageLevelAchievement? entry) =>
        entry is null ? null : Fill(new AchievementDefinitionStageLevel { WorldDefinitionId = entry.WorldDefinitionId, ZoneId = entry.ZoneId }, entry);
}

/// <summary>A statistic has reached a count: ever, today or this week.</summary>
public sealed class StatisticAchievement : AchievementEntry
{
    public PlayerStatistic StatisticType { get; set; }

    public double Count { get; set; }

    public static StatisticAchievement? FromModel(AchievementDefinitionStatistic? definition) =>
        definition is null ? null : Fill(new StatisticAchievement { StatisticType = definition.StatisticType, Count = definition.Count }, definition);

    /// <summary>
    /// The argument's type selects the Fill overload: an entry as second argument means copying
    /// towards the definition.
    /// </summary>
    public static AchievementDefinitionStatistic? ToModel(StatisticAchievement? entry) =>
        entry is null ? null : Fill(new AchievementDefinitionStatistic { StatisticType = entry.StatisticType, Count = entry.Count }, entry);
}

/// <summary>Any hero has reached a rank in a job.</summary>
public sealed class JobLevelAchievement : AchievementEntry
{
    public int JobId { get; set; }

    public int JobLevel { get; set; }

    /// <summary>
    /// A definition with job 3 and level 5 becomes an entry with the same two numbers, plus the
    /// common fields from Fill.
    /// </summary>
    public static JobLevelAchievement? FromModel(AchievementDefinitionJobLevel? definition) =>
        definition is null ? null : Fill(new JobLevelAchievement { JobId = definition.JobId, JobLevel = definition.JobLevel }, definition);

    public static AchievementDefinitionJobLevel? ToModel(JobLevelAchievement? entry) =>
        entry is null ? null : Fill(new AchievementDefinitionJobLevel { JobId = entry.JobId, JobLevel = entry.JobLevel }, entry);
}
