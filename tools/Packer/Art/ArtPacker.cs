using System.Collections.Concurrent;
using System.IO.Compression;
using Vellumbra.Content;

namespace Vellumbra.Packer.Art;

/// <summary>Draws the sheets of the art folder, each only when it has changed, and packs them into pages.</summary>
public sealed class ArtPacker(string artFolder, PackCache cache)
{
    /// <summary>
    /// Sheets and bundles that are seen together lie together, in the order in which a game needs them: loading screen and
    /// frames, the map, who fights, and where. The others follow.
    /// </summary>
    private static readonly string[][] Order =
    [
        ["kit.svg", "plain.svg", "title.svg", "sides.svg"],
        ["icons.svg", "signs.svg", "worlds.svg", "items.svg", "people.svg", "arena.svg", "leagues.svg", "icons_loot", "hex_sprites"],
        ["creeps", "hero_bodyparts", "hero_equipment"],
        ["battlefield", "cave", "dungeon", "effects", "grass", "icons_skills", "mine"],
    ];

    /// <summary>So many pixels are a page of their own, read when the picture is first seen.</summary>
    private const int Large = 250_000;

    private readonly (string Name, string Xml, string Key)[] sheets =
        [.. from path in Directory.Exists(artFolder) ? Directory.GetFiles(artFolder, "*.svg", SearchOption.AllDirectories) : []
            let name = Path.GetRelativePath(artFolder, path).Replace('\\', '/')
            orderby name.Contains('/'), name
            let xml = File.ReadAllText(path)
            select (name, xml, PackCache.Key(name, xml))];

    public IEnumerable<string> Keys => sheets.Select(sheet => sheet.Key);

    public IReadOnlyList<Problem> Write(ZipArchive archive)
    {
        var problems = new ConcurrentBag<Problem>();
        var sprites = new Sprite[sheets.Length][];
        Parallel.For(0, sheets.Length, i => sprites[i] = Draw(sheets[i].Name, sheets[i].Xml, sheets[i].Key, problems));
        foreach (var same in sprites.SelectMany(all => all).GroupBy(sprite => sprite.Name).Where(same => same.Count() > 1))
        {
            problems.Add(new Problem("art", same.Key, "two sprites have this name"));
        }

        if (problems.IsEmpty)
        {
            var groups = from sheet in sheets.Zip(sprites)
                         from sprite in sheet.Second
                         group sprite by sprite.Width * sprite.Height < Large ? (Place(sheet.First.Name), "") : (int.MaxValue, sprite.Name) into page
                         orderby page.Key
                         select page;
            Write(new Atlas(groups), archive);
        }

        return [.. problems.OrderBy(problem => problem.File, StringComparer.Ordinal).ThenBy(problem => problem.Place, StringComparer.Ordinal)];
    }

    private static int Place(string sheet)
    {
        var name = Path.GetDirectoryName(sheet) is { Length: > 0 } bundle ? bundle : sheet;
        var place = Array.FindIndex(Order, together => together.Contains(name));
        return place < 0 ? Order.Length : place;
    }

    /// <summary>Pages are packed on their own and not by the archive, so that the game can unpack several at once.</summary>
    private static void Write(Atlas atlas, ZipArchive archive)
    {
        using (var index = archive.CreateEntry(PictureIndex.EntryName).Open())
        {
            index.Write(PictureIndex.Write(atlas.PageSizes, atlas.Pictures));
        }

        var pages = Enumerable.Range(0, atlas.PageSizes.Count).AsParallel().AsOrdered().Select(page => AtlasPage.Pack(atlas.Levels(page))).ToArray();
        foreach (var (page, packed) in pages.Index())
        {
            using var entry = archive.CreateEntry(PictureIndex.PageEntry(page), CompressionLevel.NoCompression).Open();
            entry.Write(packed);
        }
    }

    private Sprite[] Draw(string name, string xml, string key, ConcurrentBag<Problem> problems)
    {
        var drawn = cache.Get(key, stream =>
        {
            var (sprites, wrong) = Sheet.Draw("art/" + name, name[..(name.LastIndexOf('/') + 1)], xml);
            using var writer = new BinaryWriter(stream);
            writer.Write(sprites.Count);
            foreach (var sprite in sprites)
            {
                sprite.Write(writer);
            }

            foreach (var problem in wrong)
            {
                problems.Add(problem);
            }

            return wrong.Count == 0;
        });
        if (drawn is null)
        {
            return [];
        }

        using var reader = new BinaryReader(File.OpenRead(drawn));
        return [.. Enumerable.Range(0, reader.ReadInt32()).Select(_ => Sprite.Read(reader))];
    }
}
