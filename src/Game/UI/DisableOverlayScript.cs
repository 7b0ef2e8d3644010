namespace Vellumbra.UI;

/// <summary>Covers a slot that is still locked. A press tells how to unlock it and does not reach the slot.</summary>
public sealed class DisableOverlayScript : Component
{
    private string message = "NOT SET";

    public Label OverlayLabel { get; set; }

    public void Set(string overlayText, string message)
    {
        OverlayLabel.Text = overlayText;
        this.message = message;
    }

    public void Clicked() => OkayDialog.Instance.Show(message);

    protected override void Reset() => message = "NOT SET";
}
