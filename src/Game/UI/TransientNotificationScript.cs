namespace Vellumbra.UI;

/// <summary>
/// One message of <see cref="TransientNotifcationPopup"/>: fades in, stays, fades out and returns to its pool, also while the game
/// stands still.
/// </summary>
public sealed class TransientNotificationScript : Component
{
    private const float FadeSeconds = 0.5f;
    private const float Margin = 60;

    private float displayTime;
    private Action? closed;

    public Label DialogText { get; set; }

    public Sprite InsetBG { get; set; }

    public float Opacity
    {
        get => DialogText.Alpha;
        set => DialogText.Alpha = InsetBG.Alpha = value;
    }

    /// <summary>Prepares the message, hidden.</summary>
    public TransientNotificationScript Set(string text, float displayTime, Action? closed)
    {
        (this.displayTime, this.closed) = (displayTime, closed);
        DialogText.Text = text;
        InsetBG.Size = InsetBG.Size with { X = DialogText.TextSize.X + Margin };
        Object.Active = false;
        return this;
    }

    public void Show()
    {
        Engine.Tweens.StopAll(this);
        Object.Active = true;
        Tween.Value(this, Opacity, 1, FadeSeconds, alpha => Opacity = alpha).Real()
            .Then(() => Tween.Value(this, 1, 0, FadeSeconds, alpha => Opacity = alpha).Real().Delay(displayTime).Then(Close));
    }

    public void Close()
    {
        Engine.Pools.Return(Object);
        closed?.Invoke();
    }

    /// <summary>Ends the message now.</summary>
    public void CloseImmediatly()
    {
        Engine.Tweens.StopAll(this);
        Close();
    }
}
