/*
 * Places a burst at the target's position, fills it with the cast's values through Load and with
 * its own range, side and pushback, and only then switches it on. Apply deals no damage itself.
 */
namespace Vellumbra.Battle.Skills.Attack;

/// <summary>Sets off a burst on each target, among all around it.</summary>
public sealed class AoeMeleeSkillViewModel(AoeMeleeActiveSkillModel model, Picture? icon, Template? effectTemplate) : SkillViewModel(model, icon)
{
    public new AoeMeleeActiveSkillModel Model => (AoeMeleeActiveSkillModel)base.Model;

    public Template? EffectTemplate { get; } = effectTemplate;

    protected override ScreenShakeTime ShakeTime => ScreenShakeTime.BeforeTargets;

    protected override bool Apply(Cast cast, AIInterface target)
    {
        var burst = Place<SelfAoe>(cast, EffectTemplate, target.Object.Position);
        Load(burst, cast, target);
        burst.AoeRange = Radius;
        burst.Owner = cast.Side;
        burst.PushbackForce = Model.PushbackForce;
        // Comes last, so that whatever runs on activation finds the values above.
        burst.Object.Active = true;
        return true;
    }
}
