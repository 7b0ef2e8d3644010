using System.Numerics;

namespace Vellumbra.Widgets;

/// <summary>
/// Takes over a press once the pointer moves: a slider, a draggable item, a scroll view. The nearest one at or above the
/// pressed widget that wants the movement gets it, and the press is then no tap any more.
/// </summary>
public interface IDragOwner
{
    bool TakesDrag { get; }

    /// <param name="from">Where the pointer went down.</param>
    void DragBegan(Vector2 from)
    {
    }

    void Dragged(Vector2 point, Vector2 by);

    void DragEnded(Vector2 point)
    {
    }
}

/// <summary>Lets a drag that begins on its object scroll a view that does not lie around it.</summary>
public sealed class DragScroll : Component
{
    public ScrollView? ScrollView { get; set; }
}

/// <summary>
/// An item that can be dragged to another place. While it moves it floats above the screen. Let go over another item's
/// place it moves in there, else it returns; games decide more in <see cref="OnDragDropRelease"/>.
/// </summary>
public class DragItem : Component, IDragOwner
{
    private const int FloatingDepth = 3390;

    private Vector2 start;
    private ClipPanel? floating;

    public bool CanDrag { get; set; } = true;

    /// <summary>The player holds it.</summary>
    public bool IsDragged => floating != null;

    public bool TakesDrag => CanDrag;

    public virtual void DragBegan(Vector2 from)
    {
        start = Object.LocalPosition;
        floating = (ClipPanel)Object.Add(new ClipPanel { Clips = false, Floats = true, Depth = FloatingDepth });
        DragChanged();
    }

    public virtual void Dragged(Vector2 point, Vector2 by) => Object.Position += by;

    public void DragEnded(Vector2 point)
    {
        // Its screen may have closed while it was held.
        if (floating != null)
        {
            Land();
            OnDragDropRelease(SurfaceAt(point));
        }
    }

    /// <summary>What the item would be dropped on there: the foremost object that is not the item itself.</summary>
    public virtual SceneObject? SurfaceAt(Vector2 point) =>
        Engine.Canvas.At(point, widget => widget.TakesPointer && widget.Object != Object && !widget.Object.IsBelow(Object))?.Object;

    /// <summary>What happens when the item is let go: it joins the surface's grid, or else hangs on the surface itself.</summary>
    /// <param name="surface">The foremost object under the pointer, or none.</param>
    public virtual void OnDragDropRelease(SceneObject? surface)
    {
        var home = Object.Parent;
        if (surface != null)
        {
            var grid = surface.GetBelow<Grid>();
            Object.SetParent(grid?.Object ?? surface);
            grid?.Reposition();
        }

        home?.Get<Grid>()?.Reposition();
    }

    /// <summary>The player has taken the item up, or it is back in its place.</summary>
    protected virtual void DragChanged()
    {
    }

    protected override void Disabled()
    {
        if (floating != null)
        {
            Land();
        }
    }

    /// <summary>As if it were let go over nothing.</summary>
    internal void PutBack()
    {
        Land();
        OnDragDropRelease(null);
    }

    /// <summary>Back to where it was taken up.</summary>
    private void Land()
    {
        Object.LocalPosition = start;
        Object.Remove(floating!);
        floating = null;
        DragChanged();
    }
}
