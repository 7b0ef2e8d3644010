namespace Vellumbra.Items.Core;

/// <summary>Rules about items, and the ids of those that rules know.</summary>
public abstract partial class ItemHelper : ItemIds
{
    public static OwnedItem CreateOwnedItem(int itemId, int baseLevel, int upgradeLevel) =>
        new() { ItemId = itemId, ItemBaseLevel = baseLevel, ItemUpgradeLevel = upgradeLevel };

    public static ClientItemStack CreateItemStack(int itemId, double amount, int baseLevel, int upgradeLevel) =>
        new() { Item = CreateOwnedItem(itemId, baseLevel, upgradeLevel), Count = amount };
}
