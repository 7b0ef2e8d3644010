using Vellumbra.Content;

namespace Vellumbra.Checks;

/// <summary>The balance has no key that would stop the game, and names only what exists.</summary>
public sealed class ConfigurationCheck : TableCheck
{
    protected override IEnumerable<Problem> Run(Tables tables, ContentPack pack)
    {
        if (tables.Configuration is not { } row)
        {
            yield break;
        }

        foreach (var problem in row.Value.Problems())
        {
            yield return row.Problem(problem);
        }

        // Questions and messages of the game say these numbers.
        if ((row.Value.HeroReincStatMultiplier, row.Value.HeroSkillResetRecoveryRate, row.Value.HeroMasteryResetRecoveryRate) != (0.25, 0.9, 0.9))
        {
            yield return row.Problem("a breakthrough raises by 0.25, and resets return 0.9 of the items: the game's texts say so");
        }

        var named = (row.Value.ItemIdsInMiscChests ?? [])
            .Concat(new[] { row.Value.LootTable5v5, row.Value.LootTable9v9 }.SelectMany(table => table?.Values.SelectMany(items => items.Keys) ?? []));
        foreach (var id in named.Distinct().Where(id => !tables.HasItem(id)))
        {
            yield return row.Problem($"there is no item {id}");
        }

        foreach (var world in tables.Worlds.Where(world => row.Value.HeroCountRequirementByWorldId?.ContainsKey(world.Value.Id) == false))
        {
            yield return row.Problem($"{nameof(StatConfiguration.HeroCountRequirementByWorldId)} has no entry for world {world.Value.Id}");
        }

        if (!pack.Has("tables/configuration/bad-words.txt") || GameExtensions.ParseBadWords(pack.Text("tables/configuration/bad-words.txt")).Count == 0)
        {
            yield return new Problem("tables/configuration/bad-words.txt", "file", "it must hold at least one word");
        }
    }
}
