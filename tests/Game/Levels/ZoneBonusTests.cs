/*
 * Checks when AppliedBonusHelper accepts a bonus and how a second one merges with the first.
 * Bonuses are kept in the current zone's progress, so a test has to call EnterZone before one can
 * be accepted. Survival battles follow a narrower rule and take speed but not damage.
 */
namespace Vellumbra.Tests.Levels;

public class ZoneBonusTests : LevelFixture
{
    [Fact]
    public void Outside_a_zone_there_are_no_bonuses()
    {
        Assert.False(AppliedBonusHelper.AddOrIncrementEffect(BonusType.Damage, 5, 0.25, stack: true));
        Assert.Equal(1.5f, AppliedBonusHelper.GetGameSpeed());
    }

    /// <summary>
    /// The first bonus is 0.25 for 5. An equal one adds its duration (5 + 5 = 10) and leaves the
    /// strength; a stronger one that does not stack is refused; a stacking one adds both, 0.25 +
    /// 0.5 = 0.75.
    /// </summary>
    [Theory]
    [InlineData(0.25, false, true, 0.25, 10)]
    [InlineData(0.5, false, false, 0.25, 5)]
    [InlineData(0.5, true, true, 0.75, 10)]
    public void A_second_bonus_of_a_kind_prolongs_the_first_if_it_is_as_strong_or_stacks(double percentage, bool stack, bool accepted, double strength, int duration)
    {
        EnterZone();
        AppliedBonusHelper.AddOrIncrementEffect(BonusType.Damage, 5, 0.25, stack: false);
        Assert.Equal(accepted, AppliedBonusHelper.AddOrIncrementEffect(BonusType.Damage, 5, percentage, stack));
        var bonus = Assert.Single(Stages.CurrentZoneProgress!.BonusEffects);
        Assert.Equal((strength, duration), (bonus.PercentageAmount, bonus.Duration));
    }

    [Fact]
    public void Speed_counts_at_once_in_battles_for_the_zone_and_is_all_that_a_survival_battle_takes()
    {
        EnterZone();
        Assert.True(AppliedBonusHelper.AddOrIncrementEffect(BonusType.GameSpeed, 5, 2, stack: true));
        // The bonus is stored, but outside a battle the speed stays at its base.
        Assert.Equal(1.5f, AppliedBonusHelper.GetGameSpeed());
        Stages.StartSurvival(1, Worlds[0].TileDefinitions.OfType<ZorvaneStage>().First(), (_, _) => { });
        Assert.True(AppliedBonusHelper.AddOrIncrementEffect(BonusType.GameSpeed, 5, 1, stack: true));
        // Read with no step in between: an accepted speed bonus changes the running engine
        // immediately.
        Assert.Equal(3.5f, Game.TimeScale);
        Assert.False(AppliedBonusHelper.AddOrIncrementEffect(BonusType.Damage, 5, 0.25, stack: true));
    }

    private static void EnterZone() => Stages.EnterZone(Worlds[0], Worlds[0].ZoneDefinitions[0], null, ZoneMode.Normal, autoConquest: false);
}
