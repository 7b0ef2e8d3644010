using System.ComponentModel;

namespace ZorvaneGameServer.Model;

// A member with a default of its own has it wherever a table leaves it out.

/// <summary>A single hit at close quarters.</summary>
public class BasicMeleeActiveSkillModel : ActiveSkillModelBase
{
    public string? HitPrefabName { get; set; }
}

/// <summary>Hits everything around at close quarters.</summary>
public class AoeMeleeActiveSkillModel : ActiveSkillModelBase
{
    public string? AoePrefabName { get; set; }
    public float PushbackForce { get; set; }
}

/// <summary>A zone that stays and hits again and again.</summary>
public class AoeZoneActiveSkillModel : ActiveSkillModelBase
{
    public string? AoePrefabName { get; set; }
    public float PushbackForce { get; set; }
    public float TimeToLive { get; set; }

    /// <summary>Seconds between two of its hits.</summary>
    public float ProcTime { get; set; }

    public bool ShouldTrackTarget { get; set; }

    [DefaultValue(10)]
    public int MaxHitsPerProc { get; set; } = 10;
}

/// <summary>A swing that sweeps around the caster.</summary>
public class MeleeSweepActiveSkillModel : ActiveSkillModelBase
{
    public string? PrefabName { get; set; }
    public float SweepSpeed { get; set; }
    public float SweepLength { get; set; }
    public float SweepFullRotations { get; set; }
}

/// <summary>A wave that hits what it passes.</summary>
public class WaveRangedActiveSkillModel : ActiveSkillModelBase
{
    public string? ProjectilePrefabName { get; set; }
    public float PushbackForce { get; set; }
    public float ProjectileSpeed { get; set; }

    [DefaultValue(1f)]
    public float Duration { get; set; } = 1;
}

/// <summary>A projectile.</summary>
public class BasicRangedActiveSkillModel : ActiveSkillModelBase
{
    public string? ProjectilePrefabName { get; set; }
    public string? OnHitPrefabName { get; set; }
    public float ProjectileSpeed { get; set; }

    /// <summary>Flies in an arc.</summary>
    public bool ShouldUseBezierCurve { get; set; }

    /// <summary>Follows a target that moves.</summary>
    [DefaultValue(true)]
    public bool TracksTarget { get; set; } = true;
}

/// <summary>A projectile that hits everything where it lands.</summary>
public class AoeRangedActiveSkillModel : BasicRangedActiveSkillModel;

/// <summary>A projectile that jumps on to further targets.</summary>
public class BounceRangedActiveSkillModel : BasicRangedActiveSkillModel
{
    public int TotalBounces { get; set; }
    public float DamageDecreasePerBounce { get; set; }
}

/// <summary>The caster rushes at the target.</summary>
public class ChargeActiveSkillModel : ActiveSkillModelBase
{
    public string? ChargePrefabName { get; set; }
    public string? HitPrefabName { get; set; }

    [DefaultValue(3f)]
    public float PushbackForce { get; set; } = 3;

    [DefaultValue(12f)]
    public float Speed { get; set; } = 12;

    public override float InitialCooldownPercentage => 0.5f;
}

/// <summary>The caster leaps onto the target.</summary>
public class JumpActiveSkillModel : ActiveSkillModelBase
{
    public string? LeapPrefabName { get; set; }
    public string? HitPrefabName { get; set; }

    [DefaultValue(1f)]
    public float PushbackForce { get; set; } = 1;

    [DefaultValue(20f)]
    public float Speed { get; set; } = 20;

    public override float InitialCooldownPercentage => 0.5f;
}

/// <summary>The caster moves back.</summary>
public class RetreatActiveSkillModel : ActiveSkillModelBase
{
    public string? RetreatPrefabName { get; set; }
    public string? EndPrefabName { get; set; }

    [DefaultValue(12f)]
    public float Speed { get; set; } = 12;

    [DefaultValue(8f)]
    public float Distance { get; set; } = 8;

    public bool UseBezierCurve { get; set; }

    public override float InitialCooldownPercentage => 0;
}

/// <summary>Copies of the caster fight for a while.</summary>
public class IllusionActiveSkillModel : ActiveSkillModelBase
{
    public float TimeToLive { get; set; }

    /// <summary>Of the caster's strength.</summary>
    public float StrengthMultiplier { get; set; }

    public int CloneCount { get; set; }

    public override float InitialCooldownPercentage => 0;
}

/// <summary>Creeps appear and fight for the caster.</summary>
public class SpawnUnitActiveSkillModel : ActiveSkillModelBase
{
    public float TimeToLive { get; set; }
    public int[] CreepDefinitionIds { get; set; }
    public string? SpawnPrefabName { get; set; }

    [DefaultValue(1f)]
    public float StrengthRelativeToCaster { get; set; } = 1;

    public SpawnPosition SpawnPosition { get; set; }

    public override float InitialCooldownPercentage => 0;
}

/// <summary>Raises something of the targets for a time.</summary>
public class TimedBuffActiveSkillModel : ActiveSkillModelBase
{
    public BuffType BuffType { get; set; }
    public float BuffPercentage { get; set; }
    public float BuffLength { get; set; }
    public int MaxStackSize { get; set; }

    /// <summary>Each further stack counts in full.</summary>
    public bool NoDimishingReturns { get; set; }

    public override float InitialCooldownPercentage => 0;
}

public class ShieldActiveSkillModel : ActiveSkillModelBase
{
    public ShieldType ShieldType { get; set; }
    public float Duration { get; set; }
    public string? EffectPrefabName { get; set; }

    public override float InitialCooldownPercentage => 0;
}

/// <summary>The targets cannot cast.</summary>
public class SilenceActiveSkillModel : ActiveSkillModelBase
{
    public float Duration { get; set; }
    public string? EffectPrefabName { get; set; }

    public override float InitialCooldownPercentage => 0;
}

/// <summary>Takes effects of one kind away from the targets.</summary>
public class DebuffActiveSkillModel : ActiveSkillModelBase
{
    public int StacksToConsume { get; set; }
    public string? HitPrefabName { get; set; }

    /// <summary>Which timed buffs or effects over time are taken: the good or the bad ones.</summary>
    public StatusType StatusType { get; set; }

    public DebuffActiveSkillType DebuffActiveSkillType { get; set; }
}

/// <summary>Lends the targets a triggered skill for a time.</summary>
public class TriggeredSkillBuffActiveSkillModel : ActiveSkillModelBase
{
    public ITriggeredSkill TriggeredSkill { get; set; }
    public float BuffLength { get; set; }

    public override float InitialCooldownPercentage => 0;
}

/// <summary>Damage or healing over time.</summary>
public class DotActiveSkillModel : ActiveSkillModelBase
{
    public float HealingPercentagePerTick { get; set; }
    public float DamagePercentagePerTick { get; set; }
    public float TickTimeSeconds { get; set; }
    public float TotalTime { get; set; }
    public string? HitPrefabName { get; set; }
    public ActiveSkillModelBase? OnTickEffect { get; set; }
    public ActiveSkillModelBase? OnEndEffect { get; set; }
}
