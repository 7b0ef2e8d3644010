/*
 * Pins down the exact texts that UiUtils makes of numbers, stat changes, identifiers and
 * durations, mostly at the edges where a format switches.
 */
namespace Vellumbra.Tests.UI;

public class UiUtilsTests
{
    /// <summary>
    /// Below a thousand the fraction is cut off: 999.7 gives "999". The unit is chosen before
    /// rounding, so 999,999 becomes 1,000.00K and does not move up. Negative numbers are not
    /// shortened, and NaN and negative infinity become "0".
    /// </summary>
    [Theory]
    [InlineData(999.7, 2, "999")]
    [InlineData(1000, 2, "1.00K")]
    [InlineData(1234, 1, "1.2K")]
    [InlineData(999_999, 2, "1,000.00K")]
    [InlineData(1e30, 2, "1.00N")]
    [InlineData(1e33, 2, "1,000.00N")]
    [InlineData(1e64, 0, "10,000ND")]
    [InlineData(-2500, 2, "-2500")]
    [InlineData(-0.0, 2, "0")]
    [InlineData(double.NaN, 2, "0")]
    [InlineData(double.NegativeInfinity, 2, "0")]
    public void Numbers_are_abbreviated_from_a_thousand_on(double value, int decimals, string text) =>
        Assert.Equal(text, UiUtils.AbbreviateNumber(value, decimals));

    /// <summary>
    /// The sign picks the colour, and changeOnly leaves out both colour and new value. 47.3 and
    /// 47.6 would both be written as 47, so nothing is shown. Percentages differ in points: 0.25
    /// after 0.2 is +5%.
    /// </summary>
    [Theory]
    [InlineData(1500, 1000, false, false, "1.50K[00FF00](+500)")]
    [InlineData(800, 1000, false, false, "800[FF0000](-200)")]
    [InlineData(800, 3300, false, false, "800[FF0000](-2500)")]
    [InlineData(800, 1000, false, true, "-200")]
    [InlineData(47.3, 47.6, false, false, "")]
    [InlineData(0.25, 0.2, true, false, "25%[00FF00](+5%)")]
    [InlineData(7, 7, true, false, "")]
    public void A_changed_stat_shows_its_difference(double now, double before, bool asPercentages, bool changeOnly, string text) =>
        Assert.Equal(text, UiUtils.FormatStatChange(now, before, asPercentages, changeOnly));

    /// <summary>
    /// The last capital of a run begins the next word, as in "ABC Def", and so does a digit.
    /// </summary>
    [Theory]
    [InlineData("TotalGoldEarned", "Total Gold Earned")]
    [InlineData("ABCDef", "ABC Def")]
    [InlineData("FiveVFiveGamesWon", "Five V Five Games Won")]
    [InlineData("Level2", "Level 2")]
    public void Identifiers_become_words(string identifier, string words) => Assert.Equal(words, UiUtils.SplitCamelCase(identifier));

    [Theory]
    [InlineData("1.02:03:04.9", "1563:04 26:03:04 01:02:03:04 1 day(s) 2 hour(s) 3 minute(s) 4 second(s)")]
    [InlineData("00:05:07", "05:07 00:05:07 00:00:05:07 5 minute(s) 7 second(s)")]
    [InlineData("-00:00:02", "00:00 00:00:00 00:00:00:00 0 minute(s) 0 second(s)")]
    public void Durations_are_written_by_their_largest_part(string time, string texts)
    {
        // The largest part takes up what is above it: one day and two hours are 26 hours, or 26 ×
        // 60 + 3 = 1563 minutes. Fractions of a second are dropped, and a negative span is written
        // as zero.
        var span = TimeSpan.Parse(time);
        Assert.Equal(texts, $"{UiUtils.FormatDuration(span, 2)} {UiUtils.FormatDuration(span)} {UiUtils.FormatDuration(span, 4)} {UiUtils.DescribeDuration(span)}");
    }

    [Fact]
    public void Roman_numerals_go_up_to_3999()
    {
        Assert.Equal(["", "MCMXCIV", "MMMCMXCIX"], new[] { 0, 1994, 3999 }.Select(UiUtils.ToRoman));
        Assert.Throws<ArgumentOutOfRangeException>(() => UiUtils.ToRoman(4000));
    }
}
