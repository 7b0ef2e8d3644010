/*
 * Show keeps the workshop, drops the last choice and fills the grid; a click there leads to
 * SelectItem, which sets the slider's end and proposes the next level. The slider and the half and
 * max buttons all go through UpdateLevel, the one place that sets TargetUpgradeLevel and repaints
 * what depends on it. StartProduction hands workshop, item and level to the WorkshopManager and
 * closes. Half, Most, Limit and UpdateLevel read the selected item, so they need one to be chosen.
 */
namespace Vellumbra.Items.Equipment;

/// <summary>Chooses an item for a workshop to improve, and the level that it shall reach.</summary>
public sealed class ItemUpgradeSelectPopupScript : Popup<ItemUpgradeSelectPopupScript>
{
    private WorkshopRecord workshop = null!;
    private OwnedItem? selected;

    public ItemUpgradeDisplayScript ItemUpgradeDisplay { get; set; }

    public ItemDisplayGridScript ItemDisplayGrid { get; set; }

    public FilterButtonScript FilterButton { get; set; }

    public ChoiceListScript ChoiceList { get; set; }

    public Slider NumberToBuildSlider { get; set; }

    public Label NumberToBuildText { get; set; }

    public Button HalfButton { get; set; }

    public Button MaxButton { get; set; }

    public Button BuildButton { get; set; }

    public int TargetUpgradeLevel { get; private set; }

    /// <summary>
    /// Half of the level that can be afforded, not of the steps still to go. With 10 affordable, an
    /// item at level 4 gets 5, while one at level 7 is lifted from 5 to 8.
    /// </summary>
    private int Half => Limit(ItemHelper.GetMaxAffordableUpgradeLevel(selected!) / 2);

    private int Most => Limit(ItemHelper.GetMaxAffordableUpgradeLevel(selected!));

    public void Show(WorkshopRecord workshop)
    {
        (this.workshop, selected) = (workshop, null);
        Open();
        ShowFromTop();
        ItemDisplayGrid.ClearSelection();
        // With no item, the buttons stay unusable until the player picks one.
        SelectItem(null);
    }

    public void ShowFromTop()
    {
        ItemDisplayGrid.Get<ScrollView>()!.ResetPosition();
        Rebuild();
    }

    public void SliderUpdated() => UpdateLevel(NumberToBuildSlider.Step);

    public void BuildHalf() => UpdateLevel(Half);

    public void BuildMax() => UpdateLevel(Most);

    public void StartProduction()
    {
        // Needs a selected item; SelectItem keeps the build button unusable while there is none.
        WorkshopManager.Instance.StartProduction(workshop, selected!, TargetUpgradeLevel);
        Close();
    }

    /// <summary>Offers what can still be improved: what heroes wear first, then the rarest.</summary>
    protected override void Rebuild()
    {
        var items = ItemManager.Instance;
        HashSet<int> worn = [.. HeroManager.Instance.GetAllEquippedItemIds()];
        // Items already in a workshop or at their highest level are left out. True sorts above
        // false in descending order, which puts worn items first; keepOrder asks the grid to leave
        // this order alone.
        ItemDisplayGrid.SetNonStacked(
            items.GetEquipmentItems(true).Concat(items.GetRuneItems(true))
                .Where(item => !WorkshopManager.Instance.IsBeingUpgraded(item) && item.ItemUpgradeLevel < ItemHelper.GetMaxUpgradeLevel(item) && FilterButton.ItemFilters.Matches(item))
                .OrderByDescending(item => worn.Contains(item.Id))
                .ThenByDescending(item => ItemHelper.GetItemBase(item)!.Rarity)
                .ThenByDescending(item => item.ItemLevel),
            SelectItem,
            keepOrder: true);
        ChoiceList.Set(selected != null, ItemDisplayGrid.ItemGrid.Count);
        if (selected != null)
        {
            // What the player can afford may have changed since, so the same level is checked and
            // painted again.
            UpdateLevel(TargetUpgradeLevel);
        }
    }

    private void SelectItem(OwnedItem? item)
    {
        selected = item;
        ChoiceList.Set(item != null, ItemDisplayGrid.ItemGrid.Count);
        // The last word only when there is no item; otherwise UpdateLevel, called below, sets all
        // three anew.
        HalfButton.CanUse = MaxButton.CanUse = BuildButton.CanUse = item != null;
        if (item != null)
        {
            ItemDisplayGrid.ToggleSelection(item);
            ItemUpgradeDisplay.Setup(item);
            // Must come before UpdateLevel, because Limit clamps to this end and would otherwise
            // use the one of the item chosen before. Math.Clamp throws if the next level lies
            // above it; the grid lists only items below their maximum.
            NumberToBuildSlider.Last = ItemHelper.GetMaxUpgradeLevel(item);
            UpdateLevel(item.ItemUpgradeLevel + 1);
        }
    }

    /// <summary>The next level at least.</summary>
    private int Limit(int level) => Math.Clamp(level, selected!.ItemUpgradeLevel + 1, NumberToBuildSlider.Last);

    private void UpdateLevel(int level)
    {
        TargetUpgradeLevel = Limit(level);
        // SliderUpdated leads to this method, so a slider that reported this step would call it
        // again.
        NumberToBuildSlider.SetStepSilently(TargetUpgradeLevel);
        NumberToBuildText.Text = $"{TargetUpgradeLevel:N0} / {NumberToBuildSlider.Last}";
        ItemUpgradeDisplay.ShowUpgradeTo(TargetUpgradeLevel);
        // Limit never goes below the next level, even if that is too dear: an item at level 3 with
        // 3 affordable still shows 4, and the button is then off.
        BuildButton.CanUse = ItemHelper.HasUpgradeRequiredItems(selected!, TargetUpgradeLevel);
        (HalfButton.CanUse, MaxButton.CanUse) = (TargetUpgradeLevel != Half, TargetUpgradeLevel != Most);
    }
}
