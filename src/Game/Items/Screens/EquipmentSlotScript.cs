namespace Vellumbra.Items.Screens;

/// <summary>One of the places where a hero wears something: what is there, what it does, and how the place opens.</summary>
public sealed class EquipmentSlotScript : Component
{
    public EquipmentSlot Place { get; set; }

    public ItemDisplayBoxScript ItemDisplay { get; set; }

    public Label ItemDesc { get; set; }

    public DisableOverlayScript ItemDisable { get; set; }

    /// <param name="choose">Opens the choice for a place: this one, or the hand that holds what this one helps to hold.</param>
    public void Set(JobBasedHeroViewModel hero, Action<EquipmentSlot> choose)
    {
        var breakthroughs = ItemHelper.EQUIPMENT_SLOT_UNLOCK_REINCARNATIONS[Place];
        ItemDisable.Object.Active = !hero.IsOpen(Place);
        ItemDisable.Set($"LOCKED\n({breakthroughs})", $"Breakthrough this hero {breakthroughs} times to unlock this slot");

        if (hero.EquippedItems.TryGetValue(Place, out var worn))
        {
            ItemDisplay.Set(worn, 1, _ => choose(Place), hero);
            ItemDesc.Text = ItemHelper.GetItemDescription(worn, withElement: true);
        }
        else if (Place == EquipmentSlot.LeftHand && hero.EquippedItems.TryGetValue(EquipmentSlot.RightHand, out var weapon) && ItemHelper.IsTwoHanded(weapon))
        {
            ItemDisplay.Set(weapon, 1, _ => choose(EquipmentSlot.RightHand), hero);
            ItemDesc.Text = "Held with both hands.";
        }
        else
        {
            var job = hero.ActiveJob.Job;
            var isUsed = ItemManager.EquipmentUsableInSlot[Place].Any(type => job.CanWear(type, Place));
            ItemDisplay.SetSprite(
                _ =>
                {
                    if (isUsed)
                    {
                        choose(Place);
                    }
                    else
                    {
                        OkayDialog.Instance.Show("Slot not in use for this class.");
                    }
                },
                UiUtils.GetEmptySlotSprite(Place, job),
                0.25f);
            ItemDesc.Text = "";
        }
    }
}
