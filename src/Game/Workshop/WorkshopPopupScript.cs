/*
 * Shows one workshop, with its order in production and its waiting orders, and opens the popups
 * that choose new work for it. Show must come first, since the other methods take Workshop to be
 * set. While the popup is enabled, WorkshopsChanged calls MarkChanged, and Rebuild fills both
 * parts again.
 */
namespace Vellumbra.Workshop;

/// <summary>One workshop: what it works on, what waits, and the ways to new work.</summary>
public sealed class WorkshopPopupScript : Popup<WorkshopPopupScript>
{
    /// <summary>Everything but the orders that wait.</summary>
    private const float FrameHeight = 972;

    public Label TitleLabel { get; set; }

    public WorkshopInProgressDisplay WorkshopInProgressDisplay { get; set; }

    public WorkshopQueuePanelScript WorkshopQueuePanelScript { get; set; }

    public WorkshopRecord? Workshop { get; private set; }

    public WorkshopPopupScript Show(WorkshopRecord workshop)
    {
        // Set before Open, so that a Rebuild finds the workshop.
        Workshop = workshop;
        Open();
        Rebuild();
        WorkshopQueuePanelScript.ScrollView.ResetPosition();
        return this;
    }

    public void ShowBlueprintSelect() => BlueprintSelectPopupScript.Instance.Show(Workshop!);

    public void ShowCombineSelect() => BlueprintSelectPopupScript.Instance.ShowWithCombineBlueprints(Workshop!);

    public void ShowUpgradeSelect() => ItemUpgradeSelectPopupScript.Instance.Show(Workshop!);

    protected override void Enabled() => WorkshopManager.Instance.WorkshopsChanged += MarkChanged;

    protected override void Disabled() => WorkshopManager.Instance.WorkshopsChanged -= MarkChanged;

    protected override void Rebuild()
    {
        TitleLabel.Text = $"Workshop {Workshop!.Id}";
        WorkshopInProgressDisplay.Set(Workshop);
        WorkshopQueuePanelScript.Set(Workshop);
        // The height is right only once Set has filled the grid. An empty queue still counts 120 +
        // 32 = 152.
        FitTo(WorkshopQueuePanelScript.Height, FrameHeight);
    }
}
