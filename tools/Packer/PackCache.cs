using System.Security.Cryptography;
using System.Text;

namespace Vellumbra.Packer;

/// <summary>What was drawn and rendered before, one file each, by a key made from everything it came from. Files that the last run had no use for are thrown away.</summary>
public sealed class PackCache(string folder)
{
    /// <summary>Changed code may draw differently. The packer carries the files that draw and render, and no others count.</summary>
    private static readonly byte[] Version = ReadVersion();

    private readonly HashSet<string> used = [];

    public static string Key(params IEnumerable<string> sources)
    {
        using var hash = IncrementalHash.CreateHash(HashAlgorithmName.SHA256);
        hash.AppendData(Version);
        foreach (var source in sources)
        {
            hash.AppendData(Encoding.UTF8.GetBytes(source));
            hash.AppendData([0]);
        }

        return Convert.ToHexStringLower(hash.GetHashAndReset()[..16]);
    }

    /// <summary>The path of the file for <paramref name="key"/>, written first where it is missing; null if <paramref name="write"/> says that it failed.</summary>
    public string? Get(string key, Func<Stream, bool> write)
    {
        var file = Path.Combine(folder, key);
        lock (used)
        {
            used.Add(file);
        }

        if (File.Exists(file))
        {
            return file;
        }

        Directory.CreateDirectory(folder);
        var unfinished = file + ".new";
        bool written;
        using (var stream = File.Create(unfinished))
        {
            written = write(stream);
        }

        if (!written)
        {
            File.Delete(unfinished);
            return null;
        }

        File.Move(unfinished, file, overwrite: true);
        return file;
    }

    /// <summary>Spares these as well: the parts of something that was found whole.</summary>
    public void Keep(IEnumerable<string> keys) => used.UnionWith(keys.Select(key => Path.Combine(folder, key)));

    public void RemoveUnused()
    {
        foreach (var file in Directory.GetFiles(folder).Where(file => !used.Contains(file)))
        {
            File.Delete(file);
        }
    }

    private static byte[] ReadVersion()
    {
        using var hash = IncrementalHash.CreateHash(HashAlgorithmName.SHA256);
        var packer = typeof(PackCache).Assembly;
        foreach (var source in packer.GetManifestResourceNames().Order(StringComparer.Ordinal))
        {
            using var stream = packer.GetManifestResourceStream(source)!;
            hash.AppendData(SHA256.HashData(stream));
        }

        hash.AppendData(Encoding.UTF8.GetBytes(typeof(Svg.Skia.SKSvg).Assembly.FullName!));
        return hash.GetHashAndReset();
    }
}
