namespace Vellumbra.Unreached;

/// <summary>A hero's equipment of the kind that gains levels from experience: one slot at a time, or a summary.</summary>
public sealed class HeroEquipmentPanelScript : Component
{
    public SceneObject ChangeEquipmentPanel { get; set; }

    public SceneObject SummaryPanel { get; set; }

    public EquipmentBoxScript ChangeEquipmentCurrent { get; set; }

    public EquipmentBase? ChangingEquipment { get; private set; }

    public EquipmentSlot ChangingSlot { get; private set; }

    /// <summary>What a press on a slot calls.</summary>
    public void ShowEquipmentChange(EquipmentBase? piece, EquipmentSlot slot, EquipmentType type)
    {
        (ChangingEquipment, ChangingSlot) = (piece, slot);
        if (piece == null)
        {
            ChangeEquipmentCurrent.SetEmpty(slot, type, (_, _, _) => { });
        }
        else
        {
            ChangeEquipmentCurrent.Set(slot, piece, (_, _, _) => { });
        }

        (ChangeEquipmentPanel.Active, SummaryPanel.Active) = (true, false);
    }

    public void ShowEquipmentSummary() => (ChangeEquipmentPanel.Active, SummaryPanel.Active) = (false, true);
}
