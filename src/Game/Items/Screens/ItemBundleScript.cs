namespace Vellumbra.Items.Screens;

/// <summary>What comes together, in the place of one box: a single thing fills it, several share it.</summary>
public sealed class ItemBundleScript : Component
{
    private static readonly Vector2 Whole = new(132);
    private static readonly Vector2 Shared = new(76);

    public Grid ItemGrid { get; set; }

    public Template ItemDisplayBoxPreFab { get; set; }

    public void Set(IReadOnlyCollection<ClientItemStack> stacks)
    {
        ItemGrid.Cell = stacks.Count > 1 ? Shared : Whole;
        ItemGrid.Fill(ItemHelper.OrderByRarity(stacks), ItemDisplayBoxPreFab, (ItemDisplayBoxScript box, ClientItemStack stack) =>
        {
            box.Get<Widget>()!.Size = ItemGrid.Cell;
            box.Set(stack.Item, stack.Count);
        });
        Get<ScrollView>()!.ResetPosition();
    }
}
