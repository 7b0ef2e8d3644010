using System.Numerics;
using Vellumbra.Content;
using Vellumbra.Drawing;

namespace Vellumbra.Widgets;

/// <summary>
/// Shows a part of its first active child, which may be larger than the view: a grid, a table, a long text, or a node with a
/// map on it. Dragged by the pointer or turned by the wheel, it glides on and springs back at its ends.
/// </summary>
public sealed class ScrollView : ClipPanel, IDragOwner
{
    private const float WheelNotch = 160;

    /// <summary>From the view's right edge. The scroll bar is thin, and nobody hits it exactly.</summary>
    private const float BarReach = 28;

    private Vector2? goal;
    private float strength;
    private Vector2 speed;
    private Vector2 moved;
    private bool isDragged;

    /// <summary>How far above the thumb's middle it is held; none while the content itself is dragged.</summary>
    private float? heldThumb;

    public bool Sideways { get; set; }

    public bool Upright { get; set; } = true;

    /// <summary>Content that is lower than the view lies in its middle, not at its top.</summary>
    public bool Centred { get; set; }

    /// <summary>False holds the content still: the view is busy.</summary>
    public bool CanScroll { get; set; } = true;

    /// <summary>Track and thumb of the scroll bar, at the right edge while the content is higher than the view.</summary>
    public Picture? Bar { get; set; }

    public Picture? Thumb { get; set; }

    public override bool TakesPointer => true;

    public bool TakesDrag => HasMore();

    private SceneObject? Content
    {
        get
        {
            for (var i = 0; i < Object.Children.Count; i++)
            {
                if (Object.Children[i].Active)
                {
                    return Object.Children[i];
                }
            }

            return null;
        }
    }

    /// <summary>Does the end of the content show?</summary>
    public bool IsAtEnd => Content is not { } content || content.LocalPosition.Y >= Range().High.Y - 1;

    /// <summary>Back to the beginning: the content's upper left corner.</summary>
    public void ResetPosition()
    {
        (goal, speed) = (null, Vector2.Zero);
        if (Content is { } content)
        {
            var (low, high) = Range();
            content.LocalPosition = new Vector2(Sideways ? high.X : content.LocalPosition.X, Upright ? low.Y : content.LocalPosition.Y);
        }
    }

    /// <summary>Glides until something within the content lies in the view's middle, or as near to it as the ends allow.</summary>
    public void CentreOn(SceneObject target)
    {
        if (Content is { } content)
        {
            SpringTo(content.LocalPosition - Object.ToLocal(target.Position));
        }
    }

    /// <summary>Moves at once, just as far as needed to show a part of the content.</summary>
    /// <param name="middle">In the view's own coordinates, as the content lies now.</param>
    public void Reveal(Vector2 middle, Vector2 size)
    {
        if (Content is { } content)
        {
            var place = content.LocalPosition + Inside(middle, size) - middle;
            (goal, speed) = (null, Vector2.Zero);
            content.LocalPosition = Within(place);
        }
    }

    /// <summary>Moves at once until a widget within the content shows, and a little around it.</summary>
    public void Reveal(Widget widget) => Reveal(Object.ToLocal(widget.Object.Position), widget.Size + new Vector2(40));

    /// <summary>Where on the canvas a widget within the content shows, if need be after <see cref="Reveal(Widget)"/>.</summary>
    internal Vector2 PlaceFor(Widget widget) => Vector2.Transform(Inside(Object.ToLocal(widget.Object.Position), widget.Size), Object.World);

    /// <summary>Else a list that glides would take away what the player presses.</summary>
    public void Rest() => (goal, speed) = (null, Vector2.Zero);

    public void Turn(float notches)
    {
        // Else the content would jump to the wheel's goal once the player lets go.
        if (Content is { } content && !isDragged)
        {
            var way = Upright ? new Vector2(0, -notches) : new Vector2(notches, 0);
            SpringTo((goal ?? content.LocalPosition) + (way * WheelNotch), 14);
        }
    }

    /// <summary>A little of what was in sight stays there, to read on from.</summary>
    public void TurnPage(bool back) => Turn((back ? 0.9f : -0.9f) * (Upright ? Size.Y : Size.X) / WheelNotch);

    /// <summary>Is there anything out of sight?</summary>
    public bool HasMore()
    {
        var (low, high) = Range();
        return CanScroll && ((Upright && high.Y > low.Y) || (Sideways && high.X > low.X));
    }

    public override void Draw(DrawList list)
    {
        var (low, high) = Range();
        if (Bar == null || Thumb == null || !Upright || high.Y <= low.Y)
        {
            return;
        }

        var x = (Size.X - Bar.Size.X) / 2;
        list.Picture(Bar, Matrix3x2.CreateTranslation(x, 0) * Place, Size with { X = Bar.Size.X }, Tint);
        var (y, way) = ThumbPlace();
        list.Picture(Thumb, Matrix3x2.CreateTranslation(x, y) * Place, new Vector2(Thumb.Size.X, Size.Y - way), Tint);
    }

    public void DragBegan(Vector2 from)
    {
        (goal, speed, moved, isDragged) = (null, Vector2.Zero, Vector2.Zero, true);

        // Who takes hold of something that lies over the bar means the content.
        var at = Object.ToLocal(from);
        var isOnBar = Bar != null && Upright && (Size.X / 2) - at.X < BarReach && Engine.Canvas.At(from, static widget => widget.TakesPointer) == this;
        heldThumb = isOnBar ? at.Y - ThumbPlace().Y : null;
    }

