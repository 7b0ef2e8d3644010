namespace Vellumbra.Model;

/// <summary>Dates by a clock that the player can set.</summary>
public static class DateTimeHelper
{
    /// <summary>
    /// When something happened. A date that lies ahead was noted by a clock that has been set back since: it counts as now, a day
    /// as today, or whatever comes so long after it would not come until then.
    /// </summary>
    public static DateTime NotAfter(DateTime now, DateTime date) => date <= now ? date : date.TimeOfDay == default ? now.Date : now;

    /// <summary>The same for all dates of a player's record; they all say when something happened.</summary>
    public static void LetNothingBeAfter(DateTime now, object record)
    {
        foreach (var property in record.GetType().GetProperties().Where(one => one.PropertyType == typeof(DateTime) || one.PropertyType == typeof(DateTime?)))
        {
            if (property.GetValue(record) is DateTime date)
            {
                property.SetValue(record, NotAfter(now, date));
            }
        }
    }

    /// <summary>The start of the latest such weekday, the date's own day included.</summary>
    public static DateTime GetLastWeekday(DateTime date, DayOfWeek weekday) => date.Date.AddDays(-((date.DayOfWeek - weekday + 7) % 7));
}
