/*
 * Slots and types do not match one to one: one Accessory type faces two accessory slots, and
 * weapons and shields name no slot.
 */
namespace ZorvaneGameServer.Model.Equipment;

/// <summary>Where a hero wears something.</summary>
public enum EquipmentSlot
{
    Head,
    Neck,
    Hands,
    Chest,
    Feet,
    Back,
    Accessory1,
    Accessory2,
    LeftHand,
    RightHand,
}

public enum EquipmentType
{
    Head,
    Neck,
    Hands,
    Chest,
    Feet,
    Back,
    Accessory,
    WeaponMelee1H,
    WeaponMelee2H,
    WeaponBow,
    WeaponThrowing,
    Shield,
}

public enum StatisticType
{
    KillCount,
    LevelsClearedCount,
}
