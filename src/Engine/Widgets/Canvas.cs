using System.Numerics;
using Vellumbra.Drawing;

namespace Vellumbra.Widgets;

/// <summary>
/// The interface of a game: all that hangs below scene roots of the layer UI. One list says both who covers whom and who
/// gets the click; it is made anew only when something in it has changed.
/// </summary>
public sealed class Canvas(Engine engine)
{
    public const float Width = 1080;
    public const float Height = 1920;

    /// <summary>Small things take presses over at least this many units.</summary>
    private const float FingerSize = 88;

    private readonly Dictionary<string, SceneObject> screens = [];
    private readonly List<PanelItems> panels = [];
    private bool isStale = true;
    private long arrangement = -1;
    private long openings;

    /// <summary>Told of every control that the player presses, before that has any effect.</summary>
    public event Action<Control>? Pressed;

    /// <summary>Told of every control that the player presses in vain.</summary>
    public event Action<Control>? Refused;

    /// <summary>The screen of that template in the running scene.</summary>
    public SceneObject? Screen(string name) => screens.TryGetValue(name, out var found) && found.Exists ? found : null;

    /// <summary>A popup is open, which takes all presses beneath it.</summary>
    public bool HasBackdrop => Panels().Exists(panel => panel.Items.Exists(IsBackdrop));

    /// <summary>Builds a scene, and hangs every screen into it that names one of its nodes.</summary>
    public SceneObject Build(string scene)
    {
        var root = engine.Templates.Find(scene).Build();
        foreach (var (name, home) in engine.Templates.Screens())
        {
            if ((root.Name == home ? root : root.Find(home)) is { } node)
            {
                screens[name] = engine.Templates.Find(name).Build(node);
            }
        }

        return root;
    }

    /// <summary>Puts what shows now into the list, the hindmost first.</summary>
    public void Draw(DrawList list)
    {
        foreach (var panel in Panels())
        {
            var clips = Open(list, panel.Panel);
            var first = list.Commands.Length;
            foreach (var drawn in panel.Items)
            {
                if (drawn is not Widget { Opacity: <= 0 })
                {
                    list.Show(drawn);
                }
            }

            if (panel.Panel is { Clips: true } soft && soft.Softness != Vector2.Zero)
            {
                list.Soften(first, soft.OnCanvas(soft.Size), soft.Softness);
            }

            for (; clips > 0; clips--)
            {
                list.PopClip();
            }
        }

        if (engine.Input.ShowsKeys)
        {
            KeyHints.Draw(engine, list);
        }
    }

    /// <summary>The foremost widget at the point that the test lets through.</summary>
    /// <param name="open">Shows all that it holds, as if there were room for it.</param>
    public Widget? At(Vector2 point, Func<Widget, bool> test, ScrollView? open = null)
    {
        var found = Panels();
        for (var i = found.Count - 1; i >= 0; i--)
        {
            if (!IsInSight(found[i].Panel, point, open))
            {
                continue;
            }

            for (var j = found[i].Items.Count - 1; j >= 0; j--)
            {
                if (found[i].Items[j] is Widget widget && test(widget) && widget.Contains(point, widget is Control ? FingerSize : 0))
                {
                    return widget;
                }
            }
        }

        return null;
    }

    /// <summary>What keys can reach, of the widgets that the test lets through, the foremost first.</summary>
    public IEnumerable<T> Reachable<T>(Func<T, bool> test)
        where T : Widget => Panels().SelectMany(panel => panel.Items).OfType<T>().Reverse().Where(widget => test(widget) && IsReachable(widget));

    /// <summary>Does nothing take the presses that are meant for the widget? If it has scrolled out of sight, it is asked for where it will come back.</summary>
    public bool IsReachable(Widget widget)
    {
        var view = widget.Object.Parent?.GetAbove<ScrollView>();
        return widget is not Control { TakesPresses: false }
            && At(widget.Object.Position, one => Stops(one) && Scrolls(one), view) == widget
            && (view == null || At(view.PlaceFor(widget), one => Stops(one) && !Scrolls(one)) == view);

        bool Stops(Widget one) => one == widget || one.TakesPointer;

        bool Scrolls(Widget one) => view == null || one.Object.IsBelow(view.Object);
    }

    /// <summary>The foremost view that has more than it shows, unless something lies over it.</summary>
    public ScrollView? ViewInReach() => Panels().SelectMany(panel => panel.Items).OfType<ScrollView>().Reverse().FirstOrDefault(view =>
        view.HasMore() && At(view.Object.Position, one => one == view || (one.TakesPointer && !one.Object.IsBelow(view.Object))) == view);

