/*
 * Places a sweep at the cast's origin and hands it damage and crit that are already rolled. Unlike
 * a skill that fills its object through Load, this one passes everything through Set, so a new
 * value for the sweep must be added there.
 */
namespace Vellumbra.Battle.Skills.Attack;

/// <summary>Swings a blade around the caster, across each target.</summary>
public sealed class MeleeSweepSkillViewModel(MeleeSweepActiveSkillModel model, Picture? icon, Template? sweepTemplate) : SkillViewModel(model, icon)
{
    public new MeleeSweepActiveSkillModel Model => (MeleeSweepActiveSkillModel)base.Model;

    public Template? SweepTemplate { get; set; } = sweepTemplate;

    protected override bool Apply(Cast cast, AIInterface target)
    {
        var sweep = Place<MeleeSweepAttack>(cast, SweepTemplate, cast.Origin.Position);
        // Rolled for this target at the cast, before the blade moves.
        var damage = RollAmount(cast, target, DamagePercentagePerLevel);
        var isCrit = RollCrit(cast, target);
        sweep.Set(
            cast.CasterObject, target.Object, ElementType, damage, IsMainAttack, Model.SweepSpeed, Model.SweepFullRotations, Model.SweepLength, isCrit, 0);
        sweep.SkillViewModel = this;
        sweep.Object.Active = true;
        return true;
    }
}
