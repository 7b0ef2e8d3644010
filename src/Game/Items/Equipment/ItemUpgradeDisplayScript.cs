namespace Vellumbra.Items.Equipment;

/// <summary>An item now and after an upgrade. What the upgrade takes shows where the template has room for it.</summary>
public sealed class ItemUpgradeDisplayScript : Component
{
    private OwnedItem item = null!;

    public ItemDisplayBoxScript ItemDisplayBox { get; set; }

    public Label NameLabel { get; set; }

    public Label OutputDescription { get; set; }

    public Label PostUpgradeDescription { get; set; }

    public ItemNeedScript? InputItem { get; set; }

    public Label? BuildTimeLabel { get; set; }

    /// <summary>Shows the next level.</summary>
    public ItemUpgradeDisplayScript Setup(OwnedItem item)
    {
        this.item = item;
        var definition = ItemHelper.GetItemBase(item)!;
        ItemDisplayBox.Set(item);
        NameLabel.Text = $"{definition.Name} - {ItemHelper.GetRarityText(definition)}";
        OutputDescription.Text = ItemHelper.GetItemDescription(item, withElement: true);
        return ShowUpgradeTo(item.ItemUpgradeLevel + 1);
    }

    public ItemUpgradeDisplayScript ShowUpgradeTo(int level)
    {
        // Without its element, the new text leaves the first line empty: so each new number stands beside the old one.
        PostUpgradeDescription.Text = ItemHelper.GetItemDescription(ItemHelper.CreateOwnedItem(item.ItemId, item.ItemBaseLevel, level), withElement: false);
        var parts = ItemHelper.GetUpgradeRequiredItems(item, level)[0];
        InputItem?.Set(parts.Item.ItemId, parts.Count);
        BuildTimeLabel?.Text = $"Upgrade Time:\n{UiUtils.FormatDuration(TimeSpan.FromSeconds(ItemHelper.GetUpgradeTimeSeconds(item, level)))}";
        return this;
    }
}
