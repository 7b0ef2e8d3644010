/*
 * Gathers gold, experience and gems over time in a vault, and loads and saves the loot record that
 * the other parts of this class share. SetState must run first: it fills in missing values, reads
 * the rates, loads the presents and offers, and starts the routine that refreshes the indicators.
 * What the vault holds is not stored but worked out from the time since the last collect, capped
 * at the capacity and multiplied by the hourly rates. CollectOfflineLoot pays it out and restarts
 * that time. SaveState writes the live values back into the record.
 */
namespace Vellumbra.Progression;

/// <summary>What comes in while nobody plays, and the record in which the player's items are kept.</summary>
public partial class LootManager : Single<LootManager>, IKeepsRecords
{
    private const double FirstGoldRate = 100;
    private const double FirstExpRate = 10;

    /// <summary>What each referral item adds to the gold.</summary>
    private const double ReferralBonus = 0.025;

    private static readonly TimeSpan StarterPackTime = TimeSpan.FromDays(3);

    /// <summary>
    /// Null until SetState. SaveState tests this field and skips quietly, whereas other members go
    /// through State, which throws.
    /// </summary>
    private StateLootData? state;

    /// <summary>Gold per hour, before bonuses.</summary>
    public double BaseOfflineGoldRate { get; private set; }

    /// <summary>Experience per hour, before bonuses.</summary>
    public double BaseOfflineExpRate { get; private set; }

    public bool IsInitialized { get; private set; }

    public int LootVaultLevel => State.LootVaultLevel;

    /// <summary>How long the vault gathers before it is full.</summary>
    public TimeSpan VaultCapacity => GetVaultCapacity(ResearchManager.GetBonus(ResearchType.GoldBagCapacity));

    /// <summary>What the vault gathers once the player has researched it. Only whole ones can be taken out.</summary>
    public double GemsPerHour => ResearchManager.GetBonus(ResearchType.GemBagCapacity);

    RecordOrder IKeepsRecords.RecordOrder => RecordOrder.Loot;

    private StateLootData State => state ?? throw new ArgumentNullException(nameof(state), "The player's loot has not been loaded.");

    void IKeepsRecords.LoadRecords(LoadedGameData data) => SetState(data.LootData);

    /// <summary>The inventory has taken its items from the record by then.</summary>
    public void SetState(StateLootData record)
    {
        state = RecordGuard.Need(record);
        // A record that holds no stackable items marks a new player, who gets the starting gifts
        // below.
        var isNewPlayer = record.StackableItems == null;
        // Without rates the vault has not begun: it gets the first ones, starts gathering now and
        // stands at level 1.
        if (record.OfflineLootPerMinute is not { Count: > 0 })
        {
            record.OfflineLootPerMinute =
            [
                ClientItemStack.ToModel(ItemHelper.CreateItemStack(ItemHelper.GOLD_ITEM_ID, FirstGoldRate)),
                ClientItemStack.ToModel(ItemHelper.CreateItemStack(ItemHelper.EXPERIENCE_ITEM_ID, FirstExpRate)),
            ];
            record.LastOfflineLootCollect = ServerManager.Instance.GetServerNow();
            record.LootVaultLevel = 1;
        }

        // Lifts a stored level of 0 to 1, also in a record that already has rates.
        record.LootVaultLevel = Math.Max(record.LootVaultLevel, 1);
        BaseOfflineGoldRate = RateOf(ItemHelper.GOLD_ITEM_ID);
        BaseOfflineExpRate = RateOf(ItemHelper.EXPERIENCE_ITEM_ID);
        // Tells PurchasesToday which day the stored counts belong to. Last updated yesterday, they
        // are dropped at the first look; last updated today, they go on counting.
        purchaseDay = record.LastUpdated.Date;
        LoadLoggedInReward();
        LoadLoginBonus();
        CleanUpLimitedTimePurchases();
        if (isNewPlayer)
        {
            ItemManager.Instance.AddItemStacks(
                [ItemHelper.CreateItemStack(ItemHelper.SKILL_BOOK_ITEM_ID, 1000), ItemHelper.CreateItemStack(ItemHelper.SKILL_RESET_ITEM_ID, 5)],
                notify: true);
            // Comes after the clean-up of ended offers and itself asks for a save.
            SetActiveLimitedTimePurchase(ShopManager.HERO_STARTER_PACK, ServerManager.Instance.GetServerNow() + StarterPackTime);
        }

        // Set before the routine starts, because the display of the timed present ignores
        // refreshes until then.
        IsInitialized = true;
        StartRoutine(nameof(RefreshIndicatorsRoutine), RefreshIndicatorsRoutine());

        // An item that is not in the stored list has a rate of 0.
        double RateOf(int itemId) => record.OfflineLootPerMinute.Find(stack => stack.Item.ItemId == itemId)?.Count ?? 0;
    }

