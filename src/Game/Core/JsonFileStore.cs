using System.Collections.Concurrent;
using System.Security.Cryptography;
using System.Text;
using System.Text.Json;

namespace Vellumbra.Core;

/// <summary>
/// Keeps records as JSON files in the data folder, one for each name and type. A file is replaced whole or not at all, and
/// one that can't be read is set aside, never deleted. What was saved last lies there once more, all in one file. A game
/// without a data folder (a test, a simulated battle) keeps its files in memory.
/// </summary>
public static class JsonFileStore
{
    /// <summary>Names the files that are written and only have to take their places.</summary>
    private const string Journal = "saving.txt";

    /// <summary>Holds all files of the last save by name, as they belong together.</summary>
    private const string Copy = "saved.json";

    private const string Unfinished = ".new";

    private static readonly JsonSerializerOptions Indented = new(ModelJson.Options) { WriteIndented = true };

    /// <summary>Where this game's files lie, no other game's; null keeps them in memory.</summary>
    public static string? DataFolder => Own.Folder;

    private static Files Own => Engine.Current.Own<Files>();

    /// <summary>Keeps this game's files in the folder from now on, and ends what a game that was killed there has left of its last save.</summary>
    /// <exception cref="IOException">That can't be ended.</exception>
    public static void OpenFolder(string folder)
    {
        Own.Folder = folder;
        TakePlaces();
    }

    /// <exception cref="IOException">The file could not be written; the old one is still there.</exception>
    public static void Save(object record, string recordName, bool encipher = false) => SaveToPath(record, PathOf(recordName, record.GetType()), encipher);

    /// <summary>The record, or null when there is none that can be read.</summary>
    public static T? Load<T>(string recordName, bool decipher = false) where T : class => (T?)Load(recordName, typeof(T), decipher);

    /// <summary>What the members of <typeparamref name="T"/> are in a record of another type, whatever else a newer version has put there.</summary>
    public static T? LoadPart<T>(string recordName, Type type, bool decipher = false) where T : class => (T?)LoadFromPath(PathOf(recordName, type), typeof(T), decipher);

    /// <inheritdoc cref="Load{T}"/>
    public static object? Load(string recordName, Type type, bool decipher = false) => LoadFromPath(PathOf(recordName, type), type, decipher);

    public static void SaveToPath(object record, string path, bool encipher = false)
    {
        var text = new KeptText(record, encipher);
        if (DataFolder == null)
        {
            Own.Kept[path] = text;
        }
        else
        {
            Replace(path, text.InFile);
        }
    }

    public static T? LoadFromPath<T>(string path, bool decipher = false) where T : class => (T?)LoadFromPath(path, typeof(T), decipher);

    private static object? LoadFromPath(string path, Type type, bool decipher)
    {
        if (Own.Kept.TryGetValue(path, out var kept))
        {
            return ModelJson.Read(kept.Json, type, path);
        }

        lock (Own.Disk)
        {
            if (DataFolder == null || !File.Exists(path))
            {
                return null;
            }

            var text = ReadText(path);
            try
            {
                // What begins like JSON was written without enciphering; Base64 never does.
                return ModelJson.Read(decipher && text.AsSpan().TrimStart() is not ['{' or '[', ..] ? StringCipher.Decrypt(text) : text, type, path);
            }
            catch (Exception e) when (e is JsonException or CryptographicException or FormatException)
            {
                Log.Warning($"Could not read {path}: {e.Message} It was set aside as {SetAside(path)}.");
                return null;
            }
        }
    }

    /// <summary>Holds the record as it is now, to be written with all others by the next <see cref="WriteKept"/>. Whoever loads it gets it already.</summary>
    /// <param name="complete">Adds what belongs in its text, on the worker that writes or reads it.</param>
    public static void Keep(object record, string recordName, bool encipher = false, Func<string, string>? complete = null) =>
        Own.Kept[PathOf(recordName, record.GetType())] = new KeptText(record, encipher, complete);

    /// <summary>
    /// Writes all that is kept, on a worker. A game that is killed meanwhile finds everything of this save or everything of
    /// the one before, so that nothing is paid for and not there, or there twice.
    /// </summary>
    /// <returns>Ends when this and all earlier saves are done.</returns>
    public static Task WriteKept()
    {
        var own = Own;
        lock (own.Kept)
        {
            var kept = own.Kept.ToArray();
            return own.Folder == null || kept.Length == 0 ? own.Writing : own.Writing = own.Writing.ContinueWith(_ => WriteTogether(kept), TaskScheduler.Default);
        }
    }

    public static bool HasAny(string recordName, params Type[] types) =>
        types.Select(type => PathOf(recordName, type)).Any(path => Own.Kept.ContainsKey(path) || (DataFolder != null && File.Exists(path)));

    /// <summary>Whether there is a file of it, or was at the last save, as far as that can be said.</summary>
    public static bool WasSaved(string recordName, Type type) => HasAny(recordName, type) || ReadCopy()?.ContainsKey(NameOf(recordName, type.Name)) != false;

    /// <summary>
    /// Puts all files of a name back to what the copy of the last save holds. Never one alone: beside newer ones, something would
    /// be paid for and not there, or there twice.
    /// </summary>
    /// <returns>False if the copy can't be read; then nothing has changed.</returns>
    public static bool TakeCopy(string recordName, params Type[] types)
    {
        lock (Own.Disk)
        {
            if (ReadCopy() is not { } copy)
            {
                return false;
            }

            var paths = types.Select(type => PathOf(recordName, type)).Where(path => copy.ContainsKey(Path.GetFileName(path))).ToList();
            ReplaceTogether(paths.ToDictionary(path => path, path => copy[Path.GetFileName(path)]));
            paths.ForEach(path => Own.Kept.TryRemove(path, out _));
            return true;
        }
    }

