using System.Globalization;
using System.Numerics;

namespace Vellumbra.Widgets;

/// <summary>A length in canvas units plus a share of the parent's: "120", "50%" or "100%-60".</summary>
public readonly record struct Length(float Units, float Share = 0)
{
    public float Of(float parent) => Units + (Share * parent);

    public static bool TryParse(string text, out Length length)
    {
        length = default;
        var percent = text.IndexOf('%');
        var share = 0f;
        var units = 0f;
        var isRead = (percent < 0 || Read(text[..percent], out share)) && (percent == text.Length - 1 || Read(text[(percent + 1)..], out units));
        length = new Length(units, share / 100);
        return isRead;
    }

    private static bool Read(string text, out float number) => float.TryParse(text, NumberStyles.Float, CultureInfo.InvariantCulture, out number);
}

/// <summary>How a widget lies in its parent: by its middle, by its edges, or stretched between two of them.</summary>
public sealed record Anchors
{
    public Length? X { get; init; }

    public Length? Y { get; init; }

    public Length? Left { get; init; }

    public Length? Top { get; init; }

    public Length? Right { get; init; }

    public Length? Bottom { get; init; }

    public Length Width { get; init; }

    public Length Height { get; init; }

    /// <summary>Does the place or the size change with the parent's size?</summary>
    public bool IsFluid => Left != null || Top != null || Right != null || Bottom != null
        || Width.Share != 0 || Height.Share != 0 || X?.Share is not (null or 0) || Y?.Share is not (null or 0);

    /// <summary>The widget's middle and size within an area whose lower left corner is given, all in the parent's own coordinates.</summary>
    public (Vector2 Place, Vector2 Size) In(Vector2 corner, Vector2 area)
    {
        var (x, width) = Along(corner.X, area.X, Left, Right, X, Width);
        var (y, height) = Along(corner.Y, area.Y, Bottom, Top, Y, Height);
        return (new Vector2(x, y), new Vector2(width, height));
    }

    private static (float Middle, float Length) Along(float start, float area, Length? low, Length? high, Length? middle, Length length)
    {
        var size = low != null && high != null ? area - low.Value.Of(area) - high.Value.Of(area) : length.Of(area);
        return (low, high) switch
        {
            ({ } from, _) => (start + from.Of(area) + (size / 2), size),
            (_, { } to) => (start + area - to.Of(area) - (size / 2), size),
            _ => (middle?.Of(area) ?? (start + (area / 2)), size),
        };
    }
}
