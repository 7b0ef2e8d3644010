namespace Vellumbra.Heroes.Roster;

/// <summary>A hero in play: on the roster, in a formation, on offer, or fighting.</summary>
public sealed partial class JobBasedHeroViewModel
{
    public int Id { get; set; }

    public int Level { get; set; }

    public string PlayerId { get; set; } = "";

    /// <summary>The items worn, by slot.</summary>
    public OrderedDictionary<EquipmentSlot, OwnedItem> EquippedItems { get; private set; } = [];
}