    private static bool IsBackdrop(IDrawn drawn) => drawn is Sprite { Solid: true } sprite && IsFilledBy(sprite);

    internal static bool IsFilledBy(Sprite sprite) => sprite.Size.X >= Width && sprite.Size.Y >= Height;

    internal void Change() => isStale = true;

    internal void TellPress(Control control) => Pressed?.Invoke(control);

    internal void TellRefusal(Control control) => Refused?.Invoke(control);

    internal long NextOpening() => ++openings;

    private List<PanelItems> Panels()
    {
        if (isStale || arrangement != engine.Scene.Arrangement)
        {
            isStale = false;
            arrangement = engine.Scene.Arrangement;
            Arrange();
        }

        return panels;
    }

    private void Arrange()
    {
        var screens = new List<PanelItems>();
        var loose = new PanelItems(null, 0);
        foreach (var root in engine.Scene.Roots)
        {
            if (root.Layer == Layers.UI && root.IsActive)
            {
                Collect(root, null, null, loose, screens);
            }
        }

        screens.Add(loose);
        panels.Clear();
        foreach (var screen in screens.OrderBy(screen => screen.Depth).ThenBy(screen => screen.Panel?.Opened ?? 0))
        {
            // The screen's own panel first; what lies inside can't fall behind it.
            panels.Add(screen);
            panels.AddRange(screen.Inner.OrderBy(inner => inner.Depth));
        }

        panels.RemoveAll(panel => panel.Items.Count == 0);
        foreach (var panel in panels)
        {
            panel.Sort();
        }
    }

    private static void Collect(SceneObject node, Widget? around, PanelItems? screen, PanelItems items, List<PanelItems> screens)
    {
        var panel = node.Get<ClipPanel>();
        if (panel is { IsEnabled: true })
        {
            if (screen == null || panel.Floats)
            {
                items = screen = new PanelItems(panel, panel.Depth);
                screens.Add(screen);
            }
            else
            {
                items = new PanelItems(panel, Math.Max(panel.Depth, items.Depth));
                screen.Inner.Add(items);
            }
        }

        for (var i = 0; i < node.Components.Count; i++)
        {
            if (node.Components[i] is IDrawn drawn && node.Components[i].IsEnabled)
            {
                items.Items.Add(drawn);
            }
        }

        if (node.Get<Widget>() is { } widget)
        {
            widget.Around = around;
            around = widget;
        }

        for (var i = 0; i < node.Children.Count; i++)
        {
            if (node.Children[i].IsActive)
            {
                Collect(node.Children[i], around, screen, items, screens);
            }
        }
    }

    /// <summary>Opens the clip areas of the panel and those around it, and says how many.</summary>
    private static int Open(DrawList list, ClipPanel? panel)
    {
        if (panel == null)
        {
            return 0;
        }

        var count = panel.Floats ? 0 : Open(list, PanelAround(panel));
        if (panel.Clips)
        {
            var (corner, size) = panel.OnCanvas(panel.Size);
            list.PushClip(corner, size);
            count++;
        }

        return count;
    }

    private static bool IsInSight(ClipPanel? panel, Vector2 point, ScrollView? open)
    {
        for (; panel != null && panel != open; panel = panel.Floats ? null : PanelAround(panel))
        {
            if (panel.Clips)
            {
                var (corner, size) = panel.OnCanvas(panel.Size);
                if (point.X < corner.X || point.Y < corner.Y || point.X > corner.X + size.X || point.Y > corner.Y + size.Y)
                {
                    return false;
                }
            }
        }

        return true;
    }

    private static ClipPanel? PanelAround(ClipPanel panel)
    {
        var around = panel.Around;
        while (around is not null and not ClipPanel)
        {
            around = around.Around;
        }

        return (ClipPanel?)around;
    }

    /// <summary>What one panel holds.</summary>
    private sealed class PanelItems(ClipPanel? panel, int depth)
    {
        public ClipPanel? Panel { get; } = panel;

        public int Depth { get; } = depth;

        public List<PanelItems> Inner { get; } = [];

        public List<IDrawn> Items { get; } = [];

        public void Sort()
        {
            // Most panels leave all depths equal, and the list is in order as it was collected.
            if (Items.Exists(item => DepthOf(item) != 0))
            {
                var sorted = Items.OrderBy(DepthOf).ToList();
                Items.Clear();
                Items.AddRange(sorted);
            }
        }

        /// <summary>A panel's own depth is for its place among panels; a scroll bar lies behind what it scrolls.</summary>
        private int DepthOf(IDrawn item) => item == Panel ? 0 : item.Depth;
    }
}
