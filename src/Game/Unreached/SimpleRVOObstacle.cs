namespace Vellumbra.Unreached;

/// <summary>Makes units walk around the box of its collider. It stays where it was when it was switched on.</summary>
public sealed class SimpleRVOObstacle : Component
{
    private (Vector2 Low, Vector2 High) box;

    protected override void Enabled()
    {
        box = Get<Collider>()!.Bounds;
        Engine.Contacts.AddObstacle(box.Low, box.High);
    }

    protected override void Disabled() => Engine.Contacts.RemoveObstacle(box.Low, box.High);
}
