/*
 * Builds a zone's grid of stages in two steps that each draw from a seeded source of chance.
 * DrawStages fills every cell with a battle and puts a final stage in the far corner. PlaceBonuses
 * then overwrites some of these cells in the same array, so it needs a grid that is already full:
 * it reads the tile type of what lies there to decide which cells are free.
 */
namespace Vellumbra.World;

/// <summary>What lies on the tiles of a zone.</summary>
public static class ZoneLayout
{
    private const int TilesPerCurrencyBonus = 8;
    private const int TilesPerEffectBonus = 16;

    /// <summary>The rows next to the start hold no bonuses, and the next ones no gems.</summary>
    private const int FirstBonusRow = 2;
    private const int FirstGemRow = 4;

    /// <summary>Draws the battles: a seed always gives the same ones. The last tile is the castle.</summary>
    public static StageBase[,] DrawStages(WorldDefinition world, ZoneDefinition zone, int seed)
    {
        List<StageBase> ofZone = [.. world.GetStages(zone)];
        // Types for which the zone has no stage are dropped, or a drawn type could leave nothing
        // to pick from below.
        var weights = (zone.TileTypeProbabilityTable ?? []).Where(type => ofZone.Exists(stage => stage.TileType == type.Key)).ToDictionary();
        var stages = new StageBase[zone.TilesWidth, zone.TilesHeight];
        using var seeded = Chance.Game.Seeded(seed);
        // The order of the draws is part of the result: swapping the loops or adding a draw would
        // give other battles for the same seed.
        for (var y = 0; y < zone.TilesHeight; y++)
        {
            for (var x = 0; x < zone.TilesWidth; x++)
            {
                var isLast = x == zone.TilesWidth - 1 && y == zone.TilesHeight - 1;
                var type = isLast ? TileType.Final : RandomGenerator.GetRandomEntries(weights, 1)[0];
                stages[x, y] = RandomGenerator.Random(ofZone.Where(stage => stage.TileType == type));
            }
        }

        return stages;
    }

    /// <summary>Puts gold, gems and shrines in the place of some battles.</summary>
    public static void PlaceBonuses(StageBase[,] stages, WorldDefinition world, ZoneDefinition zone, int seed)
    {
        var ofZone = (world.BonusTileDefinitions ?? []).FindAll(stage => zone.BonusTileDefinitionIds?.Contains(stage.Id) == true);
        using var seeded = Chance.Game.Seeded(seed);
        // Whole division rounds down: 40 tiles ask for 5 currency bonuses and 2 effects, and fewer
        // than 16 tiles get no effect. Currency goes first and so has the wider choice of cells.
        Place(stages, [.. ofZone.OfType<CurrencyBonusStage>()], stages.Length / TilesPerCurrencyBonus);
        Place(stages, [.. ofZone.OfType<BonusEffectStage>()], stages.Length / TilesPerEffectBonus);
    }

    private static void Place(StageBase[,] stages, List<StageBase> bonuses, int count)
    {
        for (; count > 0; count--)
        {
            // Worked out again for each bonus, because the one just placed may have blocked its
            // cell. Requiring a bonus that fits also ensures that the pick below has something to
            // choose from; with no bonuses at all the list is empty and placing ends.
            List<Coordinate> free = [.. Cells(stages).Where(cell => !IsBonusPlacementBlocked(stages, cell) && bonuses.Exists(bonus => Fits(bonus, cell)))];
            if (free.Count == 0)
            {
                return;
            }

            var cell = RandomGenerator.Random(free);
            stages[cell.X, cell.Y] = RandomGenerator.Random(bonuses.Where(bonus => Fits(bonus, cell)));
        }
    }

    private static IEnumerable<Coordinate> Cells(StageBase[,] stages) =>
        from x in Enumerable.Range(0, stages.GetLength(0))
        from y in Enumerable.Range(0, stages.GetLength(1))
        select new Coordinate(x, y);

    private static bool IsBonusPlacementBlocked(StageBase[,] stages, Coordinate cell) =>
        cell.Y < FirstBonusRow || stages[cell.X, cell.Y].TileType is TileType.Final or TileType.Bonus or TileType.HealthRestore or TileType.StatusEffect;

    private static bool Fits(StageBase bonus, Coordinate cell) => cell.Y >= FirstGemRow || bonus is not CurrencyBonusStage { GemReward: > 0 };
}
