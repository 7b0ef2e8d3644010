using System.Collections.Concurrent;
using System.Numerics;
using System.Runtime.CompilerServices;
using System.Text;
using StbTrueTypeSharp;

namespace Vellumbra.Text;

/// <summary>A font file: how wide its letters are, and what they look like. May be used by many threads at once.</summary>
public sealed class Typeface
{
    private readonly StbTrueType.stbtt_fontinfo? font;
    private readonly ConcurrentDictionary<Rune, (int Glyph, float Advance)> letters = new();

    internal Typeface(byte[] file)
    {
        font = StbTrueType.CreateFont(file, 0) ?? throw new InvalidDataException("This is no TrueType font.");
        CapHeight = Height('H');
    }

    /// <summary>Letters of one fixed width, for a game without content.</summary>
    internal Typeface()
    {
    }

    /// <summary>Height of a capital in a font of size 1.</summary>
    public float CapHeight { get; } = 0.714f;

    /// <summary>The letter's number within the font, and how far it moves the pen in a font of size 1.</summary>
    public (int Glyph, float Advance) Letter(Rune letter) => letters.GetOrAdd(letter, Measure);

    /// <summary>Draws a letter for a font of so many pixels.</summary>
    /// <param name="shift">Part of a pixel by which the pen stands to the right of a whole one.</param>
    /// <param name="outline">Grows the letter by so many pixels on all sides.</param>
    /// <returns>Nothing for a space.</returns>
    public unsafe GlyphImage? Draw(int glyph, float pixels, float shift, float outline)
    {
        if (font == null)
        {
            return null;
        }

        var scale = StbTrueType.stbtt_ScaleForMappingEmToPixels(font, pixels);
        int left, top, right, bottom;
        StbTrueType.stbtt_GetGlyphBitmapBoxSubpixel(font, glyph, scale, scale, shift, 0, &left, &top, &right, &bottom);
        if (right <= left || bottom <= top)
        {
            return null;
        }

        // The letter is drawn into the middle of a field that has room for its outline.
        var border = (int)MathF.Ceiling(outline);
        var width = right - left + (2 * border);
        var height = bottom - top + (2 * border);
        var coverage = new byte[width * height];
        fixed (byte* start = coverage)
        {
            StbTrueType.stbtt_MakeGlyphBitmapSubpixel(font, start + (border * width) + border, right - left, bottom - top, width, scale, scale, shift, 0, glyph);
        }

        return new GlyphImage(left - border, top - border, width, height, border > 0 ? Grow(coverage, width, height, outline) : coverage);
    }

    /// <summary>Every pixel takes the strongest of those within the radius; the rim of the circle counts in part, which keeps the edge smooth.</summary>
    private static byte[] Grow(byte[] from, int width, int height, float radius)
    {
        var reach = (int)MathF.Ceiling(radius);
        var grown = new byte[from.Length];
        for (var dy = -reach; dy <= reach; dy++)
        {
            for (var dx = -reach; dx <= reach; dx++)
            {
                var weight = (int)(256 * Math.Clamp(radius + 0.5f - MathF.Sqrt((dx * dx) + (dy * dy)), 0, 1));
                if (weight == 0)
                {
                    continue;
                }

                int left = Math.Max(0, -dx), length = width - Math.Abs(dx);
                for (var y = Math.Max(0, -dy); y < Math.Min(height, height - dy); y++)
                {
                    Strengthen(grown.AsSpan((y * width) + left, length), from.AsSpan(((y + dy) * width) + left + dx, length), (ushort)weight);
                }
            }
        }

        return grown;
    }

    /// <summary>Raises each byte to that part of the other of which <paramref name="weight"/> says how many 256ths.</summary>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    private static void Strengthen(Span<byte> bytes, ReadOnlySpan<byte> others, ushort weight)
    {
        var x = 0;
        for (; x <= bytes.Length - Vector<byte>.Count; x += Vector<byte>.Count)
        {
            Vector.Widen(new Vector<byte>(others[x..]), out var low, out var high);
            var other = Vector.Narrow((low * weight) >> 8, (high * weight) >> 8);
            Vector.Max(new Vector<byte>(bytes[x..]), other).CopyTo(bytes[x..]);
        }

        for (; x < bytes.Length; x++)
        {
            bytes[x] = Math.Max(bytes[x], (byte)((others[x] * weight) >> 8));
        }
    }

    private unsafe (int Glyph, float Advance) Measure(Rune letter)
    {
        if (font == null)
        {
            return (letter.Value, 0.55f);
        }

        int advance, bearing;
        var glyph = StbTrueType.stbtt_FindGlyphIndex(font, letter.Value);
        StbTrueType.stbtt_GetGlyphHMetrics(font, glyph, &advance, &bearing);
        return (glyph, advance * StbTrueType.stbtt_ScaleForMappingEmToPixels(font, 1));
    }

    private unsafe float Height(char letter)
    {
        int left, bottom, right, top;
        StbTrueType.stbtt_GetCodepointBox(font, letter, &left, &bottom, &right, &top);
        return top * StbTrueType.stbtt_ScaleForMappingEmToPixels(font, 1);
    }
}

/// <summary>How much of each pixel a letter covers, row by row from the top.</summary>
/// <param name="Left">From the pen to the first column.</param>
/// <param name="Top">From the baseline to the first row; negative above it.</param>
public sealed record GlyphImage(int Left, int Top, int Width, int Height, byte[] Coverage);
