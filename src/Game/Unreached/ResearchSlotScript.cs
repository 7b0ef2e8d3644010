/*
 * Shows one research and gives its button two uses: completing a level whose time is over, or
 * paying for the next. SetItem binds the view model, and Frame keeps redrawing it, because
 * ResearchManager's timer advances the progress in that same object.
 */
namespace Vellumbra.Unreached;

/// <summary>One thing that is researched: its level, what the next one costs, and how long the present one still takes.</summary>
public sealed class ResearchSlotScript : Component
{
    public ProgressBar ProgressBar { get; set; }

    public Label ProgressBarLabel { get; set; }

    public Sprite Icon { get; set; }

    public Label UpgradeCostLabel { get; set; }

    public Label LevelLabel { get; set; }

    public Label NameLabel { get; set; }

    public Button UpgradeButton { get; set; }

    public ResearchViewModel? ResearchItem { get; private set; }

    public void SetItem(ResearchViewModel research)
    {
        ResearchItem = research;
        (NameLabel.Text, Icon.Picture) = (research.Name, research.Icon);
        Refresh(research);
    }

    /// <summary>Takes the level that is ready, or buys the next one.</summary>
    public void Upgrade()
    {
        // CompleteUpgrade returns false unless a level is ready, so a press that completes one
        // does not also buy the next.
        if (ResearchItem is { } research && !ResearchManager.Instance.CompleteUpgrade(research))
        {
            ResearchManager.Instance.Upgrade(research);
        }
    }

    protected override void Frame()
    {
        if (ResearchItem is { } research)
        {
            Refresh(research);
        }
    }

    /// <summary>
    /// The timer sets AwaitingCompletion without clearing IsUpgrading, so the ready case is tested
    /// first; otherwise the button would stay locked.
    /// </summary>
    private void Refresh(ResearchViewModel research)
    {
        (UpgradeCostLabel.Text, UpgradeButton.CanUse) = research switch
        {
            { AwaitingCompletion: true } => ("Press to Complete", true),
            { IsUpgrading: true } => ("Upgrade in Progress", false),
            _ => ($"Upgrade:\n{research.UpgradeCost} Gems", true),
        };
        LevelLabel.Text = research.Level.ToString();
        // Dividing two time spans gives a plain ratio: 4 of 10 seconds fill 0.4 of the bar, while
        // the label shows the 6 that remain.
        ProgressBar.Value = (float)(research.CurrentProgress / research.TotalTime);
        ProgressBarLabel.Text = UiUtils.FormatDuration(research.TotalTime - research.CurrentProgress, parts: 4);
    }
}