    public void SaveState()
    {
        if (state != null)
        {
            // Called for its effect, not its result: counts of a past day are emptied before they
            // are written.
            PurchasesToday();
            CleanUpLimitedTimePurchases();
            ItemManager.Instance.Store(state);
            // Stored as time left, which loading adds to LastUpdated. With 90 minutes left and a
            // record updated 30 minutes ago, 60 remain.
            state.LoggedInRewardCountdown = LoggedInRewardCountdown;
            state.LoggedInRewardItemStack = ClientItemStack.ToModel(LoggedInReward);
            state.LoginBonusRewardByDay = LoginBonusRewardByDay.ToDictionary(day => day.Key, day => ClientItemStack.ToModel(day.Value));
            // Stores the base rates. With the bonuses included, they would be applied again after
            // each load.
            state.OfflineLootPerMinute = [.. GetOfflineLootPerMinute(true).Select(stack => ClientItemStack.ToModel(stack))];
            ServerManager.Instance.SaveLootData(state, localOnly: true);
        }
    }

    /// <summary>Raises the rate of gold or experience; other items have none.</summary>
    public void AddOfflineLootPerMinute(ClientItemStack rate)
    {
        // Another item changes neither rate, though a save is asked for all the same.
        switch (rate.Item.ItemId)
        {
            case ItemHelper.GOLD_ITEM_ID:
                BaseOfflineGoldRate += rate.Count;
                break;
            case ItemHelper.EXPERIENCE_ITEM_ID:
                BaseOfflineExpRate += rate.Count;
                break;
        }

        SaveTimer.Ask();
    }

    /// <summary>Raises both by what a battle has brought.</summary>
    public void AddOfflineLootPerMinute(RewardBundle loot)
    {
        AddOfflineLootPerMinute(ItemHelper.CreateItemStack(ItemHelper.GOLD_ITEM_ID, loot.OfflineGoldBoost, 1, 0));
        AddOfflineLootPerMinute(ItemHelper.CreateItemStack(ItemHelper.EXPERIENCE_ITEM_ID, loot.OfflineExpBoost, 1, 0));
    }

    /// <summary>Gold and experience per hour, whatever the name says.</summary>
    public List<ClientItemStack> GetOfflineLootPerMinute(bool baseRates) =>
    [
        ItemHelper.CreateItemStack(ItemHelper.GOLD_ITEM_ID, baseRates ? BaseOfflineGoldRate : GetOfflineGoldPerMinute()),
        ItemHelper.CreateItemStack(ItemHelper.EXPERIENCE_ITEM_ID, baseRates ? BaseOfflineExpRate : GetOfflineExpPerMinute()),
    ];

    /// <summary>Per hour, with all bonuses.</summary>
    public double GetOfflineGoldPerMinute() =>
        BaseOfflineGoldRate * (1 + PerkValue(VipPerk.OfflineGold) + (ReferralBonus * ItemManager.Instance.GetItemCount(ItemHelper.REFERRAL_ITEM_ID)));

    /// <summary>Per hour, with all bonuses.</summary>
    public double GetOfflineExpPerMinute() => BaseOfflineExpRate * (1 + PerkValue(VipPerk.OfflineExp));

    /// <param name="researched">The hours that research adds.</param>
    public TimeSpan GetVaultCapacity(double researched) => GameStats.GetVaultCapacity(LootVaultLevel) + TimeSpan.FromHours(researched);

    /// <summary>Until the vault is full.</summary>
    public TimeSpan GetOfflineLootTimeRemaining() => VaultCapacity - Gathered();

    /// <summary>
    /// Gathered stops at the capacity: 5 of 10 hours give 0.5, and a full vault stays at 1.
    /// </summary>
    public float GetOfflineLootFillFraction() => (float)(Gathered() / VaultCapacity);

