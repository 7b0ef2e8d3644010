namespace Vellumbra.Items.Equipment;

/// <summary>Explains orbs. All that it shows is in its template.</summary>
public sealed class MasteryOrbCraftPopup : Popup<MasteryOrbCraftPopup>
{
    public void Show() => Open();
}
