namespace Vellumbra.Arena;

/// <summary>What a player lives through. Milestones are printed when they first come.</summary>
internal sealed class Diary(Func<double> hour, Func<string> owned)
{
    private readonly HashSet<string> milestones = [];
    private readonly List<double> news = [0];
    private readonly List<double> steps = [0];

    /// <summary>Something that one could not afford, win or open before.</summary>
    public void Tell() => news.Add(hour());

    /// <summary>A step that one can see.</summary>
    public void Step() => steps.Add(hour());

    /// <summary>A step with a name, each time that it is taken.</summary>
    public void Reach(string milestone)
    {
        Tell();
        Step();
        if (milestones.Add(milestone))
        {
            Console.WriteLine($"| {Clock(hour())} | {milestone} | {owned()} |");
        }
    }

    /// <summary>The longest times without anything new while the game is young, and without a step that one can see.</summary>
    public void PrintWaits(double firstHours)
    {
        Print($"anything new until {Clock(firstHours)}", [.. news.Where(time => time < firstHours), Math.Min(firstHours, hour())]);
        Print("a step that one can see", [.. steps, hour()]);
    }

    private static void Print(string what, List<double> times)
    {
        var waits = times.Zip(times.Skip(1), (from, to) => (From: from, Minutes: (to - from) * 60)).OrderByDescending(wait => wait.Minutes).Take(5);
        Console.WriteLine($"\nLongest waits for {what}: {string.Join(", ", waits.Select(wait => $"{wait.Minutes:N1} minutes at {Clock(wait.From)}"))}");
    }

    private static string Clock(double hours) => $"{(int)hours}:{(int)(hours * 60) % 60:00}";
}
