/*
 * Places a projectile at the cast's origin, aimed at the target, and hands it all it needs for the
 * flight and the burst before switching it on. Apply runs per target, so each one gets a
 * projectile of its own.
 */
namespace Vellumbra.Battle.Skills.Attack;

/// <summary>Shoots a missile at each target that bursts where it arrives.</summary>
public sealed class AoeRangedSkillViewModel(AoeRangedActiveSkillModel model, Picture? icon, Template? projectileTemplate) : SkillViewModel(model, icon)
{
    public new AoeRangedActiveSkillModel Model => (AoeRangedActiveSkillModel)base.Model;

    public Template? ProjectileTemplate { get; set; } = projectileTemplate;

    protected override bool Apply(Cast cast, AIInterface target)
    {
        var projectile = Place<AoeProjectile>(cast, ProjectileTemplate, cast.Origin.Position, target);
        Load(projectile, cast, target);
        projectile.Speed = Model.ProjectileSpeed;
        // The burst's reach travels with the projectile, since Apply is over before it arrives.
        projectile.AoeRange = Radius;
        projectile.CameraShake = Model.CameraShake;
        projectile.ShouldUseBezierCurve = Model.ShouldUseBezierCurve;
        projectile.TracksTarget = Model.TracksTarget;
        projectile.Object.Active = true;
        return true;
    }
}
