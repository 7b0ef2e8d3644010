using System.IO.Compression;
using System.Text;
using Microsoft.Win32.SafeHandles;

namespace Vellumbra.Content;

/// <summary>Everything the game reads and shows, in one file. It never changes and may be used by many games and threads at once.</summary>
public sealed class ContentPack : IDisposable
{
    public const string FileName = "content.pack";

    private static readonly Lazy<ContentPack> ShippedPack = new(() => Open(Path.Combine(AppContext.BaseDirectory, FileName)), LazyThreadSafetyMode.PublicationOnly);

    private readonly string path;
    private readonly SafeFileHandle file;
    private readonly ZipArchive archive;
    private readonly Lock reading = new();
    private readonly Dictionary<string, Picture> pictures;
    private readonly Picture[] sortedPictures;
    private Dictionary<string, Func<byte[]>> files;
    private string[] names;

    private ContentPack(string path, SafeFileHandle file)
    {
        this.path = path;
        this.file = file;
        archive = OpenArchive();
        files = archive.Entries.ToDictionary(entry => entry.FullName, entry => (Func<byte[]>)(() => Read(entry)), StringComparer.Ordinal);
        names = [.. files.Keys.Order(StringComparer.Ordinal)];
        (Pages, sortedPictures) = PictureIndex.Read(Bytes(PictureIndex.EntryName), OpenBeside);
        pictures = sortedPictures.ToDictionary(picture => picture.Name, StringComparer.Ordinal);
    }

    /// <summary>The pack that lies beside the program.</summary>
    public static ContentPack Shipped => ShippedPack.Value;

    public IReadOnlyList<AtlasPage> Pages { get; }

    /// <exception cref="ContentException">The file is missing or damaged.</exception>
    public static ContentPack Open(string path)
    {
        SafeFileHandle? file = null;
        try
        {
            // A build may put a new pack in the place of this one while it is read.
            file = File.OpenHandle(path, FileMode.Open, FileAccess.Read, FileShare.Read | FileShare.Delete);
            return new ContentPack(path, file);
        }
        catch (Exception e)
        {
            file?.Dispose();
            throw e switch
            {
                ContentException => e,
                EndOfStreamException => Damaged(path, e),
                FileNotFoundException or DirectoryNotFoundException => new ContentException($"The game's content is missing: there is no file {path}. Install or build the game again.", e),
                IOException or UnauthorizedAccessException => new ContentException($"The game's content could not be read from {path}: {e.Message}", e),
                _ => Damaged(path, e),
            };
        }
    }

    /// <summary>The same pack, as long as this one is open, with other texts in place of a folder.</summary>
    /// <param name="folder">With the stroke at its end.</param>
    /// <param name="texts">By their names in the folder.</param>
    public ContentPack With(string folder, IEnumerable<KeyValuePair<string, string>> texts)
    {
        var pack = (ContentPack)MemberwiseClone();
        pack.files = files.Where(one => !one.Key.StartsWith(folder, StringComparison.Ordinal))
            .Concat(texts.Select(one => KeyValuePair.Create(folder + one.Key, (Func<byte[]>)(() => Encoding.UTF8.GetBytes(one.Value))))).ToDictionary();
        pack.names = [.. pack.files.Keys.Order(StringComparer.Ordinal)];
        return pack;
    }

    public bool Has(string name) => files.ContainsKey(name);

    /// <summary>The names that begin with <paramref name="prefix"/>, in ordinal order.</summary>
    public IReadOnlyList<string> Names(string prefix = "") => Range(names, name => name, prefix);

    public string Text(string name) => Encoding.UTF8.GetString(WithoutByteOrderMark(Bytes(name)));

    /// <exception cref="ContentException">The pack has no such file, or it is damaged.</exception>
    public byte[] Bytes(string name) => files.TryGetValue(name, out var read) ? read() : throw new ContentException($"The game's content has no file \"{name}\" ({path}).");

    public Picture? FindPicture(string name) => pictures.GetValueOrDefault(name);

    /// <summary>The pictures whose names begin with <paramref name="prefix"/>, in ordinal order: "icons_loot/" gives a whole bundle.</summary>
    public IReadOnlyList<Picture> Pictures(string prefix = "") => Range(sortedPictures, picture => picture.Name, prefix);

    public void Dispose() => archive.Dispose();

    private byte[] Read(ZipArchiveEntry entry)
    {
        try
        {
            var bytes = GC.AllocateUninitializedArray<byte>((int)entry.Length);
            lock (reading)
            {
                using var stream = entry.Open();
                stream.ReadExactly(bytes);
            }

            return bytes;
        }
        catch (Exception e) when (e is IOException or InvalidDataException)
        {
            throw Damaged(path, e);
        }
    }

    /// <summary>Reads a large entry little by little, while others read theirs.</summary>
    private Stream OpenBeside(string name) => OpenArchive().GetEntry(name)!.Open();

    /// <summary>Each has a place in the file and a buffer of its own, so that no reader disturbs another.</summary>
    private ZipArchive OpenArchive() => new(new FileStream(file, FileAccess.Read, 1 << 16), ZipArchiveMode.Read);

    private static ContentException Damaged(string path, Exception cause) =>
        new($"The game's content is damaged: {path} ({cause.Message}). Install or build the game again.", cause);

    private static ReadOnlySpan<byte> WithoutByteOrderMark(byte[] bytes) =>
        bytes.AsSpan().StartsWith(Encoding.UTF8.Preamble) ? bytes.AsSpan(Encoding.UTF8.Preamble.Length) : bytes;

    private static ArraySegment<T> Range<T>(T[] sorted, Func<T, string> name, string prefix)
    {
        int FirstWhere(Func<string, bool> reached)
        {
            int low = 0, high = sorted.Length;
            while (low < high)
            {
                var middle = (low + high) / 2;
                (low, high) = reached(name(sorted[middle])) ? (low, middle) : (middle + 1, high);
            }

            return low;
        }

        var first = FirstWhere(text => string.CompareOrdinal(text, prefix) >= 0);
        var end = FirstWhere(text => string.CompareOrdinal(text, prefix) >= 0 && !text.StartsWith(prefix, StringComparison.Ordinal));
        return new ArraySegment<T>(sorted, first, end - first);
    }
}
