/*
 * Lists the combinations of rarity and kind for which the pack has no item. Missing goes through
 * equipment, runes, potions, random loot boxes, the mastery orb and the contents of misc chests in
 * turn, and yields a text for each gap. Run turns these texts into problems of the item tables as
 * a whole, and yields none when the pack has no items.
 */
using Vellumbra.Content;

namespace Vellumbra.Checks;

/// <summary>The game draws items by rarity and kind. Each draw must find one, or it fails or never ends.</summary>
public sealed class ItemSupplyCheck : TableCheck
{
    /// <summary>
    /// Two rules use these pairs: a random loot box must exist for each, and those of type Misc
    /// also need an item of their rarity in the chests.
    /// </summary>
    private static readonly (Rarity Rarity, LootBoxType Type)[] Boxes =
        [(Rarity.Uncommon, LootBoxType.Misc), (Rarity.Uncommon, LootBoxType.Potions), (Rarity.Rare, LootBoxType.Misc), (Rarity.Epic, LootBoxType.Misc), (Rarity.Legendary, LootBoxType.Rune)];

    protected override IEnumerable<Problem> Run(Tables tables, ContentPack pack) =>
        tables.Items.Count == 0 ? [] : Missing(tables).Select(what => new Problem("tables/item_definitions", "all items", $"there is no {what}"));

    private static IEnumerable<string> Missing(Tables tables)
    {
        var items = tables.Items.Select(row => row.Value).ToList();
        // Rarities are compared by their numbers, and those above Legendary need no items.
        // GetValues sorts them, so the potions below can take the lowest three.
        var upToLegendary = Enum.GetValues<Rarity>().Where(rarity => rarity <= Rarity.Legendary).ToList();

        // Nothing is asked of Back and WeaponThrowing.
        foreach (var type in Enum.GetValues<EquipmentType>().Except([EquipmentType.Back, EquipmentType.WeaponThrowing]))
        {
            // An item whose id is FirstSpecialId or higher does not fill a gap, even if its type
            // and rarity fit.
            foreach (var rarity in upToLegendary.Where(rarity => !items.OfType<EquipmentItem>().Any(item => item.EquipmentType == type && item.Rarity == rarity && item.Id < EquipmentItem.FirstSpecialId)))
            {
                yield return $"{rarity} {type} with an id below {EquipmentItem.FirstSpecialId}";
            }
        }

        foreach (var rarity in upToLegendary.Where(rarity => !items.OfType<RuneItem>().Any(item => item.Rarity == rarity)))
        {
            yield return $"{rarity} rune";
        }

        foreach (var rarity in upToLegendary.Take(3).Where(rarity => !items.OfType<BuffItem>().Any(item => item.Rarity == rarity)))
        {
            yield return $"{rarity} potion that gives a bonus";
        }

        foreach (var (rarity, type) in Boxes.Where(box => !items.OfType<RandomLootBoxItem>().Any(item => (item.Rarity, item.LootBoxType) == box)))
        {
            yield return $"{rarity} random loot box of type {type}";
        }

        if (!items.OfType<MasteryOrbBase>().Any(item => item.Rarity == Rarity.Common))
        {
            yield return "Common mastery orb";
        }

        // A missing list counts as empty, so each Misc rarity is then reported.
        var inChests = tables.Configuration?.Value.ItemIdsInMiscChests ?? [];
        // An item must both exist with the rarity of the box and be in the list. Its kind does not
        // matter.
        foreach (var (rarity, _) in Boxes.Where(box => box.Type == LootBoxType.Misc && !items.Any(item => item.Rarity == box.Rarity && inChests.Contains(item.Id))))
        {
            yield return $"{rarity} item among {nameof(StatConfiguration.ItemIdsInMiscChests)} of the configuration";
        }
    }
}
