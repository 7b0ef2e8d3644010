/*
 * Shows what the vault holds, pays it out once or doubled, and sells larger vaults for gems. Show
 * opens the popup, fills in rates, buttons and upgrade, then has ShowLoot repeat to follow the
 * time. Both collect buttons end in Collect, which empties the vault and closes the popup, while
 * an upgrade ends in PerformVaultUpgrade, which leaves it open and draws it anew. Level, loot and
 * fill live in LootManager and are asked for each time.
 */
namespace Vellumbra.Progression;

/// <summary>The vault, which fills with gold and experience while the player is away, or busy elsewhere.</summary>
public sealed class OfflineLootPopupScript : Popup<OfflineLootPopupScript>
{
    /// <summary>Gems. Smaller upgrades are bought without a question.</summary>
    private const int CostToConfirm = 101;

    // A vault that was emptied for the ad alone doesn't count as one seen.
    private const int AdsCountFromLevel = 11;
    /// <summary>
    /// A share of the whole vault, so 0.01 is one percent; the fill must lie above it, not on it.
    /// </summary>
    private const float AdsCountFromFill = 0.01f;

    public ItemDisplayBoxScript GoldBox { get; set; }

    public ItemDisplayBoxScript ExpBox { get; set; }

    public ItemDisplayBoxScript GemsBox { get; set; }

    public Grid RatesGrid { get; set; }

    public Label GoldPerHrLabel { get; set; }

    public Label ExpPerHrLabel { get; set; }

    public Label GemsPerHrLabel { get; set; }

    /// <summary>Only for who has researched them.</summary>
    public SceneObject Gems { get; set; }

    public ProgressBar FillBar { get; set; }

    public Label TimeIndicatorLabel { get; set; }

    /// <summary>All about a larger vault, until it can't grow any more.</summary>
    public Widget Upgrade { get; set; }

    public ItemDisplayBoxScript UpgradeCost { get; set; }

    public Label UpgradeButtonLabel { get; set; }

    public Grid ButtonGrid { get; set; }

    public SceneObject CollectDoubleButton { get; set; }

    public SceneObject CollectButton { get; set; }

    public Label CollectButtonLabel { get; set; }

    private static LootManager Loot => LootManager.Instance;

    private static bool HasAdRemovalItem => ItemManager.Instance.HasAdRemovalItem;

    public void Show()
    {
        Open();
        // Read by place: gold must come first and experience second.
        var rates = Loot.GetOfflineLootPerMinute(false);
        GoldPerHrLabel.Text = $"{UiUtils.AbbreviateNumber(rates[0].Count)}/hr";
        ExpPerHrLabel.Text = $"{UiUtils.AbbreviateNumber(rates[1].Count)}/hr";
        GemsPerHrLabel.Text = $"{Loot.GemsPerHour}/hr";
        Gems.Active = Loot.GemsPerHour > 0;
        RatesGrid.Reposition();
        // Who has the ad removal item sees one button instead of two: it is renamed, and
        // CollectSingle then passes true to Collect.
        CollectDoubleButton.Active = !HasAdRemovalItem;
        CollectButtonLabel.Text = HasAdRemovalItem ? "Collect Double" : "Collect";
        ButtonGrid.Reposition();
        ShowUpgrade();
        Every(1, ShowLoot);
    }

    public void CollectSingle() => Collect(HasAdRemovalItem);

    public void CollectDouble() => YesNoDialog.Instance.Show(
        "Do you want to watch a short ad to earn double gold and exp?", () => AdManager.Instance.ShowOfflineLootAd(() => Collect(true)));

    public void UpgradeVault()
    {
        // With CostToConfirm at 101, a cost of 100 is paid at once and 101 asks first.
        var cost = GameStats.GetVaultUpgradeCost();
        if (!CurrencyManager.Instance.HasEnough(CurrencyType.Crystal, cost))
        {
            OkayDialog.Instance.Show("Not enough gems");
        }
        else if (cost < CostToConfirm)
        {
            PerformVaultUpgrade();
        }
        else
        {
            YesNoDialog.Instance.Show("Confirm upgrade?", PerformVaultUpgrade);
        }
    }

    private void PerformVaultUpgrade()
    {
        // The cost is read again and TrySpend has the last word, since a question may have stood
        // open since UpgradeVault looked; if it refuses, nothing is upgraded.
        if (CurrencyManager.Instance.TrySpend(CurrencyType.Crystal, GameStats.GetVaultUpgradeCost()))
        {
            Loot.UpgradeLootVault();
            UIUpdater.Instance.PlayOneOf(SFXCollection.Instance.LevelUpClips);
            ShowUpgrade();
            ShowLoot();
        }
    }

    private void Collect(bool doubled)
    {
        // Loot and fill are read before CollectOfflineLoot, so that the collectibles and the ad
        // count go by what the vault held.
        var loot = Loot.CalculateOfflineLoot(doubled);
        if (doubled && Loot.GetOfflineLootFillFraction() > AdsCountFromFill && Loot.LootVaultLevel >= AdsCountFromLevel)
        {
            GameStats.IncrementStatistic(PlayerStatistic.AdsViewed, 1);
        }

        Loot.CollectOfflineLoot(doubled);
        SceneObjectUtils.SpawnCollectibles(CollectButton.Position, loot, fewGems: true);
        Loot.UpdateOfflineLootIndicators();
        QuorrelStruggleOverlayScript.Instance.Refresh();
        Close();
    }

    private void ShowLoot()
    {
        var (loot, left) = (Loot.CalculateOfflineLoot(false), Loot.GetOfflineLootTimeRemaining());
        GoldBox.SetGold(null, AmountOf(ItemHelper.GOLD_ITEM_ID));
        ExpBox.SetExperience(null, AmountOf(ItemHelper.EXPERIENCE_ITEM_ID));
        GemsBox.SetGems(null, AmountOf(ItemHelper.GEMS_ITEM_ID));
        FillBar.Value = Loot.GetOfflineLootFillFraction();
        // TotalHours takes whole days into the hours: 1 day and 2 hours read 26h, where Hours
        // would give 2h.
        TimeIndicatorLabel.Text = $"{(int)left.TotalHours}h {left.Minutes}m {left.Seconds}s until full";

        // A kind of which the vault has no stack shows as 0.
        double AmountOf(int itemId) => loot.Find(stack => stack.Item.ItemId == itemId)?.Count ?? 0;
    }

    private void ShowUpgrade()
    {
        var (level, last) = (Loot.LootVaultLevel, GameStats.GetMaxVaultLevel());
        UpgradeCost.SetGems(null, GameStats.GetVaultUpgradeCost());
        // The first level counts as no upgrade, so level 10 of 50 reads 9/49.
        UpgradeButtonLabel.Text = $"Upgrade\n{level - 1}/{last - 1}";
        // This method runs on each opening and after each upgrade. The test of Active lets the
        // window shrink by the widget's height just once; without it, a vault at its last level
        // would cost the window that height again every time.
        if (level >= last && Upgrade.Object.Active)
        {
            Upgrade.Object.Active = false;
            Window!.Size -= new Vector2(0, Upgrade.Size.Y);
        }
    }
}
