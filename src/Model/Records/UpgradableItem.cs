using System.Text.Json.Serialization;

namespace ZorvaneServer.Model.Model.Equipment;

/// <summary>One owned piece of equipment, rune or orb. Equal items may differ in their lock.</summary>
public class UpgradableItem
{
    public int Id { get; set; }

    /// <summary>The item's definition.</summary>
    public int ItemId { get; set; }

    public int ItemBaseLevel { get; set; }
    public int ItemUpgradeLevel { get; set; }

    /// <summary>The owned item whose look this one shows; absent or -1 for its own.</summary>
    public int? TransmogItemId { get; set; }

    public bool IsLocked { get; set; }

    [JsonInclude]
    public int TotalItemLevel => ItemBaseLevel + ItemUpgradeLevel;

    public override bool Equals(object? other) =>
        ReferenceEquals(this, other)
        || (other is UpgradableItem item && item.GetType() == GetType()
            && (Id, ItemId, ItemBaseLevel, ItemUpgradeLevel, TransmogItemId)
                == (item.Id, item.ItemId, item.ItemBaseLevel, item.ItemUpgradeLevel, item.TransmogItemId));

    public override int GetHashCode()
    {
        unchecked
        {
            var hash = 17;
            hash = (hash * 23) + ItemId;
            hash = (hash * 23) + ItemBaseLevel;
            hash = (hash * 23) + ItemUpgradeLevel;
            hash = (hash * 23) + Id;
            return (hash * 23) + (TransmogItemId ?? 0);
        }
    }

    public static bool operator ==(UpgradableItem? a, UpgradableItem? b) => a is null ? b is null : a.Equals(b);
    public static bool operator !=(UpgradableItem? a, UpgradableItem? b) => !(a == b);
}
