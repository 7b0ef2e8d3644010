namespace Vellumbra.Shop;

public enum CurrencyType
{
    Gold,

    /// <summary>What every text calls gems.</summary>
    Crystal,

    PvpTickets,
}
