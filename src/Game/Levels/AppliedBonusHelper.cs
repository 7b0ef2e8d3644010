namespace Vellumbra.Levels;

/// <summary>The bonuses of the present zone, and the speed at which the game runs.</summary>
public static class AppliedBonusHelper
{
    private const float BaseGameSpeed = 1.5f;

    /// <summary>Gives the open zone a bonus, or prolongs the one of its kind. Tells the player why when it can't be.</summary>
    /// <param name="duration">In battles for tiles.</param>
    /// <param name="percentage">A fraction that is added, but a factor for gold and speed.</param>
    /// <param name="stack">Adds the strength to a bonus that is in force; else only one of the same strength is prolonged.</param>
    public static bool AddOrIncrementEffect(BonusType type, int duration, double percentage, bool stack)
    {
        var stages = StageManager.Instance;
        if (stages.CurrentZoneProgress is not { } zone)
        {
            return Refuse("Please enter a Zone before activating a bonus.");
        }

        if (stages.IsSurvivalRunning() && type != BonusType.GameSpeed)
        {
            return Refuse("Only speed up items can be used during survival stages.");
        }

        var bonus = zone.BonusEffects.Find(one => one.BonusType == type);
        if (bonus == null)
        {
            zone.BonusEffects.Add(bonus = new() { BonusType = type, PercentageAmount = percentage });
        }
        else if (stack)
        {
            bonus.PercentageAmount += percentage;
        }
        else if (bonus.PercentageAmount != percentage)
        {
            return Refuse("Differing percentage bonuses do not stack and there is already one active.");
        }

        bonus.Duration += duration;
        if (type == BonusType.GameSpeed && stages.IsStageRunning)
        {
            Engine.Current.TimeScale = GetGameSpeed();
        }

        foreach (var hero in Engine.Current.Scene.WithTag("Hero"))
        {
            hero.Get<AIInterface>()?.FeelZoneBonuses();
        }

        SaveTimer.Ask();
        Engine.Current.One<WorldMapPanelScript>()?.UpdateBonusesLabel(zone.BonusEffects);
        return true;
    }

    /// <summary>What a bonus adds, as a fraction.</summary>
    public static double GetGain(BonusType type, double percentage) => type is BonusType.GoldDropRate or BonusType.GameSpeed ? percentage - 1 : percentage;

    /// <summary>The speed at which the game should run now. Only battles for tiles and in survival zones know the zone's speed bonus.</summary>
    public static float GetGameSpeed()
    {
        var engine = Engine.Current;
        if (engine.One<StageManager>() is not { CurrentZoneProgress: { } zone, CurrentLevelManager: FiniteLevelManager or ZorvaneLevelManager }
            || engine.One<StageCompletePopup>() is { IsOpen: true })
        {
            return BaseGameSpeed;
        }

        return BaseGameSpeed + (float)(zone.BonusEffects.Find(bonus => bonus.BonusType == BonusType.GameSpeed)?.PercentageAmount ?? 1) - 1;
    }

    public static float GetBaseGameSpeed() => BaseGameSpeed;

    public static void ResetGameSpeed() => Engine.Current.TimeScale = BaseGameSpeed;

    public static void PauseGame() => Engine.Current.TimeScale = 0;

    public static double GetLootMultiplier() => GameStats.Configuration.LootMultiplier;

    private static bool Refuse(string reason)
    {
        OkayDialog.Instance.Show(reason);
        return false;
    }
}
