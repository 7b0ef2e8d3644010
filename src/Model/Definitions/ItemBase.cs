namespace ZorvaneServer.Model.Model.Equipment;

/// <summary>What the player can own, other than heroes and currencies. Owned items name their definition by its id.</summary>
public abstract class ItemBase
{
    public int Id { get; set; }
    public int UpgradedItemId { get; set; }
    public string Name { get; set; }
    public string SpriteName { get; set; }
    public Rarity Rarity { get; set; }

    /// <summary>Factor on the item's numbers; 1 for a rarity without an entry.</summary>
    public Dictionary<Rarity, double>? RarityPropertyValueModifier { get; set; }

    /// <summary>The item's numbers by key; those of equipment and runes are in <see cref="ItemProperties"/>.</summary>
    public Dictionary<string, double>? Properties { get; set; }

    public abstract string Description { get; }

    /// <summary>Whether using it uses it up.</summary>
    public abstract bool IsConsumable { get; }

    /// <summary>Whether the definition is complete enough to be used.</summary>
    public abstract bool IsValid { get; }
}
