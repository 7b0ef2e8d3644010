using Vellumbra.Content;

namespace Vellumbra.Checks;

/// <summary>Recipes, offers, costs and rewards name items that exist, of a level and in amounts above 0.</summary>
public sealed class ItemReferenceCheck : TableCheck
{
    protected override IEnumerable<Problem> Run(Tables tables, ContentPack pack)
    {
        foreach (var row in tables.Everywhere<ItemStack>())
        {
            if (row.Value.Item is null || !tables.HasItem(row.Value.Item.ItemId))
            {
                yield return row.Problem($"there is no item {row.Value.Item?.ItemId}");
            }
            else if (!(row.Value.Count > 0))
            {
                yield return row.Problem($"the amount of item {row.Value.Item.ItemId} must be above 0");
            }
            else if (row.Value.Item.ItemBaseLevel < 1)
            {
                // Players own items from level 1 up: one of no level could never be used.
                yield return row.Problem($"item {row.Value.Item.ItemId} needs an ItemBaseLevel of at least 1");
            }
        }
    }
}
