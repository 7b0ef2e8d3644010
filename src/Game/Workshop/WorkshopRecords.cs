/*
 * Holds the client's records of workshops, orders and blueprints, and converts them from and to
 * the server's model with FromModel and ToModel. A workshop converts its queue along with itself.
 * Orders come in two kinds; what they share sits in ProductionRecord and is copied by its two Fill
 * overloads, one for each direction. A new property has to be added in both directions, or it is
 * lost between saving and loading.
 */
using System.Diagnostics.CodeAnalysis;

namespace Vellumbra.Workshop;

using Workshop = ZorvaneServer.Model.Model.Equipment.Workshop;

/// <summary>One of the player's workshops. The first order is in production, the others wait.</summary>
public class WorkshopRecord
{
    public int Id { get; set; }

    /// <summary>
    /// The position carries meaning: index 0 is in production, and its successor gets a new start
    /// time when it leaves. Reordering the list would therefore leave planned start times wrong.
    /// </summary>
    public List<ProductionRecord> WorkQueue { get; set; } = [];

    /// <summary>
    /// A null record gives null, and the attribute tells the compiler that any other gives a
    /// result. A model without a queue becomes a workshop with an empty one, so users of WorkQueue
    /// need no null check.
    /// </summary>
    [return: NotNullIfNotNull(nameof(record))]
    public static WorkshopRecord? FromModel(Workshop? record) =>
        record is null ? null : new() { Id = record.Id, WorkQueue = (record.WorkQueue ?? []).ToClientRecord() };

    [return: NotNullIfNotNull(nameof(workshop))]
    public static Workshop? ToModel(WorkshopRecord? workshop) =>
        workshop is null ? null : new() { Id = workshop.Id, WorkQueue = workshop.WorkQueue.ToModelRecord() };
}

/// <summary>An order. Orders are told apart by identity.</summary>
public abstract class ProductionRecord
{
    /// <summary>
    /// WorkshopManager leaves it at 0 for the orders that it queues, so it can't be used to find
    /// one; Contains and IndexOf compare the references.
    /// </summary>
    public int Id { get; set; }

    /// <summary>
    /// Grows by one for each finished unit. The order is done once it reaches NumberToProduce, and
    /// a cancelled order is refunded only for the difference.
    /// </summary>
    public int NumberProduced { get; set; }

    /// <summary>
    /// Counts units from the order's start, not a final level: raising an item from level 10 to 15
    /// makes it 5.
    /// </summary>
    public int NumberToProduce { get; set; }

    /// <summary>When the unit in production was begun; for a waiting order, when it is planned to begin.</summary>
    public DateTime LastItemStartTimeUTC { get; set; }

    /// <summary>
    /// Copies the shared values from the model and returns the same order, typed as its own kind,
    /// so that FromModel can stay one expression.
    /// </summary>
    protected static T Fill<T>(T order, ProductionItem record) where T : ProductionRecord
    {
        (order.Id, order.NumberProduced, order.NumberToProduce) = (record.Id, record.NumberProduced, record.NumberToProduce);
        order.LastItemStartTimeUTC = record.LastItemStartTimeUTC;
        return order;
    }

    /// <summary>
    /// The way back, chosen by the types of the arguments. It must copy the same values as the
    /// overload above.
    /// </summary>
    protected static T Fill<T>(T record, ProductionRecord order) where T : ProductionItem
    {
        (record.Id, record.NumberProduced, record.NumberToProduce) = (order.Id, order.NumberProduced, order.NumberToProduce);
        record.LastItemStartTimeUTC = order.LastItemStartTimeUTC;
        return record;
    }
}

/// <summary>Making items from a blueprint.</summary>
public class BlueprintProductionRecord : ProductionRecord
{
    /// <summary>
    /// Looked up in WorkshopManager's definitions; if it is missing there, the order is dropped
    /// when the state is loaded or saved.
    /// </summary>
    public int BlueprintId { get; set; }

    /// <summary>The level that the made items get.</summary>
    public int BaseItemLevel { get; set; }

    [return: NotNullIfNotNull(nameof(record))]
    public static BlueprintProductionRecord? FromModel(BlueprintProductionItem? record) =>
        record is null ? null : Fill(new BlueprintProductionRecord { BlueprintId = record.BlueprintId, BaseItemLevel = record.BaseItemLevel }, record);

    [return: NotNullIfNotNull(nameof(order))]
    public static BlueprintProductionItem? ToModel(BlueprintProductionRecord? order) =>
        order is null ? null : Fill(new BlueprintProductionItem { BlueprintId = order.BlueprintId, BaseItemLevel = order.BaseItemLevel }, order);
}

/// <summary>Raising the level of an owned item; a unit is a level.</summary>
public class ItemUpgradeProductionRecord : ProductionRecord
{
    /// <summary>
    /// The id of the one owned item, not of its kind. The item's level is not stored here but read
    /// from the item whenever a time or a refund is worked out.
    /// </summary>
    public int UpgradableItemId { get; set; }

    [return: NotNullIfNotNull(nameof(record))]
    public static ItemUpgradeProductionRecord? FromModel(ItemUpgradeProductionItem? record) =>
        record is null ? null : Fill(new ItemUpgradeProductionRecord { UpgradableItemId = record.UpgradableItemId }, record);

    [return: NotNullIfNotNull(nameof(order))]
    public static ItemUpgradeProductionItem? ToModel(ItemUpgradeProductionRecord? order) =>
        order is null ? null : Fill(new ItemUpgradeProductionItem { UpgradableItemId = order.UpgradableItemId }, order);
}

/// <summary>A recipe. The first item that it makes gives it its name.</summary>
public class BlueprintRecord
{
    public int Id { get; set; }

    public required List<ClientItemStack> RequiredItems { get; set; }

    /// <summary>
    /// Needs at least one entry, since exchanging a blueprint reads the first for the name and the
    /// rarity.
    /// </summary>
    public required List<ClientItemStack> ProducedItems { get; set; }

    /// <summary>Seconds a unit.</summary>
    public int ProductionTimeFactor { get; set; }

    /// <summary>Always known; combines several items into one.</summary>
    public bool IsCombineBlueprint { get; set; }

    [return: NotNullIfNotNull(nameof(record))]
    public static BlueprintRecord? FromModel(Blueprint? record) => record is null ? null : new()
    {
        Id = record.Id,
        RequiredItems = record.RequiredItems.ToClientRecord(),
        ProducedItems = record.ProducedItems.ToClientRecord(),
        ProductionTimeFactor = record.ProductionTimeFactor,
        IsCombineBlueprint = record.IsCombineBlueprint,
    };

    [return: NotNullIfNotNull(nameof(blueprint))]
    public static Blueprint? ToModel(BlueprintRecord? blueprint) => blueprint is null ? null : new()
    {
        Id = blueprint.Id,
        RequiredItems = blueprint.RequiredItems.ToModelRecord(),
        ProducedItems = blueprint.ProducedItems.ToModelRecord(),
        ProductionTimeFactor = blueprint.ProductionTimeFactor,
        IsCombineBlueprint = blueprint.IsCombineBlueprint,
    };
}
