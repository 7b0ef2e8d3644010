using System.Numerics;
using Vellumbra.Content;
using Vellumbra.Drawing;

namespace Vellumbra.Widgets;

/// <summary>The edge that a partly filled picture grows from.</summary>
public enum FillFrom
{
    Left,
    Right,
    Bottom,
    Top,
}

/// <summary>A picture: plain, in nine parts if it has a cut, or partly filled. Without a picture it shows nothing.</summary>
public sealed class Sprite : Widget
{
    public Picture? Picture { get; set; }

    /// <summary>Keeps the picture's proportions and centres it in the size.</summary>
    public bool Fit { get; set; }

    /// <summary>The part of the picture that shows, from 0 to 1.</summary>
    public float Fill { get; set; } = 1;

    public FillFrom FillFrom { get; set; }

    /// <summary>Adds its light to what lies beneath.</summary>
    public bool Glows { get; set; }

    /// <summary>Keeps presses from what lies beneath. One as large as the canvas keeps keys from it too.</summary>
    public bool Solid { get; set; }

    /// <summary>The button or toggle that lends this sprite its own picture.</summary>
    internal Control? Face { get; set; }

    public override bool TakesPointer => Solid;

    public override void Draw(DrawList list)
    {
        if ((Face == null ? Picture : Face.Shown) is not { } picture)
        {
            return;
        }

        var size = Size == Vector2.Zero ? picture.Size : Size;
        if (Fit)
        {
            size = picture.Size * Math.Min(size.X / picture.Size.X, size.Y / picture.Size.Y);
        }

        if (Fill < 1)
        {
            var shown = Math.Max(0, Fill);
            var (from, to) = FillFrom switch
            {
                FillFrom.Left => (Vector2.Zero, new Vector2(shown, 1)),
                FillFrom.Right => (new Vector2(1 - shown, 0), Vector2.One),
                FillFrom.Bottom => (Vector2.Zero, new Vector2(1, shown)),
                _ => (new Vector2(0, 1 - shown), Vector2.One),
            };
            list.Stretch(picture, Place, size, from, to, Tint);
        }
        else
        {
            list.Picture(picture, Place, size, Tint, Glows);
        }
    }
}
