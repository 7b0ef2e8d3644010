/*
 * Plays the vault popup by tapping its buttons: collecting, doubling by watching an ad, and
 * upgrading for gems. Clock fills the vault, while Game.Run lets time pass inside the game. No
 * referral items are given, so the plain rate applies.
 */
namespace Vellumbra.Tests.Progression;

/// <summary>A new player's vault holds 5 minutes; an hour brings 100 gold.</summary>
public sealed class VaultTests : ScreenFixture
{
    private static double AdsViewed => GameStats.AllTimeStatistics[PlayerStatistic.AdsViewed];

    [Fact]
    public void The_vault_pays_what_it_holds_and_double_for_an_ad()
    {
        Clock.Now += TimeSpan.FromHours(5);
        Tap("Vault");
        Assert.Equal("0h 0m 0s until full", OfflineLootPopupScript.Instance.TimeIndicatorLabel.Text);
        Tap("VaultCollectButton");
        // Five hours bring no more than the five minutes it holds: 100 × 5 / 60 = 8.33.
        Assert.Equal((8.3, false), (Math.Round(Gold, 1), OfflineLootPopupScript.Instance.IsOpen));

        Clock.Now += TimeSpan.FromHours(5);
        Tap("Vault");
        Tap("Collect Double");
        // Declining the ad must leave the loot and the popup in place, so that the offer can be
        // taken up again.
        Tap("No");
        Tap("Collect Double");
        Tap("Yes");
        Game.Run(5.1);
        // The doubled 16.67 on top of the earlier 8.33 makes 25.
        Assert.Equal((25, false), (Math.Round(Gold, 1), OfflineLootPopupScript.Instance.IsOpen));
    }

    [Theory]
    [InlineData(10, 0)]
    [InlineData(11, 1)]
    public void Who_has_paid_for_quiet_evenings_gets_double_without_an_ad(int level, int counted)
    {
        Raise(level);
        Items.AddItem(ItemHelper.AD_REMOVAL_ITEM_ID, 1, notify: false);
        Clock.Now += TimeSpan.FromHours(1);
        Tap("Vault");
        Tap("Collect Double");
        // Both levels have room for the full hour, so the gold is 2 × 100 either way. From level
        // 11 on the doubling also counts as an ad viewed.
        Assert.Equal((200, counted), (Gold, AdsViewed));
    }

    [Fact]
    public void A_larger_vault_costs_gems_up_to_the_last_level()
    {
        Tap("Vault");
        Tap("VaultUpgradeButton");
        Assert.Equal("Not enough gems", OkayDialog.Instance.DialogText.Text);
        Tap("Ok");

        // Exactly the price of the first upgrade and of the last one; nothing may be left at the
        // end.
        Gems = 1 + 2500;
        Hand.TapTwice("VaultUpgradeButton");
        // The label counts upgrades made, not the level: 1/50 is level 2, and the last level is
        // 51.
        Assert.Equal("Upgrade\n1/50", OfflineLootPopupScript.Instance.UpgradeButtonLabel.Text);
        Raise(50);
        Tap("VaultUpgradeButton");
        Tap("Yes");
        Assert.Equal((51, 0, false), (LootManager.Instance.LootVaultLevel, Gems, OfflineLootPopupScript.Instance.Upgrade.Object.Active));
    }

    private static void Raise(int level)
    {
        // Upgrades through the manager directly, which takes no gems, and does nothing if the
        // level is already reached.
        while (LootManager.Instance.LootVaultLevel < level)
        {
            LootManager.Instance.UpgradeLootVault();
        }
    }
}
