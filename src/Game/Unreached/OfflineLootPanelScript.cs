namespace Vellumbra.Unreached;

/// <summary>Explains the vault within a popup window, whose contents bring a way out of their own.</summary>
public sealed class OfflineLootPanelScript : Component
{
    private PopupWindowScript popup = null!;

    public Label Description { get; set; }

    public void Set(PopupWindowScript popup, string description)
    {
        this.popup = popup;
        Description.Text = description;
    }

    public void Close() => popup.Close();
}
