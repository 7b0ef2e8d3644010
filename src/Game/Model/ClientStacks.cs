/*
 * Pairs an item or a blueprint with a count and converts such stacks to and from their stored
 * records. Each conversion creates a new stack, so a count changed on one side does not reach the
 * other.
 */
using System.Diagnostics.CodeAnalysis;

namespace Vellumbra.Model;

/// <summary>An amount of one item. The same only as itself: a list may hold two equal stacks.</summary>
public class ClientItemStack
{
    public required OwnedItem Item { get; set; }

    public double Count { get; set; }

    /// <summary>
    /// The attribute tells the compiler that a record that is not null gives a stack that is not
    /// null, so list conversions need no check of their own.
    /// </summary>
    [return: NotNullIfNotNull(nameof(record))]
    public static ClientItemStack? FromModel(ItemStack? record) =>
        record is null ? null : new() { Item = OwnedItem.FromModel(record.Item), Count = record.Count };

    [return: NotNullIfNotNull(nameof(stack))]
    public static ItemStack? ToModel(ClientItemStack? stack) =>
        stack is null ? null : new() { Item = OwnedItem.ToModel(stack.Item), Count = stack.Count };
}

/// <summary>Copies of one blueprint.</summary>
public class ClientBlueprintStack
{
    public int BlueprintId { get; set; }

    public double Count { get; set; }

    /// <summary>
    /// Copied both ways along with the id and count, so the mark survives a round trip.
    /// </summary>
    public bool IsMasterCopy { get; set; }

    [return: NotNullIfNotNull(nameof(record))]
    public static ClientBlueprintStack? FromModel(BlueprintStack? record) =>
        record is null ? null : new() { BlueprintId = record.BlueprintId, Count = record.Count, IsMasterCopy = record.IsMasterCopy };

    [return: NotNullIfNotNull(nameof(stack))]
    public static BlueprintStack? ToModel(ClientBlueprintStack? stack) =>
        stack is null ? null : new() { BlueprintId = stack.BlueprintId, Count = stack.Count, IsMasterCopy = stack.IsMasterCopy };
}
