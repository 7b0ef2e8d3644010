/*
 * Paints small scenes with a Painter and reads the resulting commands back from a DrawList. Dot is
 * drawn as one command, and its colour's red carries a number, so Shown returns the order of
 * painting as a list of numbers. Add places a SpriteView on the field and Paint dresses a Sprite
 * that already exists. Other tests look at the camera's view, nine-part pictures, particles and a
 * component that throws.
 */
using System.Numerics;
using Vellumbra.Content;
using Vellumbra.Drawing;
using Vellumbra.Widgets;

namespace Vellumbra.Tests;

public sealed class PainterTests : EngineFixture
{
    private static readonly Picture Dot = new() { Name = "dot", Page = 0, Source = new PixelArea(0, 0, 2, 2), Size = new Vector2(54), Pivot = new Vector2(27) };

    [Fact]
    public void WhatIsNearerCoversWhatIsFarther()
    {
        // A colour's red says which is which.
        Add(5, new Vector2(0, 0), FieldDepth.Effects);
        Add(2, new Vector2(0, 20));
        Add(4, new Vector2(0, 10));
        Add(3, new Vector2(0, 15));
        Add(1, new Vector2(0, 0), FieldDepth.Ground);
        foreach (var (number, y) in ((int, float)[])[(8, 3), (6, 9)])
        {
            // A bar and what fills it stay together, whatever their own depths are.
            var bar = new SceneObject("bar") { LocalPosition = new Vector2(0, y) };
            bar.Add<Sprite>();
            Paint(bar, number, 0);
            var fill = new SceneObject("fill", bar);
            fill.Add<Sprite>();
            // The fill has depth 5 and the bar 0, yet the result must be 6, 7, 8, 9. Sorting all
            // sprites by depth alone would give 6, 8, 7, 9 and paint one bar over another's fill.
            Paint(fill, number + 1, 5);
        }

        var screen = new SceneObject("screen") { Layer = Layers.UI };
        screen.Add<Sprite>();
        Paint(screen, 10, 0);

        Assert.Equal([1, 2, 3, 4, 5, 6, 7, 8, 9, 10], Shown());
    }

    [Fact]
    public void TheCameraShowsTheFieldInTheMiddleOfTheCanvas()
    {
        Engine.Camera.Position = new Vector2(9.5f, 30);
        Add(1, new Vector2(10.5f, 32));
        var list = new DrawList();

        new Painter(Engine).Paint(list);

        // The picture is (1, 2) away from the camera. At 54 canvas units to one of the field that
        // is (54, 108), added to the canvas middle at (0, 960).
        var middle = Vector2.Transform(Vector2.Zero, list.Commands[0].Place);
        Assert.Equal(new Vector2(54, 960 + 108), middle);
        Assert.Equal(new Vector2(10.5f, 32), Engine.Camera.ToField(middle));
        Engine.Camera.Shake();
        Engine.Run(0.1);
        // The canvas middle, taken back through the view, is the place the camera looks at. The
        // shake moves it after 0.1 seconds and must have left no trace after 0.3.
        Assert.NotEqual(new Vector2(9.5f, 30), Vector2.Transform(new Vector2(0, 960), Inverse(Engine.Camera.View)));
        Engine.Run(0.2);
        Assert.Equal(new Vector2(9.5f, 30), Vector2.Transform(new Vector2(0, 960), Inverse(Engine.Camera.View)));
    }

    [Fact]
    public void OneThatFailsLeavesTheOthersVisible()
    {
        // Without this the fixture would fail the test on Dispose, because the broken component
        // leaves an entry in Engine.Failures.
        ExpectsFailures = true;
        Add(1, new Vector2(0, 5));
        new SceneObject("broken").Add<Broken>();
        Add(2, new Vector2(0, -5));

        Assert.Equal([1, 2], Shown());
        Assert.Single(Engine.Failures);
    }

    /// <summary>
    /// The edges are 20 wide and the middle is 80. At a width of 42, edges of full size would leave
    /// 2 for the middle, a squeeze of 40 to 1, where the test allows about 4 to 1. At 30 the two
    /// edges alone would not fit.
    /// </summary>
    [Theory]
    [InlineData(300, 200)]
    [InlineData(300, 42)]
    [InlineData(41, 200)]
    [InlineData(30, 30)]
    public void A_picture_in_nine_parts_covers_its_size_and_squeezes_no_middle_until_it_blurs(float width, float height)
    {
        var list = new DrawList();
        list.Picture(
            new() { Name = "sheet", Page = 0, Source = new(0, 0, 120, 120), Size = new(120), Pivot = new(60), Cut = new(20, 20, 20, 20) },
            Matrix3x2.Identity, new Vector2(width, height), Colour.White);
        var parts = list.Commands.ToArray();
        // Equal areas show that the parts neither overlap nor leave gaps, as long as they stay
        // inside the size.
        Assert.Equal(width * height, parts.Sum(part => part.Size.X * part.Size.Y), 0.1f);
        Assert.All(parts, part => Assert.InRange(Math.Max(part.Source.Width / part.Size.X, part.Source.Height / part.Size.Y), 0, 4.01f));
    }

    [Fact]
    public void ParticlesFlyOnlyWhereSomebodyLooks()
    {
        // Made inactive so that picture, burst and life are set before the particles are first
        // enabled.
        var particles = new SceneObject("sparks", null, active: false).Add<Particles>();
        (particles.Picture, particles.Burst, particles.Life) = (Dot, 7, new Vector2(1, 1));

        particles.Object.Active = true;
        Assert.False(particles.IsAlive);
        Assert.Empty(Shown());

        particles.Object.Active = false;
        // Has to be set before the object is switched on again, since the burst starts with the
        // activation. With a life of exactly 1 second, all seven are there at 0.5 and gone at 1.1.
        Engine.IsShown = true;
        particles.Object.Active = true;
        Engine.Run(0.5);
        Assert.Equal(7, Shown().Count);
        Engine.Run(0.6);
        Assert.False(particles.IsAlive);
    }

    private static void Add(int number, Vector2 place, int depth = FieldDepth.Standing)
    {
        var view = new SceneObject("view") { LocalPosition = place }.Add<SpriteView>();
        (view.Picture, view.Colour, view.Depth) = (Dot, new Colour(number, 0, 0), depth);
    }

    private static void Paint(SceneObject one, int number, int depth)
    {
        var sprite = one.Get<Sprite>()!;
        (sprite.Picture, sprite.Colour, sprite.Depth) = (Dot, new Colour(number, 0, 0), depth);
    }

    private static Matrix3x2 Inverse(Matrix3x2 view) => Matrix3x2.Invert(view, out var inverse) ? inverse : throw new InvalidOperationException();

    private List<float> Shown()
    {
        var list = new DrawList();
        new Painter(Engine).Paint(list);
        return [.. list.Commands.ToArray().Select(command => command.Colour.R)];
    }

    /// <summary>
    /// Implements IDrawn itself, so the Painter reaches its Draw just as it does that of the
    /// pictures around it.
    /// </summary>
    private sealed class Broken : Component, IDrawn
    {
        public int Depth => 0;

        public void Draw(DrawList list) => throw new InvalidOperationException("I can't be drawn.");
    }
}
