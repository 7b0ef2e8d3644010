namespace Vellumbra.Core;

/// <summary>
/// Saves the player's progress soon after something changed: managers call <see cref="Ask"/>, and all of them write their
/// records together, so that what was paid and what was bought are never of two different moments.
/// </summary>
public class SaveTimer : Single<SaveTimer>, IManager
{
    /// <summary>Real seconds after the last request.</summary>
    private const double Quiet = 10;

    /// <summary>Real seconds after the first one, however many follow. No more than this is lost when the process is killed.</summary>
    private const double Longest = 30;

    private double? first;
    private double last;

    /// <summary>Something worth keeping has changed. Does nothing in a game that saves nothing.</summary>
    public static void Ask()
    {
        if (Engine.Current.One<SaveTimer>() is { } timer)
        {
            timer.last = timer.Engine.RealTime;
            timer.first ??= timer.last;
        }
    }

    /// <summary>For the moments after which there may be no other: minimising, a signal to end, closing.</summary>
    public void SaveNow()
    {
        first = null;
        ServerManager.Instance.SaveManagersState();
    }

    protected override void Frame()
    {
        if (first is { } asked && (Engine.RealTime - last >= Quiet || Engine.RealTime - asked >= Longest))
        {
            SaveNow();
        }
    }
}
