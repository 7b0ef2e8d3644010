namespace Vellumbra.Model;

/// <summary>What maps lack, and the words that no name may be.</summary>
public static class GameExtensions
{
    /// <summary>The words that no name may be, one a line. They are found in upper and lower case.</summary>
    public static IReadOnlySet<string> ParseBadWords(string text) =>
        text.Split('\n', StringSplitOptions.TrimEntries | StringSplitOptions.RemoveEmptyEntries).ToHashSet(StringComparer.OrdinalIgnoreCase);

    /// <summary>What the map has for the key, or else gets for it now.</summary>
    public static TValue GetOrAdd<TKey, TValue>(this IDictionary<TKey, TValue> map, TKey key, Func<TValue> make)
    {
        if (!map.TryGetValue(key, out var value))
        {
            map[key] = value = make();
        }

        return value;
    }

    /// <summary>Adds every missing member of the enumeration with the type's empty value.</summary>
    public static void PopulateWithEmptyValues<TKey, TValue>(this IDictionary<TKey, TValue> map) where TKey : struct, Enum =>
        map.PopulateWithValues(() => default!);

    /// <summary>Adds every missing member of the enumeration with a value of its own.</summary>
    public static void PopulateWithValues<TKey, TValue>(this IDictionary<TKey, TValue> map, Func<TValue> make) where TKey : struct, Enum
    {
        foreach (var key in Keys<TKey>.All)
        {
            map.GetOrAdd(key, make);
        }
    }

    private static class Keys<TKey> where TKey : struct, Enum
    {
        public static readonly TKey[] All = Enum.GetValues<TKey>();
    }
}
