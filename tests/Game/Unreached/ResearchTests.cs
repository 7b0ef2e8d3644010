/*
 * Leads one research through buying, waiting and taking by pressing the same slot button four
 * times, with label and level checked before each press.
 */
namespace Vellumbra.Tests.Unreached;

public class ResearchTests : PlayerFixture
{
    /// <summary>The first level takes 20 seconds and 5 gems, the second costs 20.</summary>
    [Fact]
    public void A_level_is_bought_waited_for_and_taken()
    {
        var manager = new SceneObject("Research").Add<ResearchManager>();
        var slot = Game.Templates.Find("ResearchSlotPrefab").Build().Get<ResearchSlotScript>()!;
        var upgradeCost = manager.ResearchViewModelBases.Single(research => research.ResearchType == ResearchType.DecreaseHeroUpgradeCost);
        var told = 0;
        Heroes.HeroesChanged += _ => told++;
        CurrencyManager.Instance.AddCurrency(CurrencyType.Crystal, 24, countAsEarned: false);
        slot.SetItem(upgradeCost);

        // From 24 gems the first press pays 5, and the second, 20.5 seconds later, takes the
        // level. The last two meet a price of 20 with 19 gems left, so nothing starts and
        // CompleteUpgrade has nothing to finish.
        foreach (var (text, level) in new[] { ("Upgrade:\n5 Gems", 0), ("Press to Complete", 0), ("Upgrade:\n20 Gems", 1), ("Upgrade:\n20 Gems", 1) })
        {
            Assert.Equal((text, level), (slot.UpgradeCostLabel.Text, upgradeCost.Level));
            slot.Upgrade();
            Game.Run(19.5);
            Assert.False(manager.CompleteUpgrade(upgradeCost));
            Game.Run(1);
        }

        Assert.Equal((1, 19), (told, Gems));
    }
}