    /// <summary>Moves this game's files of a name out of the way, so that the next load finds none.</summary>
    public static void SetAside(string recordName, params Type[] types)
    {
        foreach (var type in types)
        {
            var path = PathOf(recordName, type);
            lock (Own.Disk)
            {
                Own.Kept.TryRemove(path, out _);
                if (DataFolder != null && File.Exists(path))
                {
                    SetAside(path);
                }
            }
        }
    }

    /// <summary>The text of a file that is there, whoever holds it for a moment.</summary>
    internal static string ReadText(string path) => BusyFile.Use(path, "read", () => File.ReadAllText(path));

    /// <summary>Writes beside the old file and takes its place only when all is written.</summary>
    internal static void Replace(string path, string text, bool onlyForOwner = false)
    {
        lock (Own.Disk)
        {
            WriteBeside(path, text, onlyForOwner);
            TakePlace(path);
        }
    }

    /// <summary>An empty file in place of any old one.</summary>
    internal static FileStream CreateNew(string path, bool onlyForOwner)
    {
        File.Delete(path);
        var how = new FileStreamOptions { Mode = FileMode.CreateNew, Access = FileAccess.Write };
        if (onlyForOwner && !OperatingSystem.IsWindows())
        {
            how.UnixCreateMode = UnixFileMode.UserRead | UnixFileMode.UserWrite;
        }

        return new FileStream(path, how);
    }

    private static Dictionary<string, string>? ReadCopy() =>
        DataFolder is { } folder ? LoadFromPath<Dictionary<string, string>>(Path.Combine(folder, Copy)) : null;

    private static void WriteTogether(KeyValuePair<string, KeptText>[] kept)
    {
        lock (Own.Disk)
        {
            ReplaceTogether(kept.ToDictionary(one => one.Key, one => one.Value.InFile));
            var records = Directory.GetFiles(DataFolder!, NameOf("*", "*"));
            Replace(Path.Combine(DataFolder!, Copy), ModelJson.Write(records.ToDictionary(path => Path.GetFileName(path), ReadText), indented: true));
            foreach (var one in kept)
            {
                Own.Kept.TryRemove(one);
            }
        }
    }

    /// <summary>All files or none.</summary>
    private static void ReplaceTogether(Dictionary<string, string> texts)
    {
        TakePlaces();
        foreach (var (path, text) in texts)
        {
            WriteBeside(path, text);
        }

        Replace(Path.Combine(DataFolder!, Journal), string.Join('\n', texts.Keys.Select(Path.GetFileName)));
        TakePlaces();
    }

    /// <summary>Ends a save that is whole. A game that was killed may have left that to the next one.</summary>
    private static void TakePlaces()
    {
        if (DataFolder is not { } folder || Path.Combine(folder, Journal) is var journal && !File.Exists(journal))
        {
            return;
        }

        foreach (var path in ReadText(journal).Split('\n').Select(name => Path.Combine(folder, name)).Where(path => File.Exists(path + Unfinished)))
        {
            TakePlace(path);
        }

        BusyFile.Change(journal, () => File.Delete(journal));
    }

    private static void TakePlace(string path) => BusyFile.Change(path, () => File.Move(path + Unfinished, path, overwrite: true));

    private static void WriteBeside(string path, string text, bool onlyForOwner = false)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        using var file = CreateNew(path + Unfinished, onlyForOwner);
        file.Write(Encoding.UTF8.GetBytes(text));
        file.Flush(flushToDisk: true);
    }

    private static string SetAside(string path)
    {
        var aside = path + ".damaged";
        for (var i = 2; File.Exists(aside); i++)
        {
            aside = $"{path}.damaged{i}";
        }

        BusyFile.Change(path, () => File.Move(path, aside));
        return Path.GetFileName(aside);
    }

    private static string PathOf(string recordName, Type type) =>
        Ids.IsId(recordName)
            ? Path.Combine(DataFolder ?? "", NameOf(recordName, type.Name))
            : throw new ArgumentException($"\"{recordName}\" can't name a file.", nameof(recordName));

    private static string NameOf(string recordName, string typeName) => $"{recordName}-{typeName}.json";

    private sealed class KeptText
    {
        private readonly Lazy<string> json;
        private readonly bool isEnciphered;

        public KeptText(object record, bool encipher, Func<string, string>? complete = null)
        {
            var text = JsonSerializer.Serialize(record, record.GetType(), encipher ? ModelJson.Options : Indented);
            (json, isEnciphered) = (new(() => complete?.Invoke(text) ?? text), encipher);
        }

        public string Json => json.Value;

        public string InFile => isEnciphered ? StringCipher.Encrypt(Json) : Json;
    }

    private sealed class Files
    {
        public string? Folder { get; set; }

        /// <summary>By path: what is not written yet, or never will be because there is no folder.</summary>
        public ConcurrentDictionary<string, KeptText> Kept { get; } = new();

        public Task Writing { get; set; } = Task.CompletedTask;

        /// <summary>One reader or writer at a time.</summary>
        public Lock Disk { get; } = new();
    }
}
