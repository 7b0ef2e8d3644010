namespace Vellumbra.Items.Core;

/// <summary>
/// Everything the player owns. Equipment, runes and orbs are single items, each with an id of its own; of all else an amount
/// is held. Gold, gems, tickets and experience may stand in any list of items: they are passed on to where they belong.
/// </summary>
public partial class ItemManager : Single<ItemManager>, IKeepsRecords
{
    private readonly List<OwnedItem> items = [];
    private readonly Dictionary<int, OwnedItem> itemsById = [];
    private readonly OrderedDictionary<ItemKind, ClientItemStack> stacks = [];
    private readonly Dictionary<string, Dictionary<int, OwnedItem>> othersItems = [];

    /// <summary>The highest id ever given: a record may still name an item that is gone.</summary>
    private int lastId;

    public delegate void ItemsChangedHandler(IReadOnlyList<OwnedItem> items);

    /// <summary>Raised inside the call that changed something.</summary>
    public event ItemsChangedHandler? ItemsChanged;

    /// <summary>All item definitions by their id, in table order.</summary>
    public IReadOnlyDictionary<int, ItemBase> ItemIndex { get; private set; } = new Dictionary<int, ItemBase>();

    /// <summary>The player's single items, the newest last.</summary>
    public IReadOnlyList<OwnedItem> PlayerItems => items;

    /// <summary>The amounts held of all other items.</summary>
    public IReadOnlyCollection<ClientItemStack> PlayerStackableItems => stacks.Values;

    public bool HasAdRemovalItem => AmountOf(ItemHelper.AD_REMOVAL_ITEM_ID) > 0;

    public bool HasEnergySpeedBooster => AmountOf(ItemHelper.ENERGY_SPEED_BOOSTER_ITEM_ID) > 0;

    public double EnergyMaxBoosterCount => AmountOf(ItemHelper.ENERGY_MAX_BOOSTER_ITEM_ID);

    RecordOrder IKeepsRecords.RecordOrder => RecordOrder.Items;

    void IKeepsRecords.LoadRecords(LoadedGameData data) => SetState(data.ItemDefinitions, data.LootData.Items, data.LootData.StackableItems);

    public void SetState(IEnumerable<ItemBase> definitions, List<UpgradableItem> owned, List<ItemStack>? stackables)
    {
        ItemIndex = definitions.ToDictionary(item => item.Id);
        items.Clear();
        itemsById.Clear();
        stacks.Clear();
        lastId = owned.Select(item => item.Id).DefaultIfEmpty().Max();
        foreach (var item in owned.ToClientRecord())
        {
            if (itemsById.ContainsKey(item.Id))
            {
                item.Id = ++lastId;
            }

            Keep(item);
        }

        foreach (var stack in stackables ?? [])
        {
            StackOf(new(stack.Item.ItemId, stack.Item.ItemBaseLevel, stack.Item.ItemUpgradeLevel)).Count += stack.Count;
        }

        NotifyItemsChanged();
    }

    /// <summary>Puts all items into the record that keeps them.</summary>
    public void Store(StateLootData record)
    {
        record.Items = items.ToModelRecord();
        record.StackableItems = stacks.Values.ToModelRecord();
    }

    /// <summary>For those who changed what items are used for.</summary>
    public void NotifyItemsChanged() => ItemsChanged?.Invoke(PlayerItems);

    /// <summary>An item that the game does not know, or an amount that is none, is left out, so that the rest of a reward arrives.</summary>
    public void AddItem(int itemId, double amount, int baseLevel = 1, int upgradeLevel = 0, bool notify = true)
    {
        if (!double.IsFinite(amount) || amount < 0)
        {
            Log.Error($"Tried to add {amount} of item {itemId}");
            return;
        }

        switch (itemId)
        {
            case ItemHelper.GOLD_ITEM_ID:
                CurrencyManager.Instance.AddCurrency(CurrencyType.Gold, amount, countAsEarned: true);
                return;
            case ItemHelper.GEMS_ITEM_ID:
                CurrencyManager.Instance.AddCurrency(CurrencyType.Crystal, amount, countAsEarned: true);
                return;
            case ItemHelper.PVP_TICKETS_ITEM_ID:
                CurrencyManager.Instance.AddCurrency(CurrencyType.PvpTickets, amount, countAsEarned: true);
                return;
            case ItemHelper.EXPERIENCE_ITEM_ID:
                ServerManager.Instance.AddCaptainExperience(amount);
                return;
            case ItemHelper.REFERRAL_ITEM_ID when GetItemCount(itemId) >= GameStats.Configuration.MaxReferralItems:
                OkayDialog.Instance.Show("Unable to pick up more of this item type. Max referral items reached. Thanks for referring so many others!", null);
                return;
        }

        if (!ItemIndex.TryGetValue(itemId, out var definition))
        {
            Log.Error($"Tried to add item {itemId}, which the game does not have");
            return;
        }

        if (IsSingle(definition))
        {
            lastId = Math.Max(lastId, ItemsInUse().DefaultIfEmpty().Max());
            for (var i = 0; i < amount; i++)
            {
                var item = ItemHelper.CreateOwnedItem(itemId, baseLevel, upgradeLevel);
                item.Id = ++lastId;
                Keep(item);
            }
        }
        else
        {
            StackOf(new(itemId, baseLevel, upgradeLevel)).Count += amount;
        }

        Changed(notify);
    }

