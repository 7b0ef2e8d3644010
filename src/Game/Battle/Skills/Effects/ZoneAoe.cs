namespace Vellumbra.Battle.Skills.Effects;

/// <summary>Stays where it was placed, or with its target, and strikes all within again and again.</summary>
[Runs(FrameOrder.Movers)]
public sealed class ZoneAoe : SkillEffect
{
    private const float ShortestProcTime = 0.1f;

    private readonly List<Collider> touched = [];
    private ObjectRef target;

    /// <summary>The unit that the zone was placed on.</summary>
    public SceneObject? Target
    {
        get => target.Value;
        set => target = value;
    }

    /// <summary>The radius: the zone and its collider are drawn for 1.</summary>
    public float AoeRange { get; set; } = 1;

    /// <summary>The caster's side. Whom the zone reaches follows from its layer.</summary>
    public UnitSide Owner { get; set; }

    /// <summary>The most units struck at a time.</summary>
    public int MaxHits { get; set; } = 100;

    /// <summary>Seconds left; each strike uses up the time to the next.</summary>
    public float TimeToLive { get; set; } = 2;

    /// <summary>Seconds from strike to strike.</summary>
    public float ProcTime { get; set; } = 1;

    public float PushbackForce { get; set; }

    public bool ShouldTrackTarget { get; set; }

    public void SpawnCollisionEffect(SceneObject hit) => Show(CollisionPrefab, hit.Position, Object.LocalScale);

    protected override void Enabled()
    {
        base.Enabled();
        Object.LocalScale = new Vector2(AoeRange);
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

        Engine.Contacts.Overlap(collider, touched);
        foreach (var unit in Units(touched, MaxHits))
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
