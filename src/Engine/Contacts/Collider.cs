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
    private ColliderLayer? layer;
    private bool isMeasured;
    private Hull hull;

    public ColliderShape Shape
    {
        get;
        set
        {
            field = value;
            Move();
        }
    }

    /// <summary>Of a circle, before the object's scale.</summary>
    public float Radius
    {
        get;
        set
        {
            field = value;
            Move();
        }
    } = 0.5f;

    /// <summary>Of a box or a capsule, before the object's scale.</summary>
    public Vector2 Size
    {
        get;
        set
        {
            field = value;
            Move();
        }
    } = Vector2.One;

    /// <summary>From the object's place to the middle, in the object's own coordinates.</summary>
    public Vector2 Offset
    {
        get;
        set
        {
            field = value;
            Move();
        }
    }

    /// <summary>Grows from one activation to the next: the order of all results, and what tells one life of a pooled collider from another.</summary>
    internal long Life { get; private set; }

    /// <summary>Its place in the list of its layer.</summary>
    internal int Index { get; set; }

    internal ref readonly Hull Hull
    {
        get
        {
            if (!isMeasured)
            {
                Measure();
            }

            return ref hull;
        }
    }

    /// <summary>The upright box in the scene that holds all of it.</summary>
    public (Vector2 Low, Vector2 High) Bounds => Hull.Bounds;

    public bool Contains(Vector2 point) => Hull.Touch(Hull, Hull.Circle(point, 0));

    /// <summary>Do the two overlap now, whatever their layers?</summary>
    public bool Touches(Collider other) => Hull.Touch(Hull, other.Hull);

    /// <summary>The object, or the shape, is no longer where it was measured.</summary>
    internal void Move()
    {
        if (isMeasured)
        {
            isMeasured = false;
            layer?.Move(this);
        }
    }

    internal void ChangeLayer()
    {
        if (layer != null)
        {
            layer.Remove(this);
            layer = Engine.Contacts.Layer(Object.Layer);
            layer.Add(this);
        }
    }

    protected override void Created() => Object.Collider = this;

    protected override void Enabled()
    {
        Life = Engine.Contacts.NextLife();
        layer = Engine.Contacts.Layer(Object.Layer);
        layer.Add(this);
    }

    protected override void Disabled()
    {
        layer!.Remove(this);
        layer = null;
    }

    protected override void Destroyed() => Object.Collider = null;

    private void Measure()
    {
        isMeasured = true;
        ref readonly var world = ref Object.World;
        if (Shape == ColliderShape.Box)
        {
            hull = Hull.Box(world, Offset, Size);
            return;
        }

        var scale = MathF.Sqrt(Math.Max((world.M11 * world.M11) + (world.M12 * world.M12), (world.M21 * world.M21) + (world.M22 * world.M22)));
        hull = Shape == ColliderShape.Capsule ? Hull.Capsule(world, Offset, Size, scale) : Hull.Circle(Vector2.Transform(Offset, world), Radius * scale);
    }
}
