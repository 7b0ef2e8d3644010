using static ZorvaneServer.Model.Model.Item.ItemProperties;

namespace Vellumbra.Items.Screens;

public sealed partial class HeroEquipmentItemPanelScript
{
    public void ConfirmAutoEquipHighestLevel() => MultipleChoiceVerticalDialog.Instance
        .Show("Auto Equip")
        .AddButton("Highest Level", () => AutoEquip(item => item.ItemLevel))
        .AddButton("Most Total Stats", () => AutoEquip(item => ItemHelper.GetItemBase(item)!.Properties?.Keys.Sum(property => ItemHelper.GetPropertyValue(item, property)) ?? 0))
        .AddButton("Most Armor", () => AutoEquip(item => ItemHelper.GetPropertyValue(item, STATBONUS_ARMOR_REL)))
        .AddButton("Most Damage", () => AutoEquip(item => ItemHelper.GetPropertyValue(item, STATBONUS_DAMAGE_REL)))
        .AddButton("Most Health", () => AutoEquip(item => ItemHelper.GetPropertyValue(item, STATBONUS_HEALTH_REL)))
        .AddButton("Remove All", RemoveAllEquipment);

    /// <summary>
    /// Puts the best free item into each open place, one after the other: what comes off is free for the next. An item that is
    /// as rare and as high as the best one stays on, whatever the score says.
    /// </summary>
    private void AutoEquip(Func<OwnedItem, double> score)
    {
        var hero = CurrentHero!;
        var worn = hero.EquippedItems.ToHashSet();
        foreach (var slot in ItemHelper.EQUIPMENT_SLOT_UNLOCK_REINCARNATIONS.Keys)
        {
            if (ItemManager.Instance.GetEquipmentItems(slot, hero.ActiveJob.Job).OrderByDescending(score).FirstOrDefault() is { } best
                && !(hero.EquippedItems.TryGetValue(slot, out var present) && RarityOf(present) >= RarityOf(best) && present.ItemLevel >= best.ItemLevel))
            {
                hero.Equip(slot, best);
            }
        }

        if (worn.SetEquals(hero.EquippedItems))
        {
            TransientNotifcationPopup.Instance.Show($"Nothing better for {hero.Name} in your bag.");
        }

        EquipmentChanged();

        static Rarity RarityOf(OwnedItem item) => ItemHelper.GetItemBase(item)!.Rarity;
    }

    /// <summary>Also from places that are locked.</summary>
    private void RemoveAllEquipment()
    {
        CurrentHero!.EquippedItems.Clear();
        EquipmentChanged();
    }
}
