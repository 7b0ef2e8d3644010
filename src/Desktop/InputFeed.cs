using System.Collections.Concurrent;
using System.Numerics;
using Vellumbra.Desktop.Drawing;

namespace Vellumbra.Desktop;

/// <summary>
/// Tells a game what the player does in its window: everything, in its order. Who only looks at the mouse at each step misses
/// a click that is shorter.
/// </summary>
internal sealed class InputFeed(Input input)
{
    private const byte LeftButton = 1;
    private const byte RightButton = 3;
    private const byte PointerLeft = 11;
    private const int AnyShift = 0x3;
    private const int AnyControlOrCommand = 0xCC0;
    private const int AnyAlt = 0x300;

    private readonly ConcurrentQueue<WindowEvent> heard = new();

    public void Hear(WindowEvent happened) => heard.Enqueue(happened);

    /// <summary>Hands over what has happened since the last step.</summary>
    public void Pass(CanvasView view)
    {
        while (heard.TryDequeue(out var happened))
        {
            Pass(happened, view.ToCanvas(new Vector2(happened.X, happened.Y)));
        }
    }

    private void Pass(WindowEvent happened, Vector2 point)
    {
        var hasAlt = (happened.Held & AnyAlt) != 0;
        switch (happened.Kind)
        {
            case WindowEventKind.MouseMove:
                input.PointerMove(point);
                break;
            case WindowEventKind.MouseDown when happened.Button == LeftButton:
                input.PointerDown(point);
                break;
            case WindowEventKind.MouseDown when happened.Button == RightButton:
                input.OtherButtonDown();
                break;
            case WindowEventKind.MouseUp when happened.Button == LeftButton:
                input.PointerUp(point);
                break;
            case WindowEventKind.MouseWheel:
                input.Wheel(happened.Notches, happened.NotchesAside);
                break;
            case WindowEventKind.Window when happened.Change == PointerLeft:
                input.PointerLeave();
                break;
            case WindowEventKind.KeyDown when KeyOf(happened.KeyCode) is var key and not Key.None && !((happened.IsRepeated || hasAlt) && PressesOnce(key)):
                // For the letters of the right Alt key Windows holds Control as well.
                input.KeyDown(key, (happened.Held & AnyShift) != 0, !hasAlt && (happened.Held & AnyControlOrCommand) != 0);
                break;
            case WindowEventKind.Text:
                input.Text(happened.Text);
                break;
        }
    }

    /// <summary>However long it is held, as with the mouse. Only arrows leaf through what they press.</summary>
    private static bool PressesOnce(Key key) => key is Key.Enter or Key.Escape or Key.One or Key.Two or Key.Three;

    /// <summary>Keys that write are known by what they write.</summary>
    private static Key KeyOf(int code) => code switch
    {
        27 => Key.Escape,
        '\r' or WindowEvent.KeyPlace + 88 => Key.Enter,
        '\t' => Key.Tab,
        '\b' => Key.Backspace,
        127 => Key.Delete,
        WindowEvent.KeyPlace + 80 => Key.Left,
        WindowEvent.KeyPlace + 79 => Key.Right,
        WindowEvent.KeyPlace + 82 => Key.Up,
        WindowEvent.KeyPlace + 81 => Key.Down,
        WindowEvent.KeyPlace + 74 => Key.Home,
        WindowEvent.KeyPlace + 77 => Key.End,
        WindowEvent.KeyPlace + 75 => Key.PageUp,
        WindowEvent.KeyPlace + 78 => Key.PageDown,
        '1' or WindowEvent.KeyPlace + 89 => Key.One,
        '2' or WindowEvent.KeyPlace + 90 => Key.Two,
        '3' or WindowEvent.KeyPlace + 91 => Key.Three,
        'a' => Key.A,
        'c' => Key.C,
        'v' => Key.V,
        'x' => Key.X,
        _ => Key.None,
    };
}
