/*
 * Shows a world's daily zone with its end castle, reward steps and a countdown to the next reset.
 * Setup has to run first, as it stores the world and zone that the other methods read; it then
 * fills the labels, draws the progress and starts the timer. Rebuild reads the conquest count
 * afresh, and EnterSelectedZone hands the stored pair to the StageManager.
 */
namespace Vellumbra.World;

/// <summary>Tells about the daily zone, and what its conquests bring today.</summary>
public sealed class AdaptiveZoneInfoDisplay : Screen<AdaptiveZoneInfoDisplay>
{
    private WorldDefinition world = null!;
    private ZoneDefinition zone = null!;

    public Label Title { get; set; }

    public Label Description { get; set; }

    /// <summary>The castle at the zone's end.</summary>
    public Sprite Icon { get; set; }

    public Grid RewardGrid { get; set; }

    public Template RewardStepPrefab { get; set; }

    public ProgressBar StarsProgressBar { get; set; }

    public Label StarsProgressBarText { get; set; }

    public Label ZoneResetTimerText { get; set; }

    public void Setup(WorldDefinition world, ZoneDefinition zone)
    {
        (this.world, this.zone) = (world, zone);
        var last = world.GetCastle(zone);
        Title.Text = zone.Name;
        Icon.Picture = PrefabFactory.Instance.GetMapTileSprite(last.TileSpriteName);
        Description.Text = $"Defeat the Enemy {last.Name}\nTiles Width: {zone.TilesWidth}\nTiles Height: {zone.TilesHeight}";
        Rebuild();
        Every(1, UpdateResetTimer);
    }

    public void EnterSelectedZone()
    {
        AnalyticsEvents.CustomEvent("Zone_Enter_Manual", new() { ["ZoneMode"] = "Adaptive" }, new() { ["WorldId"] = world.Id, ["ZoneId"] = zone.Id });
        StageManager.Instance.EnterZone(world, zone, null, ZoneMode.Normal, autoConquest: false);
    }

    protected override void Rebuild()
    {
        var progress = StageManager.Instance.WorldProgress[world.Id];
        var (count, rewards) = (progress.DailyZoneConquestCount, BattleRewardCalculator.GetAdaptiveZoneRewards(world.Id, zone.Id));
        // The highest step is the full bar, so the rewards must not be empty, or Max throws. With
        // steps at 3, 5 and 10 and a count of 5, the text reads 5/10, the bar stands at 0.5 and
        // the first two steps are marked; a step already collected is marked whatever the count.
        var goal = rewards.Keys.Max();
        RewardGrid.Fill(rewards, RewardStepPrefab, (RewardStepScript step, KeyValuePair<int, ClientItemStack> reward) =>
            step.Set($"{reward.Key} Conquests", reward.Value, reward.Key <= count || progress.DailyZoneCollectedRewards.Contains(reward.Key)));
        StarsProgressBarText.Text = $"{count}/{goal} Conquests";
        (StarsProgressBar.Steps, StarsProgressBar.Value) = (goal, (float)count / goal);
    }

    private void UpdateResetTimer()
    {
        // Hours is the part below a whole day, so the text holds for a reset less than 24 hours
        // away.
        var left = StageManager.Instance.GetNextDailyReset() - ServerManager.Instance.GetServerNow();
        ZoneResetTimerText.Text = $"Zone will reset in {left.Hours}h {left.Minutes}m {left.Seconds}s ";
    }
}
