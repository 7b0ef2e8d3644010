namespace Vellumbra.Items.Screens;

/// <summary>Tells all about an item.</summary>
public sealed class ItemInfoPopup : Popup<ItemInfoPopup>
{
    private Action? onClose;

    public ItemDisplayBoxScript ItemDisplayBox { get; set; }

    public Label NameLabel { get; set; }

    public Label SmallDescriptionLabel { get; set; }

    public Label DescriptionLabel { get; set; }

    /// <summary>Shows only for an item that looks like another one.</summary>
    public SceneObject TransmogLook { get; set; }

    public ItemDisplayBoxScript TransmogItemDisplayBox { get; set; }

    /// <param name="hero">Who wears the item.</param>
    public ItemInfoPopup Show(OwnedItem item, Action? onClose, bool showActions, JobBasedHeroViewModel? hero)
    {
        this.onClose = onClose;
        SetItem(item, showActions, hero);
        return Open();
    }

    public ItemInfoPopup Show(OwnedItem item, bool showActions) => Show(item, null, showActions, null);

    /// <summary>Tells about what the blueprint makes.</summary>
    public ItemInfoPopup Show(BlueprintRecord blueprint, bool showActions) =>
        Show(CraftingHelper.GetProducedItems(blueprint, 1, -1)[0].Item, null, showActions, null);

    public override void Close()
    {
        Hide();
        onClose?.Invoke();
    }

    private void SetItem(OwnedItem item, bool showActions, JobBasedHeroViewModel? hero)
    {
        ItemDisplayBox.Set(item, 1, _ => { });
        NameLabel.Text = ItemManager.Instance.ItemIndex[item.ItemId].Name;
        SmallDescriptionLabel.Text = ItemHelper.GetItemHeader(item);
        DescriptionLabel.Text = ItemHelper.GetFullDescription(item, hero);

        var owner = string.IsNullOrEmpty(item.PlayerId) ? ServerManager.GetPlayerId() : item.PlayerId;
        TransmogLook.Active = item.TransmogItemId > 0;
        TransmogItemDisplayBox.Set(item.TransmogItemId > 0 ? ItemManager.Instance.GetItem(item.TransmogItemId, owner) : null);
        FitTo(DescriptionLabel, 448);
    }
}
