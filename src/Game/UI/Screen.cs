namespace Vellumbra.UI;

/// <summary>
/// A page, popup or panel of which the game has one. What changes its data calls <see cref="MarkChanged"/>, as often as it
/// likes: the screen rebuilds once a frame, and only while it is seen.
/// </summary>
public abstract class Screen<T> : Single<T> where T : Screen<T>
{
    private bool hasChanged;

    public bool IsOpen => Object.IsActive;

    public void MarkChanged() => hasChanged = true;

    /// <summary>Shows the present data.</summary>
    protected virtual void Rebuild()
    {
    }

    protected override void LateFrame()
    {
        if (hasChanged)
        {
            hasChanged = false;
            Rebuild();
        }
    }
}

/// <summary>
/// A screen that opens over the others. A <c>Show</c> of its own fills it, calls <see cref="Open"/> and returns the popup for
/// further settings. A second one replaces what the first has set; nothing queues.
/// </summary>
public abstract class Popup<T> : Screen<T> where T : Popup<T>
{
    private static readonly Vector2 Middle = new(42, 411);
    private static readonly Vector2 Aside = new(1140, 411);

    /// <summary>What the popup's contents lie on. It can be made as high as they need.</summary>
    public Widget? Window { get; set; }

    /// <summary>How often the popup has been opened; so a callback can be seen to have opened it again.</summary>
    protected int Openings { get; private set; }

    public virtual void Close() => Hide();

    protected T Open()
    {
        Openings++;
        Object.LocalPosition = Middle;
        Object.Active = true;
        return (T)this;
    }

    protected void Hide()
    {
        Object.LocalPosition = Aside;
        Object.Active = false;
    }

    protected override void Created() => Close();

    /// <summary>Makes the window high enough for a text that may be long, within what the canvas holds.</summary>
    /// <param name="others">The height that everything else takes.</param>
    protected void FitTo(Label text, float others) => FitTo(text.TextSize.Y, others);

    protected void FitTo(float content, float others)
    {
        if (Window != null)
        {
            Window.Size = Window.Size with { Y = Math.Clamp(content + others, 480, 1500) };
        }
    }
}
