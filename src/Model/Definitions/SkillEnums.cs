namespace ZorvaneGameServer.Model;

/// <summary>On whom a skill is cast.</summary>
public enum ActiveSkillType
{
    CastOnEnemy,
    CastOnFriendly,
    CastOnSelfAndHitFriendly,
    NoTarget,
    CastOnFriendlyCreep,
    CastOnEnemyCreep,
    CastOnSelfAndHitEnemy,
    CastOnFriendlyButNotSelf,
    CastOnEnemyHero,
    CastOnFriendlyHero,
}

/// <summary>Which of the candidates a skill chooses.</summary>
public enum TargetType
{
    LowestHealth,
    LowestHealthExcludingFullHealth,
    HighestHealth,
    Closest,
    Random,
    HighestHealthExcludingFullHealth,
    Farthest,
    Weakest,
    Strongest,
}

/// <summary>What a skill's percentages are taken of; inverse current health is the health that is missing.</summary>
public enum InputModifierType
{
    CasterDamage,
    CasterMaxHealth,
    CasterCurrentHealth,
    CasterInverseCurrentHealth,
    CasterArmor,
    TargetDamage,
    TargetMaxHealth,
    TargetCurrentHealth,
    TargetInverseCurrentHealth,
    TargetArmor,
}

public enum BuffConsumeTarget
{
    /// <summary>The caster must hold the stacks before it can cast.</summary>
    Caster,

    Target,
}

public enum StatusType
{
    Positive,
    Negative,
}

/// <summary>The kind of effect that a debuff takes away.</summary>
public enum DebuffActiveSkillType
{
    TimedBuff,
    Dot,
    Silence,
    Shield,
    Stun,
}

public enum SpawnPosition
{
    OnTarget,
    CasterSpawnPoint,
    EnemySpawnPoint,
}

public enum ShieldType
{
    DamageAbsorbing,
    DamageImmunity,
    Untargetable,
    FixedDamage,
    ReflectDamage,
    SiphonDamage,
}

/// <summary>What a timed buff or a buff tower raises.</summary>
public enum BuffType
{
    DamageBoost,
    ArmorBoost,
    HealthBoost,
    AttackSpeed,
    CritRate,
    CritDamage,
    BlockRate,
    DodgeRate,
    VampRate,
    Healing,
}
