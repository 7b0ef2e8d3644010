/*
 * Builds four ranked lists from the StatTracker at the start and lets the player leaf through
 * them, hide them or reset the counts. Started adds the grids inactive, and NextStatDisplay then
 * turns on the first. CurrentGridIndex points into StatGrids, so at least one grid must have been
 * added before NextStatDisplay is called.
 */
namespace Vellumbra.Levels;

/// <summary>Shows while a battle runs who does most: four lists, one at a time.</summary>
public sealed class StatMeterPanelScript : Component
{
    private const float RefreshInterval = 1;

    public Label ShowHideButtonLabel { get; set; }

    public SceneObject ResetButton { get; set; }

    public SceneObject StatsContainer { get; set; }

    public Template StatDisplayGridPrefab { get; set; }

    public List<SceneObject> StatGrids { get; } = [];

    /// <summary>Which of them is shown.</summary>
    public int CurrentGridIndex { get; private set; } = -1;

    public void AddStatDisplay(string header, Func<StatTable> table, Func<double> total, float interval)
    {
        var grid = SceneObjectUtils.AddChild(StatsContainer, StatDisplayGridPrefab, active: false);
        grid.Get<StatDisplayGrid>()!.Set(header, table, total, interval);
        StatGrids.Add(grid);
    }

    public void NextStatDisplay()
    {
        // At the first call the index is -1, so there is nothing to hide and (-1 + 1) % 4 picks
        // grid 0; from grid 3 it wraps to 0 again.
        if (CurrentGridIndex >= 0)
        {
            StatGrids[CurrentGridIndex].Active = false;
        }

        CurrentGridIndex = (CurrentGridIndex + 1) % StatGrids.Count;
        StatGrids[CurrentGridIndex].Active = true;
    }

    public void ToggleStats()
    {
        // The button's state decides for both objects, so they agree after the call even if they
        // differed before.
        ResetButton.Active = StatsContainer.Active = !ResetButton.Active;
        NameToggle();
    }

    public void ResetStats() => StatTracker.Instance.ResetStats();

    protected override void Started()
    {
        var tracker = StatTracker.Instance;
        AddStatDisplay("Damage Dealt", () => tracker.DamageDealt, () => tracker.TotalDamageDealt, RefreshInterval);
        AddStatDisplay("Damage Received", () => tracker.DamageReceived, () => tracker.TotalDamageReceived, RefreshInterval);
        // Both healing lists measure their shares against the same TotalHealing.
        AddStatDisplay("Healing Dealt", () => tracker.HealingDealt, () => tracker.TotalHealing, RefreshInterval);
        AddStatDisplay("Healing Received", () => tracker.HealingReceived, () => tracker.TotalHealing, RefreshInterval);
        NextStatDisplay();
        NameToggle();
    }

    private void NameToggle() => ShowHideButtonLabel.Text = ResetButton.Active ? "Hide" : "Show";
}
