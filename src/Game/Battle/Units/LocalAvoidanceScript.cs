namespace Vellumbra.Battle.Units;

/// <summary>Presses away whoever touches it. Units keep apart by their steering; this is for borders.</summary>
public sealed class LocalAvoidanceScript : Component, IContactListener
{
    public float ForceMultiplierX { get; set; } = 10;

    public float ForceMultiplierY { get; set; } = 10;

    /// <summary>A border presses everybody, other things only those of their own layer.</summary>
    public bool IsBorder { get; set; }

    void IContactListener.ContactLasts(Collider other)
    {
        var away = other.Object.Position - Object.Position;
        if (away != Vector2.Zero && (IsBorder || other.Object.Layer == Object.Layer) && other.Get<Body>() is { } body)
        {
            body.Press(Vector2.Normalize(away) * new Vector2(ForceMultiplierX, ForceMultiplierY));
        }
    }
}
