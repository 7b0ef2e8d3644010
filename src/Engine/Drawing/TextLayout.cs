using System.Numerics;

namespace Vellumbra.Drawing;

/// <summary>A text set into lines with its colours and outline, in canvas units, independent of the window's size.</summary>
public sealed class TextLayout
{
    /// <summary>Width and height of the set text.</summary>
    public Vector2 Size { get; init; }
}
