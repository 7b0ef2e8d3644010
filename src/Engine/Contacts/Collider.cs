using System.Numerics;

namespace Vellumbra;

public enum ColliderShape
{
    Circle,

    /// <summary>Turns with its object.</summary>
    Box,

    /// <summary>A box whose shorter sides are round.</summary>
    Capsule,
}

/// <summary>
/// The place that an object takes up for contacts and queries, moved, turned and scaled with it. One on each unit: a second
/// would be hit a second time.
/// </summary>
public sealed class Collider : Component
{
    private ColliderShape shape;
    private float radius = 0.5f;
    private Vector2 size = Vector2.One;
    private Vector2 offset;
    private int layer;
    private int seen = -1;
    private Hull hull;

    public ColliderShape Shape
    {
        get => shape;
        set => (shape, seen) = (value, -1);
    }

    /// <summary>Of a circle, before the object's scale.</summary>
    public float Radius
    {
        get => radius;
        set => (radius, seen) = (value, -1);
    }

    /// <summary>Of a box or a capsule, before the object's scale.</summary>
    public Vector2 Size
    {
        get => size;
        set => (size, seen) = (value, -1);
    }

    /// <summary>From the object's place to the middle, in the object's own coordinates.</summary>
    public Vector2 Offset
    {
        get => offset;
        set => (offset, seen) = (value, -1);
    }

    /// <summary>Grows from one activation to the next: the order of all results, and what tells one life of a pooled collider from another.</summary>
    internal long Life { get; private set; }

    internal ref readonly Hull Hull
    {
        get
        {
            ref readonly var world = ref Object.World;
            if (seen != Object.Moves)
            {
                seen = Object.Moves;
                var scale = MathF.Sqrt(Math.Max((world.M11 * world.M11) + (world.M12 * world.M12), (world.M21 * world.M21) + (world.M22 * world.M22)));
                hull = shape switch
                {
                    ColliderShape.Box => Hull.Box(world, offset, size),
                    ColliderShape.Capsule => Hull.Capsule(world, offset, size, scale),
                    _ => Hull.Circle(Vector2.Transform(offset, world), radius * scale),
                };
            }

            return ref hull;
        }
    }

    /// <summary>Do the two overlap now, whatever their layers?</summary>
    public bool Touches(Collider other) => Hull.Touch(Hull, other.Hull);

    internal void ChangeLayer()
    {
        if (IsEnabled)
        {
            Engine.Contacts.Remove(this, layer);
            layer = Object.Layer;
            Engine.Contacts.Add(this, layer);
        }
    }

    protected override void Enabled()
    {
        layer = Object.Layer;
        Life = Engine.Contacts.NextLife();
        Engine.Contacts.Add(this, layer);
    }

    protected override void Disabled() => Engine.Contacts.Remove(this, layer);
}
