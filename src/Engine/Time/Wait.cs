namespace Vellumbra;

/// <summary>What a routine waits for: <c>yield return Wait.Seconds(1);</c></summary>
public readonly struct Wait
{
    internal enum Kind
    {
        Frame,
        EndOfFrame,
        Seconds,
        RealSeconds,
        Task,
        Routine,
    }

    private Wait(Kind what, double seconds = 0, object? on = null) => (What, Length, On) = (what, seconds, on);

    internal Kind What { get; }

    internal double Length { get; }

    internal object? On { get; }

    public static Wait Frame => new(Kind.Frame);

    /// <summary>Until everything of this step has run, layouts and followers included.</summary>
    public static Wait EndOfFrame => new(Kind.EndOfFrame);

    /// <summary>Game time: longer in a slow game, endless in a pause.</summary>
    public static Wait Seconds(double seconds) => new(Kind.Seconds, seconds);

    public static Wait RealSeconds(double seconds) => new(Kind.RealSeconds, seconds);

    /// <summary>Until the task has ended, well or badly; read its result afterwards.</summary>
    public static Wait For(Task task) => new(Kind.Task, 0, task);

    /// <summary>Runs work that blocks, a server call above all, on a worker.</summary>
    public static Wait For(Action work) => For(Task.Run(work));

    public static Wait For(Routine routine) => new(Kind.Routine, 0, routine);
}
