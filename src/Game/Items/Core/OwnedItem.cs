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
}
