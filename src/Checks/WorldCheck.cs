/*
 * Checks the world tables: the ids of the worlds, then for each world its levels and zone layout,
 * its stages, and how its zones use those stages. Run joins the results of WorldFaults,
 * StageFaults and ZoneFaults, in which a null stands for a rule that is kept and is dropped by
 * Faults of the base class. Within a chain of conditions only the first fault is told, and later
 * conditions rely on earlier ones having passed. Stages and zones refer to each other by id, so
 * unknown ids are caught before the stage behind them is used.
 */
using Vellumbra.Content;

namespace Vellumbra.Checks;

/// <summary>Every zone can be laid out, fought through and left for the next one.</summary>
public sealed class WorldCheck : TableCheck
{
    /// <summary>Winning the last of these opens the next world.</summary>
    private const int TileMapZones = 10;

    protected override IEnumerable<Problem> Run(Tables tables, ContentPack pack)
    {
        if (tables.Worlds.Count == 0)
        {
            return [];
        }

        // Sorted, so the order of the files doesn't matter. A repeated id fails as a gap does: 0,
        // 1, 1 is not 0, 1, 2.
        var ids = tables.Worlds.Select(world => world.Value.Id).Order();
        return
        [
            .. ids.SequenceEqual(Enumerable.Range(0, tables.Worlds.Count)) ? Array.Empty<Problem>() : [new Problem("tables/world_definitions", "all worlds", "their ids must be 0, 1, 2 and on without a gap")],
            .. Faults(tables.Worlds, world => [.. WorldFaults(world, tables), .. StageFaults(world, tables, pack), .. ZoneFaults(world)]),
        ];
    }

    private static IEnumerable<string?> WorldFaults(WorldDefinition world, Tables tables)
    {
        var (modes, zones) = (Enum.GetValues<ZoneMode>(), world.ZoneDefinitions ?? []);
        // Both tables need an entry for each mode. The test for bosses below indexes by mode and
        // is reached only if this holds.
        var hasLevels = modes.All(mode => world.BaseCreepLevelByMode?.ContainsKey(mode) == true && world.CreepLevelPerZoneByMode?.ContainsKey(mode) == true);
        // The count comes first, so that the indexes 10 and 11 exist when they are asked for. The
        // test of zone 0 below relies on this result in the same way.
        var hasZones = zones.Count == TileMapZones + 2 && zones.Take(TileMapZones).All(zone => zone.ZoneType == ZoneType.TileMap)
            && zones[TileMapZones].ZoneType == ZoneType.Survival && zones[TileMapZones + 1].ZoneType == ZoneType.AdaptiveTileMap;
        // The limit on creep levels applies only where some stage has more than one boss of a
        // kind. With a base level of 1, a BossTable count of 2 is a fault, while counts of 1 pass.
        return
        [
            !hasLevels ? "both tables of creep levels must have all three modes"
            : modes.Any(mode => world.BaseCreepLevelByMode[mode] < 2) && Stages(world).OfType<FiniteStage>().Any(stage => stage.BossTable?.Values.Any(count => count > 1) == true)
                ? "two bosses of a kind share their level: below creep level 2 they would have no health"
            : null,
            .. (world.RewardStarsByItemId ?? []).Values.Where(id => !tables.HasItem(id)).Select(id => $"there is no item {id} for the star reward"),
            !hasZones ? $"it must have {TileMapZones} zones of type TileMap, then one of type Survival and one of type AdaptiveTileMap"
            : world.Id == 0 && zones[0] is not { TilesWidth: 1, TilesHeight: 3 } ? "zone 0 must be 1 wide and 3 high, as the tutorial leads through it"
            : null,
        ];
    }

