namespace Vellumbra.Shop;

/// <summary>The row of offers that are open for a while, on the home screen.</summary>
public sealed class LimitedTimePurchasesManager : Screen<LimitedTimePurchasesManager>
{
    public Grid Table { get; set; }

    public Template IconPrefab { get; set; }

    /// <summary>Offers have opened or closed.</summary>
    public void Reload() => MarkChanged();

    /// <summary>The gift that welcomes new players gets no sign for itself alone.</summary>
    protected override void Rebuild()
    {
        var now = ServerManager.Instance.GetServerNow();
        var offers = LootManager.Instance.GetActiveLimitedTimePurchases().Where(offer => offer.Value > now).ToList();
        Table.Fill(
            offers.Exists(offer => offer.Key != ShopManager.HERO_STARTER_PACK) ? offers : [],
            IconPrefab,
            (LimitedTimePurchaseScript button, KeyValuePair<int, DateTime> offer) => button.Set(offer.Value, ShowOffers));
    }

    private static void ShowOffers() => ShopPopup.Instance.Show().ShowEventItems();
}
