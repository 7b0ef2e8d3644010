using System.Security.Cryptography;
using System.Text.Json;

namespace Vellumbra.Model;

/// <summary>A bundle of tables, as a server offers it to the games that join.</summary>
/// <param name="Key">The bundle's name.</param>
/// <param name="ETag">The SHA-256 of what travels, in hexadecimal digits.</param>
/// <param name="Size">Its bytes.</param>
public sealed record StorageObject(string Key, string ETag, long Size)
{
    /// <summary>The bundles that a game plays by. Each is a folder of the content; its tables travel as texts by file.</summary>
    public static IReadOnlyList<string> BundleNames { get; } =
    [
        "shop_definitions", "job_definitions", "job_skill_definitions", "creep_definitions", "world_definitions",
        "dungeon_definitions", "item_definitions", "configuration",
    ];

    /// <summary>Equal tables are described equally, whoever has them.</summary>
    public static StorageObject Of(string bundle, Dictionary<string, string> tables)
    {
        var bytes = JsonSerializer.SerializeToUtf8Bytes(new SortedDictionary<string, string>(tables, StringComparer.Ordinal), ModelJson.Options);
        return new(bundle, Convert.ToHexString(SHA256.HashData(bytes)), bytes.Length);
    }
}
