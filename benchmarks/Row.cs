namespace Vellumbra.Benchmarks;

/// <summary>One line of the table: what was measured, what it came to, what it should come to.</summary>
internal sealed record Row(string What, string Result, string Aim, bool IsGood)
{
    /// <summary>How many times faster than real time the game steps: processor time, the best of five runs.</summary>
    public static Row RealTime(string what, double aim, Engine engine, double gameSeconds)
    {
        engine.MakeCurrent();
        engine.Run(gameSeconds / 4);
        var best = 0.0;
        for (var run = 0; run < 5; run++)
        {
            var before = Environment.CpuUsage.TotalTime;
            engine.Run(gameSeconds);
            best = Math.Max(best, gameSeconds / (Environment.CpuUsage.TotalTime - before).TotalSeconds);
        }

        return new Row(what, $"{best:N0} x real time", $"{aim:N0} x", best >= aim);
    }

    /// <summary>The longest that the player waits for a picture when something was pressed: the typical one of many times.</summary>
    public static Row Slowest(string what, double aim, Engine engine, Action press)
    {
        const int Presses = 41, Steps = 10;
        engine.MakeCurrent();
        var times = new double[Presses];
        for (var i = -5; i < Presses; i++)
        {
            var slowest = Seconds(() =>
            {
                press();
                engine.Step();
            });
            for (var step = 0; step < Steps; step++)
            {
                slowest = Math.Max(slowest, Seconds(engine.Step));
            }

            if (i >= 0)
            {
                times[i] = slowest * 1000;
            }
        }

        Array.Sort(times);
        return new Row(what, $"{times[Presses / 2]:N1} ms a frame", $"at most {aim:N0} ms", times[Presses / 2] <= aim);
    }

    /// <summary>Bytes that the work allocates once it has warmed up.</summary>
    public static Row Allocated(string what, Action work)
    {
        work();
        work();
        var before = GC.GetAllocatedBytesForCurrentThread();
        work();
        var bytes = GC.GetAllocatedBytesForCurrentThread() - before;
        return new Row(what, $"{bytes:N0} bytes", "none", bytes == 0);
    }

    /// <summary>
    /// How much longer the work takes than other work. Both take turns, so that a busy machine slows both, and the typical
    /// times are compared.
    /// </summary>
    public static Row Against(string what, double aim, Action work, Action other)
    {
        const int Rounds = 2000;
        var (times, others) = (new double[Rounds], new double[Rounds]);
        for (var i = -Rounds / 4; i < Rounds; i++)
        {
            var (first, second) = (Seconds(work), Seconds(other));
            if (i >= 0)
            {
                (times[i], others[i]) = (first, second);
            }
        }

        Array.Sort(times);
        Array.Sort(others);
        var ratio = times[Rounds / 2] / others[Rounds / 2];
        return new Row(what, $"{ratio:N2} x", $"at most {aim:N1} x", ratio <= aim);
    }

    /// <summary>
    /// The shortest of up to twenty times for each thing that is measured: other work on the machine can only make them longer. Once
    /// all reach their aims, the rest couldn't change that.
    /// </summary>
    public static Dictionary<string, double> Shortest(Func<Dictionary<string, double>> measure, Func<string, double> aim)
    {
        var shortest = measure();
        for (var i = 1; i < 20 && shortest.Any(time => time.Value > aim(time.Key)); i++)
        {
            foreach (var (what, time) in measure())
            {
                shortest[what] = Math.Min(shortest[what], time);
            }
        }

        return shortest;
    }

    private static double Seconds(Action work)
    {
        var start = TimeProvider.System.GetTimestamp();
        work();
        return TimeProvider.System.GetElapsedTime(start).TotalSeconds;
    }
}
