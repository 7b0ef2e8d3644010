namespace Vellumbra.Shop;

/// <summary>An amount of a currency, laid over an item box.</summary>
public sealed class CurrencyItemDisplayScript : Component
{
    public Label ValueLabel { get; set; }

    public CurrencyItemDisplayScript Setup(double amount)
    {
        ValueLabel.Text = UiUtils.AbbreviateNumber(amount, 2);
        return this;
    }
}
