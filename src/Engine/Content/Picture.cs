using System.Numerics;

namespace Vellumbra.Content;

/// <summary>A drawing on one of the atlas pages. Lengths are canvas units, unless they are said to be pixels.</summary>
public sealed class Picture
{
    /// <summary>"bundle/name", or the plain name for pictures of the interface.</summary>
    public required string Name { get; init; }

    /// <summary>Index in <see cref="ContentPack.Pages"/>.</summary>
    public required int Page { get; init; }

    /// <summary>Where the picture lies on its page, in pixels from the upper left corner.</summary>
    public required PixelArea Source { get; init; }

    public required Vector2 Size { get; init; }

    /// <summary>The joint that the picture turns about and hangs by, from its lower left corner, y up. The middle, if the sheet names none.</summary>
    public required Vector2 Pivot { get; init; }

    /// <summary>The nine-part cut, or null for a picture that is never stretched.</summary>
    public Cut? Cut { get; init; }

    /// <summary>What colours the picture ("skin", "hair", "cloth"), or null if it keeps its own colours.</summary>
    public string? Tint { get; init; }

    /// <summary>Nothing can be seen through it.</summary>
    public bool IsOpaque { get; init; }

    public override string ToString() => Name;
}

public readonly record struct PixelArea(int X, int Y, int Width, int Height);

/// <summary>Widths of the borders that keep their size when a picture is stretched.</summary>
public readonly record struct Cut(float Left, float Top, float Right, float Bottom);
