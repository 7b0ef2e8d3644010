using Microsoft.Xna.Framework;
using Microsoft.Xna.Framework.Graphics;
using Vellumbra.Content;
using Vellumbra.Desktop;
using Vellumbra.Desktop.Drawing;
using Vellumbra.Drawing;

namespace Vellumbra.Benchmarks;

/// <summary>What the game's own drawing costs beyond the drawing library's. Sprites of a pixel, so that the graphics card has nothing to do.</summary>
internal static class Drawing
{
    public static IEnumerable<Row> Rows()
    {
        PlayWindow.StayUnseen();
        using var engine = new Engine { Content = ContentPack.Shipped };
        using var window = new Window(engine);
        window.RunOneFrame();
        return window.Rows;
    }

    private sealed class Window(Engine engine) : PlayWindow(engine)
    {
        public List<Row> Rows { get; } = [];

        protected override void Draw(GameTime gameTime)
        {
            // The sample has six fighters; three of them side by side make a battle of nine against nine.
            for (var i = 0; i < 3; i++)
            {
                new BattlefieldSample().Show(Engine);
            }

            Engine.Run(1);
            var list = new DrawList();
            new Painter(Engine).Paint(list);
            var small = new CanvasView(1, 1);
            using var pages = new AtlasTextures(Services.GetService<IGraphicsDeviceService>(), Engine.Content!.Pages);
            using var renderer = new ListRenderer(GraphicsDevice, pages);
            using var batch = new SpriteBatch(GraphicsDevice);
            var textures = Textures(list);
            Rows.Add(Row.Against(
                $"submitting a battle frame of {textures.Count} sprites",
                1.3,
                () => renderer.Draw(list, small),
                () =>
                {
                    batch.Begin();
                    foreach (var texture in textures)
                    {
                        batch.Draw(texture, new Rectangle(0, 0, 1, 1), Color.White);
                    }

                    batch.End();
                }));
        }

        /// <summary>A small texture for each sprite and letter of the frame, changing as often as the game's own do.</summary>
        private List<Texture2D> Textures(DrawList list)
        {
            var pages = new Dictionary<int, Texture2D>();
            var textures = new List<Texture2D>();
            foreach (var command in list.Commands)
            {
                var page = command.Text == null ? command.Page : -2;
                if (!pages.TryGetValue(page, out var texture))
                {
                    pages[page] = texture = new Texture2D(GraphicsDevice, 1, 1);
                }

                var count = command.Text is { } text ? text.Letters.Length * (text.Outline > 0 ? 2 : 1) : 1;
                textures.AddRange(Enumerable.Repeat(texture, count));
            }

            return textures;
        }
    }
}
