using System.Text;

namespace Vellumbra.Text;

/// <summary>Colours inside a text: [RRGGBB] opens one, [-] returns to the colour before.</summary>
public static class Markup
{
    // Shows nothing, and stands where it keeps a bracket from being read as a code.
    private const char Guard = '\u2060';

    /// <summary>The colours that texts name, as they read on night and on parchment. Nothing in this game is neon, and no text hard to make out.</summary>
    private static readonly Dictionary<Colour, (Colour OnNight, Colour OnParchment)> Mixed = new()
    {
        [Colour.Parse("00FF00")] = (Colour.Parse("47BA69"), Colour.Parse("257A41")), // gain
        [Colour.Parse("47BA69")] = (Colour.Parse("47BA69"), Colour.Parse("257A41")),
        [Colour.Parse("FF0000")] = (Colour.Parse("FF8A66"), Colour.Parse("B8322A")), // lack, loss
        [Colour.Parse("FFEB04")] = (Colour.Parse("FFD166"), Colour.Parse("8A6100")),
        [Colour.Parse("FFE300")] = (Colour.Parse("FFD166"), Colour.Parse("8A6100")),
        [Colour.Parse("FF00FF")] = (Colour.Parse("D68AE8"), Colour.Parse("9A3FB0")),
        [Colour.Parse("C4E8F7")] = (Colour.Parse("C4E8F7"), Colour.Parse("26688C")),
        [Colour.Parse("FFFFFF")] = (Colour.Parse("FFFFFF"), Colour.Parse("1B1530")),
        [Colour.Parse("808080")] = (Colour.Parse("9A94B0"), Colour.Parse("6B6780")), // not yet
        [Colour.Parse("7F7F7F")] = (Colour.Parse("B5B0C4"), Colour.Parse("5F5C68")), // Common
        [Colour.Parse("4794BA")] = (Colour.Parse("6DB6DC"), Colour.Parse("26688C")), // Rare
        [Colour.Parse("6C47BA")] = (Colour.Parse("B496F5"), Colour.Parse("6C47BA")), // Epic
        [Colour.Parse("BA7947")] = (Colour.Parse("E39C62"), Colour.Parse("935322")), // Legendary
        [Colour.Parse("BA4747")] = (Colour.Parse("EE7A78"), Colour.Parse("A83232")), // Ancient
        [Colour.Parse("D2D2D2")] = (Colour.Parse("D2D2D2"), Colour.Parse("5F5C68")), // Neutral
        [Colour.Parse("FF5F00")] = (Colour.Parse("F08340"), Colour.Parse("C2410C")), // Fire
        [Colour.Parse("00C4FF")] = (Colour.Parse("52CDF8"), Colour.Parse("0B6A94")), // Ice
        [Colour.Parse("DBFFFF")] = (Colour.Parse("DBFFFF"), Colour.Parse("2C7280")), // Arcane
        [Colour.Parse("6E41A4")] = (Colour.Parse("C48BEA"), Colour.Parse("6E41A4")), // Chaos
        [Colour.Parse("F3FBA7")] = (Colour.Parse("F3FBA7"), Colour.Parse("75690F")), // Light
        [Colour.Parse("4FA3D9")] = (Colour.Parse("6DB6DC"), Colour.Parse("26688C")),
        [Colour.Parse("878787")] = (Colour.Parse("999999"), Colour.Parse("626262")), // from here on the sets: Basic
        [Colour.Parse("47C5FF")] = (Colour.Parse("47C5FF"), Colour.Parse("0C6892")), // Armored
        [Colour.Parse("1E5DFC")] = (Colour.Parse("7296EF"), Colour.Parse("1552EC")), // Tank
        [Colour.Parse("FF2E2E")] = (Colour.Parse("EF7171"), Colour.Parse("C41010")), // Nuker
        [Colour.Parse("FA6BFF")] = (Colour.Parse("FA6BFF"), Colour.Parse("AB0EB1")), // Trickster
        [Colour.Parse("8F2F2F")] = (Colour.Parse("D68181"), Colour.Parse("8F2F2F")), // Assasinator
        [Colour.Parse("7040FF")] = (Colour.Parse("A288F2"), Colour.Parse("6739EF")), // Mystic
        [Colour.Parse("FCFC7E")] = (Colour.Parse("FCFC7E"), Colour.Parse("666608")), // Comfort
        [Colour.Parse("97FF91")] = (Colour.Parse("97FF91"), Colour.Parse("0F7109")), // MeatSack
        [Colour.Parse("721BE3")] = (Colour.Parse("B181F0"), Colour.Parse("721BE3")), // RelentlessNightmares
        [Colour.Parse("E3BE1B")] = (Colour.Parse("E3BE1B"), Colour.Parse("73610E")), // RagingCrux
        [Colour.Parse("9AEC6F")] = (Colour.Parse("9AEC6F"), Colour.Parse("306F0F")), // ForestKeeper
        [Colour.Parse("EB34B1")] = (Colour.Parse("EE66C3"), Colour.Parse("B61282")), // Challenger
        [Colour.Parse("FF5733")] = (Colour.Parse("ED765C"), Colour.Parse("B82D0F")), // ScarletKnight
        [Colour.Parse("9BF2F9")] = (Colour.Parse("9BF2F9"), Colour.Parse("096D75")), // GlacialMight
        [Colour.Parse("7F59FF")] = (Colour.Parse("A087F2"), Colour.Parse("643BEF")), // BattleScarredVeteran
    };

    /// <summary>Text from other people, so that it shows as they wrote it, whatever it is put between.</summary>
    public static string Literal(string text) => Guard + text.Replace("[", "[" + Guard);

    /// <summary>The letters of the text, each with its colour if it isn't the label's own.</summary>
    /// <param name="isOnParchment">Is the label's own colour ink?</param>
    internal static List<(Rune Letter, Colour? Colour)> Read(string text, bool isOnParchment)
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
                var (onNight, onParchment) = Mixed.GetValueOrDefault(colour, (colour, colour));
                colours.Push(isOnParchment ? onParchment : onNight);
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