    public void Dragged(Vector2 point, Vector2 by)
    {
        if (Content is not { } content)
        {
            return;
        }

        if (heldThumb is { } hold)
        {
            var (low, high) = Range();
            var along = 0.5f - ((Object.ToLocal(point).Y - hold) / Math.Max(1, ThumbPlace().Way));
            content.LocalPosition = Within(content.LocalPosition with { Y = low.Y + (along * (high.Y - low.Y)) });
            return;
        }

        by *= new Vector2(Sideways ? 1 : 0, Upright ? 1 : 0);
        moved += by;

        // Beyond its ends the content follows only half as far.
        var place = content.LocalPosition;
        content.LocalPosition = place + (Within(place + by) == place + by ? by : by / 2);
    }

    public void DragEnded(Vector2 point) => isDragged = false;

    /// <summary>Closes at once the gap that opens when the content becomes shorter.</summary>
    internal void Settle()
    {
        if (Content is { } content)
        {
            content.LocalPosition = Within(content.LocalPosition);
        }
    }

    protected override void Frame()
    {
        if (Content is not { } content)
        {
            return;
        }

        const float Seconds = (float)Engine.StepSeconds;
        if (isDragged)
        {
            speed = Vector2.Lerp(speed, moved / Seconds, 0.3f);
            moved = Vector2.Zero;
            return;
        }

        var place = content.LocalPosition;
        if (goal is { } target)
        {
            place = Vector2.Lerp(place, target, 1 - MathF.Exp(-strength * Seconds));
            if (Vector2.Distance(place, target) < 0.5f)
            {
                (place, goal) = (target, null);
            }
        }
        else if (speed != Vector2.Zero)
        {
            place += speed * Seconds;
            speed *= MathF.Exp(-4 * Seconds);
            if (speed.Length() < 20)
            {
                speed = Vector2.Zero;
            }

            if (Within(place) != place)
            {
                SpringTo(place, 14);
            }
        }
        else if (Vector2.Distance(Within(place), place) > 0.5f)
        {
            SpringTo(place, 14);
        }

        content.LocalPosition = place;
    }

    protected override void Disabled() => (isDragged, goal, speed) = (false, null, Vector2.Zero);

    protected override void Reset() => ResetPosition();

    /// <summary>Where the middle of the scroll bar's thumb lies, around the view's own, and how far it can go in all.</summary>
    private (float Y, float Way) ThumbPlace()
    {
        var (low, high) = Range();
        var more = Math.Max(1, high.Y - low.Y);
        var way = Size.Y - Math.Max(Thumb?.Size.Y ?? 0, Size.Y * Size.Y / (Size.Y + more));
        var along = Math.Clamp(((Content?.LocalPosition.Y ?? 0) - low.Y) / more, 0, 1);
        return ((0.5f - along) * way, way);
    }

    private Vector2 Inside(Vector2 middle, Vector2 size)
    {
        var room = Vector2.Max(Vector2.Zero, (Size - size) / 2);
        return Vector2.Clamp(middle, -room, room);
    }

    /// <summary>Glides until the content's object has this local place, or as near as its ends allow.</summary>
    private void SpringTo(Vector2 place, float strength = 8) =>
        (goal, this.strength, speed) = (Within(place), strength, Vector2.Zero);

    /// <summary>The nearest place between the content's ends; where the view doesn't scroll, the one that it has.</summary>
    private Vector2 Within(Vector2 place)
    {
        var (low, high) = Range();
        var (within, now) = (Vector2.Clamp(place, low, high), Content?.LocalPosition ?? place);
        return new Vector2(Sideways ? within.X : now.X, Upright ? within.Y : now.Y);
    }

    /// <summary>Where the content's object may lie so that no gap opens at an end. It begins at low Y and high X.</summary>
    private (Vector2 Low, Vector2 High) Range()
    {
        if (Content is not { } content)
        {
            return default;
        }

        var (corner, size) = Extent(content);
        var more = Vector2.Max(Vector2.Zero, size - Size);
        var start = new Vector2((-Size.X / 2) - corner.X, (Size.Y / 2) - corner.Y - size.Y);
        start.Y -= Centred ? MathF.Max(0, Size.Y - size.Y) / 2 : 0;
        return (new Vector2(start.X - more.X, start.Y), new Vector2(start.X, start.Y + more.Y));
    }

    private static (Vector2 Corner, Vector2 Size) Extent(SceneObject content)
    {
        if (content.Get<IContent>() is { } measured)
        {
            return measured.Extent;
        }

        if (content.Get<Widget>() is { } whole && whole.Size != Vector2.Zero)
        {
            return (-whole.Size / 2, whole.Size);
        }

        var (low, high) = (new Vector2(float.MaxValue), new Vector2(float.MinValue));
        foreach (var child in content.Children)
        {
            if (child.Active && child.Get<Widget>() is { } widget)
            {
                low = Vector2.Min(low, child.LocalPosition - (widget.Size / 2));
                high = Vector2.Max(high, child.LocalPosition + (widget.Size / 2));
            }
        }

        return low.X > high.X ? default : (low, high - low);
    }
}
