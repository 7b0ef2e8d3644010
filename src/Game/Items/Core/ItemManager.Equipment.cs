namespace Vellumbra.Items.Core;

public partial class ItemManager
{
    /// <summary>What goes into each slot, whoever wears it.</summary>
    public static readonly IReadOnlyDictionary<EquipmentSlot, EquipmentType[]> EquipmentUsableInSlot = new Dictionary<EquipmentSlot, EquipmentType[]>
    {
        [EquipmentSlot.Head] = [EquipmentType.Head],
        [EquipmentSlot.Neck] = [EquipmentType.Neck],
        [EquipmentSlot.Hands] = [EquipmentType.Hands],
        [EquipmentSlot.Chest] = [EquipmentType.Chest],
        [EquipmentSlot.Feet] = [EquipmentType.Feet],
        [EquipmentSlot.Back] = [EquipmentType.Back],
        [EquipmentSlot.Accessory1] = [EquipmentType.Accessory],
        [EquipmentSlot.Accessory2] = [EquipmentType.Accessory],
        [EquipmentSlot.LeftHand] = [EquipmentType.WeaponMelee1H, EquipmentType.Shield],
        [EquipmentSlot.RightHand] = [EquipmentType.WeaponMelee1H, EquipmentType.WeaponMelee2H, EquipmentType.WeaponBow, EquipmentType.WeaponThrowing],
    };

    // All these lists begin with the rarest. But for the first two, they hold only what nobody uses.

    public List<OwnedItem> GetEquipmentItems(bool includeInUse) => RarestFirst(GetMatchingItems([typeof(EquipmentItem)], includeInUse));

    public List<OwnedItem> GetRuneItems(bool includeInUse) => RarestFirst(GetMatchingItems([typeof(RuneItem)], includeInUse));

    /// <param name="includeTransmogged">Also items that show the look of another.</param>
    public List<OwnedItem> GetEquipmentItems(EquipmentType type, bool includeTransmogged) =>
        GetEquipmentItems([type]).FindAll(item => includeTransmogged || item.TransmogItemId < 1);

    public List<OwnedItem> GetEquipmentItems(EquipmentType[] types) =>
        GetEquipmentItems(false).FindAll(item => types.Contains(ItemHelper.GetItem<EquipmentItem>(item)!.EquipmentType));

    public List<OwnedItem> GetEquipmentItems(EquipmentSlot slot) => GetEquipmentItems(EquipmentUsableInSlot[slot]);

    /// <summary>What a hero of this job can wear there.</summary>
    public List<OwnedItem> GetEquipmentItems(EquipmentSlot slot, JobViewModel job) =>
        GetEquipmentItems([.. EquipmentUsableInSlot[slot].Where(type => job.CanWear(type, slot))]);

    private List<OwnedItem> RarestFirst(List<OwnedItem> list) => [.. list.OrderByDescending(item => ItemIndex[item.ItemId].Rarity)];
}
