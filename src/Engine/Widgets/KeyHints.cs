using System.Numerics;
using Vellumbra.Content;
using Vellumbra.Drawing;
using Vellumbra.Text;

namespace Vellumbra.Widgets;

/// <summary>What a player without a mouse sees on the canvas: a ring around the widget in focus, and caps beside what a key presses.</summary>
internal static class KeyHints
{
    private static readonly Colour Ink = Colour.Parse("1B1530");
    private static readonly TextStyle CapStyle = new() { Font = TextFont.Number, Size = 24 };

    public static void Draw(Engine engine, DrawList list)
    {
        if (engine.Input.FocusInReach is { } focus and not TextInput && IsSeen(focus))
        {
            if (engine.Content?.FindPicture(focus is Button { IsRound: true } ? "focus" : "focus-box") is { } ring)
            {
                list.Picture(ring, focus.Object.World, focus.Size + new Vector2(16), Colour.White);
            }
        }

        if (engine.Content?.FindPicture("key") is { } cap)
        {
            foreach (var control in engine.Canvas.Reachable(static (Control control) => control.CanUse && control.Key != Key.None).DistinctBy(control => control.Key).Where(IsSeen))
            {
                if (control.Key != Key.Enter || (engine.Input.Chosen ?? control) == control)
                {
                    DrawCap(list, cap, control);
                }
            }
        }

        bool IsSeen(Widget widget) => engine.Canvas.At(widget.Object.Position, one => one == widget || HidesAll(one)) == widget;
    }

    /// <summary>The black between two battles lets keys through, but their hints would hang in it.</summary>
    private static bool HidesAll(Widget widget) => widget is Sprite { Picture.IsOpaque: true, Opacity: > 0.5f } sprite && Canvas.IsFilledBy(sprite);

    private static void DrawCap(DrawList list, Picture cap, Control control)
    {
        var name = control.Key switch { Key.Escape => "Esc", Key.One => "1", Key.Two => "2", Key.Three => "3", _ => control.Key.ToString() };
        var text = TextLayout.Of(name, CapStyle);
        var width = Math.Max(cap.Size.X, text.Size.X + 30);

        // Above a wide button often stands what it is about, and beneath a round one its name. At the foot of the canvas is no room beneath.
        var hasRoom = control.Object.Position.Y - (control.Size.Y / 2) > cap.Size.Y / 2;
        var edge = hasRoom && control.Size.X > control.Size.Y ? -(control.Size.Y / 2) - 2 : (control.Size.Y / 2) - 12;
        var place = Matrix3x2.CreateTranslation((control.Size.X / 2) - 10 - (width / 2), edge) * control.Object.World;
        list.Picture(cap, place, new Vector2(width, cap.Size.Y), Colour.White);
        list.Text(text, Matrix3x2.CreateTranslation(0, 2) * place, Ink);
    }
}
