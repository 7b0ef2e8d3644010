using Microsoft.Xna.Framework;
using Microsoft.Xna.Framework.Graphics;
using Vellumbra.Text;

namespace Vellumbra.Desktop.Drawing;

/// <summary>A letter that lies ready in a texture.</summary>
/// <param name="Left">Pixels from the pen to the picture's left edge.</param>
/// <param name="Top">Pixels from the baseline down to its upper edge.</param>
internal sealed record DrawnLetter(Texture2D Page, Rectangle Source, int Left, int Top);

/// <summary>The letters in use, each drawn once for its size and its place between two pixels, so that text is sharp and evenly spaced.</summary>
internal sealed class GlyphPages(GraphicsDevice device) : IDisposable
{
    /// <summary>Letters are drawn for this many places between two pixels.</summary>
    public const int Shifts = 4;

    private const int Side = 1024;

    private readonly Dictionary<(Typeface Face, int Glyph, float Pixels, float Outline, int Shift), DrawnLetter?> letters = [];
    private readonly List<Texture2D> pages = [];
    private int left;
    private int top;
    private int rowHeight;

    /// <returns>Nothing for a letter that shows nothing.</returns>
    public DrawnLetter? Find(Typeface face, int glyph, float pixels, float outline, int shift)
    {
        var key = (face, glyph, pixels, outline, shift);
        if (!letters.TryGetValue(key, out var letter))
        {
            letters[key] = letter = face.Draw(glyph, pixels, (float)shift / Shifts, outline) is { } image ? Store(image) : null;
        }

        return letter;
    }

    /// <summary>Forgets all letters, once the window has another size.</summary>
    public void Clear()
    {
        letters.Clear();
        pages.ForEach(page => page.Dispose());
        pages.Clear();
    }

    public void Dispose() => Clear();

    /// <summary>Puts the letter beside the last one, or into a new row or page, with an empty pixel between them.</summary>
    private DrawnLetter Store(GlyphImage image)
    {
        if (left + image.Width > Side)
        {
            (left, top, rowHeight) = (0, top + rowHeight, 0);
        }

        if (pages.Count == 0 || top + image.Height > Side)
        {
            pages.Add(new Texture2D(device, Side, Side));
            (left, top, rowHeight) = (0, 0, 0);
        }

        var source = new Rectangle(left, top, image.Width, image.Height);
        pages[^1].SetData(0, source, Array.ConvertAll(image.Coverage, part => new Color(part, part, part, part)), 0, image.Coverage.Length);
        left += image.Width + 1;
        rowHeight = Math.Max(rowHeight, image.Height + 1);
        return new DrawnLetter(pages[^1], source, image.Left, image.Top);
    }
}
