namespace Vellumbra.Unreached;

/// <summary>Names a piece of equipment within a popup window.</summary>
public sealed class ItemPanelScript : Component
{
    public Label Description { get; set; }

    public void Set(EquipmentBase item) => Description.Text = item.Name;

    public void Close() => PopupWindowScript.Instance.Close();
}
