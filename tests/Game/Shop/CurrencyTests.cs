/*
 * Checks the purse: tickets that return with time, the exchange between gems and gold, and
 * spending from several threads. Time passes only by moving Clock.Now or by a last increment set
 * in the past, and RefreshPvpTickets then works out what is due.
 */
namespace Vellumbra.Tests.Shop;

public class CurrencyTests : PlayerFixture
{
    private static CurrencyManager Purse => CurrencyManager.Instance;

    /// <summary>A ticket every hour, five at most.</summary>
    [Theory]
    [InlineData(1, 210, 4, 30)]
    [InlineData(2, 6000, 5, 0)]
    [InlineData(104, 600, 104, 0)]
    [InlineData(1, -600, 1, 0)]
    public void Tickets_come_back_with_time(int held, int minutesAway, int now, int minutesIntoTheNext)
    {
        // In the first row 210 minutes are three tickets and 30 minutes over. The second row stops
        // at the cap of 5, while 104 tickets, already above it, are left as they are. A last
        // increment in the future brings nothing and is set to now.
        OfflineGame.LogIn(new()
        {
            PlayerInfo = Player,
            StateCurrencyData = new() { PlayerId = "me", PvpTickets = held, LastPvpTicketIncrement = Clock.Now - TimeSpan.FromMinutes(minutesAway) },
        });
        Purse.RefreshPvpTickets(false);

        Assert.Equal((now, $"{now}/5"), (Purse.GetCurrencyAmount(CurrencyType.PvpTickets), Purse.PvpTicketText));
        Assert.Equal(Clock.Now - TimeSpan.FromMinutes(minutesIntoTheNext), Purse.LastPvpTicketIncrement);
    }

    [Fact]
    public void Boosters_raise_the_cap_and_halve_the_wait()
    {
        Items.AddItem(ItemHelper.ENERGY_MAX_BOOSTER_ITEM_ID, 2, notify: false);
        Items.AddItem(ItemHelper.ENERGY_SPEED_BOOSTER_ITEM_ID, 1, notify: false);
        Purse.RaisePvpTicketCap();
        var tickets = Purse.GetCurrencyAmount(CurrencyType.PvpTickets);
        Clock.Now += TimeSpan.FromMinutes(75);
        Purse.RefreshPvpTickets(true);

        // Each of the two boosters adds 5 to the cap of 5. With half the wait, 75 minutes bring
        // two tickets and leave 15 minutes of the next 30.
        Assert.Equal((15, tickets + 2, "15:00"), (Purse.MaxPvpTickets, Purse.GetCurrencyAmount(CurrencyType.PvpTickets), Purse.PvpTicketText));
    }

    [Fact]
    public void Changing_gems_to_gold_and_back_gains_nothing()
    {
        Purse.AddCurrency(CurrencyType.Crystal, 1000, countAsEarned: false);
        Assert.False(Purse.TryConvertGoldToGems());
        for (var i = 0; i < 5; i++)
        {
            Assert.True(Purse.TryConvertGemsToGold());
            // The result is not checked, as the gold may not be enough. What counts is that the
            // rounds end with fewer gems and no debt.
            Purse.TryConvertGoldToGems();
        }

        Assert.True(Purse.GetCurrencyAmount(CurrencyType.Crystal) < 1000);
        Assert.True(Purse.GetCurrencyAmount(CurrencyType.Gold) >= 0);
        Purse.ResetConversionMultipliers();
        Assert.Equal(GameStats.Configuration.ConversionGemToGoldBaseCost, Purse.GetGemsToGoldCost());
    }

    [Fact]
    public void Nobody_spends_the_same_gold_twice()
    {
        Purse.AddCurrency(CurrencyType.Gold, 1000, countAsEarned: false);
        var bought = 0;
        // 64 attempts compete for gold that pays for 10. The counter is raised with Interlocked
        // because the attempts may run on several threads.
        Parallel.For(0, 64, _ =>
        {
            if (Purse.TrySpend(CurrencyType.Gold, 100))
            {
                Interlocked.Increment(ref bought);
            }
        });

        Assert.Equal((10, 0), (bought, Purse.GetCurrencyAmount(CurrencyType.Gold)));
    }
}
