/*
 * Checks what the loot vault gathers as the clock moves, without any interface. The constructor
 * adds four referral items, so the rate here is 110 gold an hour. Tests move Clock and then either
 * calculate the content, which leaves it in place, or collect it, which starts the count again.
 */
namespace Vellumbra.Tests.Progression;

public class OfflineLootTests : PlayerFixture
{
    public OfflineLootTests() => Items.AddItem(ItemHelper.REFERRAL_ITEM_ID, 4, notify: false);

    /// <summary>100 gold per hour, and a tenth more for four referrals; the vault holds 28.8 minutes a level.</summary>
    [Theory]
    [InlineData(3, 30, 55)]
    [InlineData(2, 30, 52.8)]
    [InlineData(3, -120, 0)]
    public void The_vault_gathers_until_it_is_full(int vaultLevel, int minutes, double gold)
    {
        while (LootManager.Instance.LootVaultLevel < vaultLevel)
        {
            LootManager.Instance.UpgradeLootVault();
        }

        // Level 2 is full after 28.8 minutes: 110 × 28.8 / 60 = 52.8. Level 3 still has room after
        // 30 minutes and holds 55. A clock set back gives 0, not a debt.
        Clock.Now += TimeSpan.FromMinutes(minutes);
        Assert.Equal((gold, gold * 2), (InVault(false), InVault(true)));
    }

    [Fact]
    public void A_clock_set_back_takes_nothing_away()
    {
        Clock.Now -= TimeSpan.FromHours(2);
        LootManager.Instance.CollectOfflineLoot(false);
        Assert.Equal(0, Gold);

        Clock.Now += TimeSpan.FromMinutes(3);
        // Counting goes on from the moment of collection on the changed clock: 3 minutes at 110 an
        // hour are 5.5, with no wait for the two hours to be made up.
        Assert.Equal(5.5, InVault(false));
    }

    /// <summary>10 gems an hour, and a vault that is emptied before it has one.</summary>
    [Fact]
    public void Parts_of_a_gem_add_up()
    {
        ResearchManager.Instance.SetState(new() { PlayerId = "me", ResearchItems = [new() { ResearchType = ResearchType.GemBagCapacity, UpgradeLevel = 10 }] });
        // Each round yields 10 × 5 / 60 = 0.83 gems, less than a whole one. Thirteen rounds make
        // 10.83, of which 10 are paid; the last round keeps the result clear of rounding.
        for (var i = 0; i < 13; i++)
        {
            Clock.Now += TimeSpan.FromMinutes(5);
            LootManager.Instance.CollectOfflineLoot(false);
        }

        Assert.Equal(10, Gems);
    }

    /// <summary>
    /// An absent gold stack counts as 0, and rounding removes floating-point noise so that values
    /// can be compared exactly.
    /// </summary>
    private static double InVault(bool doubled) =>
        Math.Round(LootManager.Instance.CalculateOfflineLoot(doubled).Find(stack => stack.Item.ItemId == ItemHelper.GOLD_ITEM_ID)?.Count ?? 0, 6);
}
