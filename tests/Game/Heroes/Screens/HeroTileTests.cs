/*
 * Builds the small hero tile from its template for a hero in a given state and checks which of its
 * two marks, promotion and breakthrough, is lit.
 */
namespace Vellumbra.Tests.Heroes.Screens;

public class HeroTileTests : PlayerFixture
{
    [Theory]
    [InlineData(49, 1, 1, 10, "promote")]
    [InlineData(49, 1, 1, 9, "")]
    [InlineData(49, 1, 0, 10, "")]
    [InlineData(100, 1, 1, 10, "break promote")]
    [InlineData(49, 10, 39, 1000, "")]
    [InlineData(2000, 10, 39, 1000, "")]
    public void A_tile_tells_what_can_be_done_for_the_hero(int level, int rank, int breakthroughs, int points, string mark)
    {
        (FirstHero.Level, FirstHero.ActiveJob.JobLevel, FirstHero.ReincarnationCount) = (level, rank, breakthroughs);
        FirstHero.ActiveJob.MasteryTreeNodeLevelsByMasteryLevel[0][0] = points;
        var tile = Game.Templates.Find("HeroTile").Build().Get<HeroSmallIconScript>()!.Set(FirstHero);

        // Both indicators are folded into one string, so a row with an empty mark proves that
        // neither is lit.
        Assert.Equal(mark, $"{(tile.BreakthroughAvailableIndicator!.Active ? "break " : "")}{(tile.PromoteAvailableIndicator!.Active ? "promote" : "")}");
    }
}
