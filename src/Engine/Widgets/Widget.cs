using System.Numerics;
using Vellumbra.Drawing;

namespace Vellumbra.Widgets;

/// <summary>Something flat on the canvas with a size, a depth and a colour. Its object's place is the widget's middle.</summary>
public abstract class Widget : Component, IDrawn
{
    /// <summary>Canvas units.</summary>
    public Vector2 Size { get; set; }

    public int Depth { get; set; }

    public Colour Colour { get; set; } = Colour.White;

    /// <summary>Opacity apart from the colour's own, for fades.</summary>
    public float Alpha { get; set; } = 1;

    public abstract void Draw(DrawList list);
}
