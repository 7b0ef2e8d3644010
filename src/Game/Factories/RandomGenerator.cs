namespace Vellumbra.Factories;

/// <summary>
/// Draws by chance: picks, heroes, items, looks, bosses. All draws come from <see cref="Chance.Game"/> in a fixed order, so
/// that a seed gives the same again.
/// </summary>
public static partial class RandomGenerator
{
    private const int StateCount = 100_000;

    private static readonly Lazy<ulong[]> States = new(() =>
    {
        var chance = new Chance(1337);
        var states = new ulong[StateCount];
        for (var i = 0; i < StateCount; i++)
        {
            _ = chance.Value;
            states[i] = chance.State;
        }

        return states;
    });

    /// <summary>A hundred thousand places to go on from, the same in every game.</summary>
    public static IReadOnlyList<ulong> SeededStates => States.Value;

    /// <exception cref="InvalidOperationException">There is nothing to choose from.</exception>
    public static T Random<T>(IEnumerable<T> source)
    {
        var list = source as IReadOnlyList<T> ?? [.. source];
        return list.Count > 0
            ? list[Chance.Game.Range(0, list.Count)]
            : throw new InvalidOperationException($"There is no {typeof(T).Name} to choose from.");
    }

    /// <summary>
    /// Some of the elements that are not excluded. Without repeats, and when there are no more than asked for, all of them in
    /// their order, without a draw.
    /// </summary>
    public static List<T> Random<T>(IEnumerable<T> source, int count, bool allowDuplicates, IEnumerable<T>? exclusions)
    {
        List<T> candidates = exclusions == null ? [.. source] : [.. source.Where(one => !exclusions.Contains(one))];
        if (!allowDuplicates && count >= candidates.Count)
        {
            return candidates;
        }

        var picks = new List<T>(Math.Max(count, 0));
        while (picks.Count < count && candidates.Count > 0)
        {
            var pick = Random(candidates);
            picks.Add(pick);
            if (!allowDuplicates)
            {
                candidates.RemoveAll(one => EqualityComparer<T>.Default.Equals(one, pick));
            }
        }

        return picks;
    }

    public static T Random<T>() where T : struct, Enum => Random(Enum.GetValues<T>());

    /// <summary>The values are thresholds up to 1: the lowest one above the draw gives the key.</summary>
    public static T PickRandomKey<T>(IReadOnlyDictionary<T, double> thresholds)
    {
        var draw = Chance.Game.Value;
        var steps = thresholds.Where(entry => entry.Value > 0).OrderBy(entry => entry.Value).ToList();
        if (steps.Count == 0)
        {
            throw new InvalidOperationException($"No {typeof(T).Name} of the table can ever be drawn.");
        }

        var chosen = steps.FindIndex(entry => entry.Value > draw);
        return steps[chosen < 0 ? steps.Count - 1 : chosen].Key;
    }

    /// <summary>Each pick for itself, by weight.</summary>
    public static List<T> GetRandomEntries<T>(IReadOnlyDictionary<T, double> weights, int count)
    {
        var total = (float)weights.Values.Sum();
        return [.. Enumerable.Range(0, Math.Max(0, count)).Select(_ => AtWeight(weights, Chance.Game.Range(0f, total)))];
    }

    /// <summary>The seed of a tile of a zone's map.</summary>
    public static int GetTileSeed(int x, int y) => unchecked(x ^ (y * 137) ^ 137);

    /// <summary>Goes on from one of the <see cref="SeededStates"/>.</summary>
    public static void ApplySeededState(int key) => Chance.Game.State = SeededStates[key];

    public static Lane GetRandomLane() => (Lane)Chance.Game.Range(0, 3);

    private static T AtWeight<T>(IReadOnlyDictionary<T, double> weights, double draw)
    {
        var sum = 0.0;
        var found = false;
        T last = default!;
        foreach (var (key, weight) in weights)
        {
            if (weight > 0)
            {
                sum += weight;
                (last, found) = (key, true);
                if (sum >= draw)
                {
                    break;
                }
            }
        }

        return found ? last : throw new InvalidOperationException($"No {typeof(T).Name} of the table has a weight.");
    }
}
