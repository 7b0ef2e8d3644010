namespace Vellumbra.Model;

public static class GameExtensions
{
    /// <summary>Words that no name may be. Read once from the game's content.</summary>
    public static IReadOnlyList<string> BadWords { get; set; } = [];

    public static bool IsBadWord(string text) => BadWords.Contains(text, StringComparer.OrdinalIgnoreCase);

    /// <summary>One word a line.</summary>
    public static IReadOnlyList<string> ParseBadWords(string text) =>
        text.Split('\n', StringSplitOptions.TrimEntries | StringSplitOptions.RemoveEmptyEntries);

    /// <summary>Adds every missing member of the enumeration with the type's empty value.</summary>
    public static void PopulateWithEmptyValues<TKey, TValue>(this IDictionary<TKey, TValue> map) where TKey : struct, Enum =>
        map.PopulateWithValues(() => default!);

    /// <summary>Adds every missing member of the enumeration with a value of its own.</summary>
    public static void PopulateWithValues<TKey, TValue>(this IDictionary<TKey, TValue> map, Func<TValue> make) where TKey : struct, Enum
    {
        foreach (var key in Keys<TKey>.All)
        {
            if (!map.ContainsKey(key))
                map.Add(key, make());
        }
    }

    private static class Keys<TKey> where TKey : struct, Enum
    {
        public static readonly TKey[] All = Enum.GetValues<TKey>();
    }
}
