namespace Vellumbra.Content;

/// <summary>A texture full of pictures: RGBA, 8 bit each, premultiplied, rows from the top.</summary>
public sealed class AtlasPage
{
    private readonly Func<int, byte[]> read;

    internal AtlasPage(int width, int height, Func<int, byte[]> read)
    {
        Width = width;
        Height = height;
        this.read = read;
    }

    public int Width { get; }

    public int Height { get; }

    /// <summary>Each level has half the width and height of the one before; the last is a single pixel.</summary>
    public int Levels => 1 + int.Log2(Math.Max(Width, Height));

    /// <summary>The pixels of one level, read from the pack at each call: up to 16 MB that the caller should hand on and forget.</summary>
    public byte[] Read(int level = 0) => read(level);
}
