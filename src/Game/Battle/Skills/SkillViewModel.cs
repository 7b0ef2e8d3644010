using Vellumbra.Content;

namespace Vellumbra.Battle.Skills;

/// <summary>One skill of one combatant in battle: its definition, its cooldown and what it sets off.</summary>
public abstract partial class SkillViewModel(ActiveSkillModelBase model, Picture? icon)
{
    public ActiveSkillModelBase Model { get; } = model;

    public Picture? Icon { get; set; } = icon;

    /// <summary>Seconds until the next cast; 0 or less is ready.</summary>
    public float CooldownRemaining { get; set; }
}
