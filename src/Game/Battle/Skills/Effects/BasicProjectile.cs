/*
 * Names its own object as the Traveller of TargetedFlight and turns arrival into HitTarget.
 */
namespace Vellumbra.Battle.Skills.Effects;

/// <summary>Flies to one unit and strikes it on arrival.</summary>
public class BasicProjectile : TargetedFlight
{
    protected override SceneObject Traveller => Object;

    protected override void Arrive(AIInterface target) => HitTarget(target);

    /// <summary>
    /// Not an iterator, so the sprites vanish on the call itself.
    /// </summary>
    protected override IEnumerator<Wait> WaitAndDestroy()
    {
        if (Engine.IsShown)
        {
            Object.GetAllBelow<Drawing.SpriteView>().ForEach(sprite => sprite.IsOn = false);
        }

        return base.WaitAndDestroy();
    }
}
