namespace Vellumbra.Factories;

/// <summary>
/// Draws by chance: picks, heroes, items, looks, bosses. All draws come from <see cref="Chance.Game"/> in a fixed order, so
/// that a seed gives the same again.
/// </summary>
public static partial class RandomGenerator
{
    public static T Random<T>(IEnumerable<T> source)
    {
        var list = source as IReadOnlyList<T> ?? [.. source];
        return list[Chance.Game.Range(0, list.Count)];
    }

    /// <summary>Some of the elements. Without repeats, and when there are no more than asked for, all of them in their order.</summary>
    public static List<T> Random<T>(IEnumerable<T> source, int count, bool allowDuplicates, IEnumerable<T>? exclusions) =>
        throw new NotImplementedException();

    public static T Random<T>() where T : struct, Enum => Random(Enum.GetValues<T>());

    /// <summary>The values are thresholds up to 1: the lowest one above the draw gives the key.</summary>
    public static T PickRandomKey<T>(IReadOnlyDictionary<T, double> thresholds) => throw new NotImplementedException();

    /// <summary>Each pick for itself, by weight.</summary>
    public static List<T> GetRandomEntries<T>(IReadOnlyDictionary<T, double> weights, int count) => throw new NotImplementedException();

    public static int GetTileSeed(int x, int y) => unchecked(x ^ (y * 137) ^ 137);
}
