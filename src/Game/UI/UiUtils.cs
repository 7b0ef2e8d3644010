using System.Text;
using System.Text.RegularExpressions;

namespace Vellumbra.UI;

/// <summary>How the game writes numbers, names and comparisons, and what else nearly every screen needs.</summary>
public static partial class UiUtils
{
    private static readonly Colour Ink = Colour.Parse("1B1530");

    private static readonly (int Value, string Letters)[] RomanLetters =
    [
        (1000, "M"), (900, "CM"), (500, "D"), (400, "CD"), (100, "C"), (90, "XC"), (50, "L"), (40, "XL"), (10, "X"), (9, "IX"), (5, "V"), (4, "IV"), (1, "I"),
    ];

    /// <summary>The suffix for each power of 1000.</summary>
    public static IReadOnlyDictionary<int, string> NumberSuffixes { get; } = new[]
    {
        "", "K", "M", "B", "T", "Q", "QT", "ST", "S", "O", "N", "D", "UD", "DD", "TD", "QTD", "QD", "SD", "SPD", "OD", "ND",
    }.Index().ToDictionary(pair => pair.Index, pair => pair.Item);

    /// <summary>Shorter from 1000 on: 1500 is "1.50K". What is below 0 stays as it is.</summary>
    public static string AbbreviateNumber(double value, int decimals = 2)
    {
        if (!double.IsFinite(value))
        {
            return "0";
        }

        var shown = Math.Floor(value) + 0;
        var power = 0;
        for (var next = shown / 1000; next >= 1 && power < NumberSuffixes.Count - 1; next /= 1000)
        {
            (shown, power) = (next, power + 1);
        }

        return power == 0 ? shown.ToString() : shown.ToString("N" + decimals) + NumberSuffixes[power];
    }

    /// <summary>The new value with the difference to the old one in green or red; nothing when there is none that could be written.</summary>
    public static string FormatStatChange(double newValue, double oldValue, bool asPercentages = false, bool changeOnly = false) =>
        FormatStatChange(newValue, oldValue, value => asPercentages ? $"{value:P0}" : AbbreviateNumber(value), changeOnly);

    public static string FormatStatChange(double newValue, double oldValue, Func<double, string> write, bool changeOnly = false)
    {
        var difference = newValue - oldValue;
        return write(Math.Abs(difference)) == write(0) ? ""
            : changeOnly ? write(difference)
            : $"{write(newValue)}{(difference > 0 ? "[00FF00](+" : "[FF0000](")}{write(difference)})";
    }

    /// <summary>Writes how long something takes or is still to come: "26:03:04". What is over counts as no time.</summary>
    /// <param name="time">Its fractions of a second are dropped.</param>
    /// <param name="parts">2 for minutes and seconds, 3 with hours, 4 with days. The first part holds all the rest.</param>
    public static string FormatDuration(TimeSpan time, int parts = 3)
    {
        time = time < TimeSpan.Zero ? TimeSpan.Zero : time;
        return parts switch
        {
            2 => $"{(int)time.TotalMinutes:00}:{time.Seconds:00}",
            3 => $"{(int)time.TotalHours:00}:{time.Minutes:00}:{time.Seconds:00}",
            4 => $"{time.Days:00}:{time.Hours:00}:{time.Minutes:00}:{time.Seconds:00}",
            _ => throw new ArgumentOutOfRangeException(nameof(parts)),
        };
    }

    /// <summary>The same in words: "1 day(s) 2 hour(s) 3 minute(s) 4 second(s)", without days and hours that are none.</summary>
    public static string DescribeDuration(TimeSpan time)
    {
        time = time < TimeSpan.Zero ? TimeSpan.Zero : time;
        return $"{(time.Days > 0 ? $"{time.Days} day(s) " : "")}{(time.Hours > 0 ? $"{time.Hours} hour(s) " : "")}{time.Minutes} minute(s) {time.Seconds} second(s)";
    }

    /// <summary>About how long: "3 Day(s)", or "7 Hr(s)" up to a day.</summary>
    public static string RoundDuration(TimeSpan time) => time.TotalDays > 1 ? $"{time.TotalDays:N0} Day(s)" : $"{time.TotalHours:N0} Hr(s)";

    public static string ToRoman(int number)
    {
        if (number is < 0 or >= 4000)
        {
            throw new ArgumentOutOfRangeException(nameof(number), "insert value between 1 and 3999");
        }

        var text = new StringBuilder();
        foreach (var (value, letters) in RomanLetters)
        {
            for (; number >= value; number -= value)
            {
                text.Append(letters);
            }
        }

        return text.ToString();
    }

    /// <summary>"TotalGoldEarned" as words.</summary>
    public static string SplitCamelCase(string identifier) => WordEnd().Replace(CapitalsEnd().Replace(identifier, "$1 $2"), "$1 $2");

    [GeneratedRegex(@"(\P{Ll})(\P{Ll}\p{Ll})")]
    private static partial Regex CapitalsEnd();

    [GeneratedRegex(@"(\p{Ll})(\P{Ll})")]
    private static partial Regex WordEnd();

    /// <summary>Makes the widget higher or lower at its lower edge.</summary>
    public static void SetHeight(Widget widget, float height)
    {
        widget.Object.LocalPosition += new Vector2(0, (widget.Size.Y - height) / 2);
        widget.Size = widget.Size with { Y = height };
        widget.Anchors = widget.Anchors == null ? null : widget.Anchors with { Height = new(height) };
    }

    /// <summary>How many new things wait behind a button; none, no badge.</summary>
    /// <param name="upToTen">More are told as "10+".</param>
    public static void ShowBadge(Label badge, int count, bool upToTen = false)
    {
        badge.Text = upToTen && count > 10 ? "10+" : $"{count}";
        badge.Object.Active = count > 0;
    }

    /// <summary>Makes the button the screen's golden one, for what the player most likely wants, or one of the others.</summary>
    /// <param name="hasKey">In a list, each row that is ready has a golden button, but only one of them can have the Enter key.</param>
    public static void SetGolden(Button button, Label caption, bool isGolden, bool hasKey = true)
    {
        button.Picture = Engine.Current.Content?.FindPicture(isGolden ? "btn-gold" : "btn-indigo");
        button.Key = isGolden && hasKey ? Key.Enter : Key.None;
        caption.Colour = isGolden ? Ink : Colour.White;
    }

    /// <summary>The same for one that says its price.</summary>
    public static void SetGolden(Button button, Label caption, Label cost, bool isGolden)
    {
        SetGolden(button, caption, isGolden);
        cost.Colour = caption.Colour;
    }
}
