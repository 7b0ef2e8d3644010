using System.Collections.Concurrent;
using System.Runtime.CompilerServices;
using System.Text.Json;

namespace Vellumbra.Core;

/// <summary>
/// The tables of one kind: "world_definitions" is the folder content/tables/world_definitions. Each is read once, shared by
/// all games that use the bundle, and never changed: whoever must change a definition takes a copy first.
/// </summary>
public sealed class AssetBundle
{
    private static readonly ConditionalWeakTable<ContentPack, ConcurrentDictionary<string, AssetBundle>> Known = [];

    private readonly Dictionary<string, Func<string>> texts;
    private readonly ConcurrentDictionary<(string, Type), Lazy<object>> read = new();

    private AssetBundle(string name, IEnumerable<(string File, Func<string> Text)> files)
    {
        Name = name;
        texts = files.ToDictionary(file => Path.GetFileNameWithoutExtension(file.File), file => file.Text);
        TextNames = [.. texts.Keys];
    }

    public string Name { get; }

    /// <summary>In the bundle's own order, without their endings.</summary>
    public IReadOnlyList<string> TextNames { get; }

    /// <summary>Holds nothing.</summary>
    public static AssetBundle Empty { get; } = new("", []);

    public static AssetBundle Of(ContentPack pack, string name) => Known.GetOrCreateValue(pack).GetOrAdd(name, _ =>
        new AssetBundle(name, pack.Names($"tables/{name}/").Select(file => (file, (Func<string>)(() => pack.Text(file))))));

    public string Text(string name) => texts.TryGetValue(name, out var text)
        ? text()
        : throw new ContentException($"The game's content has no table \"{Name}/{name}\".");

    /// <exception cref="ContentException">The table is missing or not what it should be.</exception>
    public T Read<T>(string name) where T : class
    {
        try
        {
            return (T)read.GetOrAdd((name, typeof(T)), _ => new Lazy<object>(() => ModelJson.Read<T>(Text(name), $"{Name}/{name}") ?? throw new JsonException($"{Name}/{name} is empty."))).Value;
        }
        catch (JsonException e)
        {
            throw new ContentException($"The game's content is damaged: {e.Message}", e);
        }
    }

    /// <summary>The records of a table; a table that is not there has none.</summary>
    public IReadOnlyList<T> ReadList<T>(string name) => texts.ContainsKey(name) ? Read<List<T>>(name) : [];

    /// <summary>Every table whose name ends so, one record each.</summary>
    /// <exception cref="ContentException">One can't be read. Without it the player's records would be taken for wrong.</exception>
    public List<T> ReadAll<T>(string ending = "") where T : class =>
        [.. TextNames.Where(name => name.EndsWith(ending, StringComparison.Ordinal)).Select(Read<T>)];
}
