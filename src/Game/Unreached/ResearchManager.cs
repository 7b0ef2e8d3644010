namespace Vellumbra.Unreached;

/// <summary>
/// Sells the levels of what is researched, and lets their time pass. Nothing in the game has an effect by them yet, and they
/// end with the game, so no button leads here.
/// </summary>
public sealed class ResearchManager : Single<ResearchManager>
{
    private const double Step = 0.1;

    /// <summary>In the order in which they are shown.</summary>
    public List<ResearchViewModel> ResearchViewModelBases => field ??= ResearchFactory.GetResearchViewModels();

    /// <summary>Pays for the next level and begins it. False when the gems are too few.</summary>
    public bool Upgrade(ResearchViewModel research)
    {
        if (!CurrencyManager.Instance.TrySpend(CurrencyType.Crystal, research.UpgradeCost))
        {
            return false;
        }

        research.Upgrade();
        StartRoutine(nameof(ProductionTimer), ProductionTimer());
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
        HeroManager.Instance.OnResearchCompleted(research);
        return true;
    }

    private IEnumerator<Wait> ProductionTimer()
    {
        while (ResearchViewModelBases.Exists(IsRunning))
        {
            yield return Wait.Seconds(Step);
            foreach (var research in ResearchViewModelBases.Where(IsRunning))
            {
                research.CurrentProgress += TimeSpan.FromSeconds(Step);
                research.AwaitingCompletion = research.CurrentProgress >= research.TotalTime;
            }
        }
    }

    private static bool IsRunning(ResearchViewModel research) => research is { IsUpgrading: true, AwaitingCompletion: false };
}
