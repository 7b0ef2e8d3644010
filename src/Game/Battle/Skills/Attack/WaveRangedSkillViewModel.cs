/*
 * Launches a wave from the cast's origin in the target's direction, with its speed, pushback and
 * duration set before it is switched on. The direction is worked out once, at the cast.
 */
namespace Vellumbra.Battle.Skills.Attack;

/// <summary>Sends a wave through each target and on.</summary>
public sealed class WaveRangedSkillViewModel(WaveRangedActiveSkillModel model, Picture? icon, Template? waveTemplate) : SkillViewModel(model, icon)
{
    public new WaveRangedActiveSkillModel Model => (WaveRangedActiveSkillModel)base.Model;

    public Template? WaveTemplate { get; } = waveTemplate;

    protected override ScreenShakeTime ShakeTime => ScreenShakeTime.AfterTargets;

    protected override bool Apply(Cast cast, AIInterface target)
    {
        var wave = Place<WaveProjectile>(cast, WaveTemplate, cast.Origin.Position, target);
        Load(wave, cast, target);
        var way = target.Object.Position - cast.Origin.Position;
        // Length 1, so distance doesn't affect speed: (3, 4) becomes (0.6, 0.8). A target exactly
        // at the origin keeps zero, as normalizing it would give NaN.
        wave.Direction = way == Vector2.Zero ? way : Vector2.Normalize(way);
        wave.PushbackForce = Model.PushbackForce;
        wave.Speed = Model.ProjectileSpeed;
        wave.Duration = Model.Duration;
        wave.Object.Active = true;
        return true;
    }
}