    /// <summary>Adds items like this one; the given object itself is not kept.</summary>
    public void AddItem(OwnedItem item, double amount, bool notify) => AddItem(item.ItemId, amount, item.ItemBaseLevel, item.ItemUpgradeLevel, notify);

    public void AddItemStacks(IEnumerable<ClientItemStack> rewards, bool notify)
    {
        foreach (var stack in rewards)
        {
            AddItem(stack.Item, stack.Count, notify: false);
        }

        if (notify)
        {
            NotifyItemsChanged();
        }
    }

    /// <summary>Takes items that are not in use, the oldest first; when too few are free, none.</summary>
    public void RemoveItem(int itemId, double amount, int baseLevel = 1, int upgradeLevel = 0, bool notify = true)
    {
        if (!double.IsFinite(amount) || amount < 0)
        {
            throw new ArgumentOutOfRangeException(nameof(amount), $"Tried to remove {amount} of item {itemId}");
        }

        switch (itemId)
        {
            case ItemHelper.GOLD_ITEM_ID:
                CurrencyManager.Instance.SpendCurrency(CurrencyType.Gold, amount);
                return;
            case ItemHelper.GEMS_ITEM_ID:
                CurrencyManager.Instance.SpendCurrency(CurrencyType.Crystal, amount);
                return;
            case ItemHelper.EXPERIENCE_ITEM_ID:
                return;
        }

        if (ItemIndex.TryGetValue(itemId, out var definition) && IsSingle(definition))
        {
            var free = GetMatchingItems(itemId, baseLevel, upgradeLevel, includeInUse: false);
            if (free.Count < amount)
            {
                return;
            }

            Forget([.. free.Take((int)amount)]);
        }
        else
        {
            var kind = new ItemKind(itemId, baseLevel, upgradeLevel);
            if (!stacks.TryGetValue(kind, out var stack))
            {
                return;
            }

            if (stack.Count < amount)
            {
                throw new ArgumentOutOfRangeException(nameof(amount), $"Tried to remove {amount}, but {itemId} only has {stack.Count}");
            }

            stack.Count -= amount;
            if (stack.Count < 1)
            {
                stacks.Remove(kind);
            }
        }

        Changed(notify);
    }

    /// <summary>Tests and pays in one step; false when there is too little, and nothing is taken.</summary>
    public bool TrySpend(int itemId, double amount)
    {
        if (!HasItemStack(itemId, amount))
        {
            return false;
        }

        RemoveItem(itemId, amount);
        return true;
    }

    /// <summary>Takes these very items; when one of them is in use or gone, none.</summary>
    public bool RemoveItems(HashSet<OwnedItem> gone, bool notify)
    {
        if (!gone.IsSubsetOf(GetPlayerItems(false)))
        {
            return false;
        }

        Forget(gone);
        Changed(notify);
        return true;
    }

    /// <summary>Takes one item like this, unless this one is worn.</summary>
    public void RemoveItem(OwnedItem item)
    {
        if (item.Id > 0 && HeroManager.Instance.IsItemEquipped(item))
        {
            Log.Error($"Trying to remove {item.Id}, but it is equipped");
            return;
        }

        RemoveItem(item.ItemId, 1, item.ItemBaseLevel, item.ItemUpgradeLevel);
    }

    public void RemoveItemStack(ClientItemStack stack) =>
        RemoveItem(stack.Item.ItemId, stack.Count, stack.Item.ItemBaseLevel, stack.Item.ItemUpgradeLevel);

    public void RemoveItemStack(IEnumerable<ClientItemStack> price, bool notify)
    {
        foreach (var stack in price)
        {
            RemoveItem(stack.Item.ItemId, stack.Count, stack.Item.ItemBaseLevel, stack.Item.ItemUpgradeLevel, notify: false);
        }

        if (notify)
        {
            NotifyItemsChanged();
        }
    }

    private static bool IsSingle(ItemBase definition) => definition is EquipmentItem or RuneItem or MasteryOrbBase;

    private void Keep(OwnedItem item)
    {
        items.Add(item);
        itemsById.Add(item.Id, item);
    }

    private void Forget(HashSet<OwnedItem> gone)
    {
        items.RemoveAll(gone.Contains);
        foreach (var item in gone)
        {
            itemsById.Remove(item.Id);
        }
    }

    private ClientItemStack StackOf(ItemKind kind) => stacks.GetOrAdd(kind, () => ItemHelper.ToItemStack(kind.CreateItem(), 0));

    private void Changed(bool notify)
    {
        if (notify)
        {
            NotifyItemsChanged();
        }

        SaveTimer.Ask();
    }
}
