/*
 * Opens the shop as a veteran and checks that the rating an offer asks for decides whether it can
 * be bought, and that a filter button hides and returns the offers of its kind.
 */
namespace Vellumbra.Tests.LocalServer;

public sealed class ShopTests : HostFixture
{
    [Fact]
    public void Offers_follow_rating_and_taste()
    {
        using var server = StartServer();
        using var game = StartVeteran(server.Url, "Anna");
        var cloak = ShopManager.Instance.PvpItemDefinitions.First(offer => offer.MinELORating != null);
        var scroll = ShopManager.Instance.TradeShopItems[0];
        (cloak.MinELORating, scroll.MinELORating, scroll.EloRankingTableId) = (500, 500, cloak.EloRankingTableId);
        var hand = new Hand(game.Engine);
        hand.Tap("Shop");
        Until(game, () => RowOf(scroll)!.Get<TradeShopSlot>()!.BuyButton.CanUse);
        (scroll.MinCharacterLevel, scroll.MinELORank, scroll.MinELORating) = (1, int.MaxValue, 99999);
        // Level and rank are set so that they hold nobody back, which leaves the rating as the
        // obstacle to be named.
        Assert.EndsWith("a minimum 5v5 rating of 99999 is required.", TradeShopSlot.GetObstacle(scroll));
        hand.Tap("PvP");
        Assert.True(RowOf(cloak)!.Get<TradeShopSlot>()!.BuyButton.CanUse);

        // The button is a toggle: the first tap takes the cloak out of the grid, the second brings
        // it back.
        hand.Tap("Cloaks");
        Assert.Null(RowOf(cloak));
        hand.Tap("Cloaks");
        Assert.NotNull(RowOf(cloak));
    }

    private static SceneObject? RowOf(TradeShopItem offer) => ShopPopup.Instance.TradeGrid.Show<TradeShopItem>(one => one == offer);
}
