namespace ZorvaneServer.Model;

/// <summary>What a level of a skill node improves.</summary>
public enum SkillNodeType
{
    IncreaseDamage,
    IncreaseHealing,
    ReduceCooldown,
    IncreaseTargetCount,
    IncreaseRange,
    IncreaseStunRate,
    IncreaseStunDuration,
    IncreaseVampRate,
}
