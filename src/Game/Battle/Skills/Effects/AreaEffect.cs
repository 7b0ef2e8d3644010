namespace Vellumbra.Battle.Skills.Effects;

/// <summary>Strikes all units around its place.</summary>
public abstract class AreaEffect : SkillEffect
{
    /// <summary>The radius: the effect and its collider are drawn for 1.</summary>
    public float AoeRange { get; set; } = 1;

    /// <summary>The caster's side.</summary>
    public UnitSide Owner { get; set; }

    /// <summary>The most units struck at a time.</summary>
    public int MaxHits { get; set; } = 100;

    /// <summary>Seconds left.</summary>
    public float TimeToLive { get; set; } = 2;

    public float PushbackForce { get; set; }

    /// <summary>Room for those who are struck at a time.</summary>
    protected List<Collider> Touched { get; } = [];

    public void SpawnCollisionEffect(SceneObject hit) => Show(CollisionPrefab, hit.Position, Object.LocalScale);

    protected override void Enabled()
    {
        base.Enabled();
        Object.LocalScale = new Vector2(AoeRange);
    }
}
