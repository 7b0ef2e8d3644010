/*
 * Supplies the exchange with the player's free items, grouped by ItemKind, and pays in materials.
 * GetFreeItems is the common source: GetStock counts its items and Remove picks the actual ones
 * from it. ItemTypes and the filter button narrow only what is offered, while the stock covers
 * AllTypes, so a choice survives a change of either. Each material is rounded up per kind before
 * the totals are made, and totals of one or less are dropped.
 */
namespace Vellumbra.Workshop;

/// <summary>Breaks equipment, runes and orbs down for materials. What is in use, locked or in a workshop is not offered.</summary>
public sealed class ExchangePanelScript : ExchangePanel<ItemKind>
{
    public static Type[] AllTypes { get; } = [typeof(EquipmentItem), typeof(RuneItem), typeof(MasteryOrbBase)];

    /// <summary>The classes of items that the list offers.</summary>
    public Type[] ItemTypes { get; set; } = AllTypes;

    protected override void Enabled()
    {
        // Subscribed only while the panel is enabled. Changes in between are caught up with by the
        // base method, which clears the filter and reads the stock anew.
        ItemManager.Instance.ItemsChanged += OnItemsChanged;
        base.Enabled();
    }

    protected override void Disabled() => ItemManager.Instance.ItemsChanged -= OnItemsChanged;

    protected override IReadOnlyDictionary<ItemKind, double> GetStock() =>
        new OrderedDictionary<ItemKind, double>(ItemHelper.ToOrderedClientItemStacks(GetFreeItems()).Select(stack => KeyValuePair.Create(ItemKind.Of(stack.Item), stack.Count)));

    /// <summary>
    /// Both tests must hold: the item's class is among ItemTypes, and the player's filter lets it
    /// through.
    /// </summary>
    protected override bool IsOffered(ItemKind kind) =>
        Array.Exists(ItemTypes, type => type.IsInstanceOfType(ItemManager.Instance.ItemIndex[kind.ItemId])) && FilterButton.ItemFilters.Matches(kind.CreateItem());

    protected override Rarity RarityOf(ItemKind kind) => ItemManager.Instance.ItemIndex[kind.ItemId].Rarity;

    protected override void Show(ItemDisplayBoxScript box, ItemKind kind, double count, Action click) =>
        box.Set(kind.CreateItem(), count, _ => click());

    /// <summary>A quarter of the materials. A single one is not worth the trouble.</summary>
    protected override List<ClientItemStack> GetWorth(IReadOnlyDictionary<ItemKind, double> things) =>
        [.. ItemHelper.OrderByRarity(ItemHelper.Total(things
            .SelectMany(thing => ItemManager.Instance.GetMaterials(thing.Key.CreateItem()).Select(part => ItemHelper.ToItemStack(part.Item, Math.Ceiling(part.Count / 4 * thing.Value)))))
            .Where(stack => stack.Count > 1))];

    protected override bool Remove(IReadOnlyDictionary<ItemKind, double> things)
    {
        // Turns counts back into single items: with 5 alike and 2 chosen, the first 2 go. A kind
        // that was not chosen has the count 0 and gives up none.
        var gone = GetFreeItems().GroupBy(ItemKind.Of).SelectMany(alike => alike.Take((int)things.GetValueOrDefault(alike.Key)));
        GameStats.IncrementStatistic(PlayerStatistic.ItemsExchanged, things.Values.Sum());
        return ItemManager.Instance.RemoveItems([.. gone], notify: false);
    }

    protected override void Finish(List<ClientItemStack> rewards)
    {
        AnalyticsEvents.CustomEvent("Items_Exchanged");
        LootRewardPopup.Give(rewards, "Exchange Result", "Items Successfully Exchanged");
        ExchangeItemPopupScript.Instance.Close();
    }

    /// <summary>
    /// Stock and removal must share this rule, or a kind could be counted that Remove then does not
    /// find.
    /// </summary>
    private static List<OwnedItem> GetFreeItems() =>
        ItemManager.Instance.GetMatchingItems(AllTypes, includeInUse: false).FindAll(item => !item.IsLocked && !WorkshopManager.Instance.IsBeingUpgraded(item));

    private void OnItemsChanged(IReadOnlyList<OwnedItem> items) => Refresh();
}
