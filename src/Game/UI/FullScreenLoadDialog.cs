namespace Vellumbra.UI;

/// <summary>
/// Makes the player wait. Screens that ask the server have it shown by <see cref="Screen{T}.Ask"/>. Whoever else shows it closes it
/// on every path, errors included; one closing ends it, however many have shown it.
/// </summary>
public sealed class FullScreenLoadDialog : Popup<FullScreenLoadDialog>
{
    public Label LoadingLabel { get; set; }

    public FullScreenLoadDialog Show(string text)
    {
        LoadingLabel.Text = text;
        return Open();
    }
}
