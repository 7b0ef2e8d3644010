namespace Vellumbra.Items.Screens;

/// <summary>One of the places where a hero wears something: what is there, what it does, and how the place opens.</summary>
public sealed class EquipmentSlotScript : Component
{
    public EquipmentSlot Slot { get; set; }

    public ItemDisplayBoxScript ItemDisplay { get; set; }

    public Label ItemDesc { get; set; }

    public DisableOverlayScript ItemDisable { get; set; }

    /// <param name="choose">Opens the choice for a place: this one, or the hand that holds what this one helps to hold.</param>
    public void Set(JobBasedHeroViewModel hero, Action<EquipmentSlot> choose)
    {
        var breakthroughs = ItemHelper.EQUIPMENT_SLOT_UNLOCK_REINCARNATIONS[Slot];
        ItemDisable.Object.Active = hero.ReincarnationCount < breakthroughs;
        ItemDisable.Set($"LOCKED\n({breakthroughs})", $"Breakthrough this hero {breakthroughs} times to unlock this slot");

        if (hero.EquippedItems.TryGetValue(Slot, out var worn))
        {
            ItemDisplay.Set(worn, 1, _ => choose(Slot), hero);
            ItemDesc.Text = ItemHelper.GetItemDescription(worn, withElement: true);
        }
        else if (Slot == EquipmentSlot.LeftHand && hero.EquippedItems.TryGetValue(EquipmentSlot.RightHand, out var weapon) && ItemHelper.IsTwoHanded(weapon))
        {
            ItemDisplay.Set(weapon, 1, _ => choose(EquipmentSlot.RightHand), hero);
            ItemDesc.Text = "Held with both hands.";
        }
        else
        {
            var job = hero.ActiveJob.Job;
            var isUsed = ItemManager.EquipmentUsableInSlot[Slot].Any(type => job.CanWear(type, Slot));
            ItemDisplay.SetSprite(
                _ =>
                {
                    if (isUsed)
                    {
                        choose(Slot);
                    }
                    else
                    {
                        OkayDialog.Instance.Show("Slot not in use for this class.");
                    }
                },
                UiUtils.GetEmptySlotSprite(Slot, job),
                0.6f);
            ItemDesc.Text = "";
        }
    }
}
