using System.Numerics;
using Vellumbra.Content;
using Vellumbra.Drawing;
using Vellumbra.Widgets;

namespace Vellumbra.Desktop.Drawing;

/// <summary>An evening landscape on both sides of the canvas in a wide window, growing from its lower corners. A mill turns in it, and fireflies wander.</summary>
internal static class Sides
{
    /// <summary>Seconds for a turn of the mill.</summary>
    private const float MillTurn = 40;

    /// <summary>From the canvas's lower corners, in units of the landscapes.</summary>
    private static readonly Vector2 Mill = new(250, 728);
    private static readonly Vector2[] Fireflies = [new(110, 330), new(250, 470), new(390, 250), new(560, 410), new(760, 300), new(980, 380)];

    /// <param name="width">Of what the window shows beside the canvas, in canvas units.</param>
    public static void Draw(DrawList list, ContentPack content, float width, double time)
    {
        if (width <= 0 || content.FindPicture("side-left") is not { } left || content.FindPicture("side-right") is not { } right)
        {
            return;
        }

        var scale = Math.Max(width / left.Size.X, Canvas.Height / left.Size.Y);
        var size = left.Size * scale;
        list.Picture(left, Matrix3x2.CreateTranslation(-(Canvas.Width + size.X) / 2, size.Y / 2), size, Colour.White);
        list.Picture(right, Matrix3x2.CreateTranslation((Canvas.Width + size.X) / 2, size.Y / 2), size, Colour.White);
        if (content.FindPicture("side-sails") is { } sails)
        {
            list.Part(sails, Matrix3x2.CreateRotation((float)(time % MillTurn) * MathF.Tau / MillTurn) * Matrix3x2.CreateScale(scale) * Matrix3x2.CreateTranslation((Canvas.Width / 2) + (Mill.X * scale), Mill.Y * scale), Colour.White);
        }

        if (content.FindPicture("side-firefly") is { } firefly)
        {
            for (var i = 0; i < 2 * Fireflies.Length; i++)
            {
                // Each on its own way, bright for a while and gone for a while.
                var (home, side, own) = (Fireflies[i / 2], i % 2 == 0 ? -1 : 1, time + (i * 7.3));
                var place = home + new Vector2((float)(Math.Sin(own * 0.31) * 60), (float)(Math.Sin(own * 0.47) * 34));
                var light = (float)Math.Sin(own * 0.6);
                if (light > 0)
                {
                    list.Picture(firefly, Matrix3x2.CreateTranslation(side * ((Canvas.Width / 2) + (place.X * scale)), place.Y * scale), firefly.Size * scale, Colour.White.WithAlpha(light), true);
                }
            }
        }
    }
}
