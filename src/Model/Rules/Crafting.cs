/*
 * Works out the material list for a single item from its rarity and its kind. ExchangeYield puts
 * the stack from BaseMaterial first and then appends what the item's class adds: one stack for a
 * rune, the results of EquipmentMaterials or OrbMaterials for those, and nothing for other items.
 * The two iterators choose material ids through lookup tables, and the amounts that grow with
 * rarity come from Many and Few. The code keeps no state, so equal input gives an equal list.
 */
using static Vellumbra.Model.ItemIds;

namespace Vellumbra.Rules;

/// <summary>What single items are made of. Their blueprints take it, and whoever gives an item up gets a part of it back.</summary>
public static class Crafting
{
    /// <summary>The materials in the order in which they are shown. One may come twice.</summary>
    public static List<ItemStack> ExchangeYield(ItemBase item) =>
        [BaseMaterial(item.Rarity), .. item switch
        {
            EquipmentItem equipment => EquipmentMaterials(equipment),
            RuneItem => [new(RUNE_PARTS_ITEM_ID, Many(item.Rarity))],
            MasteryOrbBase orb => OrbMaterials(orb),
            _ => [],
        }];

    /// <summary>What making one takes.</summary>
    public static int ProductionSeconds(Rarity rarity) => 1800 + (1800 * (int)rarity * (int)rarity);

    /// <summary>
    /// Rarities without an arm of their own take the last one: the same part as Legendary, but 1000
    /// instead of 100.
    /// </summary>
    private static ItemStack BaseMaterial(Rarity rarity) => rarity switch
    {
        Rarity.Common => new(ITEM_PARTS_ITEM_ID, 100),
        Rarity.Uncommon => new(ITEM_PARTS_ITEM_ID, 1000),
        Rarity.Rare => new(EXTRA_PARTS_1_ITEM_ID, 100),
        Rarity.Epic => new(EXTRA_PARTS_2_ITEM_ID, 100),
        Rarity.Legendary => new(EXTRA_PARTS_3_ITEM_ID, 100),
        _ => new(EXTRA_PARTS_3_ITEM_ID, 1000),
    };

    /// <summary>
    /// The two checks are independent, so an item that passes both yields three stacks, with the
    /// weapon or armour parts last. One that passes neither adds nothing to its base material.
    /// </summary>
    private static IEnumerable<ItemStack> EquipmentMaterials(EquipmentItem item)
    {
        if (item.Rarity >= Rarity.Ancient)
        {
            // These amounts are fixed at 500 and 25 and do not grow with rarity, unlike the parts
            // below.
            var (major, minor) = AncientMaterials(item.EquipmentType);
            yield return new(major, 500);
            yield return new(minor, 25);
        }

        if (item.Rarity >= Rarity.Rare)
        {
            yield return new(item.ShouldDisplayElement() ? WEAPON_PARTS_ITEM_ID : ARMOR_PARTS_ITEM_ID, Many(item.Rarity));
        }
    }

    /// <summary>
    /// Some types share or mix materials: a two-handed melee weapon takes the chest pair, a
    /// one-handed one the common neck material with the rare feet material. Types not listed fall
    /// to the last arm.
    /// </summary>
    private static (int Major, int Minor) AncientMaterials(EquipmentType type) => type switch
    {
        EquipmentType.Head => (EXCHANGE_MATERIAL_HEAD_ITEM_ID, EXCHANGE_RARE_MATERIAL_HEAD_ITEM_ID),
        EquipmentType.Neck => (EXCHANGE_MATERIAL_NECK_ITEM_ID, EXCHANGE_RARE_MATERIAL_NECK_ITEM_ID),
        EquipmentType.Hands => (EXCHANGE_MATERIAL_HANDS_ITEM_ID, EXCHANGE_RARE_MATERIAL_HANDS_ITEM_ID),
        EquipmentType.Chest or EquipmentType.WeaponMelee2H => (EXCHANGE_MATERIAL_CHEST_ITEM_ID, EXCHANGE_RARE_MATERIAL_CHEST_ITEM_ID),
        EquipmentType.Feet => (EXCHANGE_MATERIAL_FEET_ITEM_ID, EXCHANGE_RARE_MATERIAL_FEET_ITEM_ID),
        EquipmentType.WeaponMelee1H => (EXCHANGE_MATERIAL_NECK_ITEM_ID, EXCHANGE_RARE_MATERIAL_FEET_ITEM_ID),
        EquipmentType.WeaponBow or EquipmentType.WeaponThrowing => (EXCHANGE_MATERIAL_RANGED_ITEM_ID, EXCHANGE_RARE_MATERIAL_RANGED_ITEM_ID),
        _ => (EXCHANGE_MATERIAL_OTHER_ITEM_ID, EXCHANGE_RARE_MATERIAL_OTHER_ITEM_ID),
    };

