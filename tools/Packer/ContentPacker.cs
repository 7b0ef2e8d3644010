using System.IO.Compression;
using Vellumbra.Content;

namespace Vellumbra.Packer;

/// <summary>Turns the content folder into one pack.</summary>
public sealed class ContentPacker(string contentFolder)
{
    private readonly List<Problem> problems = [];

    /// <summary>Writes the pack, or leaves the old one in its place and tells what is wrong.</summary>
    public IReadOnlyList<Problem> Pack(string packFile)
    {
        string unfinished = packFile + ".new";
        try
        {
            Write(unfinished);
            if (problems.Count == 0)
            {
                using var pack = ContentPack.Open(unfinished);
                problems.AddRange(Checks().SelectMany(check => check.Run(pack)));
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

    private static IEnumerable<ICheck> Checks() =>
        typeof(ICheck).Assembly.GetTypes().Where(type => type.IsClass && type.IsAssignableTo(typeof(ICheck))).OrderBy(type => type.Name, StringComparer.Ordinal).Select(type => (ICheck)Activator.CreateInstance(type)!);

    private void Write(string packFile)
    {
        using var archive = new ZipArchive(File.Create(packFile), ZipArchiveMode.Create);
        foreach (var (name, path) in Files())
        {
            archive.CreateEntryFromFile(path, name, CompressionLevel.Fastest);
        }

        foreach (string font in Directory.GetFiles(Path.Combine(AppContext.BaseDirectory, "fonts")))
        {
            archive.CreateEntryFromFile(font, "fonts/" + Path.GetFileName(font), CompressionLevel.Fastest);
        }

        using var index = archive.CreateEntry(PictureIndex.EntryName).Open();
        index.Write(PictureIndex.Write([], []));
    }

    /// <summary>Every file of the content folder by its name in the pack; what only builds or explains the folder stays out.</summary>
    private IEnumerable<(string Name, string Path)> Files() =>
        from folder in Directory.GetDirectories(contentFolder)
        where Path.GetFileName(folder) is not ("bin" or "obj" or "art" or "sounds")
        from file in Directory.GetFiles(folder, "*", SearchOption.AllDirectories)
        where Path.GetExtension(file) != ".md"
        let name = Path.GetRelativePath(contentFolder, file).Replace('\\', '/')
        orderby name
        select (name, file);
}
