using System.Numerics;
using Vellumbra.Widgets;

namespace Vellumbra;

/// <summary>The keys that the game knows.</summary>
public enum Key
{
    None,
    Escape,
    Enter,
    Tab,
    Left,
    Right,
    Up,
    Down,
    Home,
    End,
    Backspace,
    Delete,
    One,
    Two,
    Three,
    A,
    C,
    V,
    X,
}

/// <summary>
/// What the player does with mouse and keyboard, as the window reports it or a test says it; points are canvas units. What is
/// reported takes effect in the next step.
/// </summary>
public sealed class Input(Engine engine)
{
    /// <summary>The pointer must have moved so far before a press becomes a drag.</summary>
    private const float DragDistance = 12;

    private const double TooltipDelay = 0.4;

    private readonly Queue<Action> events = new();
    private Ref<Widget> hovered;
    private Ref<Widget> pressed;
    private Ref<Widget> focus;
    private Vector2 pressedAt;
    private bool hasMoved;
    private (IDragOwner Owner, Ref<Component> Life)? drag;
    private IHasTooltip? tooltip;
    private Ref<Component> tooltipLife;
    private double hoveredSince;

    /// <summary>Where the pointer is, or none outside the window.</summary>
    public Vector2? Pointer { get; private set; }

    /// <summary>The main button is held down.</summary>
    public bool IsHeld { get; private set; }

    /// <summary>The press that goes on began on the interface, so the battlefield has no part in it.</summary>
    public bool IsOnInterface { get; private set; }

    /// <summary>The widget under the pointer, of those that take presses or have a tooltip.</summary>
    public Widget? Hovered => hovered.Value;

    /// <summary>The widget that is held down and would be tapped if the pointer let go.</summary>
    public Widget? Pressing => drag == null ? pressed.Value : null;

    /// <summary>The widget that keys go to first.</summary>
    public Widget? Focus
    {
        get => focus.Value is { IsEnabled: true } widget ? widget : null;
        set => focus = value;
    }

    /// <summary>None while a popup covers it: what is typed then is not meant for it.</summary>
    private Widget? FocusInReach => Focus is { } widget && engine.Canvas.Reachable().Contains(widget) ? widget : null;

    /// <summary>True from the first key until the mouse moves: the focus and the key caps show.</summary>
    public bool ShowsKeys { get; private set; }

    public void PointerMove(Vector2 point) => events.Enqueue(() => Move(point));

    public void PointerDown(Vector2 point) => events.Enqueue(() => Press(point));

    public void PointerUp(Vector2 point) => events.Enqueue(() => Release(point));

    /// <summary>The pointer has left the window.</summary>
    public void PointerLeave() => events.Enqueue(() => Pointer = null);

    /// <summary>Positive notches turn towards the beginning.</summary>
    public void Wheel(float notches) => events.Enqueue(() => Turn(notches));

    public void KeyDown(Key key, bool shift = false, bool control = false) => events.Enqueue(() => Type(key, shift, control));

    public void Text(string typed) => events.Enqueue(() => FocusInReach?.Typed(typed));

    internal void Step()
    {
        // What a click sets off, such as a new screen, may already be meant by the next event.
        while (events.TryDequeue(out var next))
        {
            engine.Guard(next);
        }

        Hover();
    }

    private Widget? WidgetAt(Vector2 point) => engine.Canvas.At(point, static widget => widget.TakesPointer);

    private void Move(Vector2 point)
    {
        var by = point - (Pointer ?? point);
        ShowsKeys &= by == Vector2.Zero;
        Pointer = point;
        if (!IsHeld)
        {
            return;
        }

        if (drag == null && !hasMoved && Vector2.Distance(point, pressedAt) >= DragDistance)
        {
            hasMoved = true;
            by = point - pressedAt;
            BeginDrag(point);
        }

        if (drag is { } going && going.Life.Value != null)
        {
            going.Owner.Dragged(point, by);
        }
    }

