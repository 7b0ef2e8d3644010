/*
 * Holds the achievement record and turns it over when the server's date moves on. SetState takes
 * the record from the loaded data, builds the achievements, checks for a turn and starts the timer
 * of the badge. SaveState checks once more, so that what it hands on belongs to the current day.
 * CheckForResets does the turning under the lock of the statistics; before SetState has run, it
 * and SaveState do nothing.
 */
namespace Vellumbra.Progression;

/// <summary>The player's achievements, and with them the turn of the day and of the week: new tasks, and statistics from 0.</summary>
public partial class AchievementManager : Single<AchievementManager>, IKeepsRecords
{
    private const int TasksAtOnce = 6;

    /// <summary>Real seconds. Battles that never end complete achievements, too.</summary>
    private const double BadgeSeconds = 5;

    private StateAchievementData? state;

    RecordOrder IKeepsRecords.RecordOrder => RecordOrder.Achievements;

    private static DateTime Today => ServerManager.Instance.GetServerNow().Date;

    void IKeepsRecords.LoadRecords(LoadedGameData data) => SetState(data.AchievementData);

    public void SetState(StateAchievementData record)
    {
        state = RecordGuard.Need(record);
        CreateAchievements();
        CheckForResets(false);
        Every(BadgeSeconds, RefreshUncollectedBadge);
    }

    public void SaveState()
    {
        if (state != null)
        {
            // Passes false, since a save is already under way and need not be asked for again.
            CheckForResets(false);
            ServerManager.Instance.SaveAchievementData(state, validate: true, localOnly: true);
        }
    }

    /// <summary>Begins a new day or week, at midnight of the server's time and on Mondays; says whether it did.</summary>
    public bool CheckForResets(bool markChange)
    {
        if (state == null)
        {
            return false;
        }

        bool isNewWeek, isNewDay;
        lock (GameStats.StatisticsLock)
        {
            var today = Today;
            state.WeeklyCalculatedDate = DateTimeHelper.NotAfter(today, state.WeeklyCalculatedDate);
            // An empty list counts as a new week. Otherwise, tasks drawn on Wednesday the 10th
            // belong to Monday the 8th and are replaced from the 15th on.
            isNewWeek = state.WeeklyAchievementIds.Count == 0 || DateTimeHelper.GetLastWeekday(state.WeeklyCalculatedDate, DayOfWeek.Monday).AddDays(7) <= today;
            // Compares for inequality, so a stored date later than today begins a new day as well.
            isNewDay = state.DailyAchievementIds.Count == 0 || state.DailyCalculatedDate.Date != today;
            if (isNewWeek || isNewDay)
            {
                // Runs once before either draw, even when day and week turn together.
                CreateAchievements();
            }

            if (isNewWeek)
            {
                GameStats.ResetWeeklyStatistics();
                (state.WeeklyAchievementIds, state.WeeklyCollectedAchievementIds) = (DrawTasks(AchievementType.Weekly, Monday), []);
                state.WeeklyCalculatedDate = today;
            }

            if (isNewDay)
            {
                GameStats.ResetDailyStatistics();
                (state.DailyAchievementIds, state.DailyCollectedAchievementIds) = (DrawTasks(AchievementType.Daily, today), []);
                state.DailyCalculatedDate = today;
            }
        }

        if (markChange && (isNewWeek || isNewDay))
        {
            SaveTimer.Ask();
        }

        return isNewWeek || isNewDay;
    }
}
