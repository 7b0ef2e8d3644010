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

    public void Draw(DrawList list)
    {
        if (Picture != null)
        {
            var scale = Size == Vector2.Zero ? new Vector2(1 / Camera.Zoom) : Size / Picture.Size;
            list.Part(Picture, Matrix3x2.CreateScale(scale) * Object.World, Colour, Glows);
        }
    }
}
