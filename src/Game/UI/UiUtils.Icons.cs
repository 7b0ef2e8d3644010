/*
 * Chooses pictures for stats, empty equipment slots, items and mastery orbs, and names the figure
 * parts that armour covers. The choice is made here by type, while PrefabFactory looks up the
 * picture itself, so its Instance must be ready before any picture is asked for. ShowItemIcon
 * builds on GetItemIcon and adds the tint.
 */
namespace Vellumbra.UI;

public static partial class UiUtils
{
    // The slots of a figure that an armour covers, in three groups.
    public static IReadOnlyList<string> ArmorPartNames { get; } = ["Pelvis", "Torso", "ArmL", "ArmR", "ForearmL", "ForearmR"];

    public static IReadOnlyList<string> LegPartNames { get; } = ["Leg", "Shin"];

    public static IReadOnlyList<string> HandPartNames { get; } = ["HandL", "HandR", "Finger", "SleeveR"];

    /// <summary>
    /// Gives a name, not a picture. Stats other than these three share one icon.
    /// </summary>
    public static string GetStatIconName(StatType stat) => stat switch
    {
        StatType.Health => "Heart",
        StatType.Damage => "Damage",
        StatType.Armor => "Armor",
        _ => "s_056",
    };

    /// <summary>Shows in an empty slot what the hero's job can wear there.</summary>
    public static Picture GetEmptySlotSprite(EquipmentSlot slot, JobViewModel job) => PrefabFactory.Instance.GetEmptyEquipmentSlotSprite(slot switch
    {
        EquipmentSlot.Head => "Helmet",
        EquipmentSlot.Neck => "Necklace",
        EquipmentSlot.Hands => "Gloves",
        EquipmentSlot.Chest or EquipmentSlot.Back => "Armor",
        EquipmentSlot.Feet => "Boots",
        EquipmentSlot.Accessory1 or EquipmentSlot.Accessory2 => "Ring",
        EquipmentSlot.LeftHand => job.CanDualWield ? "Sword" : job.UsableEquipmentTypes.Contains(EquipmentType.Shield) ? "Shield" : "Empty",
        EquipmentSlot.RightHand => job.UsableEquipmentTypes.Contains(EquipmentType.WeaponBow) ? "Bow" : "Sword",
        _ => "Empty",
    });

    /// <summary>The item's icon, or none if there is no such picture.</summary>
    public static Picture? GetItemIcon(ItemBase item)
    {
        var pictures = PrefabFactory.Instance;
        // Anything that is not equipment is looked up among the loot pictures by its sprite name,
        // unchanged.
        if (item is not EquipmentItem equipment)
        {
            return pictures.GetLootItemSprite(item.SpriteName);
        }

        // Equipment is looked up by an icon name derived from its sprite name, not by the sprite
        // name itself.
        var name = SceneObjectUtils.GetIconSpriteName(equipment.SpriteName);
        // Each kind has its own set of pictures. The arm with "<=" goes by the enum's integer
        // values: a type numbered up to Shield and not named above it uses the general equipment
        // icons, and one numbered higher gets null.
        return equipment.EquipmentType switch
        {
            EquipmentType.Neck => pictures.GetNeckIconSprite(name),
            EquipmentType.Hands => pictures.GetGlovesIconSprite(name),
            EquipmentType.Chest => pictures.GetArmorIconSprite(name),
            EquipmentType.Feet => pictures.GetBootsIconSprite(name),
            EquipmentType.Accessory => pictures.GetAccessoryIconSprite(name),
            <= EquipmentType.Shield => pictures.GetEquipmentIconSprite(name),
            _ => null,
        };
    }

    /// <summary>Shows the item's icon, in the item's own colour.</summary>
    public static void ShowItemIcon(Sprite sprite, ItemBase item)
    {
        // May be null, which leaves the sprite without a picture; the colour is set all the same.
        sprite.Picture = GetItemIcon(item);
        // The pattern needs at least three values and ignores further ones. A missing or shorter
        // colour gives white, as do other items, so a sprite used again does not keep the former
        // item's tint.
        sprite.Colour = item is EquipmentItem { Colour: [var red, var green, var blue, ..] } ? new(red, green, blue) : Colour.White;
    }

    public static Picture? GetItemIcon(MasteryOrbBase orb) => PrefabFactory.Instance.GetLootItemSprite(orb.SpriteName);
}
