namespace Vellumbra.Workshop;

/// <summary>A bonus that is raised level by level: paid, waited for, taken. All of it is written into the record.</summary>
public sealed class ResearchViewModel(ResearchModelBase model, Picture icon)
{
    public Picture Icon { get; } = icon;

    public string Name => model.Name;

    public int Level => model.UpgradeLevel;

    public bool IsComplete => Level >= model.MaxLevel;

    public ResearchType ResearchType => model.ResearchType;

    /// <summary>A level has been paid for and not been taken yet.</summary>
    public bool IsUpgrading => model.IsUpgrading;

    /// <summary>The level's time is over; the player takes it.</summary>
    public bool AwaitingCompletion
    {
        get => model.AwaitingCompletion;
        set => model.AwaitingCompletion = value;
    }

    public TimeSpan CurrentProgress
    {
        get => model.CurrentProgress;
        set => model.CurrentProgress = value;
    }

    /// <summary>What the next level takes.</summary>
    public TimeSpan TotalTime => model.BaseCompleteTime * (1 + Math.Pow(Level + 1, 3));

    /// <summary>In gems.</summary>
    public int UpgradeCost => model.ResearchUpgradeCostPerLevel * (Level + 1) * (Level + 1);

    public ResearchModelBase GetModel() => model;

    /// <summary>What so many levels bring: hours that the vault gathers for, gems that it gathers in an hour, or a share of gold.</summary>
    public double GetBonus(int level) => level * ResearchType switch
    {
        ResearchType.GoldDropAmount => 0.5,
        ResearchType.DecreaseHeroUpgradeCost => 0.05,
        _ => 1,
    };

    public void Upgrade()
    {
        model.CurrentProgress = TimeSpan.Zero;
        model.IsUpgrading = true;
    }

    public void FinishUpgrade()
    {
        (model.IsUpgrading, model.AwaitingCompletion, model.CurrentProgress) = (false, false, TimeSpan.Zero);
        model.UpgradeLevel++;
    }
}
