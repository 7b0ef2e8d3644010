namespace Vellumbra.Progression;

public partial class LootManager
{
    /// <summary>The day that the counted purchases belong to.</summary>
    private DateTime purchaseDay;

    /// <summary>Of an offer, by its id.</summary>
    public int GetShopItemPurchasesToday(int offerId) => PurchasesToday().GetValueOrDefault(offerId);

    /// <summary>Whoever gives what was bought asks for the save.</summary>
    public void AddShopItemPurchasesToday(int offerId, int count) => PurchasesToday()[offerId] = GetShopItemPurchasesToday(offerId) + count;

    /// <summary>How often the player has ever taken an offer that has a limit for ever.</summary>
    public int GetTotalPurchases(string offerId) => ServerManager.Instance.PlayerInfo.PremiumPurchases?.GetValueOrDefault(offerId) ?? 0;

    public void AddTotalPurchase(string offerId) =>
        (ServerManager.Instance.PlayerInfo.PremiumPurchases ??= [])[offerId] = GetTotalPurchases(offerId) + 1;

    /// <summary>The offers of the shop that are open for a while, by their ids, and when they end.</summary>
    public Dictionary<int, DateTime> GetActiveLimitedTimePurchases() => State.ActiveLimitedTimePurchasesByKey ??= [];

    public void SetActiveLimitedTimePurchase(int key, DateTime expiry)
    {
        GetActiveLimitedTimePurchases()[key] = expiry;
        OffersChanged();
    }

    /// <summary>The offer was taken up.</summary>
    public void RemoveActiveLimitedTimePurchase(int key)
    {
        if (GetActiveLimitedTimePurchases().Remove(key))
        {
            OffersChanged();
        }
    }

    /// <summary>Drops the offers that have ended.</summary>
    public void CleanUpLimitedTimePurchases()
    {
        var now = ServerManager.Instance.GetServerNow();
        var offers = GetActiveLimitedTimePurchases();
        foreach (var (key, _) in offers.Where(offer => offer.Value < now).ToList())
        {
            offers.Remove(key);
        }
    }

    private void OffersChanged()
    {
        Engine.One<LimitedTimePurchasesManager>()?.Reload();
        SaveTimer.Ask();
    }

    /// <summary>A new day counts anew.</summary>
    private Dictionary<int, int> PurchasesToday()
    {
        var today = ServerManager.Instance.GetServerNow().Date;
        if (State.ShopItemsPurchasedToday == null || purchaseDay != today)
        {
            (State.ShopItemsPurchasedToday, purchaseDay) = ([], today);
        }

        return State.ShopItemsPurchasedToday;
    }
}
