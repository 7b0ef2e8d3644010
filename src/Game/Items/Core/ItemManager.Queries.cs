namespace Vellumbra.Items.Core;

public partial class ItemManager
{
    private const int BagCapacity = 100;

    /// <summary>Of single items, those in use do not count.</summary>
    public double GetItemCount(int itemId, int baseLevel = 1, int upgradeLevel = 0) => itemId switch
    {
        ItemHelper.GOLD_ITEM_ID => CurrencyManager.Instance.GetCurrencyAmount(CurrencyType.Gold),
        ItemHelper.GEMS_ITEM_ID => CurrencyManager.Instance.GetCurrencyAmount(CurrencyType.Crystal),
        _ when ItemIndex.TryGetValue(itemId, out var definition) && IsSingle(definition) =>
            GetMatchingItems(itemId, baseLevel, upgradeLevel, includeInUse: false).Count,
        _ => stacks.GetValueOrDefault(new(itemId, baseLevel, upgradeLevel))?.Count ?? 0,
    };

    public bool HasItemStack(int itemId, double amount, int baseLevel = 1, int upgradeLevel = 0) =>
        amount <= GetItemCount(itemId, baseLevel, upgradeLevel);

    public bool HasItemStack(ClientItemStack stack) =>
        HasItemStack(stack.Item.ItemId, stack.Count, stack.Item.ItemBaseLevel, stack.Item.ItemUpgradeLevel);

    public bool HasItemStacks(IEnumerable<ClientItemStack> price) => price.All(HasItemStack);

    public List<OwnedItem> GetPlayerItems(bool includeInUse)
    {
        if (includeInUse)
        {
            return [.. items];
        }

        var used = ItemsInUse();
        return items.FindAll(item => !used.Contains(item.Id));
    }

    /// <summary>The single items of any player. Those of others come from the server the first time, or again on request.</summary>
    public IReadOnlyCollection<OwnedItem> GetPlayerItems(string playerId, bool reload) =>
        IsLocal(playerId) ? items : ItemsOf(playerId, reload).Values;

    /// <summary>Keeps another player's items, so that heroes can wear them. He may have some that the game doesn't know.</summary>
    public void CachePlayerItems(StateLootData record)
    {
        var cached = new Dictionary<int, OwnedItem>();
        foreach (var item in (record.Items ?? []).Where(item => ItemIndex.ContainsKey(item.ItemId)).Select(item => OwnedItem.FromModel(item)))
        {
            item.PlayerId = record.PlayerId;
            cached[item.Id] = item;
        }

        othersItems[record.PlayerId] = cached;
    }

    public OwnedItem? GetItem(int upgradableItemId, string playerId) =>
        (IsLocal(playerId) ? itemsById : ItemsOf(playerId, reload: false)).GetValueOrDefault(upgradableItemId);

    public List<OwnedItem> GetMatchingItems(int itemId, int baseLevel, int upgradeLevel, bool includeInUse)
    {
        var matching = items.FindAll(item => item.ItemId == itemId && item.ItemBaseLevel == baseLevel && item.ItemUpgradeLevel == upgradeLevel);
        if (!includeInUse && matching.Count > 0)
        {
            var used = ItemsInUse();
            matching.RemoveAll(item => used.Contains(item.Id));
        }

        return matching;
    }

    /// <summary>Items whose definitions are of one of these classes.</summary>
    public List<OwnedItem> GetMatchingItems(Type[] itemTypes, bool includeInUse) =>
        GetPlayerItems(includeInUse).FindAll(item => Array.Exists(itemTypes, type => type.IsInstanceOfType(ItemIndex[item.ItemId])));

    /// <summary>All that is held in amounts, the rarest first.</summary>
    public List<ClientItemStack> GetMiscItems() =>
        [.. ItemHelper.OrderByRarity(stacks.Values.Select(stack => ItemHelper.ToItemStack(stack.Item, stack.Count)))];

    /// <summary>How many single items that are not in use the bag holds before boxes of them stay shut.</summary>
    public int GetBagCapacity() => (int)(BagCapacity + GameStats.GetVipPerkValue(VipPerk.ItemBagSpace, GameDefinitions.GetVipLevel()));

    /// <summary>One of the definitions, a special one only if the ids say so; none when the content has none like this.</summary>
    public EquipmentItem? GetRandomEquipmentItem(Rarity rarity, EquipmentType[] equipmentTypes, int minId = 0, int maxId = EquipmentItem.FirstSpecialId - 1) =>
        RandomGenerator.Random(
            ItemIndex.Values.OfType<EquipmentItem>()
                .Where(item => item.Rarity == rarity && item.Id >= minId && item.Id <= maxId && equipmentTypes.Contains(item.EquipmentType)),
            1, allowDuplicates: true, null).FirstOrDefault();

    public RuneItem? GetRandomRuneItem(Rarity rarity) =>
        RandomGenerator.Random(ItemIndex.Values.OfType<RuneItem>().Where(item => item.Rarity == rarity), 1, allowDuplicates: true, null).FirstOrDefault();

    /// <summary>Whether another item shows this one's look.</summary>
    public bool IsUsedInTransmog(OwnedItem item) => items.Exists(other => other.TransmogItemId > 0 && other.TransmogItemId == item.Id);

    private static bool IsLocal(string playerId) => playerId == ServerManager.GetPlayerId();

    private Dictionary<int, OwnedItem> ItemsOf(string playerId, bool reload)
    {
        if ((reload || !othersItems.ContainsKey(playerId)) && ServerManager.Instance.GetLootData(playerId, localOnly: false, refresh: true) is { } record)
        {
            CachePlayerItems(record);
        }

        return othersItems.GetValueOrDefault(playerId) ?? [];
    }

    /// <summary>Worn, set into a job or a formation, or lending another item its look.</summary>
    private HashSet<int> ItemsInUse()
    {
        HashSet<int> used = [.. RuneManager.GetRunesUsedInAnyFormation()];
        if (Engine.One<HeroManager>() is { } heroes)
        {
            used.UnionWith(heroes.GetAllEquippedItemIds());
            used.UnionWith(heroes.GetAllEquippedOrbIds());
        }

        used.UnionWith(items.Where(item => item.TransmogItemId > 0).Select(item => item.TransmogItemId));
        return used;
    }

    private double AmountOf(int itemId) => stacks.Values.Sum(stack => stack.Item.ItemId == itemId ? stack.Count : 0);
}
