/*
 * Shows one achievement as a row of the popup and collects its reward. Set fills the row from the
 * manager's progress and keeps the achievement, which CollectReward later hands to TryCollect.
 */
namespace Vellumbra.Progression;

/// <summary>An achievement with its progress and rewards. It shines when they can be collected.</summary>
public sealed class AchievementSlotScript : Component
{
    /// <summary>
    /// Null until Set has run, so Set must come before any press of the button.
    /// </summary>
    private AchievementEntry achievement = null!;

    public SceneObject WhenComplete { get; set; }

    public Label NameLabel { get; set; }

    public ProgressBar ProgressBar { get; set; }

    public Label ProgressBarLabel { get; set; }

    public Button CollectButton { get; set; }

    public Label CollectButtonLabel { get; set; }

    public ItemDisplayGridScript RewardItemGrid { get; set; }

    /// <param name="isFirst">The Enter key collects its reward.</param>
    public void Set(AchievementEntry shown, bool isFirst)
    {
        achievement = shown;
        var (fraction, text) = AchievementManager.Instance.GetProgressValue(shown);
        NameLabel.Text = shown.Description;
        (ProgressBar.Value, ProgressBarLabel.Text) = (fraction, text);
        // The fraction decides everything here: 0.99 leaves the button blocked and the marker
        // hidden, 1 or more turns both on.
        CollectButton.CanUse = WhenComplete.Active = fraction >= 1;
        UiUtils.SetGolden(CollectButton, CollectButtonLabel, CollectButton.CanUse, isFirst);
        CollectButtonLabel.Text = CollectButton.CanUse ? "Collect" : "Incomplete";
        RewardItemGrid.Set(shown.Rewards);
    }

    public void CollectReward()
    {
        if (AchievementManager.Instance.TryCollect(achievement))
        {
            UIUpdater.Instance.PlayOneOf(SFXCollection.Instance.LootOpenClips);
            SceneObjectUtils.SpawnCollectibles(CollectButton.Object.Position, achievement.Rewards);
        }

        // Runs after a refused collect too, so that a row that was out of date is corrected.
        AchievementsPopup.Instance.MarkChanged();
    }
}
