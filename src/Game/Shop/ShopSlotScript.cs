/*
 * Draws one row of the gift or pack grid and hands a press on its button to ShopManager. SetItem
 * comes first, since BuyItem and PassTime work on the offer it stores; from then on PassTime looks
 * at that offer once a second.
 */
namespace Vellumbra.Shop;

/// <summary>A gift or pack for those who listen to the merchant.</summary>
public sealed class ShopSlotScript : Component
{
    private ShopItemViewModel offer = null!;

    public Label OfferName { get; set; }

    /// <summary>Packs say what they are for.</summary>
    public Label? LongDescription { get; set; }

    public Table ItemGrid { get; set; }

    public Template ItemPrefab { get; set; }

    public Label CollectButtonLabel { get; set; }

    /// <summary>How often it can still be had, or for how long.</summary>
    public Label NameLabel { get; set; }

    public SceneObject? SaleBanner { get; set; }

    public Label? SaleText { get; set; }

    public void SetItem(ShopItemViewModel item)
    {
        offer = item;
        OfferName.Text = offer.Description;
        // Only some templates have this label and the sale parts; where one is absent, the
        // assignment is skipped.
        LongDescription?.Text = offer.LongDescription ?? "";
        ItemGrid.Fill(ItemHelper.OrderByRarity(offer.Items), ItemPrefab, (ItemDisplayBoxScript box, ClientItemStack stack) => box.Set(stack.Item, stack.Count));
        CollectButtonLabel.Text = ShopManager.NeedsAd(offer) ? "Watch Ad" : "Collect";
        SaleBanner?.Active = !string.IsNullOrWhiteSpace(offer.SaleText);
        SaleText?.Text = offer.SaleText ?? "";
        Every(1, PassTime);
    }

    public void BuyItem() => ShopManager.Instance.PurchaseShopItem(offer);

    private void PassTime()
    {
        NameLabel.Text = offer.DescribeAvailability("{0} available");
        // An offer can run out while it is on view. The popup then builds its lists again and
        // leaves it out.
        if (!offer.IsForSale)
        {
            ShopPopup.Instance.RefreshCurrentTab();
        }
    }
}
