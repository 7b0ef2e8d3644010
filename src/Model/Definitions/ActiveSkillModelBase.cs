namespace ZorvaneGameServer.Model;

/// <summary>
/// What every attack, spell and effect has in common. Chances and percentages are fractions, times are seconds,
/// names of templates, icons and sounds may be blank for none.
/// </summary>
public abstract class ActiveSkillModelBase : IJobUnlock
{
    /// <summary>Buffs are counted on a unit by the name of the skill that gave them.</summary>
    public string Name { get; set; }

    public string? Description { get; set; }
    public string? IconSpriteName { get; set; }
    public string? SoundNameOnActivate { get; set; }
    public ActiveSkillType SkillType { get; set; }
    public TargetType TargetType { get; set; }

    /// <summary>What the damage and healing percentages are taken of.</summary>
    public InputModifierType InputModifierType { get; set; }

    public ElementType ElementType { get; set; }
    public string[]? CharacterAnimationNames { get; set; }
    public float DamagePercentagePerLevel { get; set; }
    public float HealingPercentagePerLevel { get; set; }
    public float BaseCoolDown { get; set; }
    public float BaseRange { get; set; }
    public int BaseNumberOfTargets { get; set; }

    /// <summary>Seconds until the first cast, in place of <see cref="InitialCooldownPercentage"/>.</summary>
    public float? InitialCooldownAbsoluteOverride { get; set; }

    public float AoeRange { get; set; }

    /// <summary>Chooses its own targets even when it is handed some.</summary>
    public bool IgnoreTargetOverrides { get; set; }

    /// <summary>Cast by the player, not by the unit.</summary>
    public bool IsManualCast { get; set; }

    public bool IsMainAttack { get; set; }
    public bool CameraShake { get; set; }
    public float StunChance { get; set; }
    public float StunDuration { get; set; }

    /// <summary>The part of the damage that heals the caster.</summary>
    public float Vampirism { get; set; }

    public bool IgnoresArmor { get; set; }
    public string? BuffSkillNameConsumedOnCast { get; set; }
    public int BuffSkillStacksConsumed { get; set; }
    public BuffConsumeTarget BuffConsumeTarget { get; set; }
    public ActiveSkillModelBase? OnHitEffect { get; set; }
    public float OnHitEffectChance { get; set; }

    /// <summary>The part of its cooldown with which the skill starts a battle.</summary>
    public virtual float InitialCooldownPercentage => 1;

    /// <summary>A skill of the same kind; the skills and lists it holds stay shared.</summary>
    public virtual ActiveSkillModelBase Clone() => (ActiveSkillModelBase)MemberwiseClone();
}
