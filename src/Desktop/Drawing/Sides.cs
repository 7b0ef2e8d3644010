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
            var turn = (float)(time % MillTurn) * MathF.Tau / MillTurn;
            list.Part(sails, Matrix3x2.CreateRotation(turn) * Matrix3x2.CreateScale(scale) * At(1, Mill), Colour.White);
        }

        if (content.FindPicture("side-firefly") is { } firefly)
        {
            for (var i = 0; i < Fireflies.Length; i++)
            {
                DrawFirefly(-1, Fireflies[i], time + (i * 14.6));
                DrawFirefly(1, Fireflies[i], time + (i * 14.6) + 7.3);
            }
        }

        // Each on its own way, bright for a while and gone for a while.
        void DrawFirefly(int side, Vector2 home, double time)
        {
            var light = (float)Math.Sin(time * 0.6);
            if (light > 0)
            {
                var place = home + new Vector2((float)(Math.Sin(time * 0.31) * 60), (float)(Math.Sin(time * 0.47) * 34));
                list.Picture(firefly, At(side, place), firefly.Size * scale, Colour.White.WithAlpha(light), glows: true);
            }
        }

        // On the left (-1) or on the right (1), from the canvas's corner outwards.
        Matrix3x2 At(int side, Vector2 place) => Matrix3x2.CreateTranslation(side * ((Canvas.Width / 2) + (place.X * scale)), place.Y * scale);
    }
}
