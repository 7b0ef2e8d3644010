/*
 * Launches a projectile from the cast's origin towards the target, with its speed, flight path and
 * the prefab for its hit set before it is switched on. Apply ends at the launch, not at the hit.
 */
namespace Vellumbra.Battle.Skills.Attack;

/// <summary>Shoots a missile at each target.</summary>
public sealed class BasicRangedSkillViewModel(BasicRangedActiveSkillModel model, Picture? icon, Template? projectileTemplate) : SkillViewModel(model, icon)
{
    public new BasicRangedActiveSkillModel Model => (BasicRangedActiveSkillModel)base.Model;

    public Template? ProjectileTemplate { get; set; } = projectileTemplate;

    protected override bool Apply(Cast cast, AIInterface target)
    {
        var projectile = Place<BasicProjectile>(cast, ProjectileTemplate, cast.Origin.Position, target);
        Load(projectile, cast, target);
        // Rolled anew for each projectile, so those of one cast can differ: a model speed of 10
        // gives 9 to 11.
        projectile.Speed = Chance.Game.Range(Model.ProjectileSpeed - 1, Model.ProjectileSpeed + 1);
        projectile.ShouldUseBezierCurve = Model.ShouldUseBezierCurve;
        projectile.TracksTarget = Model.TracksTarget;
        projectile.CollisionPrefab = PrefabFactory.Instance.GetGamePrefab(Model.OnHitPrefabName);
        projectile.Object.Active = true;
        return true;
    }
}
