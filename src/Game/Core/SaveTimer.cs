namespace Vellumbra.Core;

/// <summary>
/// Saves the player's progress: soon after a manager has called <see cref="Ask"/>, and now and then in any case, because
/// battles never end. All records are written together, so that what was paid and what was bought are never of two different
/// moments. The server gets them less often.
/// </summary>
public class SaveTimer : Single<SaveTimer>, IManager
{
    /// <summary>Real seconds after the last request.</summary>
    private const double Quiet = 10;

    /// <summary>Real seconds between two saves at most. No more than this is lost when the process is killed.</summary>
    private const double Longest = 30;

    private double? asked;
    private double saved;

    /// <summary>Something worth keeping has changed. Does nothing in a game that saves nothing.</summary>
    public static void Ask()
    {
        if (Engine.Current.One<SaveTimer>() is { } timer)
        {
            timer.asked = timer.Engine.RealTime;
        }
    }

    /// <summary>For the moments after which there may be no other: minimising, a signal to end, closing.</summary>
    public void SaveNow()
    {
        (asked, saved) = (null, Engine.RealTime);
        ServerManager.Instance.SaveManagersState();
        ServerManager.Instance.SyncSaveStateToServerIfDue();
    }

    protected override void Frame()
    {
        if (Engine.RealTime - asked >= Quiet || Engine.RealTime - saved >= Longest)
        {
            SaveNow();
        }
    }
}
