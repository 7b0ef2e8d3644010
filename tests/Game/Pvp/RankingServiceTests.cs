/*
 * Checks how players are placed in rankings, what a place or rating wins, whom the league offers
 * as opponents, and how formations for fights between players are filled. Most tests build a small
 * table by hand and pass it to RankingService. The last one works on the player's own heroes and
 * formations, which CheckPvPFormations changes in place.
 */
namespace Vellumbra.Tests.Pvp;

public class RankingServiceTests : PlayerFixture
{
    /// <summary>
    /// Out of order on purpose, with b and c equal at 9 points. Sorting gives b, c, a, d, and b
    /// stays before c only because it is listed first.
    /// </summary>
    private static readonly RankingTablePlayer[] Tied = [Row("a", 5), Row("b", 9), Row("c", 9), Row("d", 1)];

    private static double Power => Heroes.GetPlayerPowerIncludingInactive(false);

    [Theory]
    [InlineData("b", 1)]
    [InlineData("c", 2)]
    [InlineData("a", 3)]
    [InlineData("nobody", -1)]
    public void Of_equals_the_first_in_the_list_has_the_better_place(string player, int place) => Assert.Equal(place, RankingService.GetRank(player, Tied));

    /// <summary>
    /// A tier reaches from its own place to just before the next one: 1 to 3, 4 to 10, and 11
    /// onwards. Place 10 therefore still pays 40. The place -1, which GetRank gives for a missing
    /// player, pays what the last tier pays.
    /// </summary>
    [Theory]
    [InlineData(1, 100)]
    [InlineData(3, 100)]
    [InlineData(4, 40)]
    [InlineData(10, 40)]
    [InlineData(500, 11)]
    [InlineData(-1, 11)]
    public void A_place_wins_what_its_tier_pays(int place, double amount)
    {
        // The keys are not in rising order, so the tier cannot be found by taking them as they are
        // written.
        var table = new LootTable { RankToItemStack = new() { [11] = Gems(11), [1] = Gems(100), [4] = Gems(40) } };
        Assert.Equal(amount, RankingService.GetLootForRank(table, place).Single().Count);

        static List<ItemStack> Gems(double count) => [new(ItemHelper.GEMS_ITEM_ID, count)];
    }

    /// <summary>
    /// The last rating in a row, here also the highest, gets no title of its own, and the one next
    /// below it is open upwards. A single rating therefore gives an empty list.
    /// </summary>
    [Theory]
    [InlineData("0 1000 1500 2000", "RATING BELOW 1000|RATING 1000 - 1500|RATING ABOVE 1500")]
    [InlineData("1000 0 1500", "RATING ABOVE 1000|RATING BELOW 1000")]
    [InlineData("1000", "")]
    public void What_a_rating_wins_is_listed_in_the_tables_order(string ratings, string titles)
    {
        var table = ratings.Split(' ').ToDictionary(int.Parse, _ => new List<ClientItemStack>());
        Assert.Equal(titles, string.Join('|', EloLootListPopup.GetBrackets(table).Select(bracket => bracket.Title)));
    }

    [Fact]
    public void Prizes_of_several_rankings_are_counted_together()
    {
        List<ClientItemStack> all = [Stack(5, 2)];
        // The list is changed in place. Item 7 comes twice among the new stacks, so the second
        // must be added to the first: 3 + 4 = 7.
        RankingService.MergeHashSets(all, [Stack(5, 1), Stack(7, 3), Stack(7, 4)]);
        Assert.Equal([(5, 3.0), (7, 7.0)], all.Select(stack => (stack.Item.ItemId, stack.Count)));

        static ClientItemStack Stack(int item, double count) => new() { Item = new() { ItemId = item }, Count = count };
    }

    [Fact]
    public void The_players_own_last_fights_count_in_rankings()
    {
        GameStats.IncrementStatistic(PlayerStatistic.PvpGamesPlayed, 3);
        GameStats.IncrementStatistic(PlayerStatistic.PvpGamesWon, 1);
        // Won and lost: 3 played less 1 won leaves 2 lost. Another player's row must not take
        // these numbers from the local statistics.
        Assert.Equal("1-2", RankingRows.DescribeFights(new() { PlayerId = Player.PlayerId }));
        Assert.Equal("0-0", RankingRows.DescribeFights(new() { PlayerId = "other" }));
    }

