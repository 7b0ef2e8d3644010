namespace Vellumbra.Items.Screens;

/// <summary>Describes an item within another screen.</summary>
public sealed class ItemInfoWindow : Component
{
    public ItemDisplayBoxScript ItemDisplayBox { get; set; }

    public Label NameLabel { get; set; }

    public Label SmallDescriptionLabel { get; set; }

    public Label DescriptionLabel { get; set; }

    public OwnedItem? Item { get; private set; }

    /// <param name="hero">Who wears the item, if anybody does.</param>
    /// <param name="inShort">Beside another item there is less room.</param>
    public void SetItem(OwnedItem item, JobBasedHeroViewModel? hero, bool inShort = true)
    {
        Item = item;
        ItemDisplayBox.Set(item);
        NameLabel.Text = ItemManager.Instance.ItemIndex[item.ItemId].Name;
        SmallDescriptionLabel.Text = ItemHelper.GetItemHeader(item);
        DescriptionLabel.Text = ItemHelper.GetFullDescription(item, hero, inShort);
        DescriptionLabel.Object.GetAbove<ScrollView>()?.ResetPosition();
    }
}
