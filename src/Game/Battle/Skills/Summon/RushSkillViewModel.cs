/*
 * Launches the caster at a target by attaching a Charge component that does the flying. The base
 * class holds the whole launch in Run, and the two subclasses supply only the speed and whether
 * the path is curved. Run ends at take-off, so its result says nothing about whether the target
 * was reached.
 */
namespace Vellumbra.Battle.Skills.Summon;

/// <summary>What charges and leaps have in common: the caster itself flies at its first target. All the rest happens when it gets there.</summary>
public abstract class RushSkillViewModel(ActiveSkillModelBase model, Picture? icon, Template? rushTemplate, Template? hitEffectTemplate)
    : SkillViewModel(model, icon)
{
    public Template? HitEffectTemplate { get; } = hitEffectTemplate;

    protected Template? RushTemplate { get; } = rushTemplate;

    protected abstract float Speed { get; }

    protected abstract bool IsCurved { get; }

    protected override bool Run(Cast cast, List<ObjectRef> targets)
    {
        PlayActivateSound(cast.CasterObject);
        // Targets may have died since they were chosen, so the first living one is taken. If none
        // is left, the caster stays put, but the sound has played and the cast still counts as
        // done.
        if (Living(targets).FirstOrDefault() is { } target)
        {
            var rush = Attach<Charge>(cast, RushTemplate);
            Load(rush, cast, target);
            rush.Speed = Speed;
            rush.ShouldUseBezierCurve = IsCurved;
            rush.CollisionPrefab = HitEffectTemplate;
            // Activation comes last, since the rush needs its load, speed, path and collision
            // effect before it moves.
            rush.Object.Active = true;
        }

        return true;
    }
}

/// <summary>The caster runs straight at its first target.</summary>
public sealed class ChargeSkillViewModel(ChargeActiveSkillModel model, Picture? icon, Template? chargeTemplate, Template? hitEffectTemplate)
    : RushSkillViewModel(model, icon, chargeTemplate, hitEffectTemplate)
{
    public ChargeActiveSkillModel ChargeModel => (ChargeActiveSkillModel)Model;

    /// <summary>
    /// The same template that the base class attaches in Run, under this skill's own name.
    /// </summary>
    public Template? ChargeTemplate => RushTemplate;

    protected override float Speed => ChargeModel.Speed;

    protected override bool IsCurved => false;
}

/// <summary>The caster leaps onto its first target.</summary>
public sealed class JumpSkillViewModel(JumpActiveSkillModel model, Picture? icon, Template? leapTemplate, Template? hitEffectTemplate)
    : RushSkillViewModel(model, icon, leapTemplate, hitEffectTemplate)
{
    public JumpActiveSkillModel JumpModel => (JumpActiveSkillModel)Model;

    public Template? LeapTemplate => RushTemplate;

    protected override float Speed => JumpModel.Speed;

    /// <summary>
    /// Together with the source of the speed, this is what sets a leap apart from a charge.
    /// </summary>
    protected override bool IsCurved => true;
}
