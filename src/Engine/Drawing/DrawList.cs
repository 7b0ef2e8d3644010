using System.Numerics;
using System.Runtime.InteropServices;
using Vellumbra.Content;
using Vellumbra.Text;
using Vellumbra.Widgets;

namespace Vellumbra.Drawing;

/// <summary>A component that shows something. Who covers whom: panel, then depth, then place in the hierarchy.</summary>
public interface IDrawn
{
    /// <summary>Larger is in front, within the panel.</summary>
    int Depth { get; }

    void Draw(DrawList list);
}

/// <summary>One thing to draw: a stretch of an atlas page, a plain area, or a laid-out text.</summary>
/// <param name="Page">Negative for a plain area.</param>
/// <param name="Place">From units around the origin to the canvas.</param>
/// <param name="Corner">The lower left one, as it lies around the origin.</param>
/// <param name="Source">The stretch of the page in pixels; unused for text.</param>
/// <param name="IsPiece">The corners are the place's three rows and <paramref name="Corner"/>: lower left, lower right, upper left, upper right.</param>
public readonly record struct DrawCommand(
    int Page, PixelArea Source, Matrix3x2 Place, Vector2 Corner, Vector2 Size, Colour Colour, bool Glows, int Clip, TextLayout? Text, bool IsPiece = false);

/// <summary>
/// What one frame shows, in the order it is drawn, in canvas units with y up. The engine fills it, the window submits it;
/// a game without a window never makes one.
/// </summary>
public sealed class DrawList
{
    private const int SoftStripes = 8;

    private readonly List<DrawCommand> commands = [];
    private readonly List<(Vector2 Corner, Vector2 Size)> clips = [];
    private readonly Stack<int> open = new();
    private readonly HashSet<IDrawn> failed = [];

    public ReadOnlySpan<DrawCommand> Commands => CollectionsMarshal.AsSpan(commands);

    /// <summary>From what is being drawn to the canvas: the battlefield lies under its camera.</summary>
    public Matrix3x2 View { get; set; } = Matrix3x2.Identity;

    /// <summary>The clip areas that commands name by index, in canvas units.</summary>
    public IReadOnlyList<(Vector2 Corner, Vector2 Size)> Clips => clips;

    public void Clear()
    {
        commands.Clear();
        clips.Clear();
        open.Clear();
        View = Matrix3x2.Identity;
    }

    /// <summary>Lets the component draw itself. One that fails is left out from then on.</summary>
    public void Show(IDrawn drawn)
    {
        if (failed.Count > 0 && failed.Contains(drawn))
        {
            return;
        }

        try
        {
            drawn.Draw(this);
        }
        catch (Exception e)
        {
            failed.Add(drawn);
            Engine.Current.Report(e);
        }
    }

    /// <summary>Draws the picture around the origin in the size given: in nine parts if it has a cut, else stretched.</summary>
    /// <param name="glows">Adds its light to what lies below.</param>
    public void Picture(Picture picture, in Matrix3x2 place, Vector2 size, Colour colour, bool glows = false)
    {
        if (picture.IsOpaque && colour.A >= 1 && !glows && FillsCanvas(place * View, -size / 2, size))
        {
            // Nothing of what lies below can be seen.
            commands.Clear();
        }

        if (picture.Cut is not { } cut || size == picture.Size)
        {
            Add(picture, picture.Source, place, -size / 2, size, colour, glows);
            return;
        }

        // Corners keep their size, unless the whole is smaller than the picture both ways: then they shrink with it.
        var shrink = Math.Min(1, Math.Min(Math.Max(size.X / picture.Size.X, size.Y / picture.Size.Y), Math.Min(size.X / (cut.Left + cut.Right), size.Y / (cut.Top + cut.Bottom))));
        var perUnit = new Vector2(picture.Source.Width / picture.Size.X, picture.Source.Height / picture.Size.Y);
        Span<float> x = [-size.X / 2, (-size.X / 2) + (cut.Left * shrink), (size.X / 2) - (cut.Right * shrink), size.X / 2];
        Span<float> y = [size.Y / 2, (size.Y / 2) - (cut.Top * shrink), (-size.Y / 2) + (cut.Bottom * shrink), -size.Y / 2];
        Span<int> u = [0, (int)MathF.Round(cut.Left * perUnit.X), picture.Source.Width - (int)MathF.Round(cut.Right * perUnit.X), picture.Source.Width];
        Span<int> v = [0, (int)MathF.Round(cut.Top * perUnit.Y), picture.Source.Height - (int)MathF.Round(cut.Bottom * perUnit.Y), picture.Source.Height];
        for (var row = 0; row < 3; row++)
        {
            for (var column = 0; column < 3; column++)
            {
                var part = new Vector2(x[column + 1] - x[column], y[row] - y[row + 1]);
                if (part.X > 0 && part.Y > 0)
                {
                    var (left, width) = Pixels(u[column], u[column + 1], part.X * perUnit.X / shrink);
                    var (top, height) = Pixels(v[row], v[row + 1], part.Y * perUnit.Y / shrink);
                    var source = new PixelArea(picture.Source.X + left, picture.Source.Y + top, width, height);
                    Add(picture, source, place, new Vector2(x[column], y[row + 1]), part, colour, glows);
                }
            }
        }
    }

