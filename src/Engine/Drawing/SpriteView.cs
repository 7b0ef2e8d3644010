using System.Numerics;
using Vellumbra.Content;

namespace Vellumbra.Drawing;

/// <summary>A picture on the battlefield, with its joint in the object's place.</summary>
public sealed class SpriteView : Component, IDrawn
{
    public Picture? Picture { get; set; }

    public Colour Colour { get; set; } = Colour.White;

    /// <summary>In units of the battlefield; the picture's own size if nothing is said.</summary>
    public Vector2 Size { get; set; }

    /// <summary>One of <see cref="FieldDepth"/>, or near it.</summary>
    public int Depth { get; set; }

    /// <summary>Adds its light to what lies below.</summary>
    public bool Glows { get; set; }

    /// <summary>Grows and fades a little all the time, like a fire and what it lights up; each to its own time.</summary>
    public bool Flickers { get; set; }

    public void Draw(DrawList list)
    {
        if (Picture == null)
        {
            return;
        }

        var (scale, colour) = (Size == Vector2.Zero ? new Vector2(1 / Camera.Zoom) : Size / Picture.Size, Colour);
        if (Flickers)
        {
            var time = Engine.RealTime + (Object.Position.X * 3.1) + (Object.Position.Y * 1.7);
            var flame = (float)((Math.Sin(time * 5.3) * 0.6) + (Math.Sin(time * 8.9) * 0.4));
            (scale, colour) = (scale * new Vector2(1 - (0.03f * flame), 1 + (0.06f * flame)), colour.WithAlpha(colour.A * (0.94f + (0.06f * flame))));
        }

        list.Part(Picture, Matrix3x2.CreateScale(scale) * Object.World, colour, Glows);
    }
}
