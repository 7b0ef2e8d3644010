namespace Vellumbra.Model;

public static class DateTimeHelper
{
    /// <summary>The start of the latest such weekday, the date's own day included.</summary>
    public static DateTime GetLastWeekday(DateTime date, DayOfWeek weekday) => date.Date.AddDays(-((date.DayOfWeek - weekday + 7) % 7));
}
