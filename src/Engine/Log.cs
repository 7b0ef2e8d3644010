namespace Vellumbra;

public enum LogLevel
{
    Info,
    Warning,
    Error,
}

/// <summary>
/// What a game tells about itself, for those who look after it, from any thread: <c>Log.Error("…")</c>. The desktop
/// program keeps the lines in a file of the data folder.
/// </summary>
public sealed class Log
{
    private const int Kept = 200;

    private readonly Queue<(LogLevel Level, string Text)> lines = new();

    public event Action<LogLevel, string>? Written;

    /// <summary>The last lines.</summary>
    public IReadOnlyList<(LogLevel Level, string Text)> Lines
    {
        get
        {
            lock (lines)
            {
                return [.. lines];
            }
        }
    }

    public static void Info(string text) => Write(LogLevel.Info, text);

    public static void Warning(string text) => Write(LogLevel.Warning, text);

    public static void Error(string text) => Write(LogLevel.Error, text);

    private static void Write(LogLevel level, string text)
    {
        if (!Engine.IsRunning)
        {
            Console.Error.WriteLine(text);
            return;
        }

        var log = Engine.Current.Log;
        lock (log.lines)
        {
            log.lines.Enqueue((level, text));
            if (log.lines.Count > Kept)
            {
                log.lines.Dequeue();
            }
        }

        log.Written?.Invoke(level, text);
    }
}
