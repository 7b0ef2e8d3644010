using System.IO.Compression;
using Vellumbra.Content;
using Vellumbra.Packer.Art;
using Vellumbra.Packer.Sounds;

namespace Vellumbra.Packer;

/// <summary>Turns a content folder into one pack.</summary>
/// <param name="contentFolder">What people edit.</param>
/// <param name="cacheFolder">What was drawn before; may be deleted at any time.</param>
public sealed class ContentPacker(string contentFolder, string cacheFolder)
{
    /// <summary>Writes the pack, or leaves the old one in its place and tells what is wrong.</summary>
    public IReadOnlyList<Problem> Pack(string packFile)
    {
        var unfinished = packFile + ".new";
        var problems = new List<Problem>();
        try
        {
            Write(unfinished, problems);
            if (problems.Count == 0)
            {
                using var pack = ContentPack.Open(unfinished);
                problems.AddRange(ICheck.RunAll<ICheck>(pack));
            }

            if (problems.Count == 0)
            {
                File.Move(unfinished, packFile, overwrite: true);
            }

            return problems;
        }
        finally
        {
            File.Delete(unfinished);
        }
    }

    private void Write(string packFile, List<Problem> problems)
    {
        var cache = new PackCache(cacheFolder);
        var art = new ArtPacker(Path.Combine(contentFolder, "art"), cache);
        var sounds = new SoundPacker(Path.Combine(contentFolder, "sounds"), cache);
        string[] keys = [.. art.Keys, .. sounds.Keys];
        cache.Keep(keys);

        // What takes long to make is kept as a pack of its own; the plain files are added to a copy.
        var made = cache.Get(PackCache.Key(keys), stream =>
        {
            using var archive = new ZipArchive(stream, ZipArchiveMode.Create);
            problems.AddRange(art.Write(archive));
            problems.AddRange(sounds.Write(archive));
            return problems.Count == 0;
        });
        if (made is null)
        {
            return;
        }

        File.Copy(made, packFile, overwrite: true);
        using var pack = ZipFile.Open(packFile, ZipArchiveMode.Update);
        foreach (var (name, path) in Files())
        {
            pack.CreateEntryFromFile(path, name, CompressionLevel.Fastest);
        }

        cache.RemoveUnused();
    }

    /// <summary>The files that the game reads as they are, by their names in the pack. What only builds or explains the folder stays out.</summary>
    private IEnumerable<(string Name, string Path)> Files()
    {
        var files = from folder in Directory.GetDirectories(contentFolder)
                    where Path.GetFileName(folder) is not ("bin" or "obj" or "art" or "sounds")
                    from file in Directory.GetFiles(folder, "*", SearchOption.AllDirectories)
                    where Path.GetExtension(file) != ".md"
                    let name = Path.GetRelativePath(contentFolder, file).Replace('\\', '/')
                    orderby name
                    select (name, file);
        var fonts = from file in Directory.GetFiles(Path.Combine(AppContext.BaseDirectory, "fonts"))
                    select ("fonts/" + Path.GetFileName(file), file);
        return files.Concat(fonts);
    }
}