    /// <summary>
    /// Yields from the rarest condition down to the unconditional major material, and this order
    /// reaches the displayed list. An orb below Rare yields only the major one.
    /// </summary>
    private static IEnumerable<ItemStack> OrbMaterials(MasteryOrbBase orb)
    {
        var (major, minor, secondMajor, secondMinor) = OrbMaterialIds(orb);
        if (orb.Rarity >= Rarity.Legendary)
        {
            yield return new(secondMinor, Few(orb.Rarity));
        }

        if (orb.Rarity >= Rarity.Epic)
        {
            yield return new(secondMajor, Many(orb.Rarity));
        }

        if (orb.Rarity >= Rarity.Rare)
        {
            yield return new(minor, Few(orb.Rarity));
        }

        yield return new(major, Many(orb.Rarity));
    }

    /// <summary>
    /// Each orb class needs an arm here. Without one the exception surfaces in ExchangeYield, which
    /// enumerates the materials while it builds its list.
    /// </summary>
    private static (int Major, int Minor, int SecondMajor, int SecondMinor) OrbMaterialIds(MasteryOrbBase orb) => orb switch
    {
        AutoAttackAugmentOrb => (EXCHANGE_MATERIAL_RANGED_ITEM_ID, EXCHANGE_RARE_MATERIAL_OTHER_ITEM_ID, EXCHANGE_MATERIAL_HEAD_ITEM_ID, EXCHANGE_RARE_MATERIAL_HEAD_ITEM_ID),
        BaseStatMultiplierOrb => (EXCHANGE_MATERIAL_FEET_ITEM_ID, EXCHANGE_RARE_MATERIAL_RANGED_ITEM_ID, EXCHANGE_MATERIAL_HANDS_ITEM_ID, EXCHANGE_RARE_MATERIAL_HANDS_ITEM_ID),
        DotAugmentOrb => (EXCHANGE_MATERIAL_HANDS_ITEM_ID, EXCHANGE_RARE_MATERIAL_HEAD_ITEM_ID, EXCHANGE_MATERIAL_FEET_ITEM_ID, EXCHANGE_RARE_MATERIAL_FEET_ITEM_ID),
        FormationStatMultiplierOrb => (EXCHANGE_MATERIAL_HEAD_ITEM_ID, EXCHANGE_RARE_MATERIAL_NECK_ITEM_ID, EXCHANGE_MATERIAL_RANGED_ITEM_ID, EXCHANGE_RARE_MATERIAL_RANGED_ITEM_ID),
        ItemBonusStatMultiplierOrb => (EXCHANGE_MATERIAL_NECK_ITEM_ID, EXCHANGE_RARE_MATERIAL_HANDS_ITEM_ID, EXCHANGE_MATERIAL_OTHER_ITEM_ID, EXCHANGE_RARE_MATERIAL_NECK_ITEM_ID),
        PartyStatMultiplierOrb => (EXCHANGE_MATERIAL_CHEST_ITEM_ID, EXCHANGE_RARE_MATERIAL_CHEST_ITEM_ID, EXCHANGE_MATERIAL_NECK_ITEM_ID, EXCHANGE_RARE_MATERIAL_CHEST_ITEM_ID),
        SkillAugmentOrb => (EXCHANGE_MATERIAL_OTHER_ITEM_ID, EXCHANGE_RARE_MATERIAL_FEET_ITEM_ID, EXCHANGE_MATERIAL_CHEST_ITEM_ID, EXCHANGE_RARE_MATERIAL_OTHER_ITEM_ID),
        _ => throw new NotSupportedException($"Could not get major craft cost for orb type {orb.GetType().Name}"),
    };

    /// <summary>
    /// Adding 1 keeps the amount at 5 even for a rarity numbered 0. For one numbered 3, Power gives
    /// 81, so this returns 410 and Few returns 164.
    /// </summary>
    private static int Many(Rarity rarity) => 5 * (Power(rarity) + 1);

    private static int Few(Rarity rarity) => 2 * (Power(rarity) + 1);

    /// <summary>
    /// The fourth power makes amounts climb steeply: doubling the rarity's number multiplies this
    /// by 16. A change here shifts rune, equipment and orb amounts together.
    /// </summary>
    private static int Power(Rarity rarity) => (int)rarity * (int)rarity * (int)rarity * (int)rarity;
}
