namespace Vellumbra.Battle.Skills.Effects;

/// <summary>A blade that swings through an arc and strikes what it touches, anew at each new contact.</summary>
public sealed class MeleeSweepAttack : SkillEffect, IContactListener
{
    private ObjectRef target;

    public float PushbackForce { get; set; }

    /// <summary>Full turns in a second.</summary>
    public float SweepSpeed { get; set; }

    /// <summary>The arc in full turns.</summary>
    public float SweepRotations { get; set; }

    /// <summary>The reach of the blade in units.</summary>
    public float SweepLength { get; set; }

    public SceneObject? Target
    {
        get => target.Value;
        set => target = value;
    }

    public void Set(
        SceneObject shooter, SceneObject target, ElementType element, double damage, bool isMainAttack, float sweepSpeed, float sweepRotations,
        float sweepLength, bool isCrit, float pushbackForce)
    {
        (Shooter, Target, ElementType, Damage, IsMainAttack, IsCrit) = (shooter, target, element, damage, isMainAttack, isCrit);
        (SweepSpeed, SweepRotations, SweepLength, PushbackForce) = (sweepSpeed, sweepRotations, sweepLength, pushbackForce);
        SceneObjectUtils.FaceTowards(Object, target);
        Object.Rotation -= sweepRotations * 360 % 360 / 2;
    }

    /// <summary>Called when the swing is over.</summary>
    public void ReturnToPool() => Engine.Pools.Return(Object);

    void IContactListener.ContactBegan(Collider other)
    {
        if (other.Get<AIInterface>() is not { } unit || ShooterAi == null)
        {
            return;
        }

        ApplyOnHitSkills(unit);
        Stun(unit);
        if (Damage > 0)
        {
            Hurt(unit, Damage);
        }

        SceneObjectUtils.ApplyKnockback(unit, Object.Position, other.Object, PushbackForce);
    }
}
