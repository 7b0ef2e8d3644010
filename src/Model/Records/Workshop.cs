namespace ZorvaneServer.Model.Model.Equipment;

/// <summary>A workshop with its queue; the first entry is in production.</summary>
public class Workshop
{
    public int Id { get; set; }
    public List<ProductionItem> WorkQueue { get; set; }
}

/// <summary>An entry of a workshop's queue.</summary>
public abstract class ProductionItem
{
    public int Id { get; set; }
    public int NumberProduced { get; set; }
    public int NumberToProduce { get; set; }

    /// <summary>When the current unit was begun.</summary>
    public DateTime LastItemStartTimeUTC { get; set; }
}

/// <summary>Making items from a blueprint.</summary>
public class BlueprintProductionItem : ProductionItem
{
    public int BlueprintId { get; set; }

    /// <summary>The level that the made items get.</summary>
    public int BaseItemLevel { get; set; }
}

/// <summary>Raising the level of an owned item.</summary>
public class ItemUpgradeProductionItem : ProductionItem
{
    public int UpgradableItemId { get; set; }
}

/// <summary>A recipe: what one production takes and gives.</summary>
public class Blueprint
{
    /// <summary>The id of the item made, where the recipe follows from an item.</summary>
    public int Id { get; set; }

    public List<ItemStack> RequiredItems { get; set; }
    public List<ItemStack> ProducedItems { get; set; }
    public int ProductionTimeFactor { get; set; }

    /// <summary>Combines several items into one; the workshop lists these apart.</summary>
    public bool IsCombineBlueprint { get; set; }
}

/// <summary>Copies of a blueprint that the player holds.</summary>
public class BlueprintStack
{
    public int BlueprintId { get; set; }
    public double Count { get; set; }
    public bool IsMasterCopy { get; set; }
}
