using System.Numerics;
using System.Text;

namespace Vellumbra.Text;

/// <summary>A letter in its place.</summary>
/// <param name="Glyph">Its number within the typeface.</param>
/// <param name="Place">Where the pen stands on the baseline, from the middle of the text's place.</param>
/// <param name="Colour">None for the label's own.</param>
public readonly record struct SetLetter(int Glyph, Vector2 Place, Colour? Colour);

/// <summary>
/// A text set into lines in canvas units, the same at every window size. It lies around the middle of the place it was
/// set for; where no width or height is given, the place is as large as the text.
/// </summary>
public sealed class TextLayout
{
    private static readonly float[] Sizes = [52, 40, 30, 24];

    private readonly List<(Rune Letter, Colour? Colour)> read;
    private readonly List<Line> lines = [];
    private readonly SetLetter[] letters;
    private readonly float spacing;
    private readonly Vector2 place;

    internal TextLayout(Typeface face, string text, TextStyle style, float width, float height)
    {
        Face = face;
        Outline = style.Outline;
        spacing = 1.25f * style.LineSpacing;
        place = new Vector2(width, height);
        read = Markup.Read(text, style.IsOnParchment);
        FontSize = style.Size > 0 ? style.Size : style.Font switch
        {
            TextFont.Heading => 52,
            TextFont.Title => 40,
            TextFont.Small => 24,
            _ => 30,
        };

        var fits = Break();
        if (!fits && style.Overflow == Overflow.Shrink && Array.Find(Sizes, size => size < FontSize) is > 0 and var smaller)
        {
            FontSize = smaller;
            Break();
        }

        if (style.Overflow != Overflow.Spill)
        {
            CutOff();
        }

        Size = new Vector2(lines.Max(line => line.Width), lines.Count * LineHeight);
        place = new Vector2(float.IsFinite(width) ? width : Size.X, float.IsFinite(height) ? height : Size.Y);
        letters = SetLetters(style);
    }

    public Typeface Face { get; }

    /// <summary>Canvas units; smaller than asked for when the text had to shrink.</summary>
    public float FontSize { get; }

    public float Outline { get; }

    /// <summary>Width and height of the set text.</summary>
    public Vector2 Size { get; }

    public int LineCount => lines.Count;

    /// <summary>True when the text ends in "…" because there was no room for the rest.</summary>
    public bool IsCut { get; private set; }

    public ReadOnlySpan<SetLetter> Letters => letters;

    private float LineHeight => FontSize * spacing;

    /// <summary>Sets the text for a place of that size in the present game's fonts. Asking again for the same costs little.</summary>
    public static TextLayout Of(string text, TextStyle style, float width = float.PositiveInfinity, float height = float.PositiveInfinity) =>
        Fonts.Of(Engine.Current.Content).Set(text, style, width, height);

    private float Advance(int index) => Face.Letter(read[index].Letter).Advance * FontSize;

    /// <summary>Fills the lines.</summary>
    /// <returns>False if there are too many, or if a word was broken.</returns>
    private bool Break()
    {
        lines.Clear();
        var isWhole = true;
        var (start, lastSpace, width) = (0, -1, 0f);
        for (var i = 0; i < read.Count; i++)
        {
            var letter = read[i].Letter.Value;
            if (letter == '\n')
            {
                lines.Add(new Line(start, i, width));
                (start, lastSpace, width) = (i + 1, -1, 0);
                continue;
            }

            var advance = Advance(i);
            if (letter == ' ')
            {
                lastSpace = i;
            }
            else if (width + advance > place.X + 0.01f && i > start)
            {
                isWhole &= lastSpace >= 0;
                var next = lastSpace >= 0 ? lastSpace + 1 : i;
                lines.Add(Trimmed(start, next));
                (start, lastSpace, width) = (next, -1, WidthOf(next, i));
            }

            width += advance;
        }

        lines.Add(new Line(start, read.Count, width));
        return isWhole && (lines.Count == 1 || lines.Count * LineHeight <= place.Y + 0.01f);
    }

    /// <summary>Drops the lines that have no room, at least one stays, and ends the last one in "…".</summary>
    private void CutOff()
    {
        var room = Math.Max(1, (int)((place.Y / LineHeight) + 0.01f));
        if (lines.Count <= room)
        {
            return;
        }

        IsCut = true;
        var start = lines[room - 1].Start;
        lines.RemoveRange(room - 1, lines.Count - room + 1);

        // The words that went to the next line may still show their beginning.
        var end = read.FindIndex(start, letter => letter.Letter.Value == '\n') is >= 0 and var at ? at : read.Count;
        var colour = start < read.Count ? read[start].Colour : null;
        read.RemoveRange(end, read.Count - end);
        var dots = new Rune('…');
        var left = place.X - (Face.Letter(dots).Advance * FontSize);
        while (end > start && (read[end - 1].Letter.Value == ' ' || WidthOf(start, end) > left))
        {
            colour = read[--end].Colour;
            read.RemoveAt(end);
        }

        read.Add((dots, end > start ? read[end - 1].Colour : colour));
        lines.Add(new Line(start, end + 1, WidthOf(start, end + 1)));
    }

    private Line Trimmed(int start, int end)
    {
        while (end > start && read[end - 1].Letter.Value == ' ')
        {
            end--;
        }

        return new Line(start, end, WidthOf(start, end));
    }

    private float WidthOf(int start, int end)
    {
        var width = 0f;
        for (var i = start; i < end; i++)
        {
            width += Advance(i);
        }

        return width;
    }

    private SetLetter[] SetLetters(TextStyle style)
    {
        var set = new List<SetLetter>(read.Count);

        // Capitals stand in the middle of their line.
        var y = style.Vertical switch
        {
            TextVertical.Top => place.Y / 2,
            TextVertical.Bottom => Size.Y - (place.Y / 2),
            _ => Size.Y / 2,
        } - ((LineHeight + (Face.CapHeight * FontSize)) / 2);
        foreach (var line in lines)
        {
            var x = style.Align switch
            {
                TextAlign.Left => -place.X / 2,
                TextAlign.Right => (place.X / 2) - line.Width,
                _ => -line.Width / 2,
            };
            for (var i = line.Start; i < line.End; i++)
            {
                var (glyph, advance) = Face.Letter(read[i].Letter);
                if (read[i].Letter.Value != ' ')
                {
                    set.Add(new SetLetter(glyph, new Vector2(x, y), read[i].Colour));
                }

                x += advance * FontSize;
            }

            y -= LineHeight;
        }

        return [.. set];
    }

    private readonly record struct Line(int Start, int End, float Width);
}
