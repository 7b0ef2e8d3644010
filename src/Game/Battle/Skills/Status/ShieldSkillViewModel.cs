/*
 * Sizes a shield by the caster's damage, not by anything of the target's, and hands it to a new
 * Shield component on the target.
 */
namespace Vellumbra.Battle.Skills.Status;

/// <summary>Gives each target a shield, one more at every cast.</summary>
public sealed class ShieldSkillViewModel(ShieldActiveSkillModel model, Picture? icon, Template? effectTemplate) : SkillViewModel(model, icon)
{
    public ShieldActiveSkillModel ShieldModel => (ShieldActiveSkillModel)Model;

    public Template? EffectTemplate { get; } = effectTemplate;

    protected override bool AppliesOnHitSkills => true;

    /// <summary>Nobody can siphon damage off to himself.</summary>
    protected override bool Apply(Cast cast, AIInterface target)
    {
        if (target == cast.CasterAi && ShieldModel.ShieldType == ShieldType.SiphonDamage)
        {
            return false;
        }

        // The percentage is used as a plain factor and the result rounded up: 45 damage at 0.5
        // gives 22.5, so the shield absorbs 23.
        var absorb = Math.Ceiling(cast.Caster.Damage * DamagePercentagePerLevel);
        target.Object.Add<Shield>().Set(absorb, ShieldModel.Duration, EffectTemplate, target, cast.CasterAi, this, cast.Origin);
        return true;
    }
}
