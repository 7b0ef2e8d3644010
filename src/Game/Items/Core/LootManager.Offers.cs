namespace Vellumbra.Items.Core;

public partial class LootManager
{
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
}
