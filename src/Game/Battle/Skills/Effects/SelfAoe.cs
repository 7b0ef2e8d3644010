namespace Vellumbra.Battle.Skills.Effects;

/// <summary>A burst: strikes the opposing units around it once, in the moment it is switched on, and stays to be seen.</summary>
[Runs(FrameOrder.Movers)]
public sealed class SelfAoe : AreaEffect
{
    public void ReturnToPool() => Engine.Pools.Return(Object);

    protected override void Enabled()
    {
        base.Enabled();
        Engine.Contacts.Circle(Object.Position, AoeRange, TeamLayers.GetOpponentMask(Owner), Touched);
        foreach (var unit in Units(Touched, MaxHits))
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
