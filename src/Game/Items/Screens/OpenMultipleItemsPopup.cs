namespace Vellumbra.Items.Screens;

/// <summary>Asks how many of a stack to open at once.</summary>
public sealed class OpenMultipleItemsPopup : Popup<OpenMultipleItemsPopup>
{
    private Action<double>? onOpen;
    private int itemId;

    public Slider ProgressBar { get; set; }

    public ItemDisplayBoxScript ItemDisplayScript { get; set; }

    public Label NumberToOpenLabel { get; set; }

    public Button OpenButton { get; set; }

    /// <summary>0 only while none can be opened.</summary>
    public int NumberToOpen { get; private set; }

    /// <summary>Offers all that the player has; of boxes with equipment, no more than the bag has room for.</summary>
    public OpenMultipleItemsPopup Show(int itemId, Action<double> onOpen)
    {
        (this.itemId, this.onOpen) = (itemId, onOpen);
        var items = ItemManager.Instance;
        var most = items.GetItemCount(itemId);
        if (ItemHelper.FillsBag(itemId))
        {
            most = Math.Clamp(items.GetBagCapacity() - items.GetPlayerItems(false).Count, 0, most);
        }

        ProgressBar.Last = (int)most;
        UpdateNumberToOpen(1);
        return Open();
    }

    public void SliderUpdated() => UpdateNumberToOpen(ProgressBar.Step);

    public void OpenItems()
    {
        Close();
        onOpen?.Invoke(NumberToOpen);
    }

    private void UpdateNumberToOpen(int count)
    {
        NumberToOpen = Math.Clamp(count, Math.Min(1, ProgressBar.Last), ProgressBar.Last);
        ProgressBar.SetStepSilently(NumberToOpen);
        NumberToOpenLabel.Text = $"{NumberToOpen}";
        ItemDisplayScript.Set(ItemHelper.CreateOwnedItem(itemId), NumberToOpen).WithOwnedCount(true);
        OpenButton.CanUse = ProgressBar.CanUse = NumberToOpen > 0;
    }
}
