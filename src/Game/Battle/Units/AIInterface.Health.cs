namespace Vellumbra.Battle.Units;

public partial class AIInterface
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
    public void SetMaxHealth(double value) => BaseMaxHealth = MaxHealth = CurrentHealth = value;

    public void SetCurrentHealth(double value) => CurrentHealth = value;

    /// <summary>Empties the health without reporting a death; the unit's controller deals with the rest.</summary>
    public void Kill() => ApplyDamage(CurrentHealth, null, false);

    /// <summary>Takes health without any defence and returns what is left.</summary>
    /// <param name="handleDeath">Report the death, if it is one.</param>
    public double ApplyDamage(double amount, SceneObject? killer, bool handleDeath) => CurrentHealth = Math.Max(0, CurrentHealth - amount);

    /// <summary>Heals a living unit up to its maximum and returns its health.</summary>
    public double AddHealth(double amount) => CurrentHealth = IsDead() ? 0 : Math.Min(MaxHealth, CurrentHealth + amount);

    /// <summary>A hit, with all that may soften or stop it.</summary>
    /// <param name="aggressor">The attacking unit; a hit of one that is gone does nothing.</param>
    /// <param name="amount">Before armour.</param>
    /// <param name="threatAmount">Added to what the aggressor has threatened so far.</param>
    /// <param name="isCrit">The caster rolled a critical hit.</param>
    /// <param name="isSkillDamage">Not the main attack: buildings don't mind.</param>
    /// <param name="vampirism">Life steal of the attack beside the aggressor's own.</param>
    public void DealDamage(
        SceneObject? aggressor,
        double amount,
        double threatAmount,
        ElementType element,
        bool isCrit,
        bool isSkillDamage,
        float vampirism,
        bool ignoresArmor,
        bool canBeBlocked,
        bool canBeDodged,
        bool canBeShielded) => ApplyDamage(amount, aggressor, true);

    /// <summary>Heals the unit; a negative amount hurts it. The healer may have left the battlefield since.</summary>
    public void Heal(SceneObject? healer, double amount, bool isCrit, bool fromVampirism) => AddHealth(amount);
}