    /// <summary>Opponents by their share of the player's power, and who is offered: T, E and W for the three kinds, me for nobody.</summary>
    [Theory]
    [InlineData("T1.1 T1.2 T1.15 E1 E0.96 E1.05 W0.9 W0.85 W0.8", "TEW")]
    [InlineData("T2.5 E0.7 W0.1", "TEW")]
    [InlineData("T1.3", "Tmm")]
    [InlineData("", "mmm")]
    [InlineData("x9 x5", "mmm")]
    public void The_league_offers_a_tough_an_equal_and_a_weak_opponent(string others, string offered)
    {
        // The player's row holds a power of 1, while the others get shares of what Power gives
        // now. The expected letters thus rest on his heroes and not on his row.
        var table = new RankingTable
        {
            Players =
            [
                new("me", "league") { Power = 1 },
                .. others.Split(' ', StringSplitOptions.RemoveEmptyEntries).Select(one => new RankingTablePlayer(one, "league") { Power = Power * double.Parse(one[1..]) }),
            ],
        };
        // The first letter of an id tells its kind. Where nobody fits, the player himself is
        // returned, which gives the m. Opponents of 5 or 9 times his power are too strong even as
        // the tough one.
        Assert.Equal(offered, string.Concat(RankingService.GetOpponents(table, "me").Select(one => one.PlayerId[0])));
    }

    /// <summary>A defence is filled up for players who have chosen one, and where heroes who retired have left too few.</summary>
    [Theory]
    [InlineData(3, 3, 3)]
    [InlineData(9, 5, 9)]
    [InlineData(12, 5, 9)]
    public void The_highest_heroes_fight_other_players(int heroes, int inLeagueOfFive, int inOthers)
    {
        while (Heroes.Heroes.Count < heroes)
        {
            // The level is the number of heroes before this one is added, so each new hero stands
            // above the one added before.
            var hero = HeroFactory.Instance.GetNewHeroes(1, premium: false)[0];
            (hero.Id, hero.Level) = (Heroes.NextHeroId, Heroes.Heroes.Count);
            Heroes.Heroes.Add(hero);
        }

        // The first call fills the formations and reports a change. The second finds nothing left
        // to do.
        Assert.True(RankingService.CheckPvPFormations());
        Assert.False(RankingService.CheckPvPFormations());
        var formations = Player.HeroFormations!;
        Assert.Equal(
            [inLeagueOfFive, inLeagueOfFive, inOthers, inOthers],
            new[] { FormationKey.ELO_5V5_PVP_1, FormationKey.ELO_5V5_PVP_DEFENCE, FormationKey.CLASSIC_PVP_1, FormationKey.CLASSIC_PVP_DEFENCE }.Select(key => formations[key].HeroIdByPosition.Count));
        Assert.Equal(Heroes.Heroes.MaxBy(hero => hero.Level)!.Id, formations[FormationKey.CLASSIC_PVP_DEFENCE].HeroIdByPosition[0]);
        Assert.Equal(3, formations[FormationKey.ELO_5V5_PVP_1].HeroIdsOfActiveSpells!.Distinct().Count());

        var defence = formations[FormationKey.CLASSIC_PVP_DEFENCE].HeroIdByPosition;
        defence.Remove(0);
        // With 3 heroes the defence is down to 2 and is filled up again. With 9 or 12 heroes 8
        // remain, which is enough to be left alone.
        Assert.Equal(heroes == 3, RankingService.CheckPvPFormations());
        defence.Remove(1);
        // Once the player has this formation as an active one, any gap is filled, also with 7 or 8
        // still in place.
        Player.ActiveFormations![FormationKey.CLASSIC_PVP_DEFENCE] = FormationKey.CLASSIC_PVP_DEFENCE;
        Assert.True(RankingService.CheckPvPFormations());
        // The dictionary is the one taken before the removals, so it must have been filled in
        // place, with no hero standing twice.
        Assert.Equal(inOthers, defence.Values.Distinct().Count());
    }

    private static RankingTablePlayer Row(string player, double points) => new(player, "league") { Points = points };
}
