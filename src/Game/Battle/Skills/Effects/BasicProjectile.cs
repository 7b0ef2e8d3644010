namespace Vellumbra.Battle.Skills.Effects;

/// <summary>Flies to one unit and strikes it on arrival.</summary>
public class BasicProjectile : TargetedFlight
{
    protected override SceneObject Traveller => Object;

    protected override void Arrive(AIInterface target) => HitTarget(target);

    protected override void Enabled()
    {
        base.Enabled();
        SetSpriteVisible(true);
    }

    protected override IEnumerator<Wait> WaitAndDestroy()
    {
        SetSpriteVisible(false);
        return base.WaitAndDestroy();
    }
}
