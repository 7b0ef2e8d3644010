namespace Vellumbra.Battle.Skills.Effects;

/// <summary>Strikes one unit and sends another of its kind on to the nearest that the chain has not struck yet.</summary>
public sealed class BounceProjectile : BasicProjectile
{
    private const float Reach = 10;

    /// <summary>The number of this hit in the chain, from 1.</summary>
    public int CurrentBounce { get; set; }

    /// <summary>The most hits of the chain, the first one included.</summary>
    public int TotalBounces { get; set; } = 5;

    /// <summary>Handed on; every hit of a chain does the same damage.</summary>
    public float DamageDecreasePerBounce { get; set; } = 0.8f;

    /// <summary>Whom the chain has struck.</summary>
    public List<ObjectRef> HasHit { get; set; } = [];

    public override void HitTarget(AIInterface target)
    {
        Strike(target);
        ApplyOnHitSkills(target);
        SpawnCollisionEffect();
        HasHit.Add(target.Object);
        if (CurrentBounce < TotalBounces && FindNext() is { } next)
        {
            SendOn(next);
        }
    }

    public bool NotYetHit(SceneObject candidate) => !HasHit.Exists(hit => hit.Value == candidate);

    protected override void Reset() => HasHit.Clear();

    private SceneObject? FindNext() => SkillTargetSelector
        .GetTargets(Object, Object.Position, Owner, ActiveSkillType.CastOnEnemy, TargetType.Closest, Reach, TotalBounces + 1, isMainAttack: false)
        .FirstOrDefault(NotYetHit);

    private void SendOn(SceneObject next)
    {
        var place = SceneObjectUtils.SpawnFacing(Object.Template!, Object.Position, next);
        place.Layer = Object.Layer;
        var bounce = place.Get<BounceProjectile>()!;
        bounce.TakeOver(this);
        bounce.FiringUnit = FiringUnit;
        bounce.Owner = Owner;
        bounce.TargetObject = next;
        bounce.Speed = Speed;
        bounce.PushbackForce = PushbackForce;
        bounce.CurrentBounce = CurrentBounce + 1;
        bounce.TotalBounces = TotalBounces;
        bounce.DamagePercentage = DamagePercentage;
        bounce.DamageDecreasePerBounce = DamageDecreasePerBounce;
        bounce.CollisionPrefab = CollisionPrefab;
        bounce.ShouldUseBezierCurve = ShouldUseBezierCurve;
        bounce.TracksTarget = TracksTarget;
        bounce.HasHit = [.. HasHit];
        place.Active = true;
    }
}
