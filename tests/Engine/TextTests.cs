/*
 * Lays out short strings with TextLayout.Of and checks the letters, colours, sizes and places that
 * come back. The fixture is given the shipped content, so the expected sizes and line counts
 * depend on the fonts in it. The tests go from colour codes in square brackets to fitting a long
 * title into a box, and then to alignment.
 */
using Vellumbra.Content;
using Vellumbra.Text;

namespace Vellumbra.Tests;

public sealed class TextTests() : EngineFixture(ContentPack.Shipped)
{
    [Fact]
    public void ColoursAreAStack()
    {
        // Two codes are pushed and three taken off: b is blue, c sky, d blue again, e has none,
        // and the third [-] finds the stack empty and changes nothing for f.
        var letters = TextLayout.Of("a[0000FF]b[00ffff]c[-]d[-]e[-]f[xyz]", TextStyle.Body).Letters;
        Colour? blue = new Colour(0, 0, 1), sky = new Colour(0, 1, 1);

        Assert.Equal([null, blue, sky, blue, null, null], letters[..6].ToArray().Select(letter => letter.Colour));
        Assert.Equal(11, letters.Length); // what is no code shows as it stands
    }

    [Theory]
    [InlineData("[FF0000]Rob[-]")]
    [InlineData("FF0000")] // between the brackets of a guild's mark
    public void TextFromOthersOpensNoColour(string name)
    {
        // Unescaped, the second name would turn into the code [FF0000] through the brackets around
        // it.
        var letters = TextLayout.Of("[" + Markup.Literal(name) + "]", TextStyle.Body).Letters;

        Assert.Equal(name.Length + 2, letters.Length);
        Assert.All(letters.ToArray(), letter => Assert.Null(letter.Colour));
    }

    /// <summary>
    /// Breaking into lines comes before shrinking if the height allows it: 200 by 100 keeps size 40
    /// on two lines, while 200 by 50 goes down to 30 and is cut.
    /// </summary>
    [Theory]
    [InlineData(400, 50, Overflow.Shrink, 40, 1, false)] // fits as it is
    [InlineData(300, 50, Overflow.Shrink, 30, 1, false)] // one size down
    [InlineData(200, 50, Overflow.Shrink, 30, 1, true)] // and no further
    [InlineData(300, 50, Overflow.Cut, 40, 1, true)]
    [InlineData(200, 100, Overflow.Shrink, 40, 2, false)]
    [InlineData(200, 50, Overflow.Spill, 40, 2, false)]
    [InlineData(130, 500, Overflow.Shrink, 30, 2, false)] // shrinks before it breaks a word
    [InlineData(60, 20, Overflow.Shrink, 30, 1, true)] // one line shows in any case
    public void LongTextShrinksThenEndsInDots(float width, float height, Overflow overflow, float size, int lines, bool isCut)
    {
        var text = TextLayout.Of("Hall of the Ancestors", new TextStyle { Font = TextFont.Title, Overflow = overflow }, width, height);

        Assert.Equal((size, lines, isCut), (text.FontSize, text.LineCount, text.IsCut));
        Assert.True(text.Size.X <= width);
    }

    [Fact]
    public void LettersStandWhereTheyAreAligned()
    {
        var left = TextLayout.Of("one two", new TextStyle { Align = TextAlign.Left, Vertical = TextVertical.Top }, 60, 200);
        var right = TextLayout.Of("one two", new TextStyle { Align = TextAlign.Right, Vertical = TextVertical.Bottom }, 60, 200);

        Assert.Equal(2, left.LineCount);
        // The box is centred on 0, so a width of 60 starts at -30. Letter 3 is the first of the
        // second line.
        Assert.Equal(-30, left.Letters[0].Place.X);
        Assert.Equal(-30, left.Letters[3].Place.X);
        // The wider line decides Size.X and starts furthest left, hence the smaller of the two
        // line starts.
        Assert.Equal(30 - right.Size.X, Math.Min(right.Letters[0].Place.X, right.Letters[3].Place.X), 0.01);
        Assert.Equal(200 - left.Size.Y, left.Letters[0].Place.Y - right.Letters[0].Place.Y, 0.01);
    }
}
