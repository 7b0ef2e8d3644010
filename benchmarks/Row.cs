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
}
