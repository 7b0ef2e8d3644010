namespace Vellumbra.Tests.LocalServer;

public sealed class ShopTests : HostFixture
{
    [Fact]
    public void The_fighters_stall_follows_rating_and_taste()
    {
        using var server = StartServer();
        using var game = StartVeteran(server.Url, "Anna");
        var cloak = ShopManager.Instance.PvpItemDefinitions.First(offer => offer.MinELORating != null);
        cloak.MinELORating = 500;
        var hand = new Hand(game.Engine);
        hand.Tap("Shop");
        hand.Tap("PvP");
        Until(game, () => RowOf(cloak)!.Get<TradeShopSlot>()!.BuyButton.CanUse);

        hand.Tap("Cloaks");
        Assert.Null(RowOf(cloak));
        hand.Tap("Cloaks");
        Assert.NotNull(RowOf(cloak));
    }

    private static SceneObject? RowOf(TradeShopItem offer) => ShopPopup.Instance.TradeGrid.Show<TradeShopItem>(one => one == offer);
}
