/*
 * Holds a colour as four floats, with the arithmetic for tinting and blending and a reader for
 * hexadecimal text.
 */
using System.Globalization;

namespace Vellumbra;

/// <summary>A colour with its opacity, each part from 0 to 1.</summary>
public readonly record struct Colour(float R, float G, float B, float A = 1)
{
    public static readonly Colour White = new(1, 1, 1);

    public Colour WithAlpha(float alpha) => this with { A = alpha };

    /// <summary>
    /// Opacity is multiplied too; White leaves the other colour unchanged.
    /// </summary>
    public static Colour operator *(Colour a, Colour b) => new(a.R * b.R, a.G * b.G, a.B * b.B, a.A * b.A);

    /// <summary>
    /// Does not clamp t: values outside 0 to 1 run past the two colours.
    /// </summary>
    public static Colour Lerp(Colour from, Colour to, float t) =>
        new(from.R + ((to.R - from.R) * t), from.G + ((to.G - from.G) * t), from.B + ((to.B - from.B) * t), from.A + ((to.A - from.A) * t));

    /// <summary>Reads "F2A93B", "#F2A93B" or the same with two more digits of opacity.</summary>
    public static bool TryParse(ReadOnlySpan<char> text, out Colour colour)
    {
        text = text.TrimStart('#');
        colour = White;
        if (text.Length is not (6 or 8) || !uint.TryParse(text, NumberStyles.AllowHexSpecifier, CultureInfo.InvariantCulture, out var value))
        {
            return false;
        }

        // Six digits get full opacity as their lowest byte: F2A93B becomes F2A93BFF, and red is
        // 242 / 255, about 0.95.
        if (text.Length == 6)
        {
            value = (value << 8) | 0xFF;
        }

        colour = new((value >> 24) / 255f, ((value >> 16) & 255) / 255f, ((value >> 8) & 255) / 255f, (value & 255) / 255f);
        return true;
    }

    /// <summary>
    /// FigureDefinition.Read catches this FormatException and adds the file's name.
    /// </summary>
    public static Colour Parse(string text) =>
        TryParse(text, out var colour) ? colour : throw new FormatException($"'{text}' is no colour like #F2A93B.");
}
