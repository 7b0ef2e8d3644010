namespace Vellumbra.Battle.Skills.Effects;

/// <summary>A burst: strikes the opposing units around it once, in the moment it is switched on, and stays to be seen.</summary>
[Runs(FrameOrder.Movers)]
public sealed class SelfAoe : SkillEffect
{
    private readonly List<Collider> touched = [];

    /// <summary>The radius, and the size at which it is shown.</summary>
    public float AoeRange { get; set; } = 1;

    /// <summary>The caster's side; the burst strikes the other.</summary>
    public UnitSide Owner { get; set; }

    public int MaxHits { get; set; } = 100;

    /// <summary>Seconds left to be seen.</summary>
    public float TimeToLive { get; set; }

    public float PushbackForce { get; set; }

    public void SpawnCollisionEffect(SceneObject hit) => Show(CollisionPrefab, hit.Position, Object.LocalScale);

    public void ReturnToPool() => Engine.Pools.Return(Object);

    protected override void Enabled()
    {
        base.Enabled();
        TimeToLive = 2;
        Object.LocalScale = new Vector2(AoeRange);
        Engine.Contacts.Circle(Object.Position, AoeRange, TeamLayers.GetOpponentMask(Owner), touched);
        foreach (var unit in Units(touched, MaxHits))
        {
            Strike(unit);
            ApplyOnHitSkills(unit);
            SpawnCollisionEffect(unit.Object);
            SceneObjectUtils.ApplyKnockback(unit, Object.Position, unit.Object, PushbackForce);
        }
    }

    protected override void Frame()
    {
        TimeToLive -= Engine.Delta;
        if (TimeToLive <= 0)
        {
            ReturnToPool();
        }
    }
}
