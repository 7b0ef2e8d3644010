/*
 * Checks how ZoneLayout fills the grid of a zone and which tiles WorldTileMapScript takes for
 * neighbours. DrawStages makes the grid from a seed, and PlaceBonuses then replaces some of its
 * stages in the same array, so it has to come second. Rows flattens the grid row by row, which
 * lets the tests speak of rows as runs of the zone's width.
 */
using Vellumbra.Tests.Levels;

namespace Vellumbra.Tests.World;

/// <summary>What lies on the tiles of a zone, and which of them touch.</summary>
public class ZoneLayoutTests : LevelFixture
{
    private static WorldDefinition World => Worlds[0];

    /// <summary>
    /// Builds a new definition at each call, so one draw cannot influence the next through it.
    /// </summary>
    private static ZoneDefinition Zone(int width, int height) => new()
    {
        TilesWidth = width,
        TilesHeight = height,
        TileDefinitionIds = [0, 1, 3, 10],
        BonusTileDefinitionIds = [100, 101, 102, 103, 104],
        TileTypeProbabilityTable = new() { [TileType.Mine] = 1000, [TileType.Common] = 3, [TileType.Uncommon] = 1 },
    };

    [Fact]
    public void A_seed_always_lays_out_the_same_battles_and_leaves_chance_as_it_was()
    {
        var before = Chance.Game.State;
        var (one, same, other) = (Names(1), Names(1), Names(2));
        Assert.Equal(before, Chance.Game.State);
        Assert.Equal(one, same);
        Assert.NotEqual(one, other);
        // Of the 40 tiles the last has to be the castle. The second part lists castles among the
        // 39 before it, so a further one would lengthen the list.
        Assert.Equal(["Castle"], one.Skip(39).Concat(one.Take(39).Where(name => name == "Castle")));

        List<string> Names(int seed) => [.. Rows(ZoneLayout.DrawStages(World, Zone(4, 10), seed)).Select(stage => stage.Name)];
    }

    /// <summary>A small zone has less room than bonuses.</summary>
    [Theory]
    [InlineData(4, 4, 2, 1)]
    [InlineData(3, 8, 3, 1)]
    [InlineData(8, 2, 0, 0)]
    public void Bonuses_lie_beyond_the_first_rows_and_gems_further_away(int width, int height, int riches, int shrines)
    {
        // The rules have to hold for any draw, so many seeds are tried.
        for (var seed = 0; seed < 50; seed++)
        {
            var stages = ZoneLayout.DrawStages(World, Zone(width, height), seed);
            ZoneLayout.PlaceBonuses(stages, World, Zone(width, height), seed);
            List<StageBase> all = [.. Rows(stages)];
            // Five bonuses are offered, but few fit. In the 8 by 2 zone the first two rows are the
            // whole zone, so none is placed.
            Assert.Equal((riches, shrines), (all.OfType<CurrencyBonusStage>().Count(), all.OfType<BonusEffectStage>().Count()));
            Assert.Equal(TileType.Final, all[^1].TileType);
            Assert.DoesNotContain(all.Take(2 * width), stage => stage is not FiniteStage);
            // Gems start in the fifth row. The 4 by 4 zone has no such row and so gets none, while
            // 3 by 8 has them from the 13th tile on.
            Assert.DoesNotContain(all.Take(4 * width), stage => stage is CurrencyBonusStage { GemReward: > 0 });
        }
    }

    /// <summary>Every second row is shifted to the right by half a tile.</summary>
    [Theory]
    [InlineData(1, 1, "0,1 2,1 1,0 2,0 1,2 2,2")]
    [InlineData(1, 2, "0,2 2,2 0,1 1,1 0,3 1,3")]
    [InlineData(0, 0, "1,0 0,1")]
    public void A_tile_touches_six_others_at_most(int x, int y, string expected)
    {
        // Tries a grid of 3 by 4. Tile 1,1 lies in a shifted row and touches columns 1 and 2 above
        // and below, while 1,2 touches columns 0 and 1. Tile 0,0 keeps two neighbours, since the
        // rest would lie outside.
        var near = from row in Enumerable.Range(0, 4)
                   from column in Enumerable.Range(0, 3)
                   let tile = new Coordinate(column, row)
                   where tile != new Coordinate(x, y) && WorldTileMapScript.AreNeighbours(new(x, y), tile)
                   select $"{column},{row}";
        // Both sides are sorted, so the order in which neighbours are listed does not matter.
        Assert.Equal(expected.Split(' ').Order(), near.Order());
    }

    /// <summary>
    /// The first index of the grid is the column. With y outside and x inside, a tile lands at y ×
    /// width + x, and the last tile of the last row comes last.
    /// </summary>
    private static IEnumerable<StageBase> Rows(StageBase[,] stages) =>
        from y in Enumerable.Range(0, stages.GetLength(1))
        from x in Enumerable.Range(0, stages.GetLength(0))
        select stages[x, y];
}
