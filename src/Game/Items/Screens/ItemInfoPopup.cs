/*
 * Shows one item, or the first product of a blueprint, with the buttons that suit it. The Show
 * overloads set WhenClosed and blueprint, then go through SetItem, which stores what is shown and
 * refreshes the text, the look, the buttons and the layout in that order. Rebuild and the lock
 * toggle run SetItem again from the stored fields. The button methods pass the work on to
 * ItemManager, WorkshopManager or another popup.
 */
namespace Vellumbra.Items.Screens;

/// <summary>Tells all about an item, and offers what the player can do with it.</summary>
public sealed class ItemInfoPopup : Popup<ItemInfoPopup>
{
    /// <summary>Everything but the text.</summary>
    private const float FrameHeight = 580;

    /// <summary>From the window's middle: how far the lock moves the buttons aside.</summary>
    private const float BesideLock = 124;

    private OwnedItem item = null!;
    /// <summary>
    /// Decides the mode: when set, the item is just a sample of the product, so using, locking and
    /// transmog are not offered and an exchange concerns the blueprint.
    /// </summary>
    private BlueprintRecord? blueprint;
    private bool showActions;
    private JobBasedHeroViewModel? hero;

    public ItemInfoWindow ItemInfo { get; set; }

    /// <summary>The item whose look this one has.</summary>
    public ItemDisplayBoxScript TransmogItemDisplayBox { get; set; }

    public SceneObject TransmogLook { get; set; }

    public SceneObject TransmogClearButton { get; set; }

    public Grid ButtonGrid { get; set; }

    public Button UseButton { get; set; }

    public Label UseButtonLabel { get; set; }

    public Button ExchangeButton { get; set; }

    /// <summary>Opens several at once, or lends the item another look.</summary>
    public Button UseAllButton { get; set; }

    public Label UseAllButtonLabel { get; set; }

    public SceneObject LockButton { get; set; }

    public SceneObject LockToggle { get; set; }

    /// <param name="showActions">In the bag the item can be used and exchanged.</param>
    /// <param name="hero">Who wears the item.</param>
    public ItemInfoPopup Show(OwnedItem item, Action? onClose, bool showActions, JobBasedHeroViewModel? hero)
    {
        (WhenClosed, blueprint) = (onClose, null);
        // ShowButtons reads blueprint, so it must be cleared before this; a value left from an
        // earlier Show would hide the use and lock buttons.
        SetItem(item, showActions, hero);
        return Open();
    }

    public ItemInfoPopup Show(OwnedItem item, bool showActions) => Show(item, null, showActions, null);

    /// <summary>Tells about what the blueprint makes.</summary>
    public ItemInfoPopup Show(BlueprintRecord blueprint, bool showActions)
    {
        (WhenClosed, this.blueprint) = (null, blueprint);
        SetItem(CraftingHelper.GetProducedItems(blueprint, 1, -1)[0].Item, showActions, null);
        return Open();
    }

    public void UseOneItem() => UseAmount(1);

    public void UseAllItems()
    {
        // The same test picks the label in ShowButtons, so button and action agree. Otherwise, an
        // item that fills the bag needs room for at least one before the amount is asked.
        if (ItemHelper.CanTransmog(item))
        {
            Close();
            TransmogPopupScript.Instance.Show(item, HeroManager.Instance.GetHeroWithEquipment(item));
        }
        else if (!ItemHelper.FillsBag(item.ItemId) || ItemManager.Instance.CheckRoom(1))
        {
            OpenMultipleItemsPopup.Instance.Show(item.ItemId, UseAmount);
        }
    }

    public void Exchange()
    {
        // Both managers get Close as a callback, so the popup closes when they call it and not as
        // soon as the button is pressed.
        if (blueprint != null)
        {
            WorkshopManager.Instance.ExchangeBlueprint(blueprint, Close);
        }
        else
        {
            ItemManager.Instance.ExchangeItem(item, Close);
        }
    }

    public void ToggleLockItem()
    {
        ItemManager.Instance.SetItemLocked(item, !item.IsLocked);
        // Refreshes everything and not just the toggle, because the lock also decides whether an
        // exchange is offered.
        SetItem(item, showActions, hero);
    }

    public void ClearTransmog() => YesNoDialog.Instance.Show(
        "Clear Transmog?",
        () =>
        {
            ItemManager.Instance.ClearTransmog(item);
            Close();
        });

    public void Share() => UiUtils.Invite($"this level {item.ItemBaseLevel} item in #vellumbra");

    protected override void Rebuild() => SetItem(item, showActions, hero);

    private void UseAmount(double amount)
    {
        ItemManager.Instance.UseItem(item.ItemId, amount, 1, 0);
        Close();
    }

    private void SetItem(OwnedItem item, bool showActions, JobBasedHeroViewModel? hero)
    {
        (this.item, this.showActions, this.hero) = (item, showActions, hero);
        ItemInfo.SetItem(item, hero, inShort: false);
        ShowLook();
        ShowButtons();
        // Comes after the text is set, since the height follows the description.
        FitTo(ItemInfo.DescriptionLabel, FrameHeight);

        // Without a lock, the buttons have room in the middle.
        ButtonGrid.Object.LocalPosition = ButtonGrid.Object.LocalPosition with { X = LockButton.Active ? BesideLock : 0 };
    }

    private void ShowLook()
    {
        // An item without a PlayerId counts as the player's own. The look is then searched among
        // the items of that same owner.
        var owner = string.IsNullOrEmpty(item.PlayerId) ? ServerManager.GetPlayerId() : item.PlayerId;
        TransmogLook.Active = item.TransmogItemId > 0;
        TransmogClearButton.Active = owner == ServerManager.GetPlayerId();
        TransmogItemDisplayBox.Set(item.TransmogItemId > 0 ? ItemManager.Instance.GetItem(item.TransmogItemId, owner) : null);
    }

    private void ShowButtons()
    {
        var items = ItemManager.Instance;
        var definition = items.ItemIndex[item.ItemId];
        var isBox = definition is RandomLootBoxItem or GachaLootBoxItem;
        var canUse = showActions && blueprint == null && definition.IsConsumable;
        var canTransmog = blueprint == null && ItemHelper.CanTransmog(item);

        UseButton.Object.Active = canUse && items.HasItemStack(item.ItemId, 1);
        UseButtonLabel.Text = isBox ? "Open" : "Use";
        // One box offers just "Open"; from two on, "Open X..." joins it. An item that can be
        // transmogged takes this button over, whatever showActions says.
        UseAllButton.Object.Active = canTransmog || (canUse && isBox && items.HasItemStack(item.ItemId, 2));
        UseAllButtonLabel.Text = canTransmog ? "Transmog" : "Open X...";
        // The "or" belongs to the type pattern, so the lock, in-use and upgrade tests apply to all
        // three kinds: a locked rune can't be exchanged, and neither can a locked helmet.
        ExchangeButton.Object.Active = showActions && (blueprint != null
            ? WorkshopManager.Instance.HasBlueprintStack(blueprint.Id, 1)
            : definition is EquipmentItem or RuneItem or MasteryOrbBase && !item.IsLocked && !items.IsItemInUse(item) && !WorkshopManager.Instance.IsBeingUpgraded(item));
        ButtonGrid.Reposition();

        LockButton.Active = blueprint == null && ItemHelper.IsEquipmentOrRune(item) && ItemHelper.IsOwnedByPlayer(item);
        LockToggle.Active = item.IsLocked;
    }
}
