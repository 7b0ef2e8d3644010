namespace ZorvaneServer.Model.Model.Equipment;

/// <summary>
/// An amount of one item. Stacks have no equality of their own, and the first of several often decides something:
/// they are kept in lists.
/// </summary>
public class ItemStack
{
    public ItemStack()
    {
    }

    /// <summary>Of a stackable item.</summary>
    public ItemStack(int itemId, double count) => (Item, Count) = (new() { ItemId = itemId, ItemBaseLevel = 1 }, count);

    /// <summary>Of a stackable item only the definition, and levels where they matter, are filled.</summary>
    public UpgradableItem Item { get; set; }

    public double Count { get; set; }
}
