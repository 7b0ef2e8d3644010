/*
 * Checks what the shop offers on a given day and to whom. Shelves turns the offers into text so
 * that two days can be compared. The other tests move the clock, the honour level or the
 * statistics, and then ask ShopManager, TradeShopSlot or ShopPopup what is for sale or what stands
 * in the way.
 */
namespace Vellumbra.Tests.Shop;

/// <summary>What is for sale, and when.</summary>
public class ShopManagerTests : PlayerFixture
{
    private static ShopManager Shop => ShopManager.Instance;

    /// <summary>
    /// The cast gives the three lists, which hold different kinds of offers, one common type to be
    /// joined in.
    /// </summary>
    private static List<string> Shelves =>
    [
        .. ((IEnumerable<ShopOffer>)[.. Shop.BlueprintShopItems, .. Shop.DailyShopItems, .. Shop.TradeShopItems]).Select(offer => $"{offer.Id} {offer.Description}"),
    ];

    [Fact]
    public void Each_day_has_its_offers_for_everybody()
    {
        var today = Shelves;
        Assert.Equal((10 + 6 + 9, false), (today.Count, Shop.RestockIfNewDay()));

        // Another evening, another game.
        var dice = Chance.Game.State;
        Clock.Now += TimeSpan.FromDays(1);
        Assert.True(Shop.RestockIfNewDay());
        Assert.NotEqual(today, Shelves);
        Clock.Now -= TimeSpan.FromDays(1);
        // Draws once from the game's own chance, so its state differs from before. The same offers
        // must come back all the same, which shows that they depend on the day alone.
        _ = Chance.Game.Value;
        Shop.RestockIfNewDay();
        Assert.Equal(today, Shelves);
        Assert.NotEqual(dice, Chance.Game.State);
    }

    [Fact]
    public void A_game_left_open_over_midnight_tells_of_new_gifts()
    {
        Shop.HasNewGifts = false;
        // 13 hours after noon is one o'clock on the next day. RestockIfNewDay is not called here:
        // the running game has to notice by itself.
        Clock.Now += TimeSpan.FromHours(13);
        Game.Run(61);
        Assert.True(Shop.HasNewGifts);
    }

    /// <summary>
    /// A jump from 14 to 21 passes both 15 and 20 but opens only the first pack. From 15 to 19 no
    /// such level is reached, so nothing opens.
    /// </summary>
    [Theory]
    [InlineData(14, 15, ShopManager.TIMED_PACK_1_ID)]
    [InlineData(14, 21, ShopManager.TIMED_PACK_1_ID)]
    [InlineData(15, 19, null)]
    [InlineData(19, 20, ShopManager.TIMED_PACK_2_ID)]
    [InlineData(24, 30, ShopManager.TIMED_PACK_3_ID)]
    public void Honour_opens_one_pack_for_two_days(int before, int level, int? pack)
    {
        (Player.CaptainLevel, Player.CaptainExp) = (before, LevelCurves.GetCaptainExperienceForLevel(before, 0));
        // Adds just what is missing, so the captain arrives at the start of the wanted level.
        ServerManager.Instance.AddCaptainExperience(LevelCurves.GetCaptainExperienceForLevel(level, 0) - Player.CaptainExp);
        int[] welcome = [ShopManager.HERO_STARTER_PACK];
        Assert.Equal(pack == null ? welcome : [pack.Value, .. welcome], Shop.GetSpecialOffers().Where(offer => offer.IsForSale).Select(offer => offer.Id));

        // One hour more than the two days a pack stays open. The starter pack has no such end.
        Clock.Now += TimeSpan.FromHours(49);
        Assert.Equal(welcome, Shop.GetSpecialOffers().Where(offer => offer.IsForSale).Select(offer => offer.Id));
    }

    /// <summary>The best hero has reached level 35, and nobody has fought in a league.</summary>
    [Theory]
    [InlineData(35, null, null, null)]
    [InlineData(36, null, null, "at least one hero to be level 36.")]
    [InlineData(35, 1000, null, null)]
    [InlineData(null, 1000, null, "a minimum 5v5 ranking of 1000 is required.")]
    [InlineData(null, null, 1, "a minimum 5v5 rating of 1 is required.")]
    public void Some_offers_ask_for_more_than_a_price(int? level, int? rank, int? rating, string? obstacle)
    {
        GameStats.SetStatisticMax(PlayerStatistic.MaxEverCharacterLevel, 35);
        var offer = new TradeShopItem { Description = "", GetItems = [], GiveItems = [], MinCharacterLevel = level, MinELORank = rank, MinELORating = rating, EloRankingTableId = "5v5" };
        Assert.EndsWith(obstacle ?? "", TradeShopSlot.GetObstacle(offer) ?? "");
        // Level and rank are alternatives: in the third row level 35 is enough, although the
        // player has no rank.
        Assert.Equal(obstacle == null, ShopPopup.MeetsRequirements(offer));
    }
}
