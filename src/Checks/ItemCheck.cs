/*
 * Checks each item by itself for completeness, an icon and known properties, after looking for
 * repeated ids. The names of icons are gathered once from the pictures, so that each item needs
 * only a lookup.
 */
using Vellumbra.Content;

namespace Vellumbra.Checks;

/// <summary>Every item is complete, has a number and an icon of its own, and numbers that rules know.</summary>
public sealed class ItemCheck : TableCheck
{
    /// <summary>
    /// Takes the names of the public constants, not their values: a new constant in ItemProperties
    /// makes its name a known key.
    /// </summary>
    private static readonly HashSet<string> Keys = [.. typeof(ItemProperties).GetFields().Where(field => field.IsLiteral).Select(field => field.Name)];

    protected override IEnumerable<Problem> Run(Tables tables, ContentPack pack)
    {
        // Cuts off the folder and all from the first dot on: "icons_loot/sword.png" becomes
        // "sword". Without icons in the pack, only an empty SpriteName is a fault.
        var icons = pack.Pictures("icons_").Concat(pack.Pictures("hero_equipment/"))
            .Select(picture => picture.Name[(picture.Name.IndexOf('/') + 1)..].Split('.')[0]).ToHashSet();

        return Repeated(tables.Items, item => item.Id, "the id").Concat(Faults(tables.Items, item =>
        [
            item.IsValid ? null : "it is not complete: it lacks its description or its numbers",
            string.IsNullOrWhiteSpace(item.SpriteName) || (icons.Count > 0 && !icons.Contains(item.SpriteName.Split('.')[0])) ? $"there is no icon '{item.SpriteName}'" : null,
            .. item is EquipmentItem or RuneItem ? (item.Properties ?? []).Keys.Where(key => !Keys.Contains(key)).Select(key => $"no rule knows the property {key}") : [],
            item is BaseStatMultiplierOrb orb && orb.StatMultipliers?.ContainsKey(StatType.AttackSpeed) == true
                ? "the base attack speed is an interval: raising it would slow the hero"
                : null,
        ]));
    }
}
