namespace Vellumbra.Model;

/// <summary>The words that no name may be, as the content of this game has them.</summary>
public static class BadWordsOfGame
{
    extension(GameExtensions)
    {
        public static IReadOnlySet<string> BadWords
        {
            get => Engine.Current.Own<Words>().All;
            set => Engine.Current.Own<Words>().All = value;
        }

        public static bool IsBadWord(string text) => GameExtensions.BadWords.Contains(text);
    }

    private sealed class Words
    {
        public IReadOnlySet<string> All { get; set; } = new HashSet<string>();
    }
}
