using System.Numerics;
using Microsoft.Xna.Framework;
using Microsoft.Xna.Framework.Graphics;
using Vellumbra.Desktop;
using Vellumbra.Desktop.Drawing;
using Vellumbra.Drawing;
using Rectangle = Microsoft.Xna.Framework.Rectangle;
using Vector2 = System.Numerics.Vector2;

namespace Vellumbra.Benchmarks;

/// <summary>What the game's own drawing costs beyond the drawing library's. Sprites of one pixel, so that the graphics card has nothing to do.</summary>
internal static class Drawing
{
    // 18 fighters of 25 parts each, and as much again for ground, missiles and overlays.
    private const int Sprites = 900;

    public static IEnumerable<Row> Rows()
    {
        PlayWindow.StayUnseen();
        using var engine = new Engine();
        using var window = new Window(engine);
        window.RunOneFrame();
        return window.Rows;
    }

    private sealed class Window(Engine engine) : PlayWindow(engine)
    {
        public List<Row> Rows { get; } = [];

        protected override void Draw(GameTime gameTime)
        {
            using var renderer = new ListRenderer(GraphicsDevice, []);
            using var batch = new SpriteBatch(GraphicsDevice);
            using var texture = new Texture2D(GraphicsDevice, 1, 1);
            var list = new DrawList();
            Rows.Add(Row.Against(
                "submitting a battle frame, against a SpriteBatch",
                1.3,
                () =>
                {
                    list.Clear();
                    for (var i = 0; i < Sprites; i++)
                    {
                        list.Fill(Matrix3x2.CreateTranslation(i % 30, i / 30), Vector2.One, Colour.White);
                    }

                    renderer.Draw(list, View);
                },
                () =>
                {
                    batch.Begin();
                    for (var i = 0; i < Sprites; i++)
                    {
                        batch.Draw(texture, new Rectangle(i % 30, i / 30, 1, 1), Color.White);
                    }

                    batch.End();
                }));
        }
    }
}
