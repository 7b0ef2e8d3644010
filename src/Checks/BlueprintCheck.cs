/*
 * Holds the trade blueprints against the items. It first gathers the ids of items that bring a
 * blueprint of their own, then reports each recipe that clashes with one of these or has unusable
 * parts, products or time. At the end it looks over all recipes once more for the one that the
 * tutorial needs, and reports its absence as a problem of the whole file.
 */
using Vellumbra.Content;

namespace Vellumbra.Checks;

/// <summary>
/// Equipment, runes and orbs have blueprints with their own ids already. One recipe combines parts into the scroll that the
/// tutorial makes, at the price and in the time that it tells.
/// </summary>
public sealed class BlueprintCheck : TableCheck
{
    protected override IEnumerable<Problem> Run(Tables tables, ContentPack pack)
    {
        // Without items there is nothing to compare with, and the missing tutorial recipe would be
        // reported for nothing.
        if (tables.Items.Count == 0)
        {
            return [];
        }

        // These ids serve twice: no trade blueprint may repeat one, and no recipe may take such an
        // item as a material.
        var derived = tables.Items.Where(row => row.Value is EquipmentItem or RuneItem or MasteryOrbBase).Select(row => row.Value.Id).ToHashSet();
        // Each condition given to All describes the fault, not the rule. Comparing with false lets
        // a missing list pass in the later rules, as the rule that it must take and make something
        // reports it already.
        var problems = Repeated(tables.TradeBlueprints, blueprint => blueprint.Id, "the id")
            .Concat(All(tables.TradeBlueprints, blueprint => derived.Contains(blueprint.Id), "an item has a blueprint with this id already"))
            .Concat(All(tables.TradeBlueprints, blueprint => blueprint.ProducedItems is not { Count: > 0 } || blueprint.RequiredItems is null, "it must take and make something"))
            .Concat(All(tables.TradeBlueprints, blueprint => blueprint.ProducedItems?.TrueForAll(stack => stack.Count > 0) == false || blueprint.ProductionTimeFactor < 1, "it must make some of each thing, and take time for it"))
            .Concat(All(tables.TradeBlueprints, blueprint => blueprint.RequiredItems?.TrueForAll(stack => IsMaterial(stack, derived)) == false, "it must take amounts of materials, at level 1"));
        return tables.TradeBlueprints.Any(row => IsTutorialScroll(row.Value))
            ? problems
            : problems.Append(new Problem(
                "tables/item_definitions/TradeBlueprints.json", "file",
                "one combining recipe must make a scroll of at most 25,000,000 gold and 500 item parts within two hours"));
    }

    /// <summary>The workshop pays with nothing else.</summary>
    private static bool IsMaterial(ItemStack stack, HashSet<int> singleItems) =>
        stack is { Count: > 0, Item: { ItemBaseLevel: 1, ItemUpgradeLevel: 0 } } && !singleItems.Contains(stack.Item.ItemId);

    /// <summary>
    /// Only the first product counts, and any part other than gold and item parts rules the recipe
    /// out. A recipe of 20,000,000 gold and 400 item parts that takes 7200 seconds passes; with 501
    /// parts it does not.
    /// </summary>
    private static bool IsTutorialScroll(Blueprint blueprint) =>
        blueprint is { IsCombineBlueprint: true, ProductionTimeFactor: <= 7200, RequiredItems: not null }
        && blueprint.ProducedItems?.FirstOrDefault()?.Item?.ItemId == ItemIds.SCROLL_ITEM_ID
        && blueprint.RequiredItems.All(stack => stack.Item?.ItemId switch
        {
            ItemIds.GOLD_ITEM_ID => stack.Count <= 25_000_000,
            ItemIds.ITEM_PARTS_ITEM_ID => stack.Count <= 500,
            _ => false,
        });
}
