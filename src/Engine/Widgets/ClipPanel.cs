using System.Numerics;

namespace Vellumbra.Widgets;

/// <summary>
/// Holds widgets together: a panel is wholly in front of another or wholly behind it. Among the outermost ones, the screens,
/// the larger depth is in front, then the one opened last; those inside lie in front of the panel around them.
/// </summary>
public class ClipPanel : Widget
{
    /// <summary>Cuts off what reaches beyond the panel's size.</summary>
    public bool Clips { get; set; } = true;

    /// <summary>How far from its edges, sideways and upright, the panel's content begins to fade.</summary>
    public Vector2 Softness { get; set; }

    /// <summary>Leaves the panels around it and stands by its own depth: an item on its way to another place.</summary>
    public bool Floats
    {
        get;
        set
        {
            field = value;
            Object?.Engine.Canvas.Change();
        }
    }

    internal long Opened { get; private set; }

    protected override void Enabled() => Opened = Engine.Canvas.NextOpening();
}
