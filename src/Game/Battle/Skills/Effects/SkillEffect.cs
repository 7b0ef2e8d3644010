namespace Vellumbra.Battle.Skills.Effects;

/// <summary>
/// What a skill leaves behind to do its work: a missile, a burst, a zone. The cast takes it from its pool, fills it, places it
/// and switches it on last; from then on it works alone and puts itself away.
/// </summary>
public abstract class SkillEffect : PooledEffect
{
    private ObjectRef shooter;

    /// <summary>The unit that cast; none once it has left the battlefield.</summary>
    public SceneObject? Shooter
    {
        get => shooter.Value;
        set => shooter = value;
    }

    public SkillViewModel SkillViewModel { get; set; }

    public ElementType ElementType { get; set; }

    /// <summary>Rolled by the cast, for every hit of this effect.</summary>
    public bool IsCrit { get; set; }

    public bool IsMainAttack { get; set; }

    public double Damage { get; set; }

    /// <summary>Counts only without damage.</summary>
    public double Healing { get; set; }

    /// <summary>Shown where the effect strikes; an area missile leaves its burst there.</summary>
    public Template? CollisionPrefab { get; set; }

    /// <summary>Goes on with the damage of another effect of the same cast. Healing ends with the first hit.</summary>
    public void TakeOver(SkillEffect from)
    {
        (Shooter, SkillViewModel, ElementType) = (from.Shooter, from.SkillViewModel, from.ElementType);
        (Damage, IsCrit, IsMainAttack) = (from.Damage, from.IsCrit, from.IsMainAttack);
    }

    protected AIInterface? ShooterAi => Shooter?.Get<AIInterface>();

    /// <summary>Stuns and hurts, or else heals.</summary>
    protected void Strike(AIInterface target)
    {
        if (Damage > 0)
        {
            Stun(target);
            Hurt(target, Damage);
        }
        else if (Healing > 0)
        {
            Heal(target);
        }
    }

    protected void Stun(AIInterface target) =>
        SceneObjectUtils.TryStun(target.Object, SkillViewModel.Model.StunChance, SkillViewModel.Model.StunDuration);

    protected void Hurt(AIInterface target, double amount) => target.DealDamage(
        Shooter, amount, threatAmount: Damage, ElementType, IsCrit, isSkillDamage: !IsMainAttack, SkillViewModel.Vampirism, SkillViewModel.IgnoresArmor,
        canBeBlocked: true, canBeDodged: true, canBeShielded: true);

    protected void Heal(AIInterface target) => target.Heal(Shooter, Healing, IsCrit, fromVampirism: false);

    /// <summary>Sets off the skill's on-hit skills in the shooter's name, if it still fights.</summary>
    protected void ApplyOnHitSkills(AIInterface target)
    {
        if (ShooterAi is { Combatant: { } combatant, Object.IsActive: true } caster)
        {
            SkillViewModel.ApplyOnHitSkills(combatant, caster.Side, caster.Object, target.Object, [target.Object]);
        }
    }

    /// <summary>The units among the first of the colliders. An earlier one's end can take later ones along.</summary>
    protected static IEnumerable<AIInterface> Units(List<Collider> touched, int most)
    {
        var hits = touched.Take(most).Select(collider => new ObjectRef(collider.Object)).ToArray();
        foreach (var hit in hits)
        {
            if (hit.Value is { IsActive: true } one && one.Get<AIInterface>() is { } unit)
            {
                yield return unit;
            }
        }
    }
}
