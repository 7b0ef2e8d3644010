/*
 * Show picks the slot to preview and makes a private copy of the wearer, or a placeholder hero if
 * there is none. Each choice of a look comes back through SetLookItem, which dresses that one copy
 * twice, for the picture before and the picture after, and then refreshes the cost. Transmog
 * checks that a look is chosen and that the player has one transmog item, asks, and lets the
 * ItemManager apply the change. Until then only the copy has been altered.
 */
namespace Vellumbra.Items.Equipment;

/// <summary>Gives an item the look of another one, after the player has seen a hero in both.</summary>
public sealed class TransmogPopupScript : Popup<TransmogPopupScript>
{
    /// <summary>Whoever stands in for a hero looks like this job, if it can wear the item.</summary>
    private const int PlaceholderJob = 25;

    private OwnedItem restyledItem = null!;
    private OwnedItem? lookItem;
    private JobBasedHeroModel hero = null!;
    /// <summary>
    /// Show must set this before CreatePlaceholder runs, which looks for a job that can wear the
    /// item in this slot.
    /// </summary>
    private EquipmentSlot previewSlot;

    public HeroInfoPanelScript BeforeHeroInfo { get; set; }

    public HeroInfoPanelScript AfterHeroInfo { get; set; }

    public ItemDisplayBoxScript SourceItemDisplay { get; set; }

    public ItemDisplayBoxScript TargetItemDisplay { get; set; }

    public ItemDisplayBoxScript CostItemDisplay { get; set; }

    public Button TransmogButton { get; set; }

    public Label TransmogButtonLabel { get; set; }

    /// <param name="wearer">Whoever wears the item; without one, somebody tries it on.</param>
    public TransmogPopupScript Show(OwnedItem item, JobBasedHeroModel? wearer)
    {
        var type = ItemHelper.GetItem<EquipmentItem>(item)!.EquipmentType;
        (restyledItem, lookItem) = (item, null);
        // A wearer's slot is found by the number of this very item, and First throws if his
        // equipment lacks it. Without a wearer, or without equipment on him, the first slot that
        // takes the type is used.
        previewSlot = wearer?.Equipment?.First(worn => worn.Value == item.Id).Key
            ?? ItemManager.EquipmentUsableInSlot.First(slot => slot.Value.Contains(type)).Key;
        // A deep copy, because Dress rewrites the equipment and the next line shows helmet and
        // back even if the player hid them.
        hero = DeepCloneHelper.DeepClone(wearer ?? CreatePlaceholder(type));
        (hero.HideHelmet, hero.HideBack) = (false, false);
        SourceItemDisplay.Set(item).AsPicture();
        // Also draws both previews and the cost, so the window is filled before it opens.
        SetLookItem(null);
        return Open();
    }

    public void Transmog()
    {
        if (lookItem == null)
        {
            OkayDialog.Instance.Show("Please select an item first!");
        }
        else if (!ItemManager.Instance.HasItemStack(ItemHelper.TRANSMOG_ITEM_ID, 1))
        {
            UiUtils.TellTooFewItems([ItemHelper.CreateItemStack(ItemHelper.TRANSMOG_ITEM_ID, 1)], "Not enough items");
        }
        else
        {
            YesNoDialog.Instance.Show(
                "Transmog these items? The item used in the transmog can be removed at any time.",
                () =>
                {
                    ItemManager.Instance.ApplyTransmog(restyledItem, lookItem);
                    Close();
                });
        }
    }

    protected override void Rebuild()
    {
        CostItemDisplay.Set(ItemHelper.CreateOwnedItem(ItemHelper.TRANSMOG_ITEM_ID)).WithOwnedCount(true);
        // Golden under the same two conditions that Transmog checks before it asks.
        UiUtils.SetGolden(TransmogButton, TransmogButtonLabel, lookItem != null && ItemManager.Instance.HasItemStack(ItemHelper.TRANSMOG_ITEM_ID, 1));
    }

    /// <summary>
    /// Offers only the same type of equipment as the restyled item; the pick returns to
    /// SetLookItem.
    /// </summary>
    private void SelectLookItem() => ItemChangePopupScript.Instance
        .Show("Select", SetLookItem)
        .WithEquipmentType(ItemHelper.GetItem<EquipmentItem>(restyledItem)!.EquipmentType, includeTransmogged: false, restyledItem.ItemId)
        .WithInstantSelect();

    private void SetLookItem(OwnedItem? item)
    {
        lookItem = item;
        TargetItemDisplay.Set(item, 1, _ => SelectLookItem());
        Dress(BeforeHeroInfo, restyledItem);
        // While no look is chosen, an item that a hero wears shows in both pictures; one that
        // nobody wears is tried on in the first, and the second leaves the slot empty.
        Dress(AfterHeroInfo, item ?? (HeroManager.Instance.IsItemEquipped(restyledItem) ? restyledItem : null));
        Rebuild();
    }

    private void Dress(HeroInfoPanelScript preview, OwnedItem? item)
    {
        hero.Equipment ??= [];
        // Both previews share one hero, so the item from the last call has to go first; with null
        // the slot then stays bare.
        hero.Equipment.Remove(previewSlot);
        if (item != null)
        {
            hero.Equipment[previewSlot] = item.Id;
        }

        preview.SetHero(HeroFactory.Instance.Build(hero), showEquipment: true, skipProgress: true);
    }

    /// <summary>The same face each time, without a draw from the battles' chance.</summary>
    private JobBasedHeroModel CreatePlaceholder(EquipmentType type)
    {
        using (Chance.Game.Seeded(PlaceholderJob))
        {
            // The sort puts the placeholder job first and, being stable, keeps the rest in their
            // order. So that job is taken if it can wear the type in the slot, else the first in
            // the list that can.
            var job = HeroFactory.Instance.JobDefinitionVMs.OrderByDescending(job => job.Id == PlaceholderJob).First(job => job.CanWear(type, previewSlot));
            return HeroFactory.Instance.CreateLeveledHeroModel(job.Id, TalentLevel.Genius, HeroBackground.Beggar, 1, 1);
        }
    }
}
