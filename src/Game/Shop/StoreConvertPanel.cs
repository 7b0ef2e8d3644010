/*
 * Exchanges gold and gems through CurrencyManager, which keeps the prices and the time of their
 * last reset. Show writes the amounts gained once; RefreshResetTimer then runs every second,
 * resets the prices when a day has passed and draws time and prices anew. Both conversions end in
 * Convert, which shows the outcome.
 */
namespace Vellumbra.Shop;

/// <summary>Turns gold into gems and gems into gold, at prices that rise with each exchange until the day ends.</summary>
public sealed class StoreConvertPanel : Popup<StoreConvertPanel>
{
    private static readonly TimeSpan Day = TimeSpan.FromDays(1);

    public Label GemToGoldCost { get; set; }

    public Label GemToGoldAmount { get; set; }

    public Label GoldToGemCost { get; set; }

    public Label GoldToGemAmount { get; set; }

    public Button GemToGoldButton { get; set; }

    public Button GoldToGemButton { get; set; }

    public ProgressBar ResetProgressBar { get; set; }

    public Label ResetTimeLabel { get; set; }

    public void Show()
    {
        Open();
        GemToGoldAmount.Text = UiUtils.AbbreviateNumber(LootManager.Instance.GetOfflineGoldPerMinute());
        GoldToGemAmount.Text = UiUtils.AbbreviateNumber(GameStats.Configuration.ConversionGemAmount);
        Every(1, RefreshResetTimer);
    }

    /// <summary>
    /// The exchange is tried while the arguments are worked out, so Convert only learns whether it
    /// succeeded.
    /// </summary>
    public void ConvertGoldToGems() => Convert(CurrencyManager.Instance.TryConvertGoldToGems(), GoldToGemButton, ItemHelper.GEMS_ITEM_ID);

    public void ConvertGemToGold() => Convert(CurrencyManager.Instance.TryConvertGemsToGold(), GemToGoldButton, ItemHelper.GOLD_ITEM_ID);

    public void ShowInfoPopup() => OkayDialog.Instance.Show(
        "Allows conversion of Gold to Gems and vice versa. The cost increases as conversions take place and is reset daily.");

    /// <summary>A new day brings the old prices back.</summary>
    public void RefreshResetTimer()
    {
        if (TimeLeft() <= TimeSpan.Zero)
        {
            CurrencyManager.Instance.ResetConversionMultipliers();
        }

        // Read again, because a reset just above moves the time that it is counted from.
        var left = TimeLeft();
        ResetTimeLabel.Text = $"{left.Hours} hour(s), {left.Minutes} minute(s), {left.Seconds} second(s)";
        // The bar shows the share of the day that is left: with 6 hours to go it stands at 0.25.
        ResetProgressBar.Value = (float)(left / Day);
        ShowPrices();

        // With the last reset at 10:00 yesterday and the server at 08:00 today, two hours remain.
        static TimeSpan TimeLeft() => CurrencyManager.Instance.LastCurrencyConversionReset + Day - ServerManager.Instance.GetServerNow();
    }

    private void Convert(bool isDone, Button button, int gained)
    {
        if (isDone)
        {
            // The stack of one only tells which currency to show, not how much was gained.
            SceneObjectUtils.SpawnCollectibles(button.Object.Position, [ItemHelper.CreateItemStack(gained, 1)]);
            SceneObjectUtils.PlaySound(UIUpdater.Instance.Object, "pay");
        }

        // A successful exchange raises the price, and may leave too little for another.
        ShowPrices();
    }

    private void ShowPrices()
    {
        // Gems go by the name of Crystal among the currencies. Each row is priced in what the
        // player gives, not in what he gets.
        Show(GemToGoldCost, GemToGoldButton, CurrencyType.Crystal, CurrencyManager.Instance.GetGemsToGoldCost());
        Show(GoldToGemCost, GoldToGemButton, CurrencyType.Gold, CurrencyManager.Instance.GetGoldToGemsCost());

        static void Show(Label label, Button button, CurrencyType currency, double price)
        {
            // Set before the price is drawn, since the label is shown according to the same
            // answer.
            button.CanUse = CurrencyManager.Instance.HasEnough(currency, price);
            UiUtils.ShowPrice(label, UiUtils.AbbreviateNumber(price), button.CanUse);
        }
    }
}
