/*
 * Shows the materials, products and build time of an order for a given number of units. Setup
 * takes all amounts from CraftingHelper, so the box follows the same rules as the crafting itself.
 * The text describes only the first product, so a blueprint must have at least one.
 */
namespace Vellumbra.Workshop;

/// <summary>What so many units of a blueprint take, give and last.</summary>
public sealed class BlueprintDisplayBoxScript : Component
{
    /// <summary>Missing where the price has been paid.</summary>
    public Grid? InputItemGrid { get; set; }

    public Template? InputItemPrefab { get; set; }

    public ItemBundleScript OutputItemGrid { get; set; }

    public Label OutputDescription { get; set; }

    public void Setup(BlueprintRecord blueprint, int count, int level)
    {
        InputItemGrid?.Fill(
            ItemHelper.OrderByRarity(CraftingHelper.GetRequiredItems(blueprint, count)),
            InputItemPrefab!,
            (ItemNeedScript cell, ClientItemStack stack) => cell.Set(stack.Item.ItemId, stack.Count));
        // A negative level stands for the one at which items would be made now.
        var output = CraftingHelper.GetProducedItems(blueprint, count, level);
        OutputItemGrid.Set(output);
        // Time grows in proportion to the count: 3 units at a factor of 20 take 60 seconds.
        var time = TimeSpan.FromSeconds((double)count * blueprint.ProductionTimeFactor);
        OutputDescription.Text = $"{ItemHelper.GetNamedDescription(output[0].Item)}\n\nBuild Time: {UiUtils.FormatDuration(time)}";
    }
}
