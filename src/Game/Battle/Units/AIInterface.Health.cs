namespace Vellumbra.Battle.Units;

public sealed partial class AIInterface
{
    public double CurrentHealth { get; private set; }

    /// <summary>With health boosts.</summary>
    public double MaxHealth { get; private set; }

    /// <summary>Without health boosts.</summary>
    public double BaseMaxHealth { get; private set; }

    public double HealthBoostBonus { get; private set; }

    public float HealthFraction => (float)HealthFractionAsDouble;

    public double HealthFractionAsDouble => CurrentHealth / MaxHealth;

    public bool IsDead() => CurrentHealth <= 0;

    public bool IsFullHealth() => CurrentHealth >= MaxHealth;

    /// <summary>Gives the unit a new maximum and heals it to that.</summary>
    public void SetMaxHealth(double value)
    {
        BaseMaxHealth = MaxHealth = CurrentHealth = value;
        HealthBoostBonus = 0;
        overlay.Value?.UpdateHealth(value, value, IsBoss);
    }

    public void SetCurrentHealth(double value) => CurrentHealth = value;

    /// <summary>Empties the health without reporting a death; the unit's controller deals with the rest.</summary>
    public void Kill() => ApplyDamage(CurrentHealth, null, handleDeath: false);

    /// <summary>Takes health without any defence and returns what is left. Nobody dies twice.</summary>
    /// <param name="handleDeath">Report the death, if it is one.</param>
    public double ApplyDamage(double amount, SceneObject? killer, bool handleDeath)
    {
        if (IsDead())
        {
            return 0;
        }

        CurrentHealth = Math.Max(0, CurrentHealth - amount);
        UnitOverlayScript?.UpdateHealth(CurrentHealth, MaxHealth, IsBoss);
        if (IsDead() && handleDeath)
        {
            NotifyDeath(killer);
        }

        return CurrentHealth;
    }

    /// <summary>Heals a living unit up to its maximum and returns its health.</summary>
    public double AddHealth(double amount)
    {
        if (IsDead())
        {
            return 0;
        }

        CurrentHealth = Math.Min(MaxHealth, CurrentHealth + amount);
        UnitOverlayScript?.UpdateHealth(CurrentHealth, MaxHealth, IsBoss);
        return CurrentHealth;
    }

    private void NotifyDeath(SceneObject? killer)
    {
        Engine.One<StageManager>()?.OnCreepDeath(Object, killer);
        overlay.Value?.HideName();
        if (Object.Tag == "MainBase")
        {
            if (Engine.IsShown)
            {
                FallenBody.Collapse(Object);
            }

            Engine.Pools.Return(Object);
        }
        else if (Engine.IsShown && DeathMarkerTags.Contains(Object.Tag))
        {
            FallenBody.Leave(Object);
        }
    }

    /// <summary>Health boosts have changed: the unit keeps the share of health that it had.</summary>
    private void RescaleHealth()
    {
        var share = CurrentHealth / MaxHealth;
        HealthBoostBonus = BaseMaxHealth * GetBonus(BuffType.HealthBoost);

        // Not even the worst weakening takes the last point: it would kill without a killer.
        MaxHealth = Math.Max(1, BaseMaxHealth + HealthBoostBonus);
        CurrentHealth = share * MaxHealth;
    }
}
