/*
 * Converts whole lists by calling the FromModel or ToModel of the element's class on each element
 * and collecting the results in a new list. The overloads share two names, and the compiler picks
 * one by the element type of the sequence. The production queues differ: their elements are told
 * apart at run time by a type switch, and OfType then removes the nulls it yields. A queue of an
 * upgrade, a null and a blueprint thus comes out with two entries, so positions may shift there.
 */
namespace Vellumbra.Model;

using Workshop = ZorvaneServer.Model.Model.Equipment.Workshop;

/// <summary>Turns lists of stored records into the game's own and back, element by element in their order.</summary>
public static class ClientRecordExtensions
{
    /// <summary>
    /// The spread runs the query at once, so adding to or removing from the source afterwards does
    /// not change the result. A null element stays as a null in its place, since FromModel passes
    /// null through.
    /// </summary>
    public static List<ClientItemStack> ToClientRecord(this IEnumerable<ItemStack> records) => [.. records.Select(record => ClientItemStack.FromModel(record))];

    public static List<ItemStack> ToModelRecord(this IEnumerable<ClientItemStack> stacks) => [.. stacks.Select(record => ClientItemStack.ToModel(record))];

    public static List<OwnedItem> ToClientRecord(this IEnumerable<UpgradableItem> records) => [.. records.Select(record => OwnedItem.FromModel(record))];

    public static List<UpgradableItem> ToModelRecord(this IEnumerable<OwnedItem> items) => [.. items.Select(record => OwnedItem.ToModel(record))];

    /// <summary>
    /// Equal stacks are not merged: two records of one blueprint with counts 2 and 3 remain two
    /// entries.
    /// </summary>
    public static List<ClientBlueprintStack> ToClientRecord(this IEnumerable<BlueprintStack> records) => [.. records.Select(record => ClientBlueprintStack.FromModel(record))];

    public static List<BlueprintStack> ToModelRecord(this IEnumerable<ClientBlueprintStack> stacks) => [.. stacks.Select(record => ClientBlueprintStack.ToModel(record))];

    public static List<BlueprintRecord> ToClientRecord(this IEnumerable<Blueprint> records) => [.. records.Select(record => BlueprintRecord.FromModel(record))];

    public static List<Blueprint> ToModelRecord(this IEnumerable<BlueprintRecord> blueprints) => [.. blueprints.Select(record => BlueprintRecord.ToModel(record))];

    /// <summary>
    /// Workshop is the alias declared above, which settles which class of that name is meant.
    /// </summary>
    public static List<WorkshopRecord> ToClientRecord(this IEnumerable<Workshop> records) => [.. records.Select(record => WorkshopRecord.FromModel(record))];

    public static List<Workshop> ToModelRecord(this IEnumerable<WorkshopRecord> workshops) => [.. workshops.Select(record => WorkshopRecord.ToModel(record))];

    public static List<ShopItemViewModel> ToClientRecord(this IEnumerable<ShopItemDefinition> records) => [.. records.Select(record => ShopItemViewModel.FromModel(record))];

    public static List<ShopItemDefinition> ToModelRecord(this IEnumerable<ShopItemViewModel> offers) => [.. offers.Select(record => ShopItemViewModel.ToModel(record))];

    /// <summary>
    /// Trade offers have an element type of their own and so reach this overload, not the one for
    /// ShopItemDefinition.
    /// </summary>
    public static List<TradeShopItem> ToClientRecord(this IEnumerable<ShopTradeItemDefinition> records) => [.. records.Select(record => TradeShopItem.FromModel(record))];

    public static List<ShopTradeItemDefinition> ToModelRecord(this IEnumerable<TradeShopItem> offers) => [.. offers.Select(record => TradeShopItem.ToModel(record))];

    /// <summary>An empty entry, or one of an unknown kind, is left out.</summary>
    public static List<ProductionRecord> ToClientRecord(this IEnumerable<ProductionItem> queue) =>
    [
        .. queue.Select(ProductionRecord? (entry) => entry switch
        {
            ItemUpgradeProductionItem upgrade => ItemUpgradeProductionRecord.FromModel(upgrade),
            BlueprintProductionItem blueprint => BlueprintProductionRecord.FromModel(blueprint),
            _ => null,
        }).OfType<ProductionRecord>(),
    ];

    /// <summary>An empty entry, or one of an unknown kind, is left out.</summary>
    public static List<ProductionItem> ToModelRecord(this IEnumerable<ProductionRecord> queue) =>
    [
        .. queue.Select(ProductionItem? (order) => order switch
        {
            ItemUpgradeProductionRecord upgrade => ItemUpgradeProductionRecord.ToModel(upgrade),
            BlueprintProductionRecord blueprint => BlueprintProductionRecord.ToModel(blueprint),
            _ => null,
        }).OfType<ProductionItem>(),
    ];
}
