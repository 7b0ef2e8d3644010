/*
 * Launches a projectile from the cast's origin at the target and gives it the bounce count and the
 * loss of damage per bounce. The jumps themselves are the projectile's work, so Apply runs only
 * for the first targets.
 */
namespace Vellumbra.Battle.Skills.Attack;

/// <summary>Shoots a missile at each target that jumps on to others.</summary>
public sealed class BounceRangedSkillViewModel(BounceRangedActiveSkillModel model, Picture? icon, Template? projectileTemplate) : SkillViewModel(model, icon)
{
    public new BounceRangedActiveSkillModel Model => (BounceRangedActiveSkillModel)base.Model;

    public Template? ProjectileTemplate { get; set; } = projectileTemplate;

    protected override bool Apply(Cast cast, AIInterface target)
    {
        var projectile = Place<BounceProjectile>(cast, ProjectileTemplate, cast.Origin.Position, target);
        Load(projectile, cast, target);
        projectile.Speed = Model.ProjectileSpeed;
        // Counting starts at 1, not 0, which matters wherever it is compared with TotalBounces.
        projectile.CurrentBounce = 1;
        projectile.TotalBounces = Model.TotalBounces;
        projectile.DamageDecreasePerBounce = Model.DamageDecreasePerBounce;
        projectile.Object.Active = true;
        return true;
    }
}
