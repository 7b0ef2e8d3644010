/*
 * Follows achievements from the counters that feed them to the reward, the badge and the popup. A
 * test raises statistics or edits progress, then asks AchievementManager for open, complete or
 * uncollected ones, or taps through the interface as a player would. Ids are pinned to
 * descriptions because saved records refer to them. The constructor gives the manager a blank
 * state, so a test starts with nothing collected.
 */
using Vellumbra.Tests.Levels;

namespace Vellumbra.Tests.Progression;

public sealed class AchievementTests : LevelFixture
{
    public AchievementTests() => Achievements.SetState(new() { PlayerId = "me" });

    private static AchievementManager Achievements => AchievementManager.Instance;

    /// <summary>The records of all players name them so.</summary>
    [Theory]
    [InlineData(1, "Complete World Greenmarch")]
    [InlineData(2, "Complete World Ashlands")]
    [InlineData(3, "1 Zone Tiles Completed")]
    [InlineData(277, "Play 10.00K games of Vellumbra 9v9")]
    [InlineData(278, "30 Zone Tiles Completed")]
    [InlineData(345, "210 Zone Tiles Completed")]
    [InlineData(413, "Play 300 games of Vellumbra 9v9")]
    [InlineData(1000005, "Get a Mage to rank 7")]
    public void Achievements_keep_their_ids(int id, string description) =>
        Assert.Equal(description, Achievements.Achievements.Single(one => one.Id == id).Description);

    /// <summary>They are drawn from the same date.</summary>
    [Fact]
    public void On_Mondays_the_tasks_of_the_day_are_not_those_of_the_week()
    {
        // On a Monday the day and the week begin on the same date, which is where the two drawings
        // could coincide. The state is set again so that the tasks are drawn for this date.
        Clock.Now = DateTimeHelper.GetLastWeekday(Clock.Now.Date, DayOfWeek.Monday);
        Achievements.SetState(new() { PlayerId = "me" });
        // A chance overlap of up to two is allowed; matching lists are not.
        Assert.True(Asked(AchievementType.Daily).Intersect(Asked(AchievementType.Weekly)).Count() < 3);

        static IEnumerable<PlayerStatistic> Asked(AchievementType type) => Achievements.GetOpenAchievements(type).OfType<StatisticAchievement>().Select(one => one.StatisticType);
    }

    [Fact]
    public void A_reward_is_paid_once_and_the_next_of_its_chain_follows()
    {
        GameStats.IncrementStatistic(PlayerStatistic.ZonesCompleted, 2);
        Achievements.RefreshUncollectedBadge();
        Assert.Equal("1", UIUpdater.Instance.PendingAchievementLabel.Text);
        Tap("Awards");
        // Single also proves that exactly one goal is met. It is fetched before the tap, because
        // it is no longer open once collected.
        var first = Achievements.GetOpenAchievements(AchievementType.Campaign).Single(Achievements.IsComplete);
        Tap("Collect");
        Game.Step();

        Assert.Equal((1e5, false), (Gold, Achievements.TryCollect(first)));
        // The two completed zones carry over to the next goal in the chain, hence 2/5 and not 0/5.
        Assert.Equal(("5 Zones Completed", "2/5"), ShownFirst());
        Assert.False(UIUpdater.Instance.PendingAchievementLabel.Object.Active);
    }

    [Fact]
    public void The_badge_counts_all_rewards_that_wait()
    {
        foreach (var kind in Enum.GetValues<PlayerStatistic>())
        {
            GameStats.IncrementStatistic(kind, 1000);
        }

        var waiting = Enum.GetValues<AchievementType>().Sum(Achievements.GetUncollectedRewardsCount);
        Achievements.RefreshUncollectedBadge();
        // Demanding more than ten makes sure that the badge has to show a number of two digits.
        Assert.Equal((true, $"{waiting}"), (waiting > 10, UIUpdater.Instance.PendingAchievementLabel.Text));
    }

    [Fact]
    public void Worlds_and_ranks_count_what_the_player_has()
    {
        Stages.RestoreMapView();
        Stages.WorldProgress[0].CompletedZonesById[0] = [ZoneMode.Normal];
        // The second zone is completed in Horde mode only and does not count for the world, so
        // progress is 1 of 10.
        Stages.WorldProgress[0].CompletedZonesById[1] = [ZoneMode.Horde];
        FirstHero.ActiveJob.JobLevel = 4;
        // Each job has three consecutive ids from 1000001 on: job 1 begins there, job 2 at
        // 1000004. Progress is not capped at the goal, so rank 4 shows as 4/3.
        Assert.Equal(["1/10", "4/3"], new[] { 1, 1000001 + (3 * (FirstHero.ActiveJob.Job.Id - 1)) }
            .Select(id => Achievements.GetProgressValue(Achievements.Achievements.Single(one => one.Id == id)).Text));
    }

    private static (string Name, string Progress) ShownFirst()
    {
        // Y grows upwards, so the largest is the top row; the order of the children says nothing
        // about what the player sees first.
        var row = AchievementsPopup.Instance.Grid.Object.Children.Select(one => one.Get<AchievementSlotScript>()!).MaxBy(one => one.Object.Position.Y)!;
        return (row.NameLabel.Text, row.ProgressBarLabel.Text);
    }
}
