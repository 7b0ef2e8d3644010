/*
 * Counts one offer's sign down each second by the server's clock, and at the end has the manager
 * rebuild its row, which leaves the ended offer out.
 */
namespace Vellumbra.Shop;

/// <summary>The sign of an offer that ends soon.</summary>
public sealed class LimitedTimePurchaseScript : Component
{
    private DateTime expiryDate;
    private Action? clickCallback;

    public Sprite Icon { get; set; }

    public Label CountdownTimer { get; set; }

    public void Set(DateTime expiryDate, Action? clickCallback)
    {
        (this.expiryDate, this.clickCallback) = (expiryDate, clickCallback);
        Every(1, PassTime);
    }

    public void ButtonPressed() => clickCallback?.Invoke();

    private void PassTime()
    {
        var left = expiryDate - ServerManager.Instance.GetServerNow();
        CountdownTimer.Text = UiUtils.FormatDuration(left);
        // Zero already counts as over, as Rebuild keeps only ends later than now.
        if (left <= TimeSpan.Zero)
        {
            LimitedTimePurchasesManager.Instance.Reload();
        }
    }
}
