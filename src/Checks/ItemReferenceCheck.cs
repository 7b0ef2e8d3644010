using Vellumbra.Content;

namespace Vellumbra.Checks;

/// <summary>Recipes, offers, costs and rewards name items that exist, of a level and in amounts above 0.</summary>
public sealed class ItemReferenceCheck : TableCheck
{
    protected override IEnumerable<Problem> Run(Tables tables, ContentPack pack) => Faults(tables.Everywhere<ItemStack>(), stack =>
    [
        // Players own items from level 1 up: one of no level could never be used.
        stack.Item is null || !tables.HasItem(stack.Item.ItemId) ? $"there is no item {stack.Item?.ItemId}"
        : !(stack.Count > 0) ? $"the amount of item {stack.Item.ItemId} must be above 0"
        : stack.Item.ItemBaseLevel < 1 ? $"item {stack.Item.ItemId} needs an ItemBaseLevel of at least 1"
        : null,
    ]);
}
