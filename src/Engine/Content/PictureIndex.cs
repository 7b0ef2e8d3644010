/*
 * Turns the page sizes and picture records of a pack into one binary entry and back. Write lays
 * down a count and the pages, then a count and the pictures, and Read takes the same values in the
 * same order. The bytes hold no field names and no version, so a change to one method needs the
 * same change in the other, and packs already written must be built again.
 */
using System.Numerics;
using System.Text;

namespace Vellumbra.Content;

/// <summary>The list of pages and pictures inside a pack. Binary, because it is read before the first frame.</summary>
public static class PictureIndex
{
    public const string EntryName = "pictures";

    /// <summary>The name under which a page's pixels lie in the pack.</summary>
    public static string PageEntry(int page) => $"pages/{page}";

    public static byte[] Write(IReadOnlyList<(int Width, int Height)> pages, IReadOnlyList<Picture> pictures)
    {
        var bytes = new MemoryStream();
        using var writer = new BinaryWriter(bytes, Encoding.UTF8);
        writer.Write(pages.Count);
        foreach (var (width, height) in pages)
        {
            writer.Write(width);
            writer.Write(height);
        }

        writer.Write(pictures.Count);
        // ContentPack finds pictures by prefix with a binary search over the array that Read
        // returns, and Read keeps the stored order. Sorting by anything but ordinal comparison
        // would make that search miss names.
        foreach (var picture in pictures.OrderBy(picture => picture.Name, StringComparer.Ordinal))
        {
            writer.Write(picture.Name);
            writer.Write(picture.Page);
            writer.Write(picture.Source.X);
            writer.Write(picture.Source.Y);
            writer.Write(picture.Source.Width);
            writer.Write(picture.Source.Height);
            writer.Write(picture.Size.X);
            writer.Write(picture.Size.Y);
            writer.Write(picture.Pivot.X);
            writer.Write(picture.Pivot.Y);
            // The flag tells Read whether four floats follow; without a cut the tint comes next.
            writer.Write(picture.Cut.HasValue);
            if (picture.Cut is { } cut)
            {
                writer.Write(cut.Left);
                writer.Write(cut.Top);
                writer.Write(cut.Right);
                writer.Write(cut.Bottom);
            }

            // Null is stored as empty text, which Read turns back into null.
            writer.Write(picture.Tint ?? "");
            writer.Write(picture.IsOpaque);
        }

        writer.Flush();
        return bytes.ToArray();
    }

    /// <summary>
    /// Opens no page itself: each page gets a function that calls open with its entry name. An
    /// index that ends too early throws EndOfStreamException, which ContentPack.Open reports as
    /// damage.
    /// </summary>
    internal static (AtlasPage[] Pages, Picture[] Pictures) Read(byte[] index, Func<string, Stream> open)
    {
        using var reader = new BinaryReader(new MemoryStream(index), Encoding.UTF8);
        var pages = new AtlasPage[reader.ReadInt32()];
        for (var i = 0; i < pages.Length; i++)
        {
            // A copy for each turn, because the lambda would otherwise share i and ask for the
            // page after the last.
            var page = i;
            pages[i] = new AtlasPage(reader.ReadInt32(), reader.ReadInt32(), () => open(PageEntry(page)));
        }

        var pictures = new Picture[reader.ReadInt32()];
        for (var i = 0; i < pictures.Length; i++)
        {
            // The initializers run from top to bottom and each moves the reader on, so their order
            // is the file format.
            pictures[i] = new Picture
            {
                Name = reader.ReadString(),
                Page = reader.ReadInt32(),
                Source = new PixelArea(reader.ReadInt32(), reader.ReadInt32(), reader.ReadInt32(), reader.ReadInt32()),
                Size = new Vector2(reader.ReadSingle(), reader.ReadSingle()),
                Pivot = new Vector2(reader.ReadSingle(), reader.ReadSingle()),
                Cut = reader.ReadBoolean() ? new Cut(reader.ReadSingle(), reader.ReadSingle(), reader.ReadSingle(), reader.ReadSingle()) : null,
                Tint = reader.ReadString() is { Length: > 0 } tint ? tint : null,
                IsOpaque = reader.ReadBoolean(),
            };
        }

        return (pages, pictures);
    }
}
