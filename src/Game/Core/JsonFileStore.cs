using System.Collections.Concurrent;
using System.Security.Cryptography;
using System.Text.Json;

namespace Vellumbra.Core;

/// <summary>
/// Keeps records as JSON files in the data folder, one for each name and type. A file is replaced whole or not at all, and
/// one that can't be read is set aside, never deleted. A game without a data folder (a test, a simulated battle) keeps its
/// files in memory.
/// </summary>
public static class JsonFileStore
{
    /// <summary>One writer a path, whatever game or thread it comes from.</summary>
    private static readonly ConcurrentDictionary<string, Lock> Locks = new();

    /// <summary>Where this game's files lie; null keeps them in memory.</summary>
    public static string? DataFolder
    {
        get => Engine.Current.Own<Files>().Folder;
        set => Engine.Current.Own<Files>().Folder = value;
    }

    /// <exception cref="IOException">The file could not be written; the old one is still there.</exception>
    public static void Save(object record, string recordName, bool encipher = false) => SaveToPath(record, PathOf(recordName, record.GetType()), encipher);

    /// <summary>The record, or null when there is none that can be read.</summary>
    public static T? Load<T>(string recordName, bool decipher = false) where T : class => LoadFromPath<T>(PathOf(recordName, typeof(T)), decipher);

    public static void SaveToPath(object record, string path, bool encipher = false)
    {
        var text = JsonSerializer.Serialize(record, record.GetType(), encipher ? ModelJson.Options : Indented);
        if (encipher)
        {
            text = StringCipher.Encrypt(text);
        }

        if (DataFolder == null)
        {
            Engine.Current.Own<Files>().InMemory[path] = text;
        }
        else
        {
            Replace(path, text);
        }
    }

    public static T? LoadFromPath<T>(string path, bool decipher = false) where T : class
    {
        if (DataFolder == null)
        {
            return Engine.Current.Own<Files>().InMemory.TryGetValue(path, out var kept) ? Parse<T>(kept, path, decipher) : null;
        }

        lock (LockOf(path))
        {
            if (!File.Exists(path))
            {
                return null;
            }

            var text = File.ReadAllText(path);
            try
            {
                return Parse<T>(text, path, decipher);
            }
            catch (Exception e) when (e is JsonException or CryptographicException or FormatException)
            {
                Log.Warning($"Could not read {path}: {e.Message} It was set aside as {SetAside(path)}.");
                return null;
            }
        }
    }

    /// <summary>Moves this game's files of a name out of the way, so that the next load finds none.</summary>
    public static void SetAside(string recordName, params ReadOnlySpan<Type> types)
    {
        foreach (var type in types)
        {
            var path = PathOf(recordName, type);
            if (DataFolder == null)
            {
                Engine.Current.Own<Files>().InMemory.TryRemove(path, out _);
                continue;
            }

            lock (LockOf(path))
            {
                if (File.Exists(path))
                {
                    SetAside(path);
                }
            }
        }
    }

    /// <summary>Writes beside the old file and takes its place only when all is written.</summary>
    internal static void Replace(string path, string text, bool onlyForOwner = false)
    {
        lock (LockOf(path))
        {
            Directory.CreateDirectory(Path.GetDirectoryName(path)!);
            var unfinished = path + ".new";
            File.Delete(unfinished);
            var how = new FileStreamOptions { Mode = FileMode.CreateNew, Access = FileAccess.Write };
            if (onlyForOwner && !OperatingSystem.IsWindows())
            {
                how.UnixCreateMode = UnixFileMode.UserRead | UnixFileMode.UserWrite;
            }

            using (var file = new FileStream(unfinished, how))
            {
                file.Write(System.Text.Encoding.UTF8.GetBytes(text));
                file.Flush(flushToDisk: onlyForOwner);
            }

            File.Move(unfinished, path, overwrite: true);
        }
    }

    private static JsonSerializerOptions Indented { get; } = new(ModelJson.Options) { WriteIndented = true };

    private static T? Parse<T>(string text, string path, bool decipher) where T : class
    {
        // What begins like JSON was written without enciphering; Base64 never does.
        if (decipher && !text.AsSpan().TrimStart().StartsWith("{") && !text.AsSpan().TrimStart().StartsWith("["))
        {
            text = StringCipher.Decrypt(text);
        }

        return ModelJson.Read<T>(text, path);
    }

    private static string SetAside(string path)
    {
        var aside = path + ".damaged";
        for (var i = 2; File.Exists(aside); i++)
        {
            aside = $"{path}.damaged{i}";
        }

        File.Move(path, aside);
        return Path.GetFileName(aside);
    }

    private static string PathOf(string recordName, Type type) =>
        Ids.IsId(recordName)
            ? Path.Combine(DataFolder ?? "", $"{recordName}-{type.Name}.json")
            : throw new ArgumentException($"\"{recordName}\" can't name a file.", nameof(recordName));

    private static Lock LockOf(string path) => Locks.GetOrAdd(path, _ => new Lock());

    private sealed class Files
    {
        public string? Folder { get; set; }

        public ConcurrentDictionary<string, string> InMemory { get; } = new();
    }
}
