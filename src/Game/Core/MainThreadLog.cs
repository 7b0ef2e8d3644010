namespace Vellumbra.Core;

/// <summary>Writes into the game's log in step with the game: lines of workers appear in the order in which the game hears of them.</summary>
public static class MainThreadLog
{
    public static void Error(string text) => Write(() => Log.Error(text));

    public static void Debug(string text) => Write(() => Log.Info(text));

    private static void Write(Action line)
    {
        if (Engine.IsRunning)
        {
            Engine.Current.Post(line);
        }
        else
        {
            line();
        }
    }
}
