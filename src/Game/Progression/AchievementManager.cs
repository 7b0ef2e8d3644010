namespace Vellumbra.Progression;

/// <summary>The player's achievements, and with them the turn of the day and of the week, from which their statistics count.</summary>
public partial class AchievementManager : Single<AchievementManager>, IKeepsRecords
{
    private StateAchievementData? state;

    RecordOrder IKeepsRecords.RecordOrder => RecordOrder.Achievements;

    private static DateTime Today => ServerManager.Instance.GetServerNow().Date;

    void IKeepsRecords.LoadRecords(LoadedGameData data) => SetState(data.AchievementData);

    void IKeepsRecords.SaveRecords() => SaveState(true);

    public void SetState(StateAchievementData record)
    {
        state = RecordGuard.Need(record);
        if (record.DailyCalculatedDate == default)
        {
            record.DailyCalculatedDate = Today;
        }

        if (record.WeeklyCalculatedDate == default)
        {
            record.WeeklyCalculatedDate = DateTimeHelper.GetLastWeekday(Today, DayOfWeek.Monday);
        }

        CheckForResets(false);
    }

    /// <summary>Asks for a save, or writes at once. Only the local file; the server gets it with the next sync.</summary>
    public void SaveState(bool writeNow)
    {
        if (!writeNow)
        {
            SaveTimer.Ask();
        }
        else if (state != null)
        {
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
            isNewWeek = DateTimeHelper.GetLastWeekday(state.WeeklyCalculatedDate, DayOfWeek.Monday).AddDays(7) <= today;
            isNewDay = state.DailyCalculatedDate.Date != today;
            if (isNewWeek)
            {
                GameStats.ResetWeeklyStatistics();
                state.WeeklyCalculatedDate = today;
            }

            if (isNewDay)
            {
                GameStats.ResetDailyStatistics();
                state.DailyCalculatedDate = today;
            }
        }

        if (markChange && (isNewWeek || isNewDay))
        {
            SaveState(false);
        }

        return isNewWeek || isNewDay;
    }
}
