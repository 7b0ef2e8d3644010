/*
 * Compares the worn item with a candidate and reports the choice through a callback. Show stores
 * the callbacks and the hero, fills the grid and describes the present item on both sides; a click
 * in the grid then replaces the new side and enables the select button. Selecting and removing
 * both end in Choose, which closes the popup and calls back, with null for removal.
 */
namespace Vellumbra.Items.Screens;

/// <summary>Lets the player choose what a hero wears in a place, the old beside the new. It changes nothing itself.</summary>
public sealed class ItemSelectionPanelScript : Popup<ItemSelectionPanelScript>
{
    private Action<OwnedItem?> onSelect = null!;
    private JobBasedHeroViewModel ownerHero = null!;

    public ItemDisplayGridScript EquipItemsGrid { get; set; }

    public Label ReplaceWatermarkLabel { get; set; }

    public ItemDisplayBoxScript OldItemDisplay { get; set; }

    public Label OldItemDescLabel { get; set; }

    public ItemDisplayBoxScript NewItemDisplay { get; set; }

    public Label NewItemDescLabel { get; set; }

    public Grid ButtonTable { get; set; }

    public Button RemoveButton { get; set; }

    public Button EquipItemSelectButton { get; set; }

    /// <summary>
    /// Stays null from Show until the first click, and the select button is disabled for just as
    /// long.
    /// </summary>
    public OwnedItem? SelectedItem { get; private set; }

    /// <param name="selectAction">Gets the chosen item, or none to take the present one off.</param>
    public void Show(OwnedItem? current, Action? closeAction, Action<OwnedItem?> selectAction, IReadOnlyCollection<OwnedItem> candidates, JobBasedHeroViewModel hero)
    {
        (WhenClosed, onSelect, ownerHero, SelectedItem) = (closeAction, selectAction, hero, null);
        EquipItemsGrid.ClearSelection();
        EquipItemsGrid.Set(ItemHelper.ToOrderedClientItemStacks(candidates), ItemClick, orderByRarity: false);
        ReplaceWatermarkLabel.Text = candidates.Count > 0 ? "Equipment" : "Defeat bosses to get more Equipment";
        Describe(current, OldItemDisplay, OldItemDescLabel);
        // Until something is picked, the new side repeats the present item, or both sides have no
        // text if nothing is worn.
        Describe(current, NewItemDisplay, NewItemDescLabel);
        RemoveButton.Object.Active = current != null;
        EquipItemSelectButton.CanUse = false;
        ButtonTable.Reposition();
        Open();
    }

    public void RemoveClick() => Choose(null);

    public void SelectClick() => Choose(SelectedItem);

    private void ItemClick(OwnedItem item)
    {
        SelectedItem = item;
        EquipItemsGrid.ToggleSelection(item);
        Describe(item, NewItemDisplay, NewItemDescLabel);
        EquipItemSelectButton.CanUse = true;
    }

    private void Choose(OwnedItem? item)
    {
        // Closes first, so that a callback that shows this popup again does not have it closed
        // right afterwards.
        Close();
        onSelect(item);
    }

    private void Describe(OwnedItem? item, ItemDisplayBoxScript box, Label text)
    {
        // Uses ownerHero, which Show must therefore set before it describes anything.
        box.Set(item, 1, null, ownerHero);
        text.Text = item == null ? "" : ItemHelper.GetItemDescription(item, withElement: true);
    }
}
