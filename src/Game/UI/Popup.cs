namespace Vellumbra.UI;

/// <summary>
/// A screen that opens over the others. A <c>Show</c> of its own fills it, calls <see cref="Open"/> and returns the popup for
/// further settings. A second one replaces what the first has set; nothing queues.
/// </summary>
public abstract class Popup<T> : Screen<T>, IBeginsClosed where T : Popup<T>
{
    private const float AppearSeconds = 0.12f;
    private const float SizeAtFirst = 0.92f;

    private static readonly Vector2 Middle = new(42, 411);
    private static readonly Vector2 Aside = new(1140, 411);

    private int? usualDepth;

    /// <summary>What the popup's contents lie on. It can be made as high as they need.</summary>
    public Widget? Window { get; set; }

    /// <summary>The player can do something here that other screens show.</summary>
    protected virtual bool CanChangeOthers => true;

    /// <summary>How often the popup has been opened; so a callback can be seen to have opened it again.</summary>
    protected int Openings { get; private set; }

    /// <summary>Runs once, when the popup has closed; so it may open it anew.</summary>
    protected Action? WhenClosed { get; set; }

    public virtual void Close()
    {
        var action = WhenClosed;
        WhenClosed = null;
        Hide();
        action?.Invoke();
    }

    /// <summary>Lays the popup in front of a screen that it would open behind, until it is opened anew. It never lies further back than usual.</summary>
    public T WithPanelDepth(int depth)
    {
        var panel = Get<ClipPanel>()!;
        usualDepth ??= panel.Depth;
        panel.Depth = Math.Max(usualDepth.Value, depth);
        return (T)this;
    }

    protected T Open()
    {
        Openings++;
        if (usualDepth != null)
        {
            WithPanelDepth(0);
        }

        var wasOpen = Object.Active;
        Object.LocalPosition = Middle;
        Object.Active = true;
        Engine.Input.Rest();
        if (!wasOpen && Engine.IsShown)
        {
            Appear(Get<ClipPanel>()!);
        }

        return (T)this;
    }

    /// <summary>How the popup comes into sight. Everything in it works from the first moment on.</summary>
    protected virtual void Appear(ClipPanel panel) => Tween.Value(panel, 0, 1, AppearSeconds, part =>
    {
        panel.Alpha = part;
        Object.LocalScale = new Vector2(SizeAtFirst + ((1 - SizeAtFirst) * part));
    }).Real();

    protected void Hide()
    {
        if (Object.Active)
        {
            if (Get<ClipPanel>() is { } panel)
            {
                Engine.Tweens.StopAll(panel);
                panel.Alpha = 1;
            }

            Object.LocalScale = Vector2.One;
            Object.LocalPosition = Aside;
            Object.Active = false;
            Engine.Input.Rest();

            if (CanChangeOthers)
            {
                // Whatever lay beneath is in front again, and the player may own other things by now.
                Engine.One<UIUpdater>()?.Object.GetAllBelow<IScreen>().ForEach(screen => screen.MarkChanged());
            }
        }
    }

    /// <summary>Makes the window high enough for a text that may be long, within what the canvas holds.</summary>
    /// <param name="others">The height that everything else takes.</param>
    protected void FitTo(Label text, float others) => FitTo(text.TextSize.Y, others);

    protected void FitTo(float content, float others) => Window?.Size = Window.Size with { Y = Math.Clamp(content + others, 480, 1500) };
}
