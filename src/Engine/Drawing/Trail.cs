using System.Numerics;
using Vellumbra.Content;

namespace Vellumbra.Drawing;

/// <summary>A ribbon along the way that the object took lately. Its picture runs from the oldest point on the left to the object.</summary>
public sealed class Trail : Component, IDrawn
{
    private const float LeastStep = 0.1f;

    private readonly List<(Vector2 Place, double Time)> points = [];

    public Picture? Picture { get; set; }

    public Colour Colour { get; set; } = Colour.White;

    /// <summary>In units of the battlefield.</summary>
    public float Width { get; set; } = 0.4f;

    /// <summary>How long the way stays visible.</summary>
    public float Seconds { get; set; } = 0.25f;

    public bool Glows { get; set; }

    public int Depth { get; set; } = FieldDepth.Effects;

    /// <summary>The object's way still shows.</summary>
    public bool IsAlive => points.Count > 1;

    public void Clear() => points.Clear();

    public void Draw(DrawList list)
    {
        if (Picture == null || points.Count < 2)
        {
            return;
        }

        var share = 1f / (points.Count - 1);
        for (var i = 1; i < points.Count; i++)
        {
            var start = points[i - 1].Place;
            var along = points[i].Place - start;

            // The picture as it would lie if the whole way were as straight as this piece; only the piece's share shows.
            var whole = along / share;
            var across = Vector2.Normalize(new Vector2(-along.Y, along.X)) * Width;
            var middle = start - (whole * (((i - 1) * share) - 0.5f));
            var place = new Matrix3x2(whole.X, whole.Y, across.X, across.Y, middle.X, middle.Y);
            list.Stretch(Picture, place, Vector2.One, new Vector2((i - 1) * share, 0), new Vector2(i * share, 1), Colour, Glows);
        }
    }

    protected override void Disabled() => Clear();

    protected override void LateFrame()
    {
        if (!Engine.IsShown)
        {
            return;
        }

        points.RemoveAll(point => Engine.Time - point.Time > Seconds);
        var place = Object.Position;
        if (points.Count == 0 || Vector2.DistanceSquared(points[^1].Place, place) > LeastStep * LeastStep)
        {
            points.Add((place, Engine.Time));
        }
    }
}
