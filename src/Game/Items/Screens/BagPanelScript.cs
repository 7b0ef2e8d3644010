/*
 * A tab that goes on is stored by ShowTab, which scrolls to the top and rebuilds. Rebuild fills
 * the one grid with either blueprint stacks or item stacks, both passed through the filter button,
 * and sets the texts and the exchange button to suit the tab. A click on a box opens the
 * ItemInfoPopup with its actions. While the page is enabled, events of the ItemManager and the
 * WorkshopManager mark it as changed.
 */
namespace Vellumbra.Items.Screens;

/// <summary>
/// These names are shown to the player: the watermark prints them as they stand, so a renamed
/// member changes the text on the page.
/// </summary>
public enum BagTab
{
    Equipment,
    Runes,
    Items,
    Potions,
    Blueprints,
}

/// <summary>The player's bag: all that he has and nobody uses.</summary>
public sealed class BagPanelScript : Screen<BagPanelScript>
{
    private BagTab tab;

    public Label WatermarkLabel { get; set; }

    public Label ItemCountLabel { get; set; }

    public SceneObject ExchangeMultipleButton { get; set; }

    public FilterButtonScript FilterButton { get; set; }

    public ScrollView ItemScrollView { get; set; }

    public Grid ItemsGrid { get; set; }

    public Template ItemPrefab { get; set; }

    /// <summary>Called by each tab. Of the two that a press changes, only the one that goes on matters.</summary>
    public void ShowTab(BagTab chosen, bool isOn)
    {
        if (isOn)
        {
            tab = chosen;
            ShowFromTop();
        }
    }

    public void ShowFromTop()
    {
        ItemScrollView.ResetPosition();
        Rebuild();
    }

    public void ShowExchangeMultiple()
    {
        switch (tab)
        {
            case BagTab.Blueprints:
                ExchangeBlueprintsPopup.Instance.Show();
                break;
            case BagTab.Equipment:
                ExchangeItemPopupScript.Instance.ShowEquipmentOnly();
                break;
            case BagTab.Runes:
                ExchangeItemPopupScript.Instance.ShowRunesOnly();
                break;
            // Left for Items and Potions, the tabs on which Rebuild hides the exchange button.
            default:
                ExchangeItemPopupScript.Instance.ShowAll();
                break;
        }
    }

    /// <summary>The page is filled when it opens, and again after each change while it is open.</summary>
    protected override void Enabled()
    {
        // Each subscription has its counterpart in Disabled. Without that, a closed page would
        // still be called, and twice for each change once it had opened again.
        ItemManager.Instance.ItemsChanged += OnItemsChanged;
        WorkshopManager.Instance.BlueprintsChanged += MarkChanged;
        // Changes made while the page was closed raised no call here, so it starts from fresh
        // data.
        Rebuild();
    }

    protected override void Disabled()
    {
        ItemManager.Instance.ItemsChanged -= OnItemsChanged;
        WorkshopManager.Instance.BlueprintsChanged -= MarkChanged;
    }

    protected override void Rebuild()
    {
        if (tab == BagTab.Blueprints)
        {
            ItemsGrid.Fill(GetBlueprints(), ItemPrefab, (ItemDisplayBoxScript box, ClientBlueprintStack stack) =>
                box.Set(stack, blueprint => ItemInfoPopup.Instance.Show(blueprint, showActions: true)));
        }
        else
        {
            ItemsGrid.Fill(GetStacks(), ItemPrefab, (ItemDisplayBoxScript box, ClientItemStack stack) =>
                box.Set(stack.Item, stack.Count, item => ItemInfoPopup.Instance.Show(item, showActions: true)));
        }

        var isLimited = tab is BagTab.Equipment or BagTab.Runes;
        // An empty Runes tab reads "Defeat bosses to obtain Runes", an empty Potions tab "You do
        // not have any Potions".
        WatermarkLabel.Text = ItemsGrid.Count > 0 ? $"{tab}" : isLimited ? $"Defeat bosses to obtain {tab}" : $"You do not have any {tab}";
        // Counts the player's items and not the boxes in the grid, so the filter does not alter
        // it, and Equipment and Runes show the same figures.
        ItemCountLabel.Text = isLimited ? $"{ItemManager.Instance.GetPlayerItems(false).Count}/{ItemManager.Instance.GetBagCapacity()}" : "";
        ExchangeMultipleButton.Active = tab is not (BagTab.Items or BagTab.Potions);
    }

    /// <summary>
    /// The event hands over a list that MarkChanged has no use for. A named method also lets
    /// Disabled remove the same handler, which a second lambda would not.
    /// </summary>
    private void OnItemsChanged(IReadOnlyList<OwnedItem> items) => MarkChanged();

    private IEnumerable<ClientBlueprintStack> GetBlueprints() => CraftingHelper.OrderByRarity(
        WorkshopManager.Instance.BlueprintStacks.Where(stack => FilterButton.ItemFilters.Matches(CraftingHelper.GetBlueprint(stack))));

    /// <summary>
    /// One comparison serves both remaining tabs. On Potions it keeps buffs and game speed-ups,
    /// because true equals true; on Items it keeps everything else, because false equals false.
    /// Rebuild does not come here for Blueprints.
    /// </summary>
    private List<ClientItemStack> GetStacks() => tab switch
    {
        BagTab.Equipment => GetStacks(typeof(EquipmentItem)),
        BagTab.Runes => GetStacks(typeof(RuneItem), typeof(MasteryOrbBase)),
        _ => ItemManager.Instance.GetMiscItems().FindAll(stack =>
            ItemHelper.GetItemBase(stack.Item) is BuffItem or GameSpeedUpItem == (tab == BagTab.Potions) && FilterButton.ItemFilters.Matches(stack.Item)),
    };

    /// <summary>
    /// An item of any one of the types will do. Those in use are left out, and the filter is
    /// applied before the rest are stacked.
    /// </summary>
    private List<ClientItemStack> GetStacks(params Type[] types) =>
        ItemHelper.ToOrderedClientItemStacks(ItemManager.Instance.GetMatchingItems(types, includeInUse: false).FindAll(FilterButton.ItemFilters.Matches));
}