    private static IEnumerable<string?> StageFaults(WorldDefinition world, Tables tables, ContentPack pack)
    {
        // Takes the part after the folder up to the next slash or dot, so maps/cave/a.png and
        // maps/cave.json would both give cave. If the pack has no maps, the set is empty and the
        // names in UsableMaps are not compared.
        var maps = pack.Names("maps/").Select(name => name["maps/".Length..].Split('/', '.')[0]).ToHashSet();
        var bonuses = world.BonusTileDefinitions ?? [];
        // Tile stages and bonus stages share one range of ids, so a number used once in each list
        // is a repetition too. The missing or weightless UnitTable is ruled out before its keys
        // are read. The rule on gems applies only if the world has a CurrencyBonusStage at all;
        // one without a GemReward above 0 is enough.
        return
        [
            .. Stages(world).Concat(bonuses).GroupBy(stage => stage.Id).Where(group => group.Count() > 1).Select(repeated => $"stage {repeated.Key}: the id is used twice"),
            .. from stage in Stages(world).OfType<BattleStageBase>()
               let fault =
                   stage.UsableMaps is not { Count: > 0 } ? "it needs UsableMaps"
                   : maps.Count > 0 && stage.UsableMaps.Any(map => !maps.Contains(map)) ? "one of its maps does not exist"
                   : !(stage.UnitTable?.Values.Sum() > 0) ? "it needs a UnitTable with weights"
                   : stage.UnitHealthMultiplier <= 0 || stage.UnitDamageMultiplier <= 0 ? "its multipliers must be above 0"
                   : stage.UnitTable.Keys.Concat(((stage as FiniteStage)?.BossTable ?? []).Keys).Any(id => !tables.HasCreep(id)) ? "one of its creeps does not exist"
                   : stage is FiniteStage finite && (finite.BossTable is not { Count: > 0 } || finite.NumberOfLevels < 1) ? "it needs a BossTable and a NumberOfLevels"
                   : null
               where fault is not null
               select $"stage {stage.Id}: {fault}",
            bonuses.Exists(stage => stage is CurrencyBonusStage) && !bonuses.Exists(stage => stage is CurrencyBonusStage { GemReward: <= 0 })
                ? "one tile that pays currency must pay no gems"
                : null,
        ];
    }

    private static IEnumerable<string> ZoneFaults(WorldDefinition world)
    {
        // ToDictionary throws on a repeated key, so only the first stage of an id is kept.
        // StageFaults reports the repetition.
        var stages = Stages(world).DistinctBy(stage => stage.Id).ToDictionary(stage => stage.Id);
        var bonuses = (world.BonusTileDefinitions ?? []).Select(stage => stage.Id).ToHashSet();
        // Unknown ids become null in the list of used stages and are reported before any stage is
        // looked into. A survival zone is done after its own test and needs no tiles or final
        // stage. Repeated ids stay in the list, so naming the final stage twice breaks the rule of
        // exactly one. At least one used stage must have a TileType with a probability above 0; a
        // missing table counts as none.
        return from one in (world.ZoneDefinitions ?? []).Index()
               let zone = one.Item
               let used = (zone.TileDefinitionIds ?? []).Select(id => stages.GetValueOrDefault(id)).ToList()
               let fault =
                   zone.Id != one.Index ? $"its Id must be its place, {one.Index}"
                   : used.Contains(null) || (zone.BonusTileDefinitionIds ?? []).Any(id => !bonuses.Contains(id)) ? "one of its stages does not exist"
                   : zone.ZoneType == ZoneType.Survival ? (used is [ZorvaneStage] ? null : "a survival zone has one stage, a ZorvaneStage")
                   : zone.TilesWidth < 1 || zone.TilesHeight < 1 ? "it has no tiles"
                   : used.FindAll(stage => stage!.TileType == TileType.Final) is not [FiniteStage] ? "exactly one of its stages, a FiniteStage, must have the TileType Final"
                   : !used.Any(stage => zone.TileTypeProbabilityTable?.GetValueOrDefault(stage!.TileType) > 0) ? "none of its stages can be drawn for a tile"
                   : null
               where fault is not null
               select $"zone {zone.Id}: {fault}";
    }

    /// <summary>
    /// A world without tile stages gives an empty list, so the checks above can go through it
    /// without a null test.
    /// </summary>
    private static List<StageBase> Stages(WorldDefinition world) => world.TileDefinitions ?? [];
}
