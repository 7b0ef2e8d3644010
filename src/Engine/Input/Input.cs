using System.Numerics;
using Vellumbra.Widgets;

namespace Vellumbra;

/// <summary>
/// What the player does with mouse and keyboard, as the window reports it or a test says it; points are canvas units. What is
/// reported takes effect in the next step.
/// </summary>
public sealed partial class Input(Engine engine)
{
    /// <summary>Between the presses of a double one, at most.</summary>
    internal const double DoublePressSeconds = 0.3;

    /// <summary>Until a player who presses quickly has noticed that he meets something else.</summary>
    private const double NoticeSeconds = 1;

    /// <summary>The pointer must have moved so far before a press becomes a drag.</summary>
    private const float DragDistance = 12;

    private const double TooltipDelay = 0.4;

    private readonly Queue<Action> events = new();
    private Ref<Widget> hovered;
    private Ref<Widget> pressed;
    private Vector2 pressedAt;
    private bool hasMoved;
    private bool isIdle;
    private (IDragOwner Owner, Ref<Component> Life)? drag;
    private IHasTooltip? tooltip;
    private Ref<Component> tooltipLife;
    private bool hasMovedNow;
    private double pointedSince = double.MaxValue;
    private double restsUntil;
    private (string? Name, double At) meant;
    private double lastPressAt = double.MinValue;

    /// <summary>Where the pointer is, or none outside the window.</summary>
    public Vector2? Pointer { get; private set; }

    /// <summary>The main button is held down.</summary>
    public bool IsHeld { get; private set; }

    /// <summary>The other button went down in this step.</summary>
    public bool IsOtherPressed { get; private set; }

    /// <summary>The press that goes on began on the interface, so the battlefield has no part in it.</summary>
    public bool IsOnInterface { get; private set; }

    /// <summary>What happens now is the player's own doing: a press or a key has set it off.</summary>
    public bool IsActing { get; private set; }

    /// <summary>The widget under the pointer, of those that take presses or have a tooltip.</summary>
    public Widget? Hovered => hovered.Value;

    /// <summary>The widget that is held down and would be tapped if the pointer let go.</summary>
    public Widget? Pressing => drag == null && !isIdle ? pressed.Value : null;

    /// <summary>Presses and keys have no effect now, but for what is written and dragged.</summary>
    public bool IsResting => engine.RealTime < restsUntil;

    /// <summary>
    /// For who changes what lies beneath the player's finger, or has taken a price: the next press or key may be the second of a
    /// double one, or was meant for what the player saw before.
    /// </summary>
    public void Rest(double seconds = DoublePressSeconds) => restsUntil = Math.Max(restsUntil, engine.RealTime + seconds);

    public void PointerMove(Vector2 point) => events.Enqueue(() => Move(point));

    public void PointerDown(Vector2 point) => events.Enqueue(() => Press(point));

    public void PointerUp(Vector2 point) => events.Enqueue(() => Release(point));

    public void OtherButtonDown() => events.Enqueue(() => IsOtherPressed = true);

    /// <summary>The pointer has left the window.</summary>
    public void PointerLeave() => events.Enqueue(() => Pointer = null);

    /// <summary>Positive notches turn towards the beginning.</summary>
    /// <param name="aside">To the right, for what lies side by side.</param>
    public void Wheel(float notches, float aside = 0) => events.Enqueue(() => Turn(notches, aside));

    internal void Step()
    {
        IsOtherPressed = false;

        // What a click sets off, such as a new screen, may already be meant by the next event.
        IsActing = true;
        while (events.TryDequeue(out var next))
        {
            engine.Guard(next);
        }

        IsActing = false;

        // A page that comes again begins anew: Enter means its own button there.
        focus = Focus;
        Hover();
    }

    private Widget? WidgetAt(Vector2 point) => engine.Canvas.At(point, static widget => widget.TakesPointer);

    private void Move(Vector2 point)
    {
        var by = point - (Pointer ?? point);
        hasMovedNow |= point != Pointer;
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
            BeginDrag();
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
        isIdle = IsMeantForAnother(widget, point) || IsResting;
        (IsHeld, IsOnInterface, hasMoved, pressedAt, drag) = (true, widget != null, false, point, null);
        pressed = widget;
        hovered = widget;
        (hasMovedNow, pointedSince) = (false, double.MaxValue);
        HideTooltip();
        widget?.Object.GetAbove<ScrollView>()?.Rest();
        if (isIdle)
        {
            return;
        }

        // Who presses beside a text field writes on.
        if (widget != Focus && (Focus is not TextInput || widget is not (null or Sprite)))
        {
            Focus = null;
        }

        widget?.Pressed(point);
    }

    /// <summary>Who presses again and again in one place means what he has met there first, even if something else lies there since a moment ago.</summary>
    private bool IsMeantForAnother(Widget? widget, Vector2 point)
    {
        var now = engine.RealTime;
        var isRepeated = now - lastPressAt < DoublePressSeconds && Vector2.Distance(point, pressedAt) < DragDistance;
        lastPressAt = now;
        if (isRepeated && widget?.Object.Name != meant.Name && now - meant.At < NoticeSeconds)
        {
            return true;
        }

        meant = (widget?.Object.Name, now);
        return false;
    }

    /// <summary>The nearest owner at or above the pressed widget that wants the movement takes the press over.</summary>
    private void BeginDrag()
    {
        for (var above = pressed.Value?.Object; above != null; above = above.Parent)
        {
            foreach (var component in above.Components)
            {
                var owner = component is DragScroll { ScrollView: { } view } ? view : component as IDragOwner;
                if (component.IsEnabled && owner?.TakesDrag == true)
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
        else if (!isIdle && widget is { IsEnabled: true } && WidgetAt(point) == widget)
        {
            widget.Tapped(point);
        }
    }

    private void Turn(float notches, float aside)
    {
        var at = Pointer is { } point ? WidgetAt(point) : null;
        for (var above = at?.Object; above != null; above = above.Parent)
        {
            if (above.Get<ScrollView>() is { IsEnabled: true } view && view.HasMore() && (notches != 0 || !view.Upright))
            {
                view.Turn(view.Upright ? notches : notches - aside);
                return;
            }
        }
    }

    private void Hover()
    {
        var now = Pointer is { } point ? engine.Canvas.At(point, static widget => widget.TakesPointer || widget.Object.Get<IHasTooltip>() != null) : null;
        if (now != hovered.Value)
        {
            (hovered, pointedSince) = (now, double.MaxValue);
            HideTooltip();
        }

        if (hasMovedNow)
        {
            // What appears or scrolls beneath a resting pointer is not what the player points at.
            (hasMovedNow, pointedSince) = (false, engine.RealTime);
        }
        else if (tooltip == null && now != null && !IsHeld && !ShowsKeys && engine.RealTime - pointedSince >= TooltipDelay)
        {
            // Asked once for each rest of the pointer.
            pointedSince = double.MaxValue;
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
}
