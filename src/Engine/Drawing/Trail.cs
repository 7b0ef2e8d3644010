using System.Numerics;
using Vellumbra.Content;

namespace Vellumbra.Drawing;

/// <summary>
/// A ribbon along the way that the object took lately, thin and faint where that is longest ago. A picture lies along it with
/// its right end at the object; without one it is plain.
/// </summary>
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

    public void Draw(DrawList list)
    {
        if (points.Count < 2)
        {
            return;
        }

        var share = 1f / (points.Count - 1);
        var last = Edge(0);
        for (var i = 1; i < points.Count; i++)
        {
            var next = Edge(i);
            list.Piece(Picture, (i - 1) * share, i * share, last, next, Colour.WithAlpha(Colour.A * i * share), Glows);
            last = next;
        }

        // Neighbouring pieces share an edge, so that a curve shows no gaps.
        (Vector2 Lower, Vector2 Upper) Edge(int i)
        {
            var along = Vector2.Normalize(points[Math.Min(i + 1, points.Count - 1)].Place - points[Math.Max(i - 1, 0)].Place);
            var across = new Vector2(-along.Y, along.X) * (Width / 2 * i * share);
            return (points[i].Place - across, points[i].Place + across);
        }
    }

    protected override void Disabled() => points.Clear();

    protected override void LateFrame()
    {
        if (!Engine.IsShown)
        {
            return;
        }

        var place = Object.Position;
        points.RemoveAll(point => Engine.Time - point.Time > Seconds);
        if (points.Count == 0 || Vector2.DistanceSquared(points[^1].Place, place) > LeastStep * LeastStep)
        {
            points.Add((place, Engine.Time));
        }
    }
}
