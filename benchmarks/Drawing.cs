using Microsoft.Xna.Framework;
using Microsoft.Xna.Framework.Graphics;
using Vellumbra.Content;
using Vellumbra.Desktop;
using Vellumbra.Desktop.Drawing;
using Vellumbra.Drawing;

namespace Vellumbra.Benchmarks;

/// <summary>
/// What the game's own drawing costs beyond the drawing library's, with sprites of a pixel, so that the graphics card has nothing to
/// do; and what the game costs beside other work when it draws nothing, as while it is minimised. The library bears only one window.
/// </summary>
internal static class Drawing
{
    public static IEnumerable<Row> Rows()
    {
        PlayWindow.StayUnseen();
        using var engine = new Engine { Content = ContentPack.Shipped };
        using var window = new Window(engine);
        window.RunOneFrame();
        yield return window.Drawn!;

        Play(1);
        var share = Enumerable.Range(0, 3).Min(_ => Play(3));
        yield return new Row("minimised, of a processor", $"{share * 100:N1} %", "at most 3 %", share <= 0.03);

        double Play(double seconds)
        {
            var before = Environment.CpuUsage.TotalTime;
            for (var end = engine.RealTime + seconds; engine.RealTime < end;)
            {
                window.RunOneFrame();
            }

            return (Environment.CpuUsage.TotalTime - before).TotalSeconds / seconds;
        }
    }

    private sealed class Window(Engine engine) : PlayWindow(engine)
    {
        public Row? Drawn { get; private set; }

        protected override void Update(GameTime gameTime)
        {
            if (Drawn != null)
            {
                SuppressDraw();
            }

            base.Update(gameTime);
        }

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
            Drawn = Row.Against(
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
                });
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
