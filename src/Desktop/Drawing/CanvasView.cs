using System.Numerics;
using Vellumbra.Widgets;

namespace Vellumbra.Desktop.Drawing;

/// <summary>Where the canvas lies in a window of so many pixels: as large as fits, in the middle.</summary>
public readonly record struct CanvasView(int Width, int Height)
{
    /// <summary>Pixels for a canvas unit.</summary>
    public float Scale { get; } = Math.Min(Width / Canvas.Width, Height / Canvas.Height);

    private float Middle => MathF.Round(Width / 2f);

    private float Bottom => MathF.Round((Height + (Canvas.Height * Scale)) / 2);

    /// <summary>From canvas units to pixels, which count from the top.</summary>
    public Matrix3x2 ToPixels => new(Scale, 0, 0, -Scale, Middle, Bottom);

    public Vector2 ToCanvas(Vector2 pixel) => new((pixel.X - Middle) / Scale, (Bottom - pixel.Y) / Scale);
}
