namespace Vellumbra.Items.Core;

/// <summary>What items have in common that are worth the same, and may lie on one stack.</summary>
public readonly record struct ItemKind(int ItemId, int BaseLevel, int UpgradeLevel)
{
    public static ItemKind Of(OwnedItem item) => new(item.ItemId, item.ItemBaseLevel, item.ItemUpgradeLevel);

    public OwnedItem CreateItem() => ItemHelper.CreateOwnedItem(ItemId, BaseLevel, UpgradeLevel);
}
