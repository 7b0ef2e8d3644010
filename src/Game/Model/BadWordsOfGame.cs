using System.Text.RegularExpressions;

namespace Vellumbra.Model;

/// <summary>The words that no name may be and the chat hides, as the content of this game has them.</summary>
public static partial class BadWordsOfGame
{
    extension(GameExtensions)
    {
        public static IReadOnlySet<string> BadWords
        {
            get => Engine.Current.Own<Words>().All;
            set => Engine.Current.Own<Words>().All = value;
        }

        public static bool IsBadWord(string text) => GameExtensions.BadWords.Contains(text);

        /// <summary>The text with stars for its bad words.</summary>
        public static string MaskBadWords(string text) => Word().Replace(text, word => GameExtensions.IsBadWord(word.Value) ? new('*', word.Length) : word.Value);
    }

    [GeneratedRegex(@"\w+")]
    private static partial Regex Word();

    private sealed class Words
    {
        public IReadOnlySet<string> All { get; set; } = new HashSet<string>();
    }
}
