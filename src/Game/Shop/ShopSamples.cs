/*
 * Opens the shop's screens with a state prepared for them; what the managers must hold is given to
 * them before the screen opens and reads it.
 */
namespace Vellumbra.Shop;

internal sealed class MerchantSample() : ScreenSample<MerchantPopup>(screen => screen.Show(() => { }, () => { }));

internal sealed class ShopSample() : ScreenSample<ShopPopup>(screen =>
{
    ItemManager.Instance.AddItem(ItemHelper.BLUEPRINT_SHOP_TOKEN_ITEM_ID, 1735, notify: false);
    LootManager.Instance.SetActiveLimitedTimePurchase(ShopManager.TIMED_PACK_1_ID, ServerManager.Instance.GetServerNow().AddHours(31));
    screen.Show();
});

/// <summary>What only good fighters can buy.</summary>
internal sealed class PvpShopSample() : Sample("pvp-shop", engine =>
{
    new ShopSample().Show(engine);
    ShopPopup.Instance.ShowPvPItems();
    /// <summary>
    /// ShowPvPItems only marks the popup as changed, so the search for a trade out of reach is
    /// posted to run after it.
    /// </summary>
    engine.Post(() => ShopPopup.Instance.TradeGrid.Show<TradeShopItem>(offer => !ShopPopup.MeetsRequirements(offer)));
});

internal sealed class BuySeveralSample() : ScreenSample<BuyMultiplePopupScript>(screen =>
{
    /// <summary>
    /// Needs at least five trades. The empty callback buys nothing.
    /// </summary>
    screen.Show(ShopManager.Instance.TradeShopItems[4], _ => { });
    screen.ProgressBar.Step = 4;
});

internal sealed class CurrencyExchangeSample() : ScreenSample<StoreConvertPanel>(screen => screen.Show());
