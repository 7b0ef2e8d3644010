namespace Vellumbra.Tools;

/// <summary>What many battles say about the jobs: means of the battle's statistics, and who beats whom. Written as CSV tables.</summary>
public sealed partial class SimulationManager
{
    /// <summary>Each start writes files of its own.</summary>
    private string run = "";

    /// <summary>The folder of all tables.</summary>
    public string OutputFolder { get; set; } = ".";

    /// <summary>Battles that were begun.</summary>
    public long SimulationCount { get; private set; }

    /// <summary>For each statistic and job, how many heroes counted and their mean.</summary>
    public OrderedDictionary<string, OrderedDictionary<string, (long Count, double Mean)>> AggregatedStats { get; } = [];

    /// <summary>How often a hero of the first job was on the winning side against one of the second.</summary>
    public OrderedDictionary<string, OrderedDictionary<string, double>> WinsByClass { get; } = [];

    public OrderedDictionary<string, OrderedDictionary<string, double>> LossesByClass { get; } = [];

    /// <summary>Adds a battle's heroes to the means. What creeps did doesn't count.</summary>
    public void AggregateStat(string title, StatTable table)
    {
        var means = AggregatedStats.GetOrAdd(title, () => []);
        foreach (var (job, value) in ByJob(table))
        {
            var (count, mean) = means.GetValueOrDefault(job);
            means[job] = (count + 1, UpdateRunningMean(mean, value, count + 1));
        }
    }

    public void WriteAggregatedStats()
    {
        foreach (var (title, means) in AggregatedStats)
        {
            WriteOutputFile(title, Lines(means.Select(job => $"{job.Key},{job.Value.Count},{job.Value.Mean}")), append: false);
        }
    }

    /// <summary>One battle's values, the highest first.</summary>
    public void WriteStat(string title, StatTable table, bool append) => WriteOutputFile(title, Lines(ByJob(table).Select(hero => $"{hero.Job},{hero.Value}")), append);

    /// <summary>Each job against each that it has met.</summary>
    public void WriteWinLoss() => WriteOutputFile(
        "WinLoss",
        Lines(from job in WinsByClass
              from other in job.Value
              let losses = LossesByClass[job.Key][other.Key]
              select $"{job.Key},{other.Key},{other.Value},{losses},{other.Value / (other.Value + losses):P2}"),
        append: false);

    public void WriteWinLossTotalsOnly() => WriteOutputFile(
        "WinLossTotalsOnly",
        Lines(from job in WinsByClass
              let wins = job.Value.Values.Sum()
              let losses = LossesByClass[job.Key].Values.Sum()
              select $"{job.Key},{wins + losses},{wins},{losses},{wins / (wins + losses):P2}"),
        append: false);

    /// <param name="count">With the new value.</param>
    internal static double UpdateRunningMean(double mean, double value, long count) => (value / count) + (mean - (mean / count));

    private static IEnumerable<(string Job, double Value)> ByJob(StatTable table) =>
        table.Where(entry => entry.Key is JobBasedHeroViewModel).OrderByDescending(entry => entry.Value).Select(entry => (((JobBasedHeroViewModel)entry.Key).ActiveJob.Job.Name, entry.Value));

    private static string Lines(IEnumerable<string> lines) => string.Concat(lines.Select(line => line + Environment.NewLine));

    /// <summary>An empty line ends each table.</summary>
    private void WriteOutputFile(string name, string text, bool append)
    {
        text += Environment.NewLine;
        if (run == "")
        {
            run = $"output-{Engine.Wall.GetLocalNow().ToFileTime()}";
        }

        Directory.CreateDirectory(OutputFolder);
        var path = Path.Combine(OutputFolder, $"{run}-{name}.csv");
        if (append)
        {
            File.AppendAllText(path, text);
        }
        else
        {
            File.WriteAllText(path, text);
        }
    }

    /// <summary>Both tables know both jobs against each other.</summary>
    private void EnsureMatchupEntries(string one, string other)
    {
        foreach (var table in (OrderedDictionary<string, OrderedDictionary<string, double>>[])[WinsByClass, LossesByClass])
        {
            table.GetOrAdd(one, () => []).TryAdd(other, 0);
            table.GetOrAdd(other, () => []).TryAdd(one, 0);
        }
    }

    /// <summary>A draw counts for nobody.</summary>
    private void CountJobs(IEnumerable<JobBasedHeroViewModel> winners, IReadOnlyCollection<JobBasedHeroViewModel> losers)
    {
        foreach (var winner in winners.Select(hero => hero.ActiveJob.Job.Name))
        {
            foreach (var loser in losers.Select(hero => hero.ActiveJob.Job.Name))
            {
                EnsureMatchupEntries(winner, loser);
                WinsByClass[winner][loser]++;
                LossesByClass[loser][winner]++;
            }
        }
    }
}
