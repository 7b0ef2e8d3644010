namespace Vellumbra.Rules;

/// <summary>One value for each statistic, 0 unless counted. Reading one is safe from any thread.</summary>
public sealed class StatisticCounters
{
    private readonly double[] values = new double[Enum.GetValues<PlayerStatistic>().Length];

    public double this[PlayerStatistic statistic]
    {
        get => values[(int)statistic];
        internal set => values[(int)statistic] = value;
    }

    internal void Load(Dictionary<PlayerStatistic, double>? map)
    {
        Array.Clear(values);
        foreach (var (statistic, value) in map ?? [])
        {
            this[statistic] = value;
        }
    }

    public Dictionary<PlayerStatistic, double> ToMap() =>
        values.Index().Where(one => one.Item != 0).ToDictionary(one => (PlayerStatistic)one.Index, one => one.Item);
}

/// <summary>What a player has done: ever, today and this week. All three are counted and copied under one lock.</summary>
public sealed class Statistics
{
    public Lock Lock { get; } = new();
    public StatisticCounters AllTime { get; } = new();
    public StatisticCounters Daily { get; } = new();
    public StatisticCounters Weekly { get; } = new();

    /// <summary>Takes over what the player's record holds.</summary>
    public void Load(PlayerInfo player)
    {
        lock (Lock)
        {
            AllTime.Load(player.AllTimeStatistics);
            Daily.Load(player.DailyStatistics);
            Weekly.Load(player.WeeklyStatistics);
        }
    }

    /// <summary>Puts copies of one and the same moment into the player's record.</summary>
    public void Store(PlayerInfo player)
    {
        lock (Lock)
        {
            player.AllTimeStatistics = AllTime.ToMap();
            player.DailyStatistics = Daily.ToMap();
            player.WeeklyStatistics = Weekly.ToMap();
        }
    }

    /// <summary>A count that has fallen below 0 starts again from there.</summary>
    public void Increment(PlayerStatistic statistic, double amount) => Change(statistic, amount, static (count, more) => Math.Max(count, 0) + more);

    /// <summary>Raises the three counts to the value at least.</summary>
    public void Raise(PlayerStatistic statistic, double value) => Change(statistic, value, Math.Max);

    public void Reset(StatisticCounters counters)
    {
        lock (Lock)
        {
            counters.Load(null);
        }
    }

    private void Change(PlayerStatistic statistic, double by, Func<double, double, double> change)
    {
        lock (Lock)
        {
            foreach (var counters in (ReadOnlySpan<StatisticCounters>)[AllTime, Daily, Weekly])
            {
                counters[statistic] = change(counters[statistic], by);
            }
        }
    }
}
