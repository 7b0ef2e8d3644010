namespace Vellumbra.Items.Core;

public partial class LootManager
{
    /// <summary>The day that the counted purchases belong to.</summary>
    private DateTime purchaseDay;

    /// <summary>Of an offer, by its id.</summary>
    public int GetShopItemPurchasesToday(int offerId) => PurchasesToday().GetValueOrDefault(offerId);

    /// <summary>Whoever gives what was bought asks for the save.</summary>
    public void AddShopItemPurchasesToday(int offerId, int count) => PurchasesToday()[offerId] = GetShopItemPurchasesToday(offerId) + count;

    /// <summary>The offers of the shop that are open for a while, by their ids, and when they end.</summary>
    public Dictionary<int, DateTime> GetActiveLimitedTimePurchases() => State.ActiveLimitedTimePurchasesByKey ??= [];

    public void SetActiveLimitedTimePurchase(int key, DateTime expiry)
    {
        GetActiveLimitedTimePurchases()[key] = expiry;
        SaveState(false);
    }

    /// <summary>The offer was taken up.</summary>
    public void RemoveActiveLimitedTimePurchase(int key)
    {
        if (GetActiveLimitedTimePurchases().Remove(key))
        {
            SaveState(false);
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
