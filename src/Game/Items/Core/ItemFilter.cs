/*
 * Decides whether an item or a blueprint belongs in a list, by looking its values up in three
 * sets. An empty set lets nothing through rather than everything, so a new filter matches no
 * equipment until its sets are filled. An item without a definition doesn't match.
 */
namespace Vellumbra.Items.Core;

/// <summary>Which items a list shows.</summary>
public sealed class ItemFilter
{
    public HashSet<EquipmentType> EquipmentTypes { get; set; } = [];

    public HashSet<Rarity> Rarities { get; set; } = [];

    public HashSet<EquipmentCategory> EquipmentCategories { get; set; } = [];

    /// <summary>
    /// Builds new sets on each call, so a caller may narrow its filter without touching another.
    /// </summary>
    public static ItemFilter CreateAllInclusive() => new()
    {
        EquipmentTypes = [.. Enum.GetValues<EquipmentType>()],
        Rarities = [.. Enum.GetValues<Rarity>()],
        EquipmentCategories = [.. Enum.GetValues<EquipmentCategory>()],
    };

    /// <summary>Type and category matter for equipment only.</summary>
    public bool Matches(OwnedItem item) =>
        ItemHelper.GetItemBase(item) is { } definition && Rarities.Contains(definition.Rarity)
        && (definition is not EquipmentItem equipment
            || (EquipmentTypes.Contains(equipment.EquipmentType) && EquipmentCategories.Contains(equipment.EquipmentCategory)));

    /// <summary>A blueprint counts as what it makes.</summary>
    public bool Matches(BlueprintRecord blueprint) => Matches(blueprint.ProducedItems[0].Item);

    /// <summary>
    /// Compares contents, so the order in which values were added doesn't matter.
    /// </summary>
    public bool IsSameAs(ItemFilter other) =>
        EquipmentCategories.SetEquals(other.EquipmentCategories) && Rarities.SetEquals(other.Rarities) && EquipmentTypes.SetEquals(other.EquipmentTypes);
}
