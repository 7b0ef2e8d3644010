using Vellumbra.Content;

namespace Vellumbra.Checks;

/// <summary>What is drawn from a loot box exists, and every draw ends.</summary>
public sealed class LootBoxCheck : TableCheck
{
    protected override IEnumerable<Problem> Run(Tables tables, ContentPack pack)
    {
        foreach (var row in tables.Items)
        {
            var draws = row.Value switch
            {
                GachaLootBoxItem box => Draws(box.ProbabilityByRarity),
                HeroLootBox box => Draws(box.ProbabilityByBackground) && Draws(box.ProbabilityByHeroDefinitionIds) && Draws(box.ProbabilityByTalentLevel),
                SpecificItemsLootBox box => Draws(box.ProbabilityByItemId),
                RandomLootBoxItem box => box.NumberOfItems > 0,
                _ => true,
            };
            if (!draws)
            {
                yield return row.Problem("the chances of a box must ascend to 1, and it must hold something");
            }

            foreach (var id in (row.Value as SpecificItemsLootBox)?.ProbabilityByItemId?.Keys.Where(id => !tables.HasItem(id)) ?? [])
            {
                yield return row.Problem($"there is no item {id}");
            }

            foreach (var id in (row.Value as HeroLootBox)?.ProbabilityByHeroDefinitionIds?.Keys.Where(id => !tables.HasJob(id)) ?? [])
            {
                yield return row.Problem($"there is no job {id}");
            }
        }
    }
}
