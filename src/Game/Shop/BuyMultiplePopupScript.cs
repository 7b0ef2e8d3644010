namespace Vellumbra.Shop;

/// <summary>Asks how often the player wants an offer, and shows what that comes to.</summary>
public sealed class BuyMultiplePopupScript : Popup<BuyMultiplePopupScript>
{
    private const int MostAtOnce = 9999;

    public Slider ProgressBar { get; set; }

    public ItemDisplayBoxScript GetItem { get; set; }

    public ItemNeedScript GiveItem { get; set; }

    public Label NumberToBuyLabel { get; set; }

    public Button BuyButton { get; set; }

    public Action<double>? OnBuy { get; private set; }

    public TradeShopItem TradeItem { get; private set; }

    /// <summary>0 only while the player can't pay for one.</summary>
    public int NumberToBuy { get; private set; }

    /// <summary>Offers as many as the player can pay for and may have today.</summary>
    public BuyMultiplePopupScript Show(TradeShopItem item, Action<double> onBuy)
    {
        (TradeItem, OnBuy) = (item, onBuy);
        var price = item.GiveItems[0];
        ProgressBar.Last = (int)Math.Min(ItemHelper.GetOwnedCount(price.Item) / price.Count, item.PurchasesLeft ?? MostAtOnce);
        UpdateNumberToBuy(1);
        return Open();
    }

    public void SliderUpdated() => UpdateNumberToBuy(ProgressBar.Step);

    public void Buy()
    {
        Close();
        OnBuy?.Invoke(NumberToBuy);
    }

    private void UpdateNumberToBuy(int count)
    {
        var (get, give) = (TradeItem.GetItems[0], TradeItem.GiveItems[0]);
        NumberToBuy = Math.Clamp(count, Math.Min(1, ProgressBar.Last), ProgressBar.Last);
        ProgressBar.SetStepSilently(NumberToBuy);
        NumberToBuyLabel.Text = $"{NumberToBuy}";
        GetItem.Set(get.Item, get.Count * NumberToBuy);
        GiveItem.Set(give.Item.ItemId, give.Count * Math.Max(1, NumberToBuy));
        BuyButton.CanUse = ProgressBar.CanUse = NumberToBuy > 0;
    }
}
