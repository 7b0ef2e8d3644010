using System.Runtime.CompilerServices;
using Vellumbra.Content;

namespace Vellumbra.Checks;

/// <summary>A rule about the tables, which are read once for all such rules.</summary>
public abstract class TableCheck : ICheck
{
    private static readonly ConditionalWeakTable<ContentPack, Tables> Read = [];

    public IEnumerable<Problem> Run(ContentPack pack) => Run(Read.GetValue(pack, one => new Tables(one)), pack);

    protected abstract IEnumerable<Problem> Run(Tables tables, ContentPack pack);

    /// <summary>Each row whose number or name an earlier one has.</summary>
    protected static IEnumerable<Problem> Repeated<T, TKey>(IEnumerable<Row<T>> rows, Func<T, TKey> key, string what) where TKey : notnull
    {
        var seen = new Dictionary<TKey, Row<T>>();
        foreach (var row in rows)
        {
            if (!seen.TryAdd(key(row.Value), row))
            {
                yield return row.Problem($"{what} {key(row.Value)} belongs to {seen[key(row.Value)].Place} already");
            }
        }
    }

    /// <summary>The same problem of all rows that are wrong.</summary>
    protected static IEnumerable<Problem> All<T>(IEnumerable<Row<T>> rows, Func<T, bool> areWrong, string text) =>
        rows.Where(row => areWrong(row.Value)).Select(row => row.Problem(text));

    /// <summary>What is wrong with each row. Rules that it keeps say nothing.</summary>
    protected static IEnumerable<Problem> Faults<T>(IEnumerable<Row<T>> rows, Func<T, IEnumerable<string?>> find) =>
        rows.SelectMany(row => find(row.Value).OfType<string>().Select(row.Problem));

    /// <summary>Whether a draw against these thresholds always ends: they ascend, and the last one is 1.</summary>
    protected static bool Draws<TKey>(OrderedDictionary<TKey, double>? thresholds) where TKey : notnull =>
        thresholds is { Count: > 0 }
        && thresholds.Values.Zip(thresholds.Values.Skip(1)).All(pair => pair.First <= pair.Second)
        && thresholds.GetAt(thresholds.Count - 1).Value >= 1;
}
