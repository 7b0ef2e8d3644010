using System.Diagnostics.CodeAnalysis;

namespace Vellumbra.Items.Core;

/// <summary>One item that a player holds. Compared by identity: two equal swords are two swords.</summary>
public sealed class OwnedItem
{
    /// <summary>Number of this very item among its owner's; 0 until the inventory gives it one.</summary>
    public int Id { get; set; }

    public int ItemId { get; set; }

    public int ItemBaseLevel { get; set; }

    public int ItemUpgradeLevel { get; set; }

    /// <summary>The owned item whose look this one shows; below 1 for none.</summary>
    public int TransmogItemId { get; set; }

    /// <summary>Empty for the player's own items.</summary>
    public string? PlayerId { get; set; }

    public bool IsLocked { get; set; }

    public int ItemLevel => ItemBaseLevel + ItemUpgradeLevel;

    [return: NotNullIfNotNull(nameof(record))]
    public static OwnedItem? FromModel(UpgradableItem? record) => record is null ? null : new()
    {
        Id = record.Id,
        ItemId = record.ItemId,
        ItemBaseLevel = record.ItemBaseLevel,
        ItemUpgradeLevel = record.ItemUpgradeLevel,
        TransmogItemId = record.TransmogItemId ?? -1,
        IsLocked = record.IsLocked,
    };

    [return: NotNullIfNotNull(nameof(item))]
    public static UpgradableItem? ToModel(OwnedItem? item) => item is null ? null : new()
    {
        Id = item.Id,
        ItemId = item.ItemId,
        ItemBaseLevel = item.ItemBaseLevel,
        ItemUpgradeLevel = item.ItemUpgradeLevel,
        TransmogItemId = item.TransmogItemId,
        IsLocked = item.IsLocked,
    };
}
