using System.IO.Compression;

namespace Vellumbra.Content;

/// <summary>A texture full of pictures: RGBA, 8 bit each, premultiplied, rows from the top.</summary>
public sealed class AtlasPage(int width, int height, Func<Stream> packed)
{
    public int Width => width;

    public int Height => height;

    /// <summary>Each level has half the width and height of the one before; the last is a single pixel.</summary>
    public int Levels => 1 + int.Log2(Math.Max(Width, Height));

    public static byte[] Pack(IEnumerable<byte[]> levels)
    {
        var packed = new MemoryStream();
        using (var deflate = new DeflateStream(packed, CompressionLevel.Optimal))
        {
            foreach (var pixels in levels)
            {
                deflate.Write(pixels);
            }
        }

        return packed.ToArray();
    }

    /// <summary>Unpacks the pixels of all levels one after the other, the largest first.</summary>
    public Stream Open() => new DeflateStream(packed(), CompressionMode.Decompress);

    /// <summary>The pixels of the largest level: some 40 MB that the caller should soon forget.</summary>
    public byte[] Read()
    {
        var pixels = GC.AllocateUninitializedArray<byte>(Width * Height * 4);
        using var stream = Open();
        stream.ReadExactly(pixels);
        return pixels;
    }
}
