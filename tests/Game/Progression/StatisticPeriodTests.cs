/*
 * Checks when daily and weekly counters start again while the all-time count runs on. Resets
 * happen when a statistic is counted or when a saved state is loaded, and both paths are tested by
 * moving Clock.
 */
namespace Vellumbra.Tests.Progression;

public class StatisticPeriodTests : PlayerFixture
{
    private static AchievementManager Achievements => AchievementManager.Instance;

    /// <summary>The player begins on a Monday at noon and has counted 5.</summary>
    [Theory]
    [InlineData(11, 6, 6)]
    [InlineData(12, 1, 6)]
    [InlineData((24 * 7) - 13, 1, 6)]
    [InlineData((24 * 7) - 12, 1, 1)]
    [InlineData(24 * 30, 1, 1)]
    [InlineData(-13, 1, 6)]
    public void The_first_count_of_a_day_or_week_begins_it_anew(int hoursLater, double today, double thisWeek)
    {
        // From Monday noon, 11 hours lead to 23:00 and 12 to midnight, where a new day starts. 155
        // hours are Sunday 23:00, still the same week; 156 are the next Monday. Going back 13
        // hours changes the day but leaves the week's count alone.
        GameStats.IncrementStatistic(PlayerStatistic.CreepsKilled, 5);
        Clock.Now += TimeSpan.FromHours(hoursLater);
        GameStats.IncrementStatistic(PlayerStatistic.CreepsKilled, 1);

        Assert.Equal((6, thisWeek, today), (GameStats.AllTimeStatistics[PlayerStatistic.CreepsKilled], GameStats.WeeklyStatistics[PlayerStatistic.CreepsKilled], GameStats.DailyStatistics[PlayerStatistic.CreepsKilled]));
        // The increment has already done the resets, so none is left to do.
        Assert.False(Achievements.CheckForResets(true));
    }

    [Fact]
    public void A_day_that_passed_while_nobody_played_counts_too()
    {
        // Saved before anything is counted, so the state loaded below still carries the first
        // day's date and loading it has to start the new day.
        Achievements.SaveState();
        GameStats.IncrementStatistic(PlayerStatistic.CreepsKilled, 5);
        Clock.Now += TimeSpan.FromDays(1);
        Achievements.SetState(JsonFileStore.Load<StateAchievementData>("me", decipher: true)!);

        Assert.Equal((5, 0), (GameStats.WeeklyStatistics[PlayerStatistic.CreepsKilled], GameStats.DailyStatistics[PlayerStatistic.CreepsKilled]));
    }
}
