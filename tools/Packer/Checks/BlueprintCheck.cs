using Vellumbra.Content;

namespace Vellumbra.Packer;

/// <summary>
/// Equipment, runes and orbs have blueprints with their own ids already. One recipe combines parts into the scroll that the
/// tutorial makes, at the price and in the time that it tells.
/// </summary>
public sealed class BlueprintCheck : TableCheck
{
    protected override IEnumerable<Problem> Run(Tables tables, ContentPack pack)
    {
        if (tables.Items.Count == 0)
        {
            return [];
        }

        var derived = tables.Items.Where(row => row.Value is EquipmentItem or RuneItem or MasteryOrbBase).Select(row => row.Value.Id).ToHashSet();
        var problems = Repeated(tables.TradeBlueprints, blueprint => blueprint.Id, "the id")
            .Concat(tables.TradeBlueprints.Where(row => derived.Contains(row.Value.Id)).Select(row => row.Problem("an item has a blueprint with this id already")))
            .Concat(tables.TradeBlueprints.Where(row => row.Value.ProducedItems is not { Count: > 0 } || row.Value.RequiredItems is null).Select(row => row.Problem("it must take and make something")));
        return tables.TradeBlueprints.Any(row => IsTutorialScroll(row.Value))
            ? problems
            : problems.Append(new Problem(
                "tables/item_definitions/TradeBlueprints.json", "file",
                "one combining recipe must make a scroll of at most 25,000,000 gold and 500 item parts within two hours"));
    }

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
