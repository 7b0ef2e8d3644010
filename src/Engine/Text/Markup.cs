using System.Text;

namespace Vellumbra.Text;

/// <summary>Colours inside a text: [RRGGBB] opens one, [-] returns to the colour before.</summary>
public static class Markup
{
    // Shows nothing, and stands where it keeps a bracket from being read as a code.
    private const char Guard = '\u2060';

    /// <summary>Signal colours of texts, as they are mixed in this game: nothing in it is neon.</summary>
    private static readonly Dictionary<Colour, Colour> Mixed = new()
    {
        [Colour.Parse("00FF00")] = Colour.Parse("47BA69"),
        [Colour.Parse("FF0000")] = Colour.Parse("E0524A"),
        [Colour.Parse("FF00FF")] = Colour.Parse("D68AE8"),
        [Colour.Parse("FFEB04")] = Colour.Parse("FFD166"),
        [Colour.Parse("FFE300")] = Colour.Parse("FFD166"),
        [Colour.Parse("FF5F00")] = Colour.Parse("F08340"),
    };

    /// <summary>Text from other people, so that it shows as they wrote it, whatever it is put between.</summary>
    public static string Literal(string text) => Guard + text.Replace("[", "[" + Guard);

    /// <summary>The letters of the text, each with its colour if it isn't the label's own.</summary>
    internal static List<(Rune Letter, Colour? Colour)> Read(string text)
    {
        var letters = new List<(Rune, Colour?)>(text.Length);
        var colours = new Stack<Colour>();
        for (var i = 0; i < text.Length;)
        {
            var rest = text.AsSpan(i);
            if (rest.StartsWith("[-]"))
            {
                colours.TryPop(out _);
                i += 3;
            }
            else if (rest.Length > 7 && rest[0] == '[' && rest[7] == ']' && rest[1] != '#' && Colour.TryParse(rest[1..7], out var colour))
            {
                colours.Push(Mixed.GetValueOrDefault(colour, colour));
                i += 8;
            }
            else
            {
                Rune.DecodeFromUtf16(rest, out var letter, out var length);
                i += length;
                if (letter.Value != Guard && (letter.Value >= ' ' || letter.Value == '\n'))
                {
                    letters.Add((letter, colours.Count > 0 ? colours.Peek() : null));
                }
            }
        }

        return letters;
    }
}
