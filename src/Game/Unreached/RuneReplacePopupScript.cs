namespace Vellumbra.Unreached;

/// <summary>Decides what a rune slot holds: the rune that is there, none, or one that no formation uses. Closing it is the answer.</summary>
public sealed class RuneReplacePopupScript : Popup<RuneReplacePopupScript>
{
    private OwnedItem? currentRune;

    /// <summary>The list of free runes.</summary>
    public SceneObject ReplacePopup { get; set; }

    public ItemDisplayGridScript RunesGrid { get; set; }

    public Label ReplaceWatermarkLabel { get; set; }

    /// <summary>Shows the rune that may take the place of the present one.</summary>
    public ItemPopupScript ItemPopupScript1 { get; set; }

    /// <summary>Shows the present rune; for an empty slot, the one that may fill it.</summary>
    public ItemPopupScript ItemPopupScript2 { get; set; }

    /// <param name="onDone">Gets what the slot is to hold.</param>
    public void Set(OwnedItem? currentRune, Action<OwnedItem?> onDone)
    {
        this.currentRune = currentRune;
        WhenClosed = () => onDone(this.currentRune);
        ReloadRunes();
        Open();
        if (currentRune == null)
        {
            ShowItemReplacePopup();
        }
        else
        {
            ShowItemPopup(currentRune);
        }
    }

    /// <summary>Back to the list or, where only the present rune shows, out of the popup.</summary>
    public void HideItemPopup()
    {
        ShowPanels(first: false, second: false);
        if (!ReplacePopup.Active)
        {
            Close();
        }
    }

    private void ReloadRunes()
    {
        var runes = ItemManager.Instance.GetRuneItems(false)
            .GroupBy(rune => rune.ItemId)
            .SelectMany(kind => kind.GroupBy(rune => rune.ItemUpgradeLevel))
            .Select(alike => ItemHelper.ToItemStack(alike.First(), alike.Count()))
            .ToList();
        RunesGrid.Set(runes, SelectRune, orderByRarity: false);
        ReplaceWatermarkLabel.Text = runes.Count > 0 ? "Runes" : "Defeat bosses to get more runes";
    }

    private void ShowItemPopup(OwnedItem rune)
    {
        AnalyticsEvents.CustomEvent("Runes_Edit_Show");
        ReplacePopup.Active = false;
        ShowPanels(first: false, second: true);
        ItemPopupScript2.Set(rune);
        ItemPopupScript2.SetActions(new() { ["Remove"] = () => Choose(null), ["Replace"] = ShowItemReplacePopup });
    }

    private void ShowItemReplacePopup()
    {
        AnalyticsEvents.CustomEvent("Runes_Replace_Show");
        ReplacePopup.Active = true;
        ShowPanels(first: false, second: false);
    }

    private void SelectRune(OwnedItem rune)
    {
        ShowPanels(currentRune != null, second: true);
        ItemPopupScript2.Set(currentRune ?? rune);
        var chosen = currentRune == null ? ItemPopupScript2 : ItemPopupScript1;
        chosen.Set(rune);
        chosen.SetActions(new() { [currentRune == null ? "Use" : "Replace"] = () => Choose(rune) });
    }

    private void Choose(OwnedItem? rune)
    {
        currentRune = rune;
        ItemManager.Instance.NotifyItemsChanged();
        Close();
    }

    private void ShowPanels(bool first, bool second) => (ItemPopupScript1.Object.Active, ItemPopupScript2.Object.Active) = (first, second);
}
