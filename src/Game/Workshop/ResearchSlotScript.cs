/*
 * Shows one research and lets the player advance it with a single button. SetItem binds the slot,
 * and Frame then redraws it from the view model, so progress made by ResearchManager's timer
 * appears without an event. A press goes to the manager, which either completes a ready level or
 * sells the next.
 */
namespace Vellumbra.Workshop;

/// <summary>One thing that is researched: what it brings, what the next level costs, and how long the present one still takes.</summary>
public sealed class ResearchSlotScript : Component
{
    public ProgressBar ProgressBar { get; set; }

    public Label ProgressBarLabel { get; set; }

    public Sprite Icon { get; set; }

    public Label UpgradeCostLabel { get; set; }

    public Label LevelLabel { get; set; }

    public Label NameLabel { get; set; }

    /// <summary>What it brings now, and with the next level.</summary>
    public Label BonusLabel { get; set; }

    public Button UpgradeButton { get; set; }

    /// <summary>
    /// Null until SetItem is called; Frame waits for it, and Upgrade needs it.
    /// </summary>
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
        // Completing is tried first and returns false unless a level is ready; only then is a
        // purchase tried.
        if (ResearchManager.Instance.CompleteUpgrade(ResearchItem!))
        {
            // The second press of a double one would buy the next level.
            Engine.Input.Rest();
            UIUpdater.Instance.PlayOneOf(SFXCollection.Instance.LevelUpClips);
            Tween.Punch(Icon.Object, new(0.2f), 0.4f, 3);
        }
        else if (!ResearchManager.Instance.Upgrade(ResearchItem!))
        {
            UpgradeButton.Refuse();
        }
    }

    protected override void Frame()
    {
        if (ResearchItem is { } research)
        {
            Refresh(research);
        }
    }

    private static string Describe(ResearchViewModel research)
    {
        return research.ResearchType switch
        {
            ResearchType.GoldBagCapacity => $"The vault gathers for {Change(hours => Hours(LootManager.Instance.GetVaultCapacity(hours)))}",
            ResearchType.GemBagCapacity => $"The vault gathers {Change(gems => $"{gems}")} gems an hour",
            ResearchType.GoldDropAmount => $"Creeps drop {Change(share => $"{share:P0}")} more gold",
            _ => $"Hero levels cost {Change(share => $"{share:P0}")} less gold",
        };

        // At level 3 the hero cost bonus reads 15 percent, then 20 percent in green. At the
        // highest level there is no next value to show.
        string Change(Func<double, string> write) =>
            write(research.GetBonus(research.Level)) + (research.IsComplete ? "" : $" › [47BA69]{write(research.GetBonus(research.Level + 1))}[-]");

        // Whole hours come from TotalHours, as Hours starts again after a day: 26 and a half hours
        // give 26h 30m.
        static string Hours(TimeSpan time) => $"{(int)time.TotalHours}h {time.Minutes}m";
    }

    private void Refresh(ResearchViewModel research)
    {
        // A ready level still counts as upgrading, so it must be tested first.
        var text = research switch
        {
            { AwaitingCompletion: true } => "Press to Complete",
            { IsUpgrading: true } => "Upgrade in Progress",
            _ => $"Upgrade:\n{research.UpgradeCost} Gems",
        };
        // A level in progress is already paid for, so its label does not depend on the gems that
        // are left.
        UiUtils.ShowPrice(UpgradeCostLabel, text, research.IsUpgrading || CurrencyManager.Instance.HasEnough(CurrencyType.Crystal, research.UpgradeCost));
        // Off while the time runs, since a press would reach the manager's Upgrade, which takes
        // the price and sets the progress to zero.
        UpgradeButton.CanUse = research.AwaitingCompletion || !research.IsUpgrading;
        UpgradeButton.Object.Active = !research.IsComplete;
        BonusLabel.Text = Describe(research);
        LevelLabel.Text = research.Level.ToString();
        // Progress is back at zero once the last level is taken, so the full bar has to be set
        // explicitly.
        ProgressBar.Value = research.IsComplete ? 1 : (float)(research.CurrentProgress / research.TotalTime);
        ProgressBarLabel.Text = research.IsComplete ? "Fully researched" : UiUtils.FormatDuration(research.TotalTime - research.CurrentProgress, parts: 4);
    }
}
