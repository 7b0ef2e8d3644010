namespace Vellumbra.Workshop;

/// <summary>Sells the levels of what is researched, and lets their time pass: that of the game, so it stands still while the game is closed.</summary>
public sealed class ResearchManager : Single<ResearchManager>, IKeepsRecords
{
    private static readonly TimeSpan Step = TimeSpan.FromSeconds(0.1);

    private StateResearchData? state;

    /// <summary>Raised when a level is ready, and when it has been taken.</summary>
    public event Action? ReadyChanged;

    /// <summary>In the order in which they are shown.</summary>
    public List<ResearchViewModel> ResearchViewModelBases { get; private set; } = [];

    /// <summary>A level waits to be taken.</summary>
    public bool HasReadyLevel => ResearchViewModelBases.Exists(research => research.AwaitingCompletion);

    RecordOrder IKeepsRecords.RecordOrder => RecordOrder.Research;

    void IKeepsRecords.LoadRecords(LoadedGameData data) => SetState(data.ResearchData);

    /// <summary>What the player's research of this kind brings now; nothing in a battle that has no player.</summary>
    public static double GetBonus(ResearchType type) =>
        Engine.Current.One<ResearchManager>()?.ResearchViewModelBases.Find(research => research.ResearchType == type) is { } research ? research.GetBonus(research.Level) : 0;

    public void SetState(StateResearchData record)
    {
        state = RecordGuard.Need(record);
        ResearchViewModelBases = ResearchFactory.GetResearchViewModels(record.ResearchItems);
        record.ResearchItems = [.. ResearchViewModelBases.Select(research => research.GetModel())];
        StartRoutine(nameof(ProductionTimer), ProductionTimer());
        ReadyChanged?.Invoke();
    }

    public void SaveState()
    {
        if (state != null)
        {
            ServerManager.Instance.SaveResearchData(state, localOnly: true);
        }
    }

    /// <summary>Pays for the next level and begins it. False when the gems are too few, or there is none.</summary>
    public bool Upgrade(ResearchViewModel research)
    {
        if (research.IsComplete || !CurrencyManager.Instance.TrySpend(CurrencyType.Crystal, research.UpgradeCost))
        {
            return false;
        }

        research.Upgrade();
        SaveTimer.Ask();
        return true;
    }

    /// <summary>Takes a level whose time is over. False when it is not.</summary>
    public bool CompleteUpgrade(ResearchViewModel research)
    {
        if (!research.AwaitingCompletion)
        {
            return false;
        }

        research.FinishUpgrade();
        ReadyChanged?.Invoke();
        HeroManager.Instance.OnResearchCompleted(research);
        SaveTimer.Ask();
        return true;
    }

    private IEnumerator<Wait> ProductionTimer()
    {
        while (true)
        {
            foreach (var research in ResearchViewModelBases.Where(research => research is { IsUpgrading: true, AwaitingCompletion: false }))
            {
                research.CurrentProgress += Step;
                if (research.CurrentProgress >= research.TotalTime)
                {
                    research.AwaitingCompletion = true;
                    ReadyChanged?.Invoke();
                }
            }

            yield return Wait.Seconds(Step.TotalSeconds);
        }
    }
}
