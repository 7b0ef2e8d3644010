namespace Vellumbra.Workshop;

/// <summary>Breaks equipment, runes and orbs down for materials. What is in use, locked or in a workshop is not offered.</summary>
public sealed class ExchangePanelScript : ExchangePanel<(int ItemId, int BaseLevel, int UpgradeLevel)>
{
    private static readonly Type[] AllTypes = [typeof(EquipmentItem), typeof(RuneItem), typeof(MasteryOrbBase)];

    /// <summary>The classes of items that the list offers.</summary>
    public Type[] ItemTypes { get; set; } = AllTypes;

    protected override void Enabled()
    {
        ItemManager.Instance.ItemsChanged += OnItemsChanged;
        base.Enabled();
    }

    protected override void Disabled() => ItemManager.Instance.ItemsChanged -= OnItemsChanged;

    protected override IReadOnlyDictionary<(int ItemId, int BaseLevel, int UpgradeLevel), double> GetStock() =>
        new OrderedDictionary<(int ItemId, int BaseLevel, int UpgradeLevel), double>(
            ItemHelper.ToOrderedClientItemStacks(GetFreeItems()).Select(stack => KeyValuePair.Create(KindOf(stack.Item), stack.Count)));

    protected override bool IsOffered((int ItemId, int BaseLevel, int UpgradeLevel) kind) =>
        Array.Exists(ItemTypes, type => type.IsInstanceOfType(ItemManager.Instance.ItemIndex[kind.ItemId])) && FilterButton.ItemFilters.Matches(ItemOf(kind));

    protected override void Show(ItemDisplayBoxScript box, (int ItemId, int BaseLevel, int UpgradeLevel) kind, double count, Action click) =>
        box.Set(ItemOf(kind), count, _ => click());

    /// <summary>A quarter of the materials. A single one is not worth the trouble.</summary>
    protected override List<ClientItemStack> GetWorth(IReadOnlyDictionary<(int ItemId, int BaseLevel, int UpgradeLevel), double> things) =>
        [.. things
            .SelectMany(thing => ItemManager.Instance.GetMaterials(ItemOf(thing.Key)).Select(part => (part.Item.ItemId, Count: Math.Ceiling(part.Count / 4 * thing.Value))))
            .GroupBy(part => part.ItemId)
            .Select(part => ItemHelper.CreateItemStack(part.Key, part.Sum(one => one.Count), 1, 0))
            .Where(stack => stack.Count > 1)
            .OrderByDescending(stack => ItemHelper.GetItemBase(stack.Item)?.Rarity)];

    protected override bool Remove(IReadOnlyDictionary<(int ItemId, int BaseLevel, int UpgradeLevel), double> things)
    {
        var gone = GetFreeItems().GroupBy(KindOf).SelectMany(alike => alike.Take((int)things.GetValueOrDefault(alike.Key)));
        GameStats.IncrementStatistic(PlayerStatistic.ItemsExchanged, things.Values.Sum());
        return ItemManager.Instance.RemoveItems([.. gone], notify: false);
    }

    protected override void Finish(List<ClientItemStack> rewards)
    {
        AnalyticsEvents.CustomEvent("Items_Exchanged", true);
        LootRewardPopup.Instance.Show(rewards, null, "Exchange Result", "Items Successfully Exchanged");
        ExchangeItemPopupScript.Instance.Close();
    }

    private static List<OwnedItem> GetFreeItems() =>
        ItemManager.Instance.GetMatchingItems(AllTypes, includeInUse: false).FindAll(item => !item.IsLocked && !WorkshopManager.Instance.IsBeingUpgraded(item));

    private static (int ItemId, int BaseLevel, int UpgradeLevel) KindOf(OwnedItem item) => (item.ItemId, item.ItemBaseLevel, item.ItemUpgradeLevel);

    private static OwnedItem ItemOf((int ItemId, int BaseLevel, int UpgradeLevel) kind) => ItemHelper.CreateOwnedItem(kind.ItemId, kind.BaseLevel, kind.UpgradeLevel);

    private void OnItemsChanged(IReadOnlyList<OwnedItem> items) => Refresh();
}
