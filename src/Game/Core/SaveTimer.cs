namespace Vellumbra.Core;

/// <summary>
/// Saves the player's progress: soon after something worth keeping has changed, and now and then in any case, because battles
/// never end. The server gets it less often.
/// <para>
/// Players close a game whenever they like, and lines are cut. So the game has a rule: what is decided is kept at once. A reward, a
/// price, a count or a result changes the player's records in the step that decides about it; buttons, animations and answers only
/// lead on. What the server gives only once, or must hear, is noted and saved before it is asked or told, and the next game does so
/// again if no answer came (<see cref="MailboxManager.Collect"/>, <see cref="FightReporter.EndBattle"/>). And nothing
/// newer gives way to something older, neither here nor on the server.
/// </para>
/// </summary>
public class SaveTimer : Single<SaveTimer>, IManager
{
    /// <summary>Real seconds after the last request.</summary>
    private const double Quiet = 10;

    /// <summary>Real seconds between two saves at most. No more than this is lost when the process is killed.</summary>
    private const double Longest = 30;

    /// <summary>Real seconds after the last save at least, however fast the player presses.</summary>
    private const double Shortest = 1;

    private double? asked;
    private bool isOwnDoing;
    private bool isUrgent;
    private double saved;

    /// <summary>
    /// Something worth keeping has changed. What the player has done himself is written within a second: whom he has drawn or what he has
    /// risked stays so, even if the game is killed. Does nothing in a game that saves nothing.
    /// </summary>
    public static void Ask()
    {
        if (Engine.Current.One<SaveTimer>() is { } timer)
        {
            timer.asked = timer.Engine.RealTime;
            timer.isOwnDoing |= timer.Engine.Input.IsActing;
        }
    }

    /// <summary>The player is shown what he has won: all is written as soon as this step has ended, so that it is his even if the game is killed.</summary>
    public static void AskNow() => Engine.Current.One<SaveTimer>()?.isUrgent = true;

    protected override void Frame()
    {
        if (isUrgent || (isOwnDoing && Engine.RealTime - saved >= Shortest) || Engine.RealTime - asked >= Quiet || Engine.RealTime - saved >= Longest)
        {
            ServerManager.Instance.SaveManagersState();
            ServerManager.Instance.SyncSaveStateToServerIfDue();
            (asked, saved, isOwnDoing, isUrgent) = (null, Engine.RealTime, false, false);
        }
    }
}