    /// <summary>Draws a stretch of the picture where it would lie if the whole were drawn: a bar that is partly filled.</summary>
    /// <param name="from">Lower left corner of the stretch as a share of the whole.</param>
    /// <param name="to">Its upper right corner.</param>
    public void Stretch(Picture picture, in Matrix3x2 place, Vector2 size, Vector2 from, Vector2 to, Colour colour)
    {
        var source = picture.Source;
        var left = (int)MathF.Round(source.Width * from.X);
        var top = (int)MathF.Round(source.Height * (1 - to.Y));
        var part = new PixelArea(source.X + left, source.Y + top, (int)MathF.Round(source.Width * to.X) - left, (int)MathF.Round(source.Height * (1 - from.Y)) - top);
        if (part.Width > 0 && part.Height > 0)
        {
            Add(picture, part, place, (from - new Vector2(0.5f)) * size, (to - from) * size, colour, glows: false);
        }
    }

    /// <summary>Draws an upright stretch of the picture between four corners: a piece of a ribbon. Without a picture it is plain.</summary>
    /// <param name="from">Where the stretch begins, as a share of the whole width.</param>
    public void Piece(Picture? picture, float from, float to, (Vector2 Lower, Vector2 Upper) start, (Vector2 Lower, Vector2 Upper) end, Colour colour, bool glows)
    {
        var source = picture?.Source ?? default;
        var left = (int)(source.Width * from);
        source = source with { X = source.X + left, Width = (int)MathF.Ceiling(source.Width * to) - left };
        Vector2 a = At(start.Lower), b = At(end.Lower), c = At(start.Upper);
        commands.Add(new DrawCommand(picture?.Page ?? -1, source, new Matrix3x2(a.X, a.Y, b.X, b.Y, c.X, c.Y), At(end.Upper), default, colour, glows, Clip, null, IsPiece: true));

        Vector2 At(Vector2 corner) => Vector2.Transform(corner, View);
    }

    /// <summary>Draws the picture in its own size with its joint on the origin: a limb, a sword, an arrow.</summary>
    public void Part(Picture picture, in Matrix3x2 place, Colour colour, bool glows = false) =>
        Add(picture, picture.Source, place, -picture.Pivot, picture.Size, colour, glows);

    /// <summary>Draws a text that was laid out around the origin.</summary>
    public void Text(TextLayout text, in Matrix3x2 place, Colour colour) =>
        commands.Add(new DrawCommand(-1, default, place * View, -text.Size / 2, text.Size, colour, Glows: false, Clip, text));

    /// <summary>Cuts off what follows outside the area, and outside the clip already open, until <see cref="PopClip"/>.</summary>
    public void PushClip(Vector2 corner, Vector2 size)
    {
        if (Clip >= 0)
        {
            var (outerCorner, outerSize) = clips[Clip];
            var end = Vector2.Min(corner + size, outerCorner + outerSize);
            corner = Vector2.Max(corner, outerCorner);
            size = Vector2.Max(end - corner, Vector2.Zero);
        }

        clips.Add((corner, size));
        open.Push(clips.Count - 1);
    }

    public void PopClip() => open.Pop();

    /// <summary>Lets what was added last fade towards the area's edges: it is drawn in stripes, the outer ones fainter.</summary>
    /// <param name="first">The first command of it.</param>
    public void Soften(int first, (Vector2 Corner, Vector2 Size) area, Vector2 softness)
    {
        softness = Vector2.Min(softness, area.Size / 2);
        var whole = commands[Math.Min(first, commands.Count)..];
        commands.RemoveRange(commands.Count - whole.Count, whole.Count);
        foreach (var (x, width, alpha) in Stripes(area.Size.X, softness.X))
        {
            foreach (var (y, height, other) in Stripes(area.Size.Y, softness.Y))
            {
                PushClip(area.Corner + new Vector2(x, y), new Vector2(width, height));
                commands.AddRange(whole.Select(one => one with { Clip = Clip, Colour = one.Colour.WithAlpha(one.Colour.A * alpha * other) }));
                PopClip();
            }
        }
    }

    private static IEnumerable<(float From, float Length, float Alpha)> Stripes(float length, float soft)
    {
        yield return (soft, length - (2 * soft), 1);
        for (var i = 0; i < SoftStripes && soft > 0; i++)
        {
            var (from, width, alpha) = (soft * i / SoftStripes, soft / SoftStripes, (i + 0.5f) / SoftStripes);
            yield return (from, width, alpha);
            yield return (length - from - width, width, alpha);
        }
    }

    private int Clip => open.Count > 0 ? open.Peek() : -1;

    /// <summary>The pixels to show in so much room. Squeezed to less than half, a middle's outline would blur away: then only its own middle shows.</summary>
    private static (int From, int Length) Pixels(int from, int to, float room)
    {
        var length = Math.Min(to - from, (int)MathF.Ceiling(2 * room));
        return (from + ((to - from - length) / 2), length);
    }

    private void Add(Picture picture, PixelArea source, in Matrix3x2 place, Vector2 corner, Vector2 size, Colour colour, bool glows)
    {
        commands.Add(new DrawCommand(picture.Page, source, place * View, corner, size, colour, glows, Clip, null));
    }

    private bool FillsCanvas(in Matrix3x2 place, Vector2 corner, Vector2 size)
    {
        Vector2 lower = Vector2.Transform(corner, place), upper = Vector2.Transform(corner + size, place);
        if (Clip >= 0)
        {
            (lower, upper) = (Vector2.Max(lower, clips[Clip].Corner), Vector2.Min(upper, clips[Clip].Corner + clips[Clip].Size));
        }

        return place is { M12: 0, M21: 0 } && lower.X <= -Canvas.Width / 2 && lower.Y <= 0 && upper.X >= Canvas.Width / 2 && upper.Y >= Canvas.Height;
    }
}
