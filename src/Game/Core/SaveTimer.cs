namespace Vellumbra.Core;

/// <summary>
/// Saves the player's progress: soon after something worth keeping has changed, and now and then in any case, because battles
/// never end. The server gets it less often.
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

    protected override void Frame()
    {
        if (Engine.RealTime - asked >= Quiet || Engine.RealTime - saved >= Longest)
        {
            ServerManager.Instance.SaveManagersState();
            ServerManager.Instance.SyncSaveStateToServerIfDue();
            (asked, saved) = (null, Engine.RealTime);
        }
    }
}
