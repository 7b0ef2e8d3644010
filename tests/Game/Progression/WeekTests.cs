/*
 * Checks what the passing of days does to login bonuses, daily and weekly tasks and the timed
 * present. The tests move time by setting Clock.Now, then let the game notice through Game.Run,
 * Restart or a direct call to a manager. Tasks, Complete and CompleteAndCollect do the work on
 * achievements: they read the open ones, raise the statistics these ask for, and collect them.
 */
namespace Vellumbra.Tests.Progression;

/// <summary>What days and weeks bring. The game begins on a Monday at noon.</summary>
public sealed class WeekTests : ScreenFixture
{
    /// <summary>
    /// Looked up at each use and not kept in a field, because a test may call Restart between two
    /// uses.
    /// </summary>
    private static AchievementManager Achievements => AchievementManager.Instance;

    private static LootManager Loot => LootManager.Instance;

    [Fact]
    public void Each_day_of_a_week_brings_a_bonus_and_new_tasks_and_pays_them_once()
    {
        var (weekly, days) = (Tasks(AchievementType.Weekly), new HashSet<string>());
        // The clock moves on after each round, so the loop leaves it seven days later, at noon on
        // the next Monday. The checks below it need that.
        for (var day = 0; day < 7; day++, Clock.Now += TimeSpan.FromDays(1))
        {
            Restart();
            // The first day brings no bonus, so the count of collected days below equals day and
            // not day + 1.
            Assert.Equal(day > 0, Loot.CollectLoginBonus());
            Assert.False(Loot.CollectLoginBonus());
            LootRewardPopup.Instance.Close();

            days.Add(Tasks(AchievementType.Daily));
            Assert.Equal(weekly, Tasks(AchievementType.Weekly));
            Assert.Equal(6, CompleteAndCollect(AchievementType.Daily));
            // Starting again shows that the collected state was saved: the same six tasks now pay
            // nothing.
            Restart();
            Assert.Equal((0, day), (CompleteAndCollect(AchievementType.Daily), Loot.LoginBonusDaysCollected));
        }

        Assert.Equal(7, days.Count);
        Restart();
        Assert.NotEqual(weekly, Tasks(AchievementType.Weekly));
        Assert.Equal(6, CompleteAndCollect(AchievementType.Weekly));
    }

    [Fact]
    public void A_game_left_open_over_midnight_goes_on_with_the_new_day()
    {
        var task = Complete(AchievementType.Daily)[0];
        Tap("Awards");
        // This is 23:59:59, which leaves the one second that the button shows.
        Clock.Now = Clock.Now.Date.AddDays(1).AddSeconds(-1);
        Game.Run(1);
        Assert.Equal("Daily\n00:00:01", AchievementsPopup.Instance.DailyButtonText.Text);
        Clock.Now = Clock.Now.AddSeconds(2);
        // Tried before the game runs again, so TryCollect itself must notice that the day of the
        // finished task is over.
        Assert.False(Achievements.TryCollect(task));
        Game.Run(1);
        Assert.Equal("Incomplete", AchievementsPopup.Instance.Grid.Object.GetBelow<AchievementSlotScript>()!.CollectButtonLabel.Text);
        Assert.Equal(("Daily\n23:59:59", 0), (AchievementsPopup.Instance.DailyButtonText.Text, Achievements.GetUncollectedRewardsCount(AchievementType.Daily)));

        Press(Key.Escape);
        Tap("Bonus");
        Tap("Collect Day 1");
        Assert.Equal("Day 1 Login Bonus", LootRewardPopup.Instance.InfoLabel.Text);
    }

    [Fact]
    public void After_the_clock_was_set_back_no_gift_waits_for_the_old_time()
    {
        // The bonus, the present and the task resets are all dated to day 30 before the clock goes
        // back to day 10. The present must then wait at most 12 hours, not 20 days.
        Clock.Now += TimeSpan.FromDays(30);
        Loot.CollectLoginBonus();
        Loot.ResetLoggedInReward();
        Achievements.CheckForResets(false);
        Clock.Now -= TimeSpan.FromDays(20);
        Assert.InRange(Loot.LoggedInRewardCountdown, TimeSpan.FromHours(1), TimeSpan.FromHours(12));
        Assert.False(Loot.CollectLoginBonus());
        Achievements.CheckForResets(false);
        var weekly = Tasks(AchievementType.Weekly);

        // This is day 17, still before day 30. A bonus and new weekly tasks here show that the
        // later dates no longer hold anything up.
        Clock.Now += TimeSpan.FromDays(7);
        Achievements.CheckForResets(false);
        Assert.Equal((true, TimeSpan.Zero), (Loot.CollectLoginBonus(), Loot.LoggedInRewardCountdown));
        Assert.NotEqual(weekly, Tasks(AchievementType.Weekly));
    }

    [Fact]
    public void The_present_beside_the_battle_is_ready_after_its_time()
    {
        var reward = Loot.LoggedInReward;
        Tap(LoginTimeRewardScript.Instance.ItemDisplay.Object);
        Assert.True(ItemInfoPopup.Instance.IsOpen);
        Press(Key.Escape);

        Clock.Now += Loot.LoggedInRewardCountdown;
        Game.Run(1);
        var before = Items.GetItemCount(reward.Item.ItemId);
        Tap(LoginTimeRewardScript.Instance.ItemDisplay.Object);
        Tap("Collect");
        Assert.Equal(before + reward.Count, Items.GetItemCount(reward.Item.ItemId));
        Assert.NotSame(reward, Loot.LoggedInReward);
        Assert.False(LoginTimeRewardScript.Instance.CanCollectOverlay.Active);

        const int Sword = 7001;
        // The present is made a sword before it is collected. It must arrive as a blueprint, and
        // the list of items stays empty.
        Loot.LoggedInReward.Item.ItemId = Sword;
        Clock.Now += Loot.LoggedInRewardCountdown;
        Game.Run(1);
        Tap(LoginTimeRewardScript.Instance.ItemDisplay.Object);
        Tap("Collect");
        Assert.Equal((0, Sword), (Items.PlayerItems.Count, Workshops.BlueprintStacks.Single().BlueprintId));
    }

    /// <summary>
    /// Joins the ids in their order, so that two sets of tasks can be compared as plain text.
    /// </summary>
    private static string Tasks(AchievementType type) => string.Join(", ", Achievements.GetOpenAchievements(type).Select(one => one.Id));

    /// <summary>
    /// Raises each task's statistic by the full count it asks for. The cast throws if an open task
    /// is not a StatisticAchievement. The list returned was read before the raising, so its tasks
    /// can still be collected.
    /// </summary>
    private static List<AchievementEntry> Complete(AchievementType type)
    {
        var tasks = Achievements.GetOpenAchievements(type);
        foreach (var task in tasks.Cast<StatisticAchievement>())
        {
            GameStats.IncrementStatistic(task.StatisticType, task.Count);
        }

        return tasks;
    }

    private static int CompleteAndCollect(AchievementType type) => Complete(type).Count(Achievements.TryCollect);
}
