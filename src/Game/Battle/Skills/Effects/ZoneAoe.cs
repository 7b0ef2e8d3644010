namespace Vellumbra.Battle.Skills.Effects;

/// <summary>Stays where it was placed, or with its target, and strikes all within again and again.</summary>
[Runs(FrameOrder.Movers)]
public sealed class ZoneAoe : AreaEffect
{
    private const float ShortestProcTime = 0.1f;

    private ObjectRef target;

    /// <summary>The unit that the zone was placed on.</summary>
    public SceneObject? Target
    {
        get => target.Value;
        set => target = value;
    }

    /// <summary>Seconds from strike to strike.</summary>
    public float ProcTime { get; set; } = 1;

    public bool ShouldTrackTarget { get; set; }

    protected override void Enabled()
    {
        base.Enabled();
        if (Shooter != null)
        {
            StartRoutine(nameof(ProcRoutine), ProcRoutine());
        }
    }

    protected override void Frame()
    {
        if (IsFinished || !ShouldTrackTarget)
        {
            return;
        }

        if (!target.Exists)
        {
            StopRoutine(nameof(ProcRoutine));
            Finish();
        }
        else if (Target is { } followed)
        {
            // Once the target has fallen the zone stays there: its body may soon be another unit's.
            Object.Position = followed.Position;
        }
    }

    private IEnumerator<Wait> ProcRoutine()
    {
        var pause = Math.Max(ProcTime, ShortestProcTime);
        while (TimeToLive > 0 && Shooter is { IsActive: true })
        {
            StrikeAll();
            yield return Wait.Seconds(pause);
            TimeToLive -= pause;
        }

        Finish();
    }

    private void StrikeAll()
    {
        if (Get<Collider>() is not { } collider)
        {
            return;
        }

        Engine.Contacts.Overlap(collider, Touched);
        foreach (var unit in Units(Touched, MaxHits))
        {
            ApplyOnHitSkills(unit);
            if (Damage > 0)
            {
                Hurt(unit, Damage);
                Stun(unit);
                SpawnCollisionEffect(unit.Object);
            }
            else if (Healing > 0)
            {
                Heal(unit);
                SpawnCollisionEffect(unit.Object);
            }

            SceneObjectUtils.ApplyKnockback(unit, Object.Position, unit.Object, PushbackForce);
        }
    }
}
