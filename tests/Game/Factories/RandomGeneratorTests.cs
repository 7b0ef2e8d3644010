/*
 * Checks RandomGenerator's ways of picking, its seeds and its search for opponents, on small
 * tables made up here. No player is needed, only an engine, whose Chance.Game the picks draw from.
 * Picks by chance are judged by wide ranges, seeds by exact numbers.
 */
namespace Vellumbra.Tests.Factories;

public class RandomGeneratorTests : EngineFixture
{
    /// <summary>Thresholds, not weights: B can never be drawn.</summary>
    [Fact]
    public void A_key_is_picked_by_the_lowest_threshold_above_the_draw()
    {
        // A draw below 0.2 gives A, which stands before B at the same threshold, and one from
        // there up to 0.9999 gives C. About 200 of 1000 draws should be A.
        var table = new OrderedDictionary<string, double> { ["D"] = 0, ["C"] = 0.9999, ["A"] = 0.2, ["B"] = 0.2 };
        var picks = Enumerable.Range(0, 1000).CountBy(_ => RandomGenerator.PickRandomKey(table)).ToDictionary();

        Assert.Equal(["A", "C"], picks.Keys.Order());
        Assert.InRange(picks["A"], 150, 250);
        // No draw lies below 0, so no key fits and the call throws.
        Assert.Throws<InvalidOperationException>(() => RandomGenerator.PickRandomKey(new Dictionary<string, double> { ["A"] = 0 }));
    }

    [Fact]
    public void Entries_are_picked_by_weight()
    {
        var picks = RandomGenerator.GetRandomEntries(new OrderedDictionary<string, double> { ["none"] = 0, ["one"] = 1, ["three"] = 3 }, 1000).CountBy(key => key).ToDictionary();

        Assert.Equal(["one", "three"], picks.Keys.Order());
        // One part in four is 250 of 1000; a weight of 0 is never drawn.
        Assert.InRange(picks["one"], 200, 300);
    }

    [Fact]
    public void Several_picks_differ_unless_repeats_are_allowed()
    {
        int[] source = [1, 2, 3, 4];
        var state = Chance.Game.State;
        // When no more are left than are asked for, they come back in their own order and no
        // random number is used up.
        Assert.Equal([1, 3, 4], RandomGenerator.Random(source, 3, allowDuplicates: false, [2]));
        Assert.Empty(RandomGenerator.Random(source, 3, allowDuplicates: false, source));
        Assert.Equal(state, Chance.Game.State);

        Assert.Equal(3, RandomGenerator.Random(source, 3, allowDuplicates: false, null).Distinct().Count());
        // Repeats are judged by value, so this source yields two picks although three were asked
        // for.
        Assert.Equal(2, RandomGenerator.Random([1, 1, 1, 2], 3, allowDuplicates: false, null).Count);
        Assert.Equal(9, RandomGenerator.Random(source, 9, allowDuplicates: true, null).Count);
    }

    /// <summary>Saved games and shown previews rest on these.</summary>
    [Fact]
    public void Seeds_are_what_they_always_were()
    {
        Assert.Equal([137, 136, 0, 819], new[] { (0, 0), (1, 0), (0, 1), (5, 7) }.Select(tile => RandomGenerator.GetTileSeed(tile.Item1, tile.Item2)));
        var expected = new Chance(1337);
        // The first value is thrown away, as ApplySeededState does with its own; without this line
        // the two would be one step apart.
        _ = expected.Value;
        RandomGenerator.ApplySeededState(0);
        Assert.Equal(expected.Value, Chance.Game.Value);
    }

    /// <summary>
    /// With 100 sought, a minimum of 2 is met by 90 and 100, and 3 widens the range to 130. A
    /// minimum of 9 can't be met, so the search ends with all three.
    /// </summary>
    [Theory]
    [InlineData(2, new[] { 90.0, 100 })]
    [InlineData(3, new[] { 90.0, 100, 130 })]
    [InlineData(9, new[] { 90.0, 100, 130 })]
    [InlineData(0, new double[0])]
    public void Opponents_are_sought_in_a_widening_range(int minimum, double[] expected) =>
        Assert.Equal(expected, RandomGenerator.FindOpponents([new() { Power = 90 }, new() { Power = 100 }, new() { Power = 130 }], 100, minimum, 10).Select(player => player.Power));
}
