/*
 * Looks at each item that is a loot box and reports chances that do not allow a draw, and ids in
 * its tables that no item or job has. Items of other kinds pass.
 */
using Vellumbra.Content;

namespace Vellumbra.Checks;

/// <summary>What is drawn from a loot box exists, and every draw ends.</summary>
public sealed class LootBoxCheck : TableCheck
{
    protected override IEnumerable<Problem> Run(Tables tables, ContentPack pack) => Faults(tables.Items, item =>
    [
        Draws(item) ? null : "the chances of a box must ascend to 1, and it must hold something",
        .. (item as SpecificItemsLootBox)?.ProbabilityByItemId?.Keys.Where(id => !tables.HasItem(id)).Select(id => $"there is no item {id}") ?? [],
        .. (item as HeroLootBox)?.ProbabilityByHeroDefinitionIds?.Keys.Where(id => !tables.HasJob(id)).Select(id => $"there is no job {id}") ?? [],
    ]);

    /// <summary>
    /// Picks the tables to test by the kind of box. A HeroLootBox needs all three of its tables in
    /// order, while a RandomLootBoxItem has no table tested and needs only a number of items above
    /// 0.
    /// </summary>
    private static bool Draws(ItemBase item) => item switch
    {
        GachaLootBoxItem box => Draws(box.ProbabilityByRarity),
        HeroLootBox box => Draws(box.ProbabilityByBackground) && Draws(box.ProbabilityByHeroDefinitionIds) && Draws(box.ProbabilityByTalentLevel),
        SpecificItemsLootBox box => Draws(box.ProbabilityByItemId),
        RandomLootBoxItem box => box.NumberOfItems > 0,
        _ => true,
    };
}
