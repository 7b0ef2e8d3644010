namespace Vellumbra.Items.Screens;

/// <summary>What something takes: the item, how many the player has, and how many it takes.</summary>
public sealed class ItemNeedScript : Component
{
    public ItemDisplayBoxScript Box { get; set; }

    public Label? Caption { get; set; }

    public Label Amount { get; set; }

    /// <param name="needed">Without it, only what the player has is told.</param>
    public void Set(int itemId, double? needed = null)
    {
        Box.Set(ItemHelper.CreateOwnedItem(itemId));
        Box.CurrencyDisplay.Object.Active = false;
        Amount.Text = needed == null ? UiUtils.AbbreviateNumber(ItemManager.Instance.GetItemCount(itemId)) : GetText(itemId, needed.Value);
    }

    /// <summary>The same where there is room for an amount only.</summary>
    public static string GetText(int itemId, double needed)
    {
        var owned = ItemManager.Instance.GetItemCount(itemId);
        var text = $"{UiUtils.AbbreviateNumber(owned)} / {UiUtils.AbbreviateNumber(needed)}";
        return owned < needed ? $"[FF0000]{text}[-]" : text;
    }
}
