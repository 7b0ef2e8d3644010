/*
 * Starts the sample game, gives the research manager a record for each state, and then opens the
 * research tab.
 */
namespace Vellumbra.Workshop;

/// <summary>Of each state one: at its highest level, ready, running, and for sale.</summary>
internal sealed class ResearchSample() : Sample("ResearchPanel", engine =>
{
    SampleGame.Start(engine);
    /// <summary>
    /// Level 2 needs 10 s × (1 + 3³) = 280 s, so 4 minutes leave 40 seconds to run. Level 3 needs
    /// 650 s, so an hour is past the end and the manager's timer marks it ready.
    /// </summary>
    ResearchManager.Instance.SetState(new()
    {
        PlayerId = "sample",
        ResearchItems =
        [
            new() { ResearchType = ResearchType.GoldBagCapacity, UpgradeLevel = 1 },
            new() { ResearchType = ResearchType.GemBagCapacity, UpgradeLevel = 2, IsUpgrading = true, CurrentProgress = TimeSpan.FromMinutes(4) },
            new() { ResearchType = ResearchType.GoldDropAmount, UpgradeLevel = 3, IsUpgrading = true, CurrentProgress = TimeSpan.FromHours(1) },
            new() { ResearchType = ResearchType.DecreaseHeroUpgradeCost, UpgradeLevel = 10 },
        ],
    });
    UIUpdater.Instance.OnTabChanged(CraftingPanelScript.Instance.Object, state: true);
    CraftingPanelScript.Instance.Object.Find("ResearchTab")!.Get<Toggle>()!.Value = true;
});
