/*
 * Checks the one configuration row, and with it the list of bad words. A pack without a
 * configuration yields no problems here, not even for the word list.
 */
using Vellumbra.Content;

namespace Vellumbra.Checks;

/// <summary>The balance has no key that would stop the game, and names only what exists.</summary>
public sealed class ConfigurationCheck : TableCheck
{
    private const string BadWords = "tables/configuration/bad-words.txt";

    /// <summary>
    /// The three multipliers must match exactly, because texts repeat them. Union drops repeated
    /// ids, so an item missing from both the chests and a loot table is told once. A configuration
    /// without any hero requirements passes, but one that has them needs an entry for each world:
    /// with worlds 1 and 2 and a key for 1 only, world 2 is reported.
    /// </summary>
    protected override IEnumerable<Problem> Run(Tables tables, ContentPack pack) => tables.Configuration is not { } row ? [] : Faults([row], balance =>
    [
        .. balance.Problems(),

        // Questions and messages of the game say these numbers.
        (balance.HeroReincStatMultiplier, balance.HeroSkillResetRecoveryRate, balance.HeroMasteryResetRecoveryRate) == (0.25, 0.9, 0.9)
            ? null
            : "a breakthrough raises by 0.25, and resets return 0.9 of the items: the game's texts say so",
        .. (balance.ItemIdsInMiscChests ?? [])
            .Union(new[] { balance.LootTable5v5, balance.LootTable9v9 }.SelectMany(table => table?.Values.SelectMany(items => items.Keys) ?? []))
            .Where(id => !tables.HasItem(id)).Select(id => $"there is no item {id}"),
        .. tables.Worlds.Where(world => balance.HeroCountRequirementByWorldId?.ContainsKey(world.Value.Id) == false)
            .Select(world => $"{nameof(StatConfiguration.HeroCountRequirementByWorldId)} has no entry for world {world.Value.Id}"),
    ]).Concat(pack.Has(BadWords) && GameExtensions.ParseBadWords(pack.Text(BadWords)).Count > 0 ? [] : [new(BadWords, "file", "it must hold at least one word")]);
}
