/*
 * Checks which commands a DrawList holds after pictures are drawn into it. Draw adds a stretched
 * picture of nine parts in the middle of a canvas of 1080 by 1920, so the tests can count commands
 * in nines: 9 means that the earlier picture was dropped, 18 that both stayed.
 */
using System.Numerics;
using Vellumbra.Content;
using Vellumbra.Drawing;

namespace Vellumbra.Tests;

public sealed class DrawListTests
{
    private readonly DrawList list = new();

    [Theory]
    [InlineData(1080, 1920, 1, true, 9)]
    [InlineData(1080, 1900, 1, true, 18)]
    [InlineData(1080, 1920, 0.9f, true, 18)]
    [InlineData(1080, 1920, 1, false, 18)]
    public void What_lies_behind_a_picture_that_fills_the_canvas_is_left_out(float width, float height, float alpha, bool isOpaque, int drawn)
    {
        Draw(new Vector2(100), 1, true);

        Draw(new Vector2(width, height), alpha, isOpaque);

        Assert.Equal(drawn, list.Commands.Length);
    }

    [Fact]
    public void Behind_a_picture_that_is_cut_off_all_stays()
    {
        Draw(new Vector2(100), 1, true);

        // The clip is 1000 high, so the second picture no longer hides the whole canvas, although
        // its own size would.
        list.PushClip(new Vector2(-540, 200), new Vector2(1080, 1000));
        Draw(new Vector2(1080, 1920), 1, true);

        Assert.Equal(18, list.Commands.Length);
    }

    /// <summary>
    /// The soft band is 20 high and the expected values fit eight strips of 2.5. At y = 141 the
    /// edge is 9 away, in the fourth strip, whose middle gives 3.5 / 8 = 0.4375.
    /// </summary>
    [Theory]
    [InlineData(0, 0, 1)]
    [InlineData(199, 0, 1)]
    [InlineData(0, 129, 1)]
    [InlineData(0, 141, 0.4375f)]
    [InlineData(-199, -149, 0.0625f)]
    [InlineData(0, 151, 0)]
    public void What_lies_in_a_panel_fades_towards_its_soft_edges(float x, float y, float alpha)
    {
        list.PushClip(new Vector2(-200, -150), new Vector2(400, 300));
        Draw(new Vector2(1000), 1, true);

        list.Soften(0, (new Vector2(-200, -150), new Vector2(400, 300)), new Vector2(0, 20));

        var seen = list.Commands.ToArray().Where(command => Math.Abs(x - Middle(command).X) < list.Clips[command.Clip].Size.X / 2 && Math.Abs(y - Middle(command).Y) < list.Clips[command.Clip].Size.Y / 2);
        // Fails if two different alphas meet at the point, and gives 0 if no clip contains it.
        Assert.Equal(alpha, seen.Select(command => command.Colour.A).Distinct().SingleOrDefault());

        Vector2 Middle(DrawCommand command) => list.Clips[command.Clip].Corner + (list.Clips[command.Clip].Size / 2);
    }

    /// <summary>Draws a small picture stretched to the size, in nine parts.</summary>
    private void Draw(Vector2 size, float alpha, bool isOpaque)
    {
        var picture = new Picture { Name = "x", Page = 0, Source = new PixelArea(0, 0, 8, 8), Size = new Vector2(8), Pivot = new Vector2(4), Cut = new(2, 2, 2, 2), IsOpaque = isOpaque };
        list.Picture(picture, Matrix3x2.CreateTranslation(0, 960), size, Colour.White.WithAlpha(alpha));
    }
}
