using System.IO.Compression;
using System.Text;

namespace Vellumbra.LocalServer;

/// <summary>A player that the server keeps as an opponent, with heroes and items.</summary>
public sealed class Opponent
{
    public PlayerInfo PlayerInfo { get; set; } = new();

    public StateHeroData HeroData { get; set; } = new();

    public StateLootData LootData { get; set; } = new();
}

/// <summary>What the game's content holds for the server, in the folder tables/server. Read when first needed.</summary>
public sealed class ServerContent(
    Func<ServerTables> tables, Func<List<Opponent>> opponents, Func<string> badWords, int opponentsVersion, int worlds, Func<Dictionary<string, Dictionary<string, string>>>? bundles = null)
{
    private readonly Lazy<ServerTables> tables = new(tables);
    private readonly Lazy<IReadOnlySet<string>> badWords = new(() => GameExtensions.ParseBadWords(badWords()));
    private readonly Lazy<Dictionary<string, Dictionary<string, string>>> bundles = new(bundles ?? (() => []));

    public ServerTables Tables => tables.Value;

    /// <summary>Changes with the opponents; a server that has this version need not read them again.</summary>
    public int OpponentsVersion => opponentsVersion;

    /// <summary>How many worlds there are; their ids count from 0.</summary>
    public int Worlds => worlds;

    /// <summary>The tables that games play by: texts by file, for each of the <see cref="StorageObject.BundleNames"/>.</summary>
    public Dictionary<string, Dictionary<string, string>> Bundles => bundles.Value;

    public bool IsBadWord(string text) => badWords.Value.Contains(text);

    public List<Opponent> ReadOpponents() => opponents();

    /// <summary>From the pack beside the program. What it lacks is empty.</summary>
    public static ServerContent OfPack()
    {
        var packFile = Path.Combine(AppContext.BaseDirectory, "content.pack");
        return new ServerContent(
            () => Table<ServerTables>("server/Server") ?? new ServerTables(),
            () => Table<List<Opponent>>("server/Opponents") ?? [],
            () => Open("configuration/bad-words.txt", Text) ?? "",
            Open("server/Opponents.json", entry => unchecked((int)entry.Crc32)),
            Read(pack => In("world_definitions", pack).Count()),
            () => Read(pack => StorageObject.BundleNames.ToDictionary(name => name, name => In(name, pack).ToDictionary(entry => entry.Name, Text))) ?? []);

        T? Table<T>(string name) where T : class => Open($"{name}.json", Text) is { } text ? ModelJson.Read<T>(text, name) : null;

        T? Open<T>(string name, Func<ZipArchiveEntry, T> read) => Read(pack => pack.GetEntry($"tables/{name}") is { } entry ? read(entry) : default);

        T? Read<T>(Func<ZipArchive, T> read)
        {
            if (!File.Exists(packFile))
            {
                return default;
            }

            using var pack = ZipFile.OpenRead(packFile);
            return read(pack);
        }

        static IEnumerable<ZipArchiveEntry> In(string folder, ZipArchive pack) => pack.Entries.Where(entry => entry.FullName.StartsWith($"tables/{folder}/", StringComparison.Ordinal));

        static string Text(ZipArchiveEntry entry)
        {
            using var reader = new StreamReader(entry.Open(), Encoding.UTF8);
            return reader.ReadToEnd();
        }
    }
}