    /// <summary>
    /// Exactly one minute is not enough yet; it has to be exceeded.
    /// </summary>
    public bool HasOfflineLootAvailable() => Elapsed() > TimeSpan.FromMinutes(1);

    /// <summary>What the vault holds now.</summary>
    public List<ClientItemStack> CalculateOfflineLoot(bool doubled)
    {
        var hours = GatheredHours(doubled);
        var loot = GetOfflineLootPerMinute(false);
        // Turns the hourly rates into amounts: 100 gold per hour over 2.5 hours make 250. The gems
        // are added afterwards, because GatheredGems has already counted the hours.
        loot.ForEach(stack => stack.Count *= hours);
        // Rounds down to whole gems; CollectOfflineLoot keeps the rest.
        loot.Add(ItemHelper.CreateItemStack(ItemHelper.GEMS_ITEM_ID, Math.Floor(GatheredGems(doubled))));
        loot.RemoveAll(stack => stack.Count == 0);
        return loot;
    }

    public void CollectOfflineLoot(bool adViewed)
    {
        var loot = CalculateOfflineLoot(adViewed);
        // Leaves the time of the last collect as it is, so an empty vault goes on gathering.
        if (loot.Count == 0)
        {
            return;
        }

        // Reports the whole time away, beyond the capacity too, and so must come before the last
        // collect is set to now.
        AnalyticsEvents.CustomEvent(
            "OfflineLoot_Collected", new() { ["AdViewed"] = adViewed.ToString() }, doubles: new() { ["TimeElapsed"] = Math.Round(Elapsed().TotalHours) });
        ItemManager.Instance.AddItemStacks(loot, notify: true);
        // Must come before the next line, which sets the gathered hours back to zero. With 0.4 of
        // a gem left over and 0.25 per hour, 10 hours make 2.9: the player gets 2, and 0.9 stays.
        State.PartOfGemInVault = GatheredGems(adViewed) % 1;
        State.LastOfflineLootCollect = ServerManager.Instance.GetServerNow();
        SaveTimer.Ask();
    }

    /// <summary>The caller has charged the price.</summary>
    public void UpgradeLootVault()
    {
        // The time of the last collect is untouched, so what has been gathered stays in the vault.
        State.LootVaultLevel++;
        SaveTimer.Ask();
    }

    /// <summary>Tells beside the vault's button how full it is.</summary>
    public void UpdateOfflineLootIndicators()
    {
        if (Engine.One<UIUpdater>() is { } bars)
        {
            var fill = GetOfflineLootFillFraction();
            bars.OfflineLootIndicatorLabel.Text = $"{fill:P0}";
            // Hidden up to 1% full, so a vault that was just emptied shows no figure.
            bars.OfflineLootIndicatorLabel.Object.Active = fill > 0.01f;
        }
    }

    private IEnumerator<Wait> RefreshIndicatorsRoutine()
    {
        // Runs without end, since time alone fills the vault and makes the presents due, with no
        // event to tell of it.
        while (true)
        {
            UpdateOfflineLootIndicators();
            UpdateLoginBonusIndicator();
            Engine.One<LoginTimeRewardScript>()?.RefreshDisplay();
            yield return Wait.Seconds(5);
        }
    }

    private static double PerkValue(VipPerk perk) => GameStats.GetVipPerkValue(perk, GameDefinitions.GetVipLevel());

    private double GatheredGems(bool doubled) => State.PartOfGemInVault + (GemsPerHour * GatheredHours(doubled));

    /// <summary>
    /// Doubles after the cap: with a capacity of 8 hours, 10 hours away count as 8, or as 16 when
    /// doubled.
    /// </summary>
    private double GatheredHours(bool doubled) => Gathered().TotalHours * (doubled ? 2 : 1);

    private TimeSpan Gathered()
    {
        var elapsed = Elapsed();
        return elapsed < VaultCapacity ? elapsed : VaultCapacity;
    }

    /// <summary>Since the last collect. When the clock was set back, the vault begins anew.</summary>
    private TimeSpan Elapsed()
    {
        var now = ServerManager.Instance.GetServerNow();
        // Writes the corrected time back to the record, so that later readings count on from it.
        State.LastOfflineLootCollect = DateTimeHelper.NotAfter(now, State.LastOfflineLootCollect);
        return now - State.LastOfflineLootCollect;
    }
}
