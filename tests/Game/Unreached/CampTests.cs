/*
 * Buys upgrades and factories with a set purse and checks prices, totals and income against sums
 * worked out in the test.
 */
namespace Vellumbra.Tests.Unreached;

public sealed class CampTests : PlayerFixture
{
    [Fact]
    public void Upgrades_of_a_kind_add_up_and_make_the_next_dearer()
    {
        var upgrades = new SceneObject("Upgrades").Add<GlobalUpgradesManager>();
        upgrades.SetState(null);
        Assert.All(upgrades.GlobalUpgradesForSale, offer => Assert.Equal("50", offer.GemCost));
        Gems = 49;
        Assert.False(upgrades.TryBuy(upgrades.GlobalUpgradesForSale[0]));

        Gems = 1e6;
        var bought = 0f;
        for (var i = 0; i < 30; i++)
        {
            bought += upgrades.GlobalUpgradesForSale[0].Percentage;
            Assert.True(upgrades.TryBuy(upgrades.GlobalUpgradesForSale[0]));
        }

        var last = upgrades.GlobalUpgradesForSale[^1];
        // Thirty purchases leave three entries, since those of one type are merged, and six offers
        // stay on sale.
        Assert.Equal((3, 6), (upgrades.GlobalUpgradesOwned.Count, upgrades.GlobalUpgradesForSale.Count));
        Assert.Equal(bought, upgrades.GlobalUpgradesOwned.Sum(owned => owned.Percentage), 0.001);
        // The price grows by 50 times what is owned of the type times what the offer adds. The
        // tolerance covers rounding to whole gems.
        Assert.Equal(50 + (upgrades.GetUpgradePercentage(last.Type) * last.Percentage * 50), double.Parse(last.GemCost), 0.51);
    }

    /// <summary>The first costs 1 gold and pays 1 a second, the second 101 and 8 in 4 seconds.</summary>
    [Fact]
    public void Factories_pay_once_they_are_unlocked_and_more_with_each_level()
    {
        var factories = new SceneObject("Factories").Add<FactoryManager>();
        var (first, second) = (factories.Factories[0], factories.Factories[1]);
        Gold = 102;
        // The calls run from left to right. 102 pays for 1 and 101, so nothing is left for the
        // third.
        Assert.Equal((true, true, false), (factories.UpgradeFactory(first), factories.UpgradeFactory(second), factories.UpgradeFactory(first)));
        Game.Run(4.5);
        Assert.Equal(4 + 8, Gold);

        factories.UpgradeFactory(first);
        // At level two the first factory pays 2 a second, so two payments bring 4. The second's
        // next payment is not yet due.
        Game.Run(2);
        Assert.Equal(12 - 1 + 4, Gold);
    }
}
