namespace Vellumbra.Arena;

/// <summary>What a player lives through. Milestones are printed as they come.</summary>
internal sealed class Diary(Func<double> hour, Func<string> owned)
{
    private readonly HashSet<string> milestones = [];
    private readonly List<(double Hour, string What)> news = [];

    /// <summary>Something that one could not afford, win or open before.</summary>
    public void Tell(string what) => news.Add((hour(), what));

    /// <summary>News that count once, with all that the player owns by then.</summary>
    public void Reach(string milestone)
    {
        if (milestones.Add(milestone))
        {
            Tell(milestone);
            Console.WriteLine($"| {Clock(hour())} | {milestone} | {owned()} |");
        }
    }

    /// <summary>The longest times without news, longest first.</summary>
    public void PrintWaits(double until, int count)
    {
        var times = news.Select(one => one.Hour).Where(time => time < until).Prepend(0).Append(Math.Min(until, hour())).ToList();
        var waits = times.Zip(times.Skip(1), (from, to) => (From: from, Minutes: (to - from) * 60)).OrderByDescending(wait => wait.Minutes).Take(count);
        Console.WriteLine($"\nLongest waits for something new until {Clock(until)}: {string.Join(", ", waits.Select(wait => $"{wait.Minutes:N1} minutes at {Clock(wait.From)}"))}");
    }

    private static string Clock(double hours) => $"{(int)hours}:{(int)(hours * 60) % 60:00}";
}
