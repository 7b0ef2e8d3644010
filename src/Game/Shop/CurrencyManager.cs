namespace Vellumbra.Shop;

/// <summary>Gold, gems and tickets. The amounts may be read and changed from any thread.</summary>
public partial class CurrencyManager : Single<CurrencyManager>, IKeepsRecords
{
    private readonly Lock amountsLock = new();
    private readonly double[] amounts = new double[Enum.GetValues<CurrencyType>().Length];
    private bool stateLoaded;

    /// <summary>Factor on the gold that the next gems cost.</summary>
    public double GemConversionMultiplier { get; private set; } = 1;

    /// <summary>Factor on the gems that the next gold costs.</summary>
    public double GoldConversionMultiplier { get; private set; } = 1;

    /// <summary>The day on which both factors began anew.</summary>
    public DateTime LastCurrencyConversionReset { get => field = DateTimeHelper.NotAfter(ServerManager.Instance.GetServerNow(), field); private set; }

    RecordOrder IKeepsRecords.RecordOrder => RecordOrder.Currencies;

    void IKeepsRecords.LoadRecords(LoadedGameData data) => SetState(data.CurrencyData);

    /// <summary>A negative amount takes away. What is earned counts in the player's statistics.</summary>
    public void AddCurrency(CurrencyType type, double amount, bool countAsEarned)
    {
        double now;
        lock (amountsLock)
        {
            now = amounts[(int)type] += amount;
        }

        Show(type, now);
        if (countAsEarned && type != CurrencyType.PvpTickets)
        {
            GameStats.IncrementStatistic(type == CurrencyType.Gold ? PlayerStatistic.TotalGoldEarned : PlayerStatistic.TotalGemsEarned, amount);
        }

        SaveTimer.Ask();
    }

    public void SpendCurrency(CurrencyType type, double amount) => AddCurrency(type, -amount, countAsEarned: false);

    /// <summary>Tests and pays in one step; false when there is too little, and nothing is taken.</summary>
    public bool TrySpend(CurrencyType type, double amount)
    {
        double now;
        lock (amountsLock)
        {
            if (!(amounts[(int)type] >= amount))
            {
                return false;
            }

            now = amounts[(int)type] -= amount;
        }

        if (type == CurrencyType.Crystal)
        {
            // Gems are dear: the second press of a double one buys nothing more.
            Engine.Input.Rest();
        }

        Show(type, now);
        SaveTimer.Ask();
        return true;
    }

    public bool HasEnough(CurrencyType type, double amount) => GetCurrencyAmount(type) >= amount;

    public double GetCurrencyAmount(CurrencyType type)
    {
        lock (amountsLock)
        {
            return amounts[(int)type];
        }
    }

    /// <summary>For the amounts of a record: asks for no save.</summary>
    public void SetCurrencyAmount(CurrencyType type, double amount)
    {
        lock (amountsLock)
        {
            amounts[(int)type] = amount;
        }

        Show(type, amount);
    }

    public bool HasEnoughGold(double amount) => HasEnough(CurrencyType.Gold, amount);

    public void SpendGold(double amount) => SpendCurrency(CurrencyType.Gold, amount);

    /// <summary>Gold that counts in no statistic.</summary>
    public void AddGold(double amount) => AddCurrency(CurrencyType.Gold, amount, countAsEarned: false);

    /// <summary>The factor that the present zone puts on gold from battles.</summary>
    public double GetGoldDropMultiplier() =>
        StageManager.Instance.CurrentZoneProgress?.BonusEffects.Find(bonus => bonus.BonusType == BonusType.GoldDropRate)?.PercentageAmount ?? 1;

    /// <summary>What the next conversion of gems costs, in gems.</summary>
    public double GetGemsToGoldCost() =>
        Math.Min(GameStats.Configuration.GemCostConversionCap, GoldConversionMultiplier * GameStats.Configuration.ConversionGemToGoldBaseCost);

    /// <summary>What the next conversion of gold costs, in gold.</summary>
    public double GetGoldToGemsCost() => GemConversionMultiplier * LootManager.Instance.GetOfflineGoldPerMinute();

    /// <summary>Buys what an hour away from the game earns.</summary>
    public bool TryConvertGemsToGold()
    {
        if (!TrySpend(CurrencyType.Crystal, GetGemsToGoldCost()))
        {
            return false;
        }

        AnalyticsEvents.CustomEvent("Convert_GemsToGold", doubles: new() { ["Multiplier"] = GoldConversionMultiplier }, appendKeyMetrics: false);
        GoldConversionMultiplier += GameStats.Configuration.ConversionGemToGoldStepSize;
        AddCurrency(CurrencyType.Gold, LootManager.Instance.GetOfflineGoldPerMinute(), countAsEarned: true);
        return true;
    }

    public bool TryConvertGoldToGems()
    {
        if (!TrySpend(CurrencyType.Gold, GetGoldToGemsCost()))
        {
            return false;
        }

        AnalyticsEvents.CustomEvent("Convert_GoldToGems", doubles: new() { ["Multiplier"] = GemConversionMultiplier }, appendKeyMetrics: false);
        GemConversionMultiplier += GameStats.Configuration.ConversionGoldToGemStepSize;
        AddCurrency(CurrencyType.Crystal, GameStats.Configuration.ConversionGemAmount, countAsEarned: true);
        return true;
    }

    /// <summary>A new day: conversions cost what they cost at first.</summary>
    public void ResetConversionMultipliers()
    {
        LastCurrencyConversionReset = ServerManager.Instance.GetServerNow().Date;
        (GoldConversionMultiplier, GemConversionMultiplier) = (1, 1);
        SaveTimer.Ask();
    }

    public void SetState(StateCurrencyData record)
    {
        RecordGuard.Need(record);
        SetCurrencyAmount(CurrencyType.Gold, record.Gold);
        SetCurrencyAmount(CurrencyType.Crystal, record.Gems);
        SetCurrencyAmount(CurrencyType.PvpTickets, record.PvpTickets);
        (LastCurrencyConversionReset, LastPvpTicketIncrement) = (record.LastCurrencyConversionReset, record.LastPvpTicketIncrement);
        (GoldConversionMultiplier, GemConversionMultiplier) = (record.GoldConversionMultiplier, record.GemConversionMultiplier);
        RecalculateMaxPvpTickets();
        stateLoaded = true;
        StartRoutine(nameof(ShowPvpTickets), ShowPvpTickets());
    }

    public void SaveState()
    {
        if (stateLoaded)
        {
            ServerManager.Instance.SaveCurrencyData(
                GetCurrencyAmount(CurrencyType.Gold),
                GetCurrencyAmount(CurrencyType.Crystal),
                GoldConversionMultiplier,
                GemConversionMultiplier,
                LastCurrencyConversionReset,
                (int)GetCurrencyAmount(CurrencyType.PvpTickets),
                LastPvpTicketIncrement,
                MaxPvpTickets,
                localOnly: true);
        }
    }

    private void Show(CurrencyType type, double amount) => Engine.One<UIUpdater>()?.UpdateResourceAvailable(type, amount);
}
