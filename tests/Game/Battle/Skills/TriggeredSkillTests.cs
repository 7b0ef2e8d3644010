/*
 * Checks when a triggered skill may go off: asking CanTrigger uses nothing up, while MarkTriggered
 * counts the use and starts the next wait.
 */
namespace Vellumbra.Tests.Battle.Skills;

public class TriggeredSkillTests : BattleFixture
{
    [Fact]
    public void A_triggered_skill_waits_for_its_moment()
    {
        var hero = Hero();
        var timed = UnitFactory.Build(new TimeTriggeredSkill { TriggeredSkill = new BasicMeleeActiveSkillModel(), TriggerTimeInSeconds = 5 });
        timed.Tick(4.9f);
        Assert.False(timed.CanTrigger(hero));
        timed.Tick(2.1f);
        Assert.True(timed.CanTrigger(hero));
        timed.MarkTriggered(false);
        // The 2 seconds beyond the 5 are not carried over; otherwise 6.9 would have passed by now.
        timed.Tick(4.9f);
        Assert.Equal((false, 1), (timed.CanTrigger(hero), timed.TriggerCount));

        var low = UnitFactory.Build(new HealthTriggeredSkill { TriggeredSkill = new BasicMeleeActiveSkillModel(), HealthPercentageToTrigger = 0.5, MaxRepeatCount = 1 });
        // The limit itself counts: 500 is enough, 501 is not.
        foreach (var (health, expected) in new[] { (501, false), (500, true), (1, true) })
        {
            hero.SetCurrentHealth(health);
            Assert.Equal(expected, low.CanTrigger(hero));
        }

        low.MarkTriggered(false);
        // Health is still 1, but the single use is spent.
        Assert.False(low.CanTrigger(hero));
    }
}
