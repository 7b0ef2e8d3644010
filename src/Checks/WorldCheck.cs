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

        var ids = tables.Worlds.Select(world => world.Value.Id).Order();
        return
        [
            .. ids.SequenceEqual(Enumerable.Range(0, tables.Worlds.Count)) ? Array.Empty<Problem>() : [new Problem("tables/world_definitions", "all worlds", "their ids must be 0, 1, 2 and on without a gap")],
            .. tables.Worlds.SelectMany(row => WorldFaults(row.Value, tables).Concat(StageFaults(row.Value, tables, pack)).Concat(ZoneFaults(row.Value)).Select(row.Problem)),
        ];
    }

    private static IEnumerable<string> WorldFaults(WorldDefinition world, Tables tables)
    {
        var modes = Enum.GetValues<ZoneMode>();
        if (world.BaseCreepLevelByMode is null || world.CreepLevelPerZoneByMode is null
            || !modes.All(mode => world.BaseCreepLevelByMode.ContainsKey(mode) && world.CreepLevelPerZoneByMode.ContainsKey(mode)))
        {
            yield return "both tables of creep levels must have all three modes";
        }
        else if (modes.Any(mode => world.BaseCreepLevelByMode[mode] < 2) && Stages(world).OfType<FiniteStage>().Any(stage => stage.BossTable?.Values.Any(count => count > 1) == true))
        {
            yield return "two bosses of a kind share their level: below creep level 2 they would have no health";
        }

        foreach (var id in (world.RewardStarsByItemId ?? []).Values.Where(id => !tables.HasItem(id)))
        {
            yield return $"there is no item {id} for the star reward";
        }

        var zones = world.ZoneDefinitions ?? [];
        if (zones.Count != TileMapZones + 2 || zones.Take(TileMapZones).Any(zone => zone.ZoneType != ZoneType.TileMap)
            || zones[TileMapZones].ZoneType != ZoneType.Survival || zones[TileMapZones + 1].ZoneType != ZoneType.AdaptiveTileMap)
        {
            yield return $"it must have {TileMapZones} zones of type TileMap, then one of type Survival and one of type AdaptiveTileMap";
        }
        else if (world.Id == 0 && zones[0] is not { TilesWidth: 1, TilesHeight: 3 })
        {
            yield return "zone 0 must be 1 wide and 3 high, as the tutorial leads through it";
        }
    }

    private static IEnumerable<string> StageFaults(WorldDefinition world, Tables tables, ContentPack pack)
    {
        var maps = pack.Names("maps/").Select(name => name["maps/".Length..].Split('/', '.')[0]).ToHashSet();
        foreach (var repeated in Stages(world).Concat(world.BonusTileDefinitions ?? []).GroupBy(stage => stage.Id).Where(group => group.Count() > 1))
        {
            yield return $"stage {repeated.Key}: the id is used twice";
        }

        foreach (var stage in Stages(world).OfType<BattleStageBase>())
        {
            var fault =
                stage.UsableMaps is not { Count: > 0 } ? "it needs UsableMaps"
                : maps.Count > 0 && stage.UsableMaps.Any(map => !maps.Contains(map)) ? "one of its maps does not exist"
                : !(stage.UnitTable?.Values.Sum() > 0) ? "it needs a UnitTable with weights"
                : stage.UnitHealthMultiplier <= 0 || stage.UnitDamageMultiplier <= 0 ? "its multipliers must be above 0"
                : stage.UnitTable.Keys.Concat(((stage as FiniteStage)?.BossTable ?? []).Keys).Any(id => !tables.HasCreep(id)) ? "one of its creeps does not exist"
                : stage is FiniteStage finite && (finite.BossTable is not { Count: > 0 } || finite.NumberOfLevels < 1) ? "it needs a BossTable and a NumberOfLevels"
                : null;
            if (fault is not null)
            {
                yield return $"stage {stage.Id}: {fault}";
            }
        }

        var currency = (world.BonusTileDefinitions ?? []).OfType<CurrencyBonusStage>().ToList();
        if (currency.Count > 0 && currency.All(stage => stage.GemReward > 0))
        {
            yield return "one tile that pays currency must pay no gems";
        }
    }

    private static IEnumerable<string> ZoneFaults(WorldDefinition world)
    {
        var stages = Stages(world).DistinctBy(stage => stage.Id).ToDictionary(stage => stage.Id);
        var bonuses = (world.BonusTileDefinitions ?? []).Select(stage => stage.Id).ToHashSet();
        foreach (var (place, zone) in (world.ZoneDefinitions ?? []).Index())
        {
            var used = (zone.TileDefinitionIds ?? []).Select(id => stages.GetValueOrDefault(id)).ToList();
            var fault =
                zone.Id != place ? $"its Id must be its place, {place}"
                : used.Contains(null) || (zone.BonusTileDefinitionIds ?? []).Any(id => !bonuses.Contains(id)) ? "one of its stages does not exist"
                : zone.ZoneType == ZoneType.Survival ? (used is [ZorvaneStage] ? null : "a survival zone has one stage, a ZorvaneStage")
                : zone.TilesWidth < 1 || zone.TilesHeight < 1 ? "it has no tiles"
                : used.FindAll(stage => stage!.TileType == TileType.Final) is not [FiniteStage] ? "exactly one of its stages, a FiniteStage, must have the TileType Final"
                : !used.Any(stage => zone.TileTypeProbabilityTable?.GetValueOrDefault(stage!.TileType) > 0) ? "none of its stages can be drawn for a tile"
                : null;
            if (fault is not null)
            {
                yield return $"zone {zone.Id}: {fault}";
            }
        }
    }

    private static List<StageBase> Stages(WorldDefinition world) => world.TileDefinitions ?? [];
}
