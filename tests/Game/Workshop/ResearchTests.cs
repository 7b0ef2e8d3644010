/*
 * Buys research levels and checks their price, waiting time and effect, once by taps on the
 * workshop screen and otherwise through ResearchManager. Game.Run lets seconds of play pass, while
 * Clock.Now is the time outside the game. A level is paid for when it starts and has to be
 * completed in a step of its own after its seconds have run, so the order is buy, run, complete.
 */
namespace Vellumbra.Tests.Workshop;

public class ResearchTests : ScreenFixture
{
    private static ResearchManager Research => ResearchManager.Instance;

    private static bool IsMarked => UIUpdater.Instance.ResearchReadyIndicator.Active;

    /// <summary>The first level takes 20 seconds. The second costs a gem more than there are then.</summary>
    [Fact]
    public void A_level_is_bought_waited_for_and_taken()
    {
        // The first level costs 5 gems, which leaves 19 for a second one that costs 20.
        Gems = 24;
        RaiseHonour(13);
        Tap("Workshop");
        Tap("Research");
        var slot = CraftingPanelScript.Instance.Object.GetAllBelow<ResearchSlotScript>()[0];
        Assert.Equal("The vault gathers for 0h 5m › [47BA69]1h 5m[-]", slot.BonusLabel.Text);

        Tap("UpgradeButton", slot.Object);
        Game.Run(19.5);
        Assert.Equal(("Upgrade in Progress", false, false), (slot.UpgradeCostLabel.Text, slot.UpgradeButton.CanUse, IsMarked));
        Game.Run(1);
        Assert.Equal(("Press to Complete", true), (slot.UpgradeCostLabel.Text, IsMarked));

        // With 519 gems the next level is affordable for a moment, so a second tap that bought it
        // would show in the gems and the label. The double tap must complete the waiting level and
        // stop there.
        Gems += 500;
        Hand.TapTwice("UpgradeButton", slot.Object);
        Gems -= 500;
        Game.Step();
        Assert.Equal(("[FF0000]Upgrade:\n20 Gems[-]", false, 65), (slot.UpgradeCostLabel.Text, IsMarked, LootManager.Instance.VaultCapacity.TotalMinutes));
        Tap("UpgradeButton", slot.Object);
        Assert.Equal(("1", 19, false), (slot.LevelLabel.Text, Gems, slot.ResearchItem!.IsUpgrading));
    }

    /// <summary>The second level takes 90 seconds. The time between the games does not count.</summary>
    [Fact]
    public void A_level_goes_on_in_the_next_game()
    {
        Gems = 25;
        foreach (var (seconds, level) in new[] { (20, 1), (90, 2) })
        {
            Assert.True(Research.Upgrade(Research.ResearchViewModelBases[3]));
            // One second is still missing at the restart. If the day added to the clock counted,
            // the completion below would succeed too early.
            Game.Run(seconds - 1);
            Restart();
            Clock.Now += TimeSpan.FromDays(1);
            Assert.False(Research.CompleteUpgrade(Research.ResearchViewModelBases[3]));

            Game.Run(1.5);
            Restart();
            Assert.True(Research.CompleteUpgrade(Research.ResearchViewModelBases[3]));
            Restart();
            Assert.Equal((level, false), (Research.ResearchViewModelBases[3].Level, IsMarked));
        }

        Assert.Equal(0, Gems);
    }

    /// <summary>Half at the highest level: what paid for some of ten levels pays for all of them.</summary>
    [Fact]
    public void Heroes_rise_for_less_gold()
    {
        // One coin above half the full price, so ten levels are in reach once research halves the
        // cost.
        Gold = (0.5 * GameDefinitions.GetHeroMultiLevelUpCost(1, 10, 0)) + 1;
        Assert.InRange(GameDefinitions.GetAffordableHeroLevelUps(1, 100, 10, 0).Levels, 1, 9);

        Research.SetState(new() { PlayerId = "me", ResearchItems = [new() { ResearchType = ResearchType.DecreaseHeroUpgradeCost, UpgradeLevel = 10 }] });
        Assert.Equal(10, GameDefinitions.GetAffordableHeroLevelUps(1, 100, 10, 0).Levels);
        Assert.False(Research.Upgrade(Research.ResearchViewModelBases[3]));
    }
}
