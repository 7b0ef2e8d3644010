/*
 * Once started, fills the grid with one slot for each factory, in the list's order from cheapest
 * to dearest.
 */
namespace Vellumbra.Unreached;

/// <summary>Lists all factories.</summary>
public sealed class FactorySlotContainer : Component
{
    public Grid SlotsGrid { get; set; }

    public Template SlotPrefab { get; set; }

    protected override void Started() =>
        SlotsGrid.Fill(FactoryManager.Instance.Factories, SlotPrefab, (FactorySlotScript slot, FactoryBuilding factory) => slot.Set(factory));
}
