using Microsoft.Xna.Framework.Graphics;
using Vellumbra.Content;

namespace Vellumbra.Desktop.Drawing;

/// <summary>The content's pages on the graphics card. They are read beside the game, in their order, so that a page is mostly there when it is needed.</summary>
internal sealed class AtlasTextures : IDisposable
{
    private readonly GraphicsDevice device;
    private readonly IReadOnlyList<AtlasPage> pages;
    private readonly Task<byte[][]>?[] reading;
    private readonly Texture2D?[] textures;

    public AtlasTextures(GraphicsDevice device, IReadOnlyList<AtlasPage> pages)
    {
        this.device = device;
        this.pages = pages;
        textures = new Texture2D?[pages.Count];
        reading = new Task<byte[][]>?[pages.Count];
        var last = Task.CompletedTask;
        for (var i = 0; i < pages.Count; i++)
        {
            var page = pages[i];
            last = reading[i] = last.ContinueWith(_ => Read(page), TaskScheduler.Default);
        }
    }

    /// <summary>Waits for a page that isn't read yet.</summary>
    public Texture2D this[int page] => textures[page] ?? Load(page);

    /// <summary>Takes one page over that has been read meanwhile, so that no frame has to take many.</summary>
    public void LoadNext()
    {
        var next = Array.FindIndex(reading, task => task != null);
        if (next >= 0 && reading[next]!.IsCompleted)
        {
            Load(next);
        }
    }

    public void Dispose()
    {
        foreach (var texture in textures)
        {
            texture?.Dispose();
        }
    }

    private static byte[][] Read(AtlasPage page) => [.. Enumerable.Range(0, page.Levels).Select(page.Read)];

    private Texture2D Load(int page)
    {
        var levels = reading[page]!.GetAwaiter().GetResult();
        var texture = new Texture2D(device, pages[page].Width, pages[page].Height, true, SurfaceFormat.Color);
        for (var level = 0; level < levels.Length; level++)
        {
            texture.SetData(level, null, levels[level], 0, levels[level].Length);
        }

        reading[page] = null;
        return textures[page] = texture;
    }
}
