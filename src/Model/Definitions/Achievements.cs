namespace ZorvaneServer.Model.Model.Achievements;

public class AchievementDefinitionBase
{
    public int Id { get; set; }
    public string Description { get; set; }
    public List<ItemStack> Rewards { get; set; }
    public AchievementType AchievementType { get; set; }

    /// <summary>The one before it in its chain.</summary>
    public int? PriorAchievementId { get; set; }
}

/// <summary>A statistic reaches a count.</summary>
public class AchievementDefinitionStatistic : AchievementDefinitionBase
{
    public PlayerStatistic StatisticType { get; set; }
    public double Count { get; set; }
}

/// <summary>A hero reaches a level in a job.</summary>
public class AchievementDefinitionJobLevel : AchievementDefinitionBase
{
    public int JobId { get; set; }
    public int JobLevel { get; set; }
}

/// <summary>A zone is completed.</summary>
public class AchievementDefinitionStageLevel : AchievementDefinitionBase
{
    public int WorldDefinitionId { get; set; }
    public int ZoneId { get; set; }
}

public enum AchievementType
{
    Campaign,
    Daily,
    Weekly,
    Monthly,
}
