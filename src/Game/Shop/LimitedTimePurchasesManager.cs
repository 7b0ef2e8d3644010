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
        var offers = LootManager.Instance.GetActiveLimitedTimePurchases().Where(offer => offer.Value > now)
            .Join(ShopManager.Instance.TimedShopItemDefinitions, offer => offer.Key, pack => pack.Id, (offer, pack) => (Pack: pack, Ends: offer.Value)).ToList();
        Table.Fill(
            offers.Exists(offer => offer.Pack.Id != ShopManager.HERO_STARTER_PACK) ? offers : [],
            IconPrefab,
            (LimitedTimePurchaseScript button, (ShopItemViewModel Pack, DateTime Ends) offer) =>
            {
                // The last thing in a pack is the one that no other has.
                UiUtils.ShowItemIcon(button.Icon, ItemHelper.GetItemBase(offer.Pack.Items[^1].Item)!);
                button.Set(offer.Ends, ShowOffers);
            });
    }

    private static void ShowOffers() => ShopPopup.Instance.Show().ShowEventItems();
}
