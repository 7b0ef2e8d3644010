using System.Buffers;
using System.Threading.Channels;
using Microsoft.Xna.Framework;
using Microsoft.Xna.Framework.Graphics;
using Vellumbra.Content;

namespace Vellumbra.Desktop.Drawing;

/// <summary>
/// The content's pages on the graphics card. They are unpacked beside the game, in their order, and taken over strip by strip,
/// so that no frame takes long and a page is mostly there when it is needed.
/// </summary>
internal sealed class AtlasTextures : IDisposable
{
    private const int StripBytes = 1 << 20;
    private const int StripsPerFrame = 16;

    private static readonly TimeSpan Start = TimeSpan.FromSeconds(5);

    private readonly IGraphicsDeviceService graphics;
    private readonly IReadOnlyList<AtlasPage> pages;
    private readonly Texture2D?[] textures;
    private readonly Channel<Strip> strips = Channel.CreateBounded<Strip>(StripsPerFrame);
    private readonly TaskCompletionSource wanted = new(TaskCreationOptions.RunContinuationsAsynchronously);
    private int whole;

    /// <param name="graphics">Has a device at the latest when the first page is asked for.</param>
    public AtlasTextures(IGraphicsDeviceService graphics, IReadOnlyList<AtlasPage> pages)
    {
        this.graphics = graphics;
        this.pages = pages;
        textures = new Texture2D?[pages.Count];
        Task.Run(Unpack);
    }

    /// <summary>Waits for a page that isn't there yet.</summary>
    public Texture2D this[int page]
    {
        get
        {
            if (GivesWay(page))
            {
                wanted.TrySetResult();
            }

            while (whole <= page)
            {
                Take(strips.Reader.ReadAsync().AsTask().GetAwaiter().GetResult());
            }

            return textures[page]!;
        }
    }

    /// <summary>Takes over what has been unpacked meanwhile, but no more than a frame has time for.</summary>
    public void LoadNext()
    {
        for (var i = 0; i < StripsPerFrame && strips.Reader.TryRead(out var strip); i++)
        {
            Take(strip);
        }
    }

    public void Dispose()
    {
        foreach (var texture in textures)
        {
            texture?.Dispose();
        }
    }

    /// <summary>The interface and the battle come first, on however many pages. The last page lets the game start before it.</summary>
    private bool GivesWay(int page) => page == pages.Count - 1;

    private async Task Unpack()
    {
        try
        {
            foreach (var (number, page) in pages.Index())
            {
                if (GivesWay(number))
                {
                    await Task.WhenAny(wanted.Task, Task.Delay(Start));
                }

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
                        await strips.Writer.WriteAsync(new Strip(number, level, area, pixels));
                    }
                }
            }

            strips.Writer.Complete();
        }
        catch (Exception e)
        {
            strips.Writer.Complete(e);
        }
    }

    private void Take(Strip strip)
    {
        var page = pages[strip.Page];
        var texture = textures[strip.Page] ??= new Texture2D(graphics.GraphicsDevice, page.Width, page.Height, true, SurfaceFormat.Color);
        texture.SetData(strip.Level, strip.Area, strip.Pixels, 0, strip.Area.Width * strip.Area.Height * 4);
        ArrayPool<byte>.Shared.Return(strip.Pixels);
        if (strip.Level == page.Levels - 1)
        {
            whole = strip.Page + 1;
        }
    }

    private readonly record struct Strip(int Page, int Level, Rectangle Area, byte[] Pixels);
}
