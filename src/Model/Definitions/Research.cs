namespace ZorvaneGameServer.Model;

/// <summary>A line of research, with the level reached and the step in progress.</summary>
public class ResearchModelBase
{
    public string Name { get; set; }
    public string? IconSpriteName { get; set; }
    public ResearchType ResearchType { get; set; }
    public TimeSpan BaseCompleteTime { get; set; }

    /// <summary>Time already spent on the running step.</summary>
    public TimeSpan CurrentProgress { get; set; }

    public int UpgradeLevel { get; set; }
    public int ResearchUpgradeCostPerLevel { get; set; }
    public bool IsUpgrading { get; set; }

    /// <summary>The step is done and waits to be taken.</summary>
    public bool AwaitingCompletion { get; set; }

    public int MaxLevel { get; set; }
}

public enum ResearchType
{
    GoldBagCapacity,
    GemBagCapacity,
    GoldDropAmount,
    DecreaseHeroUpgradeCost,
}
