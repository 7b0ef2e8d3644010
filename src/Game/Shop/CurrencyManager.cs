namespace Vellumbra.Shop;

/// <summary>Gold, gems and tickets. The amounts may be read and changed from any thread.</summary>
public partial class CurrencyManager : Single<CurrencyManager>
{
    /// <summary>The tickets that a refill sells.</summary>
    public const int BASE_MAX_TICKETS = 5;

    /// <summary>Up to here tickets come back by themselves.</summary>
    public int MaxPvpTickets { get; private set; } = BASE_MAX_TICKETS;

    /// <summary>A negative amount takes away. What is earned counts in the player's statistics.</summary>
    public void AddCurrency(CurrencyType type, double amount, bool countAsEarned) => throw new NotImplementedException();

    public void SpendCurrency(CurrencyType type, double amount) => AddCurrency(type, -amount, false);

    /// <summary>Tests and pays in one step; false when there is too little, and nothing is taken.</summary>
    public bool TrySpend(CurrencyType type, double amount) => throw new NotImplementedException();

    public bool HasEnough(CurrencyType type, double amount) => throw new NotImplementedException();

    public double GetCurrencyAmount(CurrencyType type) => throw new NotImplementedException();

    public bool HasEnoughGold(double amount) => HasEnough(CurrencyType.Gold, amount);

    public void SpendGold(double amount) => SpendCurrency(CurrencyType.Gold, amount);

    /// <summary>Gold that counts in no statistic.</summary>
    public void AddGold(double amount) => AddCurrency(CurrencyType.Gold, amount, false);

    /// <summary>The factor that the present zone puts on gold from battles.</summary>
    public double GetGoldDropMultiplier() => throw new NotImplementedException();

    /// <summary>What the next conversion of gems costs, in gems.</summary>
    public double GetGemsToGoldCost() => throw new NotImplementedException();

    /// <summary>What the next conversion of gold costs, in gold.</summary>
    public double GetGoldToGemsCost() => throw new NotImplementedException();

    public bool TryConvertGemsToGold() => throw new NotImplementedException();

    public bool TryConvertGoldToGems() => throw new NotImplementedException();

    public void ResetConversionMultipliers() => throw new NotImplementedException();

    public void SetState(StateCurrencyData record) => throw new NotImplementedException();

    public void SaveState(bool writeNow) => throw new NotImplementedException();
}
