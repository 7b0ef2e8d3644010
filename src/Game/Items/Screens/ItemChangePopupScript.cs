namespace Vellumbra.Items.Screens;

/// <summary>
/// Lets the player choose an item for a place that holds one: an orb, a rune, a look. <see cref="Show"/> comes first, then what
/// there is to choose from. It changes nothing itself.
/// </summary>
public sealed class ItemChangePopupScript : Popup<ItemChangePopupScript>
{
    // With and without the present item above the list.
    private const float FullHeight = 1280;
    private const float ListHeight = 920;

    private Action<OwnedItem?>? onSelect;
    private bool selectsAtOnce;

    public Label TitleLabel { get; set; }

    public SceneObject ItemSelectWindow { get; set; }

    public ItemDisplayGridScript ItemsGrid { get; set; }

    /// <summary>What the place holds now, with a button that takes it out.</summary>
    public ItemInfoWindow ExistingItemWindow { get; set; }

    /// <summary>What the player is about to choose.</summary>
    public ItemInfoWindow NewItemWindow { get; set; }

    /// <param name="onSelect">Gets the chosen item, or none when the place is to be emptied.</param>
    public ItemChangePopupScript Show(string title, Action<OwnedItem?> onSelect, Action? onClose = null)
    {
        (this.onSelect, WhenClosed, selectsAtOnce) = (onSelect, onClose, false);
        TitleLabel.Text = title;
        CloseNewItemWindow();
        return WithExistingItem(null, null).Open();
    }

    public ItemChangePopupScript WithExistingItem(OwnedItem? item, JobBasedHeroViewModel? hero)
    {
        ExistingItemWindow.Object.Active = item != null;
        Window!.Size = Window.Size with { Y = item == null ? ListHeight : FullHeight };
        if (item != null)
        {
            ExistingItemWindow.SetItem(item, hero);
        }

        return this;
    }

    /// <param name="exclusion">The kind of item whose look is no change.</param>
    public ItemChangePopupScript WithEquipmentType(EquipmentType type, bool includeTransmogged, int exclusion) =>
        SetItems(ItemManager.Instance.GetEquipmentItems(type, includeTransmogged).Where(item => item.ItemId != exclusion));

    /// <summary>Also those that stand in other formations.</summary>
    public ItemChangePopupScript WithRunes(IEnumerable<int> exclusions) =>
        SetItems(ItemManager.Instance.GetRuneItems(true).Where(rune => !exclusions.Contains(rune.Id)));

    public ItemChangePopupScript WithStatOrbs() =>
        SetItems(ItemManager.Instance.GetMatchingItems(
            [typeof(PartyStatMultiplierOrb), typeof(FormationStatMultiplierOrb), typeof(BaseStatMultiplierOrb), typeof(ItemBonusStatMultiplierOrb)], includeInUse: false));

    public ItemChangePopupScript WithSkillOrbs() =>
        SetItems(ItemManager.Instance.GetMatchingItems([typeof(SkillAugmentOrb), typeof(AutoAttackAugmentOrb), typeof(DotAugmentOrb)], includeInUse: false));

    /// <summary>A tap on an item is the choice.</summary>
    public ItemChangePopupScript WithInstantSelect()
    {
        selectsAtOnce = true;
        return this;
    }

    public void Equip() => Choose(NewItemWindow.Item);

    public void UnequipItem() => Choose(null);

    /// <summary>Back to the list.</summary>
    public void CloseNewItemWindow()
    {
        NewItemWindow.Object.Active = false;
        ItemSelectWindow.Active = true;
    }

    private ItemChangePopupScript SetItems(IEnumerable<OwnedItem> items)
    {
        ItemsGrid.Set(ItemHelper.ToOrderedClientItemStacks(items), ItemClicked, orderByRarity: false);
        return this;
    }

    private void ItemClicked(OwnedItem item)
    {
        if (selectsAtOnce)
        {
            Choose(item);
            return;
        }

        NewItemWindow.SetItem(item, null);
        NewItemWindow.Object.Active = true;
        ItemSelectWindow.Active = false;
    }

    private void Choose(OwnedItem? item)
    {
        Close();
        onSelect?.Invoke(item);
    }
}
