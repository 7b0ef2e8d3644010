using Vellumbra.Content;

namespace Vellumbra.Packer;

/// <summary>Recipes, offers, costs and rewards name items that exist, in amounts above 0.</summary>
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
        }
    }
}
