/*
 * Holds three typefaces for each content pack and caches the layouts set with them. Of finds or
 * creates the instance for a pack, and Set looks a layout up by text, style and size before
 * building a new one. The cache has two generations, which change places when the newer one is
 * full.
 */
using System.Runtime.CompilerServices;
using Vellumbra.Content;

namespace Vellumbra.Text;

/// <summary>The typefaces of a content pack, and the texts lately set in them.</summary>
internal sealed class Fonts
{
    private const int Kept = 1000;

    /// <summary>
    /// Weak keys: an entry doesn't keep its pack alive.
    /// </summary>
    private static readonly ConditionalWeakTable<ContentPack, Fonts> Known = [];
    private static readonly Fonts Plain = new(null);

    private readonly Typeface heading;
    private readonly Typeface body;
    private readonly Typeface number;
    private readonly Lock setting = new();
    private Dictionary<Key, TextLayout> recent = [];
    private Dictionary<Key, TextLayout> older = [];

    private Fonts(ContentPack? content)
    {
        heading = Read("OpenSans_Condensed-ExtraBold");
        body = Read("OpenSans-SemiBold");
        number = Read("OpenSans-Bold");

        Typeface Read(string name) => content == null ? new Typeface() : new Typeface(content.Bytes($"fonts/{name}.ttf"));
    }

    public static Fonts Of(ContentPack? content) => content == null ? Plain : Known.GetValue(content, static pack => new Fonts(pack));

    public Typeface this[TextFont font] => font switch
    {
        TextFont.Heading or TextFont.Title => heading,
        TextFont.Number => number,
        _ => body,
    };

    /// <summary>The text as it was set before, or set now. What nobody asked for during the last thousand is forgotten.</summary>
    public TextLayout Set(string text, TextStyle style, float width, float height)
    {
        var key = new Key(text, style, width, height);
        // Held while a layout is built too, so two threads asking for the same key get the same
        // object.
        lock (setting)
        {
            if (recent.TryGetValue(key, out var found))
            {
                return found;
            }

            if (!older.TryGetValue(key, out found))
            {
                found = new TextLayout(this[style.Font], text, style, width, height);
            }

            // With 1000 layouts in recent, the next key not among them makes recent the older
            // generation and drops the former one, so at most 2000 entries stay.
            if (recent.Count >= Kept)
            {
                (older, recent) = (recent, []);
            }

            // A layout found in older is entered here again and so outlives the next change.
            return recent[key] = found;
        }
    }

    private readonly record struct Key(string Text, TextStyle Style, float Width, float Height);
}
