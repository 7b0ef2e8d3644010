using System.Numerics;
using Vellumbra.Widgets;

namespace Vellumbra;

/// <summary>
/// Keys go to the widget in focus first, then to the button that they press; Tab and the arrows move the focus, and the page
/// keys scroll: many lists have nothing that could take it.
/// </summary>
public sealed partial class Input
{
    private Ref<Widget> focus;

    /// <summary>The widget that keys go to first.</summary>
    public Widget? Focus
    {
        get => focus.Value is { IsEnabled: true } widget ? widget : null;
        set => focus = value;
    }

    /// <summary>True from the first key until the mouse moves: the focus and the key caps show.</summary>
    public bool ShowsKeys { get; private set; }

    /// <summary>None while a popup covers it: what is typed then is not meant for it.</summary>
    internal Widget? FocusInReach => Focus is { } widget && engine.Canvas.IsReachable(widget) ? widget : null;

    /// <summary>What Enter presses instead of the button that it belongs to.</summary>
    internal Control? Chosen => FocusInReach as Control;

    public void KeyDown(Key key, bool shift = false, bool control = false) => events.Enqueue(() => Type(key, shift, control));

    public void Text(string typed) => events.Enqueue(() => FocusInReach?.Typed(typed));

    private void Type(Key key, bool shift, bool control)
    {
        if (key == Key.Escape && drag is { Owner: DragItem { IsDragged: true } item })
        {
            (drag, pressed) = (null, null);
            item.PutBack();
            return;
        }

        var wasShown = ShowsKeys;
        var focused = FocusInReach;
        if (focused?.KeyPressed(key, shift, control) != true && !IsResting)
        {
            ShowsKeys = true;
            if (key == Key.Enter && wasShown && Chosen is { } chosen)
            {
                chosen.PressByPlayer();
            }
            else if (engine.Canvas.Reachable((Control control) => (control.Key == key || (key == Key.Escape && control.IsWayOut)) && control.CanUse).FirstOrDefault() is { } meant)
            {
                meant.PressByPlayer();
            }
            else if (key is Key.Tab or Key.Left or Key.Right or Key.Up or Key.Down)
            {
                MoveFocus(key, shift);
            }
            else if (key is Key.PageUp or Key.PageDown)
            {
                engine.Canvas.ViewInReach()?.TurnPage(key == Key.PageUp);
            }
        }
    }

    /// <summary>Tab goes through the widgets in their order, an arrow to the nearest one in its direction.</summary>
    private void MoveFocus(Key key, bool back)
    {
        var stops = engine.Canvas.Reachable(static (Widget widget) => widget is Control { CanUse: true } or Slider { CanUse: true } or TextInput).Reverse().ToList();
        if (stops.Count == 0)
        {
            return;
        }

        var from = Focus;
        var index = from == null ? -1 : stops.IndexOf(from);
        if (index < 0)
        {
            Choose(stops.FindLast(static widget => widget is Control { Key: Key.Enter }) ?? stops[0]);
        }
        else if (key == Key.Tab)
        {
            Choose(stops[(index + (back ? stops.Count - 1 : 1)) % stops.Count]);
        }
        else
        {
            var way = key switch { Key.Left => -Vector2.UnitX, Key.Right => Vector2.UnitX, Key.Up => Vector2.UnitY, _ => -Vector2.UnitY };
            var ahead = stops.Where(widget => Vector2.Dot(widget.Object.Position - from!.Object.Position, way) > 1).ToList();
            if (ahead.Count > 0)
            {
                // What lies to the side counts double.
                Choose(ahead.MinBy(widget =>
                {
                    var offset = widget.Object.Position - from!.Object.Position;
                    var along = Vector2.Dot(offset, way);
                    return along + (2 * (offset - (way * along)).Length());
                })!);
            }
        }
    }

    private void Choose(Widget widget)
    {
        if (widget is TextInput input)
        {
            input.Select();
        }

        Focus = widget;
        widget.Object.GetAbove<ScrollView>()?.Reveal(widget);
    }
}
