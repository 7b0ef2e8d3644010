/*
 * Checks that dungeons have ids of their own within the listed range, days on which they open, a
 * map, and enemies that exist for each level. Dungeon 1 is asked for by its id, but only when the
 * pack has dungeons at all. HasLevels judges the levels as a whole, while the list in Run looks
 * into each group of creeps.
 */
using Vellumbra.Content;

namespace Vellumbra.Checks;

/// <summary>Every dungeon opens some day, and each of its levels has enemies.</summary>
public sealed class DungeonCheck : TableCheck
{
    /// <summary>Dungeons above are not listed.</summary>
    private const int ListedBelow = 1000;

    /// <summary>
    /// Missing levels or groups count as empty here, so that HasLevels can report them instead of
    /// an exception. The highest key of a reward must reach 1: keys 0.3 and 0.8 fail, 0.3 and 1
    /// pass. The count is tested first because Max throws on an empty table.
    /// </summary>
    protected override IEnumerable<Problem> Run(Tables tables, ContentPack pack) =>
        tables.Dungeons.Count == 0 ? [] :
        [
            .. tables.Dungeons.Any(row => row.Value.Id == 1) ? Array.Empty<Problem>() : [new Problem("tables/dungeon_definitions", "dungeon 1", "it must exist: it opens a job")],
            .. Repeated(tables.Dungeons, dungeon => dungeon.Id, "the id"),
            .. Faults(tables.Dungeons, dungeon =>
            [
                dungeon.Id is < 1 or >= ListedBelow ? $"its id must be above 0 and below {ListedBelow}" : null,
                dungeon.ActiveDaysOfWeek is { Length: > 0 } ? null : "it opens on no day",
                string.IsNullOrWhiteSpace(dungeon.MapName) ? "it needs a MapName" : null,
                HasLevels(dungeon) ? null : "each level needs CreepStacksByLevel and DungeonLevelPowerOffetsByRank",
                .. (dungeon.CreepStacksByLevel ?? []).Values.SelectMany(groups => groups ?? []).SelectMany(group => (IEnumerable<string?>)
                [
                    group.CreepNameOverrides is null || group.Count < 1 || group.DesiredCreepPower <= 0 || group.HealthMultiplier <= 0 || group.DamageMultiplier <= 0
                        ? $"a group of creep {group.CreepId} needs CreepNameOverrides, a Count, DesiredCreepPower and its multipliers"
                        : null,
                    tables.HasCreep(group.CreepId) ? null : $"there is no creep {group.CreepId}",
                ]),
                (dungeon.Rewards ?? []).Any(loot => loot.Rewards is not { Count: > 0 } || loot.Rewards.Keys.Max() < 1) ? "the chances of a reward must reach 1" : null,
            ]),
        ];

    /// <summary>
    /// Each level with creeps needs a key in the power table too: levels 1 and 2 with powers for 1
    /// only fail.
    /// </summary>
    private static bool HasLevels(DungeonDefinition dungeon) =>
        dungeon.CreepStacksByLevel is { Count: > 0 } levels
        && levels.All(level => level.Value is { Count: > 0 } && dungeon.DungeonLevelPowerOffetsByRank?.ContainsKey(level.Key) == true);
}
