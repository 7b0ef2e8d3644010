/*
 * Applies its effect directly to the target within Apply, with no projectile or zone in between.
 * One skill may do damage, try to stun and heal, in that order, depending on which percentages are
 * above zero.
 */
namespace Vellumbra.Battle.Skills.Attack;

/// <summary>Strikes or heals each target on the spot.</summary>
public sealed class BasicMeleeSkillViewModel(BasicMeleeActiveSkillModel model, Picture? icon, Template? hitEffectTemplate) : SkillViewModel(model, icon)
{
    public Template? HitEffectTemplate { get; } = hitEffectTemplate;

    protected override bool AppliesOnHitSkills => true;

    public override bool CanActivate(ICombatant caster, UnitSide side, SceneObject origin, out IEnumerable<SceneObject> targets) =>
        CanHurtOrHeal(side, origin, out targets);

    protected override bool Apply(Cast cast, AIInterface target)
    {
        ShowHitEffect(HitEffectTemplate, target);
        if (DamagePercentagePerLevel > 0)
        {
            // The rolled damage also serves as the threat.
            var damage = RollAmount(cast, target, DamagePercentagePerLevel);
            var isCrit = RollCrit(cast, target);
            target.DealDamage(
                cast.CasterObject, damage, threatAmount: damage, ElementType, isCrit, isSkillDamage: !IsMainAttack, Vampirism, IgnoresArmor,
                canBeBlocked: true, canBeDodged: true, canBeShielded: true);
        }

        // Keeps skills that only heal from stunning. With damage 0 and healing 50 no stun is
        // tried; with both at 0 it is, so a skill can exist for its stun alone.
        if (DamagePercentagePerLevel > 0 || HealingPercentagePerLevel <= 0)
        {
            SceneObjectUtils.TryStun(target.Object, Model.StunChance, Model.StunDuration);
        }

        // Checked after the damage above, so a target that was full before the strike can still be
        // healed.
        if (HealingPercentagePerLevel > 0 && !target.IsFullHealth())
        {
            target.Heal(cast.CasterObject, RollAmount(cast, target, HealingPercentagePerLevel), isCrit: false, fromVampirism: false);
        }

        return true;
    }
}
