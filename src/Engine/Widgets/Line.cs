using System.Numerics;
using Vellumbra.Content;
using Vellumbra.Drawing;

namespace Vellumbra.Widgets;

/// <summary>A line from the middle of one widget to that of another; it follows them, also when they scroll.</summary>
public sealed class Line : Widget
{
    public Widget? From { get; set; }

    public Widget? To { get; set; }

    public float Thickness { get; set; } = 8;

    public Picture? Picture { get; set; }

    public override void Draw(DrawList list)
    {
        if (From is not { Exists: true } || To is not { Exists: true } || Picture == null)
        {
            return;
        }

        var (from, to) = (From.Object.Position, To.Object.Position);
        var way = to - from;
        var place = Matrix3x2.CreateRotation(MathF.Atan2(way.Y, way.X)) * Matrix3x2.CreateTranslation((from + to) / 2);
        list.Picture(Picture, place, new Vector2(way.Length(), Thickness), Tint);
    }
}
