using Vellumbra.Content;

namespace Vellumbra.Checks;

/// <summary>Every dungeon opens some day, and each of its levels has enemies.</summary>
public sealed class DungeonCheck : TableCheck
{
    /// <summary>Dungeons above are not listed.</summary>
    private const int ListedBelow = 1000;

    protected override IEnumerable<Problem> Run(Tables tables, ContentPack pack) =>
        tables.Dungeons.Count == 0 ? [] :
        [
            .. tables.Dungeons.Any(row => row.Value.Id == 1) ? Array.Empty<Problem>() : [new Problem("tables/dungeon_definitions", "dungeon 1", "it must exist: it opens a job")],
            .. Repeated(tables.Dungeons, dungeon => dungeon.Id, "the id"),
            .. tables.Dungeons.SelectMany(row => Faults(row.Value, tables).Select(row.Problem)),
        ];

    private static IEnumerable<string> Faults(DungeonDefinition dungeon, Tables tables)
    {
        if (dungeon.Id is < 1 or >= ListedBelow)
        {
            yield return $"its id must be above 0 and below {ListedBelow}";
        }

        if (dungeon.ActiveDaysOfWeek is not { Length: > 0 })
        {
            yield return "it opens on no day";
        }

        if (string.IsNullOrWhiteSpace(dungeon.MapName))
        {
            yield return "it needs a MapName";
        }

        var levels = dungeon.CreepStacksByLevel ?? [];
        if (levels.Count == 0 || levels.Values.Any(groups => groups is not { Count: > 0 }) || levels.Keys.Any(level => dungeon.DungeonLevelPowerOffetsByRank?.ContainsKey(level) != true))
        {
            yield return "each level needs CreepStacksByLevel and DungeonLevelPowerOffetsByRank";
        }

        foreach (var group in levels.Values.SelectMany(groups => groups ?? []))
        {
            if (group.CreepNameOverrides is null || group.Count < 1 || group.DesiredCreepPower <= 0 || group.HealthMultiplier <= 0 || group.DamageMultiplier <= 0)
            {
                yield return $"a group of creep {group.CreepId} needs CreepNameOverrides, a Count, DesiredCreepPower and its multipliers";
            }

            if (!tables.HasCreep(group.CreepId))
            {
                yield return $"there is no creep {group.CreepId}";
            }
        }

        if ((dungeon.Rewards ?? []).Any(loot => loot.Rewards is not { Count: > 0 } || loot.Rewards.Keys.Max() < 1))
        {
            yield return "the chances of a reward must reach 1";
        }
    }
}
