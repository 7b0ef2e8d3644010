/*
 * Names the property keys of equipment and runes and turns a property dictionary into coloured
 * text for display. GetDescription optionally starts with the element, then walks a fixed table of
 * keys and line formats and prints those that the item has. The element line comes from
 * GetDisplayText, which takes its colour from GetDisplayColorBaseText. Nothing is kept between
 * calls.
 */
using System.Text;

namespace ZorvaneServer.Model.Model.Item;

/// <summary>The numbers that equipment and runes can carry, and the text that lists them.</summary>
public static class ItemProperties
{
    /// <summary>
    /// With nameof the key's text equals the constant's name, so renaming a constant also changes
    /// the key, and stored data with the old spelling no longer matches.
    /// </summary>
    public const string STATBONUS_DAMAGE_ABS = nameof(STATBONUS_DAMAGE_ABS);
    public const string STATBONUS_HEALTH_ABS = nameof(STATBONUS_HEALTH_ABS);
    public const string STATBONUS_ARMOR_ABS = nameof(STATBONUS_ARMOR_ABS);
    public const string STATBONUS_BLOCKRATE_ABS = nameof(STATBONUS_BLOCKRATE_ABS);
    public const string STATBONUS_DODGERATE_ABS = nameof(STATBONUS_DODGERATE_ABS);
    public const string STATBONUS_CRITRATE_ABS = nameof(STATBONUS_CRITRATE_ABS);
    public const string STATBONUS_VAMP_ABS = nameof(STATBONUS_VAMP_ABS);
    public const string STATBONUS_DAMAGE_REL = nameof(STATBONUS_DAMAGE_REL);
    public const string STATBONUS_HEALTH_REL = nameof(STATBONUS_HEALTH_REL);
    public const string STATBONUS_ARMOR_REL = nameof(STATBONUS_ARMOR_REL);
    public const string RESIST_NEUTRAL_ABS = nameof(RESIST_NEUTRAL_ABS);
    public const string RESIST_FIRE_ABS = nameof(RESIST_FIRE_ABS);
    public const string RESIST_ICE_ABS = nameof(RESIST_ICE_ABS);
    public const string RESIST_ARCANE_ABS = nameof(RESIST_ARCANE_ABS);
    public const string RESIST_CHAOS_ABS = nameof(RESIST_CHAOS_ABS);
    public const string RESIST_LIGHT_ABS = nameof(RESIST_LIGHT_ABS);
    public const string CRIT_REDUCE_ABS = nameof(CRIT_REDUCE_ABS);
    public const string DODGE_REDUCE_ABS = nameof(DODGE_REDUCE_ABS);
    public const string STUN_RESIST_ABS = nameof(STUN_RESIST_ABS);

    /// <summary>
    /// The order here is the order of the printed lines, whatever the order in the item's
    /// dictionary. A new key needs an entry here, or it stays out of the text. Rates use P0 even
    /// where the key ends in ABS, since they are fractions: 0.15 prints as 15 percent, while a flat
    /// 12 prints as 12.
    /// </summary>
    private static readonly (string Key, string Line)[] Lines =
    [
        (STATBONUS_DAMAGE_ABS, "[00FF00]+{0} Damage[-]"),
        (STATBONUS_HEALTH_ABS, "[00FF00]+{0} Health[-]"),
        (STATBONUS_ARMOR_ABS, "[00FF00]+{0} Armor[-]"),
        (STATBONUS_DAMAGE_REL, "[00FF00]+{0:P0} Damage[-]"),
        (STATBONUS_HEALTH_REL, "[00FF00]+{0:P0} Health[-]"),
        (STATBONUS_ARMOR_REL, "[00FF00]+{0:P0} Armor[-]"),
        (STATBONUS_BLOCKRATE_ABS, "[00FF00]+{0:P0} Block[-]"),
        (STATBONUS_DODGERATE_ABS, "[00FF00]+{0:P0} Dodge[-]"),
        (STATBONUS_CRITRATE_ABS, "[00FF00]+{0:P0} Crit[-]"),
        (STATBONUS_VAMP_ABS, "[00FF00]+{0:P0} Vampirism[-]"),
        (RESIST_ARCANE_ABS, "[00FF00]+{0:P0} Arcane Resist[-]"),
        (RESIST_CHAOS_ABS, "[00FF00]+{0:P0} Chaos Resist[-]"),
        (RESIST_FIRE_ABS, "[00FF00]+{0:P0} Fire Resist[-]"),
        (RESIST_LIGHT_ABS, "[00FF00]+{0:P0} Light Resist[-]"),
        (RESIST_NEUTRAL_ABS, "[00FF00]+{0:P0} Neutral Resist[-]"),
        (RESIST_ICE_ABS, "[00FF00]+{0:P0} Ice Resist[-]"),
        (CRIT_REDUCE_ABS, "[00FF00]+{0:P0} Toughness[-]"),
        (DODGE_REDUCE_ABS, "[00FF00]+{0:P0} Accuracy[-]"),
        (STUN_RESIST_ABS, "[00FF00]+{0:P0} Stun Resist[-]"),
    ];

    /// <summary>One line an entry, each with its line break; the item's level and rarity are not applied.</summary>
    public static string GetDescription(Dictionary<string, double>? properties, ElementType elementType, bool shouldDisplayElement)
    {
        var text = new StringBuilder();
        if (shouldDisplayElement)
        {
            // Comes before the null check on properties, so a weapon without any still shows its
            // element.
            text.Append(GetDisplayText(elementType)).Append('\n');
        }

        foreach (var (key, line) in Lines)
        {
            // Absent keys are skipped, but a key that is present with 0 still gets its line.
            if (properties is not null && properties.TryGetValue(key, out var value))
            {
                text.AppendFormat(line, value).Append('\n');
            }
        }

        // Empty when nothing matched and no element was asked for; otherwise it ends with a line
        // break.
        return text.ToString();
    }

    /// <summary>
    /// Fire gives "[FF5F00]Fire[-]". The enum member's name is itself the visible word, so renaming
    /// a member changes the text.
    /// </summary>
    public static string GetDisplayText(ElementType element) => $"[{GetDisplayColorBaseText(element)}]{element}[-]";

    /// <summary>
    /// Bare hex digits without brackets, which the caller adds; an element without an arm falls
    /// back to 000000 instead of throwing.
    /// </summary>
    public static string GetDisplayColorBaseText(ElementType element) => element switch
    {
        ElementType.Neutral => "D2D2D2",
        ElementType.Fire => "FF5F00",
        ElementType.Ice => "00C4FF",
        ElementType.Arcane => "DBFFFF",
        ElementType.Chaos => "6E41A4",
        ElementType.Light => "F3FBA7",
        _ => "000000",
    };
}
