using System.Numerics;
using Vellumbra.Content;
using Vellumbra.Drawing;
using Vellumbra.Text;

namespace Vellumbra.Widgets;

/// <summary>
/// A text. With a width it breaks into lines, with a height it also ends there; without them it takes the room it needs.
/// [RRGGBB] opens a colour and [-] returns to the one before; text from other players goes through <see cref="Markup.Literal"/>.
/// </summary>
public sealed class Label : Widget, IContent
{
    private TextStyle style = TextStyle.Body;
    private TextLayout? layout;
    private Vector2 laidOutFor;

    public string Text
    {
        get;
        set
        {
            if (field != value)
            {
                field = value ?? "";
                layout = null;
            }
        }
    } = "";

    public TextFont Font
    {
        get => style.Font;
        set => Style = style with { Font = value };
    }

    /// <summary>0 is the font's own size. The game uses 52, 40, 30 and 24.</summary>
    public float FontSize
    {
        get => style.Size;
        set => Style = style with { Size = value };
    }

    public TextAlign Align
    {
        get => style.Align;
        set => Style = style with { Align = value };
    }

    public TextVertical Vertical
    {
        get => style.Vertical;
        set => Style = style with { Vertical = value };
    }

    public float Outline
    {
        get => style.Outline;
        set => Style = style with { Outline = value };
    }

    public float LineSpacing
    {
        get => style.LineSpacing;
        set => Style = style with { LineSpacing = value };
    }

    public Overflow Overflow
    {
        get => style.Overflow;
        set => Style = style with { Overflow = value };
    }

    /// <summary>A plate behind the text that is as wide as the text needs: a badge, a key cap.</summary>
    public Picture? Plate { get; set; }

    /// <summary>Width and height of the text as it is set.</summary>
    public Vector2 TextSize => Layout.Size;

    public (Vector2 Corner, Vector2 Size) Extent
    {
        get
        {
            var size = new Vector2(Size.X > 0 ? Size.X : TextSize.X, Size.Y > 0 ? Size.Y : TextSize.Y);
            return (Middle - (size / 2), size);
        }
    }

    public TextLayout Layout
    {
        get
        {
            var isOnParchment = !IsOff && Colour.R + Colour.G + Colour.B < 1;
            if (layout == null || laidOutFor != Size || style.IsOnParchment != isOnParchment)
            {
                laidOutFor = Size;
                style = style with { IsOnParchment = isOnParchment };
                layout = TextLayout.Of(Text, style, Size.X > 0 ? Size.X : float.PositiveInfinity, Size.Y > 0 ? Size.Y : float.PositiveInfinity);
            }

            return layout;
        }
    }

    /// <summary>The text's own middle. Where no width or height is given, the text begins or ends at its place.</summary>
    private Vector2 Middle => new(
        Size.X > 0 ? 0 : Align switch { TextAlign.Left => TextSize.X / 2, TextAlign.Right => -TextSize.X / 2, _ => 0 },
        Size.Y > 0 ? 0 : Vertical switch { TextVertical.Top => -TextSize.Y / 2, TextVertical.Bottom => TextSize.Y / 2, _ => 0 });

    private TextStyle Style
    {
        set
        {
            style = value;
            layout = null;
        }
    }

    public override void Draw(DrawList list)
    {
        if (Text.Length == 0)
        {
            return;
        }

        var place = Place;
        if (Plate != null)
        {
            list.Picture(Plate, place, new Vector2(Math.Max(Plate.Size.X, TextSize.X + 28), Plate.Size.Y), Colour.White.WithAlpha(Opacity));
        }

        place = Matrix3x2.CreateTranslation(Middle) * place;

        // What has a colour of its own says why the control is off: a price that can't be paid.
        list.Text(Layout, place, IsOff ? Colour.White.WithAlpha(Text.Contains("[-]", StringComparison.Ordinal) ? FullOpacity : Opacity) : Tint);
    }
}
