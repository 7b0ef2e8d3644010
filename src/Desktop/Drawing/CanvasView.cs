using System.Numerics;
using Vellumbra.Widgets;

namespace Vellumbra.Desktop.Drawing;

/// <summary>Where the canvas lies in a window of so many pixels: as large as fits, in the middle.</summary>
public readonly record struct CanvasView
{
    public CanvasView(int width, int height)
    {
        (Width, Height) = (width, height);
        Scale = Math.Min(width / Canvas.Width, height / Canvas.Height);
        Middle = MathF.Round(width / 2f);
        Bottom = MathF.Round((height + (Canvas.Height * Scale)) / 2);
    }

    /// <summary>Pixels.</summary>
    public int Width { get; }

    /// <summary>Pixels.</summary>
    public int Height { get; }

    /// <summary>Pixels for a canvas unit.</summary>
    public float Scale { get; }

    private float Middle { get; }

    private float Bottom { get; }

    /// <summary>From canvas units to pixels, which count from the top.</summary>
    public Matrix3x2 ToPixels => new(Scale, 0, 0, -Scale, Middle, Bottom);

    public Vector2 ToCanvas(Vector2 pixel) => new((pixel.X - Middle) / Scale, (Bottom - pixel.Y) / Scale);
}
