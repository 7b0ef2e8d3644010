/*
 * Replaces the direct strike of BasicProjectile: HitTarget leaves CollisionPrefab where the
 * missile is and hands its values to the SelfAoe there, which does the striking.
 */
namespace Vellumbra.Battle.Skills.Effects;

/// <summary>Flies to one unit and bursts there among all around it.</summary>
public sealed class AoeProjectile : BasicProjectile
{
    /// <summary>The radius of the burst.</summary>
    public float AoeRange { get; set; } = 5;

    public bool CameraShake { get; set; } = true;

    public override void HitTarget(AIInterface target)
    {
        if (CollisionPrefab == null)
        {
            return;
        }

        var place = SceneObjectUtils.Spawn(CollisionPrefab, Object.Position);
        place.Layer = Object.Layer;
        if (place.Get<SelfAoe>() is { } burst)
        {
            burst.TakeOver(this);
            burst.AoeRange = AoeRange;
            burst.Owner = Owner;
            burst.PushbackForce = PushbackForce;
        }

        if (CameraShake)
        {
            ScreenShaker.ShakeScreen();
        }

        // Switched on last, since SelfAoe strikes in Enabled and needs its range and owner by
        // then.
        place.Active = true;
    }
}
