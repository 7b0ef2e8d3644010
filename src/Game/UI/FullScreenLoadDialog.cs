namespace Vellumbra.UI;

/// <summary>
/// Makes the player wait. Screens that ask the server have it shown by <see cref="Screen{T}.Ask"/>. Whoever else shows it closes it
/// on every path, errors included; one closing ends it, however many have shown it.
/// </summary>
public sealed class FullScreenLoadDialog : Popup<FullScreenLoadDialog>
{
    public Label LoadingLabel { get; set; }

    /// <summary>Or a screen that asks behind it whenever it is shown would ask without end.</summary>
    protected override bool CanChangeOthers => false;

    public FullScreenLoadDialog Show(string text)
    {
        LoadingLabel.Text = text;
        if (!IsOpen)
        {
            Open();
        }

        return this;
    }

    /// <summary>Most answers come at once. The player has to wait from the first moment on, but a flash would only disturb.</summary>
    protected override void Appear(ClipPanel panel)
    {
        panel.Alpha = 0;
        Tween.Value(panel, 0, 1, 0.2f, alpha => panel.Alpha = alpha).Delay(0.2f).Real();
    }
}
