/*
 * Rarity keys both an item's value factors and the loot box odds; LootBoxType classifies what
 * boxes hold.
 */
namespace ZorvaneGameServer.Model.Item;

public enum Rarity
{
    Common,
    Uncommon,
    Rare,
    Epic,
    Legendary,
    Ancient,
}

/// <summary>What a loot box holds.</summary>
public enum LootBoxType
{
    Potions,
    Equipment,
    Weapon,
    Armor,
    EquipmentBlueprint,
    WeaponBlueprint,
    ArmorBlueprint,
    Misc,
    Rune,
    RuneBlueprint,
    MasteryOrbBlueprint,
}
