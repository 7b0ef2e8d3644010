using System.Numerics;
using Vellumbra.Drawing;

namespace Vellumbra.Widgets;

/// <summary>Something flat on the canvas with a size, a depth and a colour. Its object's place is the widget's middle.</summary>
public abstract class Widget : Component, IDrawn
{
    /// <summary>Canvas units. Widgets below that are anchored to the edges follow.</summary>
    public Vector2 Size
    {
        get;
        set
        {
            if (field != value)
            {
                field = value;
                PlaceChildren();
            }
        }
    }

    /// <summary>How the widget follows its parent's size, if it does.</summary>
    public Anchors? Anchors { get; set; }

    /// <summary>Larger is in front within the panel; on equal depth, what comes later in the hierarchy.</summary>
    public int Depth
    {
        get;
        set
        {
            if (field != value)
            {
                field = value;
                Object?.Engine.Canvas.Change();
            }
        }
    }

    public Colour Colour { get; set; } = Colour.White;

    /// <summary>Opacity apart from the colour's own, for fades. What lies below fades too.</summary>
    public float Alpha { get; set; } = 1;

    /// <summary>The opacity that results from the widget and all around it.</summary>
    public float Opacity => Alpha * (Around == null ? 1 : Around.Opacity * Around.InnerAlpha);

    /// <summary>The same as if every control could be used.</summary>
    protected float FullOpacity => Alpha * (Around?.FullOpacity ?? 1);

    /// <summary>The nearest widget above.</summary>
    internal Widget? Around { get; set; }

    /// <summary>Lies on a control that can't be used: whatever colour fits that control's usual look doesn't fit now.</summary>
    protected bool IsOff => Around is Control { CanUse: false } || Around?.IsOff == true;

    /// <summary>Is a press here meant for this widget and nothing beneath it?</summary>
    public virtual bool TakesPointer => false;

    /// <summary>Dims what lies below: the caption of a button that can't be used.</summary>
    protected virtual float InnerAlpha => 1;

    /// <summary>Shifts what lies below: the caption of a button that is held down.</summary>
    protected virtual Vector2 InnerShift => Vector2.Zero;

    /// <summary>From units around the widget's middle to the canvas.</summary>
    protected Matrix3x2 Place
    {
        get
        {
            var place = Object.World;
            for (var around = Around; around != null; around = around.Around)
            {
                place.Translation += around.InnerShift;
            }

            return place;
        }
    }

    protected Colour Tint => Colour.WithAlpha(Colour.A * Opacity);

    public virtual void Draw(DrawList list)
    {
    }

    /// <summary>Does the point of the canvas lie on the widget, or so near to its middle that it is meant?</summary>
    public bool Contains(Vector2 point, float atLeast = 0)
    {
        if (!Matrix3x2.Invert(Object.World, out var inverse))
        {
            return false;
        }

        var offset = Vector2.Abs(Vector2.Transform(point, inverse));
        var reach = Vector2.Max(Size, new Vector2(atLeast)) / 2;
        return offset.X <= reach.X && offset.Y <= reach.Y;
    }

    /// <summary>The pointer went down here.</summary>
    protected internal virtual void Pressed(Vector2 point)
    {
    }

    /// <summary>The pointer went up where it had gone down, and no drag came between.</summary>
    protected internal virtual void Tapped(Vector2 point)
    {
    }

    /// <summary>A key, while the widget has the focus.</summary>
    /// <returns>False if the key means nothing to it.</returns>
    protected internal virtual bool KeyPressed(Key key, bool shift, bool control) => false;

    /// <summary>Written text, while the widget has the focus.</summary>
    protected internal virtual void Typed(string text)
    {
    }

    /// <summary>The stretch of the canvas that an area around the widget's middle covers.</summary>
    internal (Vector2 Corner, Vector2 Size) OnCanvas(Vector2 area)
    {
        var (one, other) = (Vector2.Transform(-area / 2, Object.World), Vector2.Transform(area / 2, Object.World));
        return (Vector2.Min(one, other), Vector2.Abs(other - one));
    }

    /// <summary>Takes the widget's place by its anchors anew, after its own size has changed.</summary>
    protected void Reanchor()
    {
        if (Anchors is { } anchors && Object.Parent?.Get<Widget>() is { } parent)
        {
            Anchors = anchors = anchors with
            {
                Width = anchors.Width.Share == 0 ? new Length(Size.X) : anchors.Width,
                Height = anchors.Height.Share == 0 ? new Length(Size.Y) : anchors.Height,
            };
            (Object.LocalPosition, Size) = anchors.In(-parent.Size / 2, parent.Size);
        }
    }

    private void PlaceChildren()
    {
        for (var i = 0; i < Object?.Children.Count; i++)
        {
            if (Object.Children[i].Get<Widget>() is { Anchors: { } anchors } child)
            {
                (child.Object.LocalPosition, child.Size) = anchors.In(-Size / 2, Size);
            }
        }
    }
}

/// <summary>A place with a size that shows nothing: to anchor others to, or to build a figure in.</summary>
public sealed class Area : Widget;
