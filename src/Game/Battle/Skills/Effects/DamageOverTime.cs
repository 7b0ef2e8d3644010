namespace Vellumbra.Battle.Skills.Effects;

/// <summary>Hurts or heals its unit again and again; lives on an object of its own below the unit.</summary>
public sealed class DamageOverTime : StatusEffect
{
    public const string ObjectName = "DamageOverTime";

    private const float ShortestTick = 0.1f;

    /// <summary>Cast at the unit after every tick.</summary>
    public SkillViewModel? OnTickSkill { get; private set; }

    /// <summary>Cast at the unit when the effect ends while it lives.</summary>
    public SkillViewModel? OnEndSkill { get; private set; }

    public ElementType ElementType { get; private set; }

    public double DamagePerTick { get; private set; }

    public double HealingPerTick { get; private set; }

    public float TickTimeSeconds { get; private set; }

    /// <summary>Seconds of ticking after the last start.</summary>
    public float TotalTime { get; private set; }

    /// <summary>How many of them have been counted.</summary>
    public float AliveTime { get; private set; }

    public ICombatant? Caster { get; private set; }

    public UnitSide CasterSide { get; private set; }

    public void Set(AIInterface owner, SceneObject sourceObject, float tickSeconds, float totalTime, ElementType element, ActiveSkillModelBase model)
    {
        Begin(owner, model, sourceObject);
        (TickTimeSeconds, TotalTime, ElementType) = (Math.Max(tickSeconds, ShortestTick), totalTime, element);
        After(TickTimeSeconds, Tick);
        Register();
    }

    public void SetDamagePerTick(double amount) => (DamagePerTick, HealingPerTick) = (amount, 0);

    public void SetHealingPerTick(double amount) => (DamagePerTick, HealingPerTick) = (0, amount);

    public void SetOnTickSkill(SkillViewModel skill, ICombatant caster, UnitSide side) => (OnTickSkill, Caster, CasterSide) = (skill, caster, side);

    public void SetOnEndSkill(SkillViewModel skill, ICombatant caster, UnitSide side) => (OnEndSkill, Caster, CasterSide) = (skill, caster, side);

    /// <summary>Adds a stack of the amount while there is room, and starts the total time again in the old rhythm.</summary>
    public void Refresh(double amount)
    {
        AliveTime = 0;
        if (StackCount >= GameStats.Configuration.MaxDotStackCount || (DamagePerTick <= 0 && HealingPerTick <= 0))
        {
            return;
        }

        if (DamagePerTick > 0)
        {
            DamagePerTick += amount;
        }
        else
        {
            HealingPerTick += amount;
        }

        StackCount++;
        TellChange();
    }

    public override bool ConsumeStacks(int count)
    {
        if (count >= StackCount)
        {
            Remove();
            return true;
        }

        var left = 1 - ((double)count / StackCount);
        DamagePerTick *= left;
        HealingPerTick *= left;
        StackCount -= count;
        TellChange();
        return true;
    }

    protected override void Release()
    {
        if (!Owner.IsDead())
        {
            CastAtOwner(OnEndSkill);
        }
    }

    protected override void Discard() => Object.Destroy();

    private void Tick()
    {
        if (!Source.Exists)
        {
            OnEndSkill = null;
            Remove();
            return;
        }

        AliveTime += TickTimeSeconds;

        // Once the caster has left the battlefield, damage ends, but healing goes on.
        if (DamagePerTick > 0)
        {
            Owner.DealDamage(
                SourceObject, DamagePerTick, threatAmount: DamagePerTick, ElementType, isCrit: false, isSkillDamage: true, SkillModel!.Vampirism,
                ignoresArmor: true, canBeBlocked: false, canBeDodged: false, canBeShielded: true);
        }
        else if (HealingPerTick > 0)
        {
            Owner.Heal(SourceObject, HealingPerTick, isCrit: false, fromVampirism: false);
        }

        CastAtOwner(OnTickSkill);

        // The sum of many short ticks may fall short by a rounding error.
        if (AliveTime >= TotalTime - 1e-3f)
        {
            Remove();
        }
        else if (Exists)
        {
            After(TickTimeSeconds, Tick);
        }
    }

    private void CastAtOwner(SkillViewModel? skill)
    {
        if (SourceObject is { } caster)
        {
            skill?.Activate(Caster!, CasterSide, caster, Owner.Object, [Owner.Object], ignoreCooldown: true);
        }
    }
}
