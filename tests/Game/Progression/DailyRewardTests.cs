/*
 * Checks the rewards that hang on the calendar: the login bonus, the timed reward and the daily
 * purchase counts. Time passes only when a test moves Clock, and Restart saves and reloads the
 * game while keeping that same clock. Moving it before or after Restart therefore decides whether
 * the time passes while the game is closed or open.
 */
namespace Vellumbra.Tests.Progression;

public class DailyRewardTests : PlayerFixture
{
    public DailyRewardTests() => Game.Canvas.Build("Interface");

    private static LootManager Loot => LootManager.Instance;

    [Fact]
    public void The_login_bonus_comes_once_a_day_and_begins_anew_after_the_twentieth()
    {
        var first = Loot.LoginBonusRewardByDay;
        // On the very first day there is nothing to collect yet; the cycle starts a day later.
        Assert.False(Loot.CollectLoginBonus());
        for (var day = 1; day <= LootManager.LoginBonusDays; day++)
        {
            Clock.Now += TimeSpan.FromDays(1);
            Assert.True(Loot.CollectLoginBonus());
            Assert.False(Loot.CollectLoginBonus());
        }

        Assert.Equal(15, Items.GetItemCount(ItemHelper.PREMIUM_REFRESH_ITEM_ID));
        Assert.Equal(0, Loot.LoginBonusDaysCollected);
        // The finished cycle brings a new reward table, yet days 4, 12 and 20 hold the expected
        // fixed items in it.
        Assert.NotSame(first, Loot.LoginBonusRewardByDay);
        Assert.Equal([600006, 600010, 600015], new[] { 4, 12, 20 }.Select(day => Loot.LoginBonusRewardByDay[day].Item.ItemId));
    }

    [Fact]
    public void The_timed_reward_gets_ready_while_nobody_plays()
    {
        var (reward, left) = (Loot.LoggedInReward.Item.ItemId, Loot.LoggedInRewardCountdown);
        Assert.InRange(left.TotalMinutes, 60, 719);
        Restart();
        // Leaves exactly 30 minutes on the countdown, which must match after the reload along with
        // the reward itself.
        Clock.Now += left - TimeSpan.FromMinutes(30);
        Assert.Equal((reward, 30), (Loot.LoggedInReward.Item.ItemId, Loot.LoggedInRewardCountdown.TotalMinutes));

        // 45 minutes against the 30 left: the countdown stops at zero and does not go negative.
        Clock.Now += TimeSpan.FromMinutes(45);
        Restart();
        Assert.Equal(TimeSpan.Zero, Loot.LoggedInRewardCountdown);
    }

    [Fact]
    public void Purchases_of_the_day_are_forgotten_at_midnight()
    {
        Loot.AddShopItemPurchasesToday(7, 2);
        Restart();
        Assert.Equal(2, Loot.GetShopItemPurchasesToday(7));

        Clock.Now += TimeSpan.FromDays(1);
        // Reading alone already sees the new day, and the next purchase counts from 0, giving 1
        // and not 3.
        Assert.Equal(0, Loot.GetShopItemPurchasesToday(7));
        Loot.AddShopItemPurchasesToday(7, 1);
        Assert.Equal(1, Loot.GetShopItemPurchasesToday(7));
    }
}