    private void Press(Vector2 point)
    {
        Move(point);
        var widget = WidgetAt(point);
        (IsHeld, IsOnInterface, hasMoved, pressedAt, drag) = (true, widget != null, false, point, null);
        pressed = widget;
        hovered = widget;
        HideTooltip();
        if (widget != Focus)
        {
            Focus = null;
        }

        widget?.Pressed(point);
    }

    /// <summary>The nearest owner at or above the pressed widget that wants the movement takes the press over.</summary>
    private void BeginDrag(Vector2 point)
    {
        for (var above = pressed.Value?.Object; above != null; above = above.Parent)
        {
            foreach (var component in above.Components)
            {
                var owner = component is DragScroll { ScrollView: { } view } ? view : component as IDragOwner;
                if (component.IsEnabled && owner?.TakesDrag(pressedAt, point) == true)
                {
                    drag = (owner, (Component)owner);
                    owner.DragBegan(pressedAt);
                    return;
                }
            }
        }
    }

    private void Release(Vector2 point)
    {
        Move(point);
        var widget = pressed.Value;
        var going = drag;
        (IsHeld, IsOnInterface, drag) = (false, false, null);
        pressed = null;
        if (going is { } ended)
        {
            if (ended.Life.Value != null)
            {
                ended.Owner.DragEnded(point);
            }
        }
        else if (widget is { IsEnabled: true } && WidgetAt(point) == widget)
        {
            widget.Tapped(point);
        }
    }

    private void Turn(float notches)
    {
        var at = Pointer is { } point ? WidgetAt(point) : null;
        for (var above = at?.Object; above != null; above = above.Parent)
        {
            if (above.Get<ScrollView>() is { IsEnabled: true } view && view.HasMore())
            {
                view.Turn(notches);
                return;
            }
        }
    }

    private void Hover()
    {
        var now = Pointer is { } point ? engine.Canvas.At(point, static widget => widget.TakesPointer || widget.Object.Get<IHasTooltip>() != null) : null;
        if (now != hovered.Value)
        {
            hovered = now;
            hoveredSince = engine.RealTime;
            HideTooltip();
        }
        else if (tooltip == null && now != null && !IsHeld && !ShowsKeys && engine.RealTime - hoveredSince >= TooltipDelay)
        {
            // Asked once for each rest of the pointer.
            hoveredSince = double.MaxValue;
            if (now.Object.GetAbove<IHasTooltip>() is { } found)
            {
                (tooltip, tooltipLife) = (found, (Component)found);
                engine.Guard(() => found.OnTooltip(true));
            }
        }
    }

    private void HideTooltip()
    {
        if (tooltip is { } shown)
        {
            tooltip = null;
            if (tooltipLife.Value != null)
            {
                engine.Guard(() => shown.OnTooltip(false));
            }
        }
    }

    private void Type(Key key, bool shift, bool control)
    {
        var wasShown = ShowsKeys;
        var focused = FocusInReach;
        if (focused?.KeyPressed(key, shift, control) != true)
        {
            ShowsKeys = true;
            if (key == Key.Enter && wasShown && focused is Control { CanUse: true } chosen)
            {
                chosen.PressByPlayer();
            }
            else if (engine.Canvas.Reachable().OfType<Control>().FirstOrDefault(control => (control.Key == key || (key == Key.Escape && control.IsWayOut)) && control.CanUse) is { } meant)
            {
                meant.PressByPlayer();
            }
            else if (key is Key.Tab or Key.Left or Key.Right or Key.Up or Key.Down)
            {
                MoveFocus(key, shift);
            }
        }
    }

    /// <summary>Tab goes through the widgets in their order, an arrow to the nearest one in its direction.</summary>
    private void MoveFocus(Key key, bool back)
    {
        var stops = engine.Canvas.Reachable().Where(static widget => widget is Control { CanUse: true } or Slider { CanUse: true } or TextInput).Reverse().ToList();
        if (stops.Count == 0)
        {
            return;
        }

        var from = Focus;
        var index = from == null ? -1 : stops.IndexOf(from);
        if (index < 0)
        {
            Choose(stops.Find(static widget => widget is Control { Key: Key.Enter }) ?? stops[0]);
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
