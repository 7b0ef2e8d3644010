namespace Vellumbra.Items.Core;

/// <summary>
/// Everything the player owns. Equipment, runes and orbs are single items, each with an id of its own; of all else an amount
/// is held. Gold, gems, tickets and experience may stand in any list of items: they are passed on to where they belong.
/// </summary>
public partial class ItemManager : Single<ItemManager>
{
    public delegate void ItemsChangedHandler(IReadOnlyList<OwnedItem> items);

    /// <summary>Raised inside the call that changed something.</summary>
    public event ItemsChangedHandler? ItemsChanged;

    /// <summary>All item definitions by their id, in table order.</summary>
    public IReadOnlyDictionary<int, ItemBase> ItemIndex { get; private set; } = new Dictionary<int, ItemBase>();

    /// <summary>The player's single items, the newest last.</summary>
    public IReadOnlyList<OwnedItem> PlayerItems { get; private set; } = [];

    public bool HasAdRemovalItem => throw new NotImplementedException();

    public bool HasEnergySpeedBooster => throw new NotImplementedException();

    public double EnergyMaxBoosterCount => throw new NotImplementedException();

    public void SetState(IEnumerable<ItemBase> definitions, List<UpgradableItem> items, List<ItemStack>? stackables) =>
        throw new NotImplementedException();

    public void SaveState() => throw new NotImplementedException();

    public void NotifyItemsChanged() => ItemsChanged?.Invoke(PlayerItems);

    public void AddItem(int itemId, double amount, int baseLevel, int upgradeLevel, bool notify) => throw new NotImplementedException();

    /// <summary>Adds items like this one; the given object itself is not kept.</summary>
    public void AddItem(OwnedItem item, double amount, bool notify) => AddItem(item.ItemId, amount, item.ItemBaseLevel, item.ItemUpgradeLevel, notify);

    /// <summary>Takes items that are not in use, the oldest first; when too few are free, none.</summary>
    public void RemoveItem(int itemId, double amount, int baseLevel, int upgradeLevel, bool notify) => throw new NotImplementedException();

    /// <summary>Takes one item like this, unless this one is worn.</summary>
    public void RemoveItem(OwnedItem item) => throw new NotImplementedException();

    /// <summary>Of single items, those in use do not count.</summary>
    public double GetItemCount(int itemId, int baseLevel, int upgradeLevel) => throw new NotImplementedException();

    public bool HasItemStack(int itemId, double amount, int baseLevel, int upgradeLevel) => throw new NotImplementedException();

    public List<OwnedItem> GetPlayerItems(bool includeInUse) => throw new NotImplementedException();

    /// <summary>The single items of any player. Those of others come from the server the first time, or again on request.</summary>
    public IReadOnlyList<OwnedItem> GetPlayerItems(string playerId, bool reload) => throw new NotImplementedException();

    /// <summary>Keeps another player's items, so that heroes can wear them.</summary>
    public void CachePlayerItems(StateLootData record) => throw new NotImplementedException();

    public OwnedItem? GetItem(int upgradableItemId, string playerId) => throw new NotImplementedException();

    public List<OwnedItem> GetMatchingItems(int itemId, int baseLevel, int upgradeLevel, bool includeInUse) => throw new NotImplementedException();

    public List<OwnedItem> GetMatchingItems(Type[] itemTypes, bool includeInUse) => throw new NotImplementedException();

    /// <summary>How many single items that are not in use the bag holds before boxes of them stay shut.</summary>
    public int GetBagCapacity() => throw new NotImplementedException();

    public EquipmentItem? GetRandomEquipmentItem(Rarity rarity, EquipmentType[] equipmentTypes, int minId, int maxId) =>
        throw new NotImplementedException();

    public RuneItem? GetRandomRuneItem(Rarity rarity) => throw new NotImplementedException();
}
