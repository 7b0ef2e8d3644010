using System.Buffers;
using System.Collections.Concurrent;
using System.Diagnostics;
using Microsoft.Xna.Framework;
using Microsoft.Xna.Framework.Graphics;
using Vellumbra.Content;

namespace Vellumbra.Desktop.Drawing;

/// <summary>
/// The content's pages on the graphics card. They are unpacked beside the game, in their order, and taken over strip by strip
/// in frames that have time for it. A page that is needed sooner is read at once.
/// </summary>
internal sealed class AtlasTextures : IDisposable
{
    private const int StripBytes = 1 << 16;

    /// <summary>The loading screen, the map and who stands on it. Other pages wait until the game has started.</summary>
    private const int SeenFirst = 3;

    private readonly IGraphicsDeviceService graphics;
    private readonly IReadOnlyList<AtlasPage> pages;
    private readonly Texture2D?[] textures;
    private readonly bool[] isWhole;
    private readonly BlockingCollection<Strip> strips = new(32);
    private readonly ManualResetEventSlim hasStarted = new();

    /// <param name="graphics">Has a device at the latest when the first page is asked for.</param>
    public AtlasTextures(IGraphicsDeviceService graphics, IReadOnlyList<AtlasPage> pages)
    {
        this.graphics = graphics;
        this.pages = pages;
        textures = new Texture2D?[pages.Count];
        isWhole = new bool[pages.Count];
        Task.Factory.StartNew(UnpackAll, TaskCreationOptions.LongRunning);
    }

    public Texture2D this[int page]
    {
        get
        {
            if (!isWhole[page])
            {
                foreach (var strip in Unpack(page))
                {
                    Take(strip);
                }
            }

            return textures[page]!;
        }
    }

    /// <summary>Takes over what has been unpacked meanwhile: a little in each frame of a running game, more while it starts.</summary>
    public void LoadNext(bool isStarting)
    {
        if (!isStarting)
        {
            hasStarted.Set();
        }

        var start = Stopwatch.GetTimestamp();
        while (Stopwatch.GetElapsedTime(start).TotalMilliseconds < (isStarting ? 15 : 5) && strips.TryTake(out var strip, isStarting ? 5 : 0))
        {
            Take(strip);
        }
    }

    public void Dispose()
    {
        strips.CompleteAdding();
        hasStarted.Set();
        foreach (var texture in textures)
        {
            texture?.Dispose();
        }
    }

    private void UnpackAll()
    {
        for (var page = 0; page < pages.Count; page++)
        {
            if (page == SeenFirst)
            {
                hasStarted.Wait();
            }

            if (!isWhole[page])
            {
                foreach (var strip in Unpack(page))
                {
                    strips.Add(strip);
                }
            }
        }
    }

    private IEnumerable<Strip> Unpack(int number)
    {
        var page = pages[number];
        using var stream = page.Open();
        for (var level = 0; level < page.Levels; level++)
        {
            int width = Math.Max(1, page.Width >> level), height = Math.Max(1, page.Height >> level);
            var most = StripBytes / (width * 4);
            for (var row = 0; row < height; row += most)
            {
                var area = new Rectangle(0, row, width, Math.Min(most, height - row));
                var pixels = ArrayPool<byte>.Shared.Rent(StripBytes);
                stream.ReadExactly(pixels, 0, width * area.Height * 4);
                yield return new Strip(number, level, area, pixels);
            }
        }
    }

    private void Take(Strip strip)
    {
        var page = pages[strip.Page];
        if (!isWhole[strip.Page])
        {
            var texture = textures[strip.Page] ??= new Texture2D(graphics.GraphicsDevice, page.Width, page.Height, true, SurfaceFormat.Color);
            texture.SetData(strip.Level, strip.Area, strip.Pixels, 0, strip.Area.Width * strip.Area.Height * 4);
            isWhole[strip.Page] = strip.Level == page.Levels - 1;
        }

        ArrayPool<byte>.Shared.Return(strip.Pixels);
    }

    private readonly record struct Strip(int Page, int Level, Rectangle Area, byte[] Pixels);
}
