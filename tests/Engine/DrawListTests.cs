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

        list.PushClip(new Vector2(-540, 200), new Vector2(1080, 1000));
        Draw(new Vector2(1080, 1920), 1, true);

        Assert.Equal(18, list.Commands.Length);
    }

    /// <summary>Draws a small picture stretched to the size, in nine parts.</summary>
    private void Draw(Vector2 size, float alpha, bool isOpaque)
    {
        var picture = new Picture { Name = "x", Page = 0, Source = new PixelArea(0, 0, 8, 8), Size = new Vector2(8), Pivot = new Vector2(4), Cut = new(2, 2, 2, 2), IsOpaque = isOpaque };
        list.Picture(picture, Matrix3x2.CreateTranslation(0, 960), size, Colour.White.WithAlpha(alpha));
    }
}
