/*
 * Fills the grid on start with a slot for each research the manager holds then; the slots refresh
 * themselves afterwards.
 */
namespace Vellumbra.Workshop;

/// <summary>Lists all that can be researched.</summary>
public sealed class ResearchSlotContainer : Component
{
    public Grid SlotsGrid { get; set; }

    public Template ResearchSlotPrefab { get; set; }

    protected override void Started() =>
        SlotsGrid.Fill(ResearchManager.Instance.ResearchViewModelBases, ResearchSlotPrefab, (ResearchSlotScript slot, ResearchViewModel research) => slot.SetItem(research));
}
