namespace Vellumbra.Battle.Skills.Effects;

/// <summary>A blade that swings through an arc and strikes what it touches, anew at each new contact.</summary>
public sealed class MeleeSweepAttack : SkillEffect, IContactListener
{
    private readonly HashSet<(SceneObject Unit, int Use)> struckAtStart = [];
    private ObjectRef target;
    private float start;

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
        start = Object.Rotation;
        struckAtStart.Clear();
    }

    /// <summary>Called when the swing is over.</summary>
    public void ReturnToPool() => Engine.Pools.Return(Object);

    void IContactListener.ContactBegan(Collider other)
    {
        if (other.Get<AIInterface>() is not { } unit || ShooterAi == null)
        {
            return;
        }

        if (Object.Rotation == start)
        {
            struckAtStart.Add((other.Object, other.Object.Use));
        }
        else if (Math.Abs(SweepRotations) >= 1 && struckAtStart.Remove((other.Object, other.Object.Use)))
        {
            // The circle closes where it began: that is still the same blow.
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
