namespace Vellumbra.UI;

/// <summary>Any of the game's screens.</summary>
public interface IScreen
{
    /// <summary>The screen shows the present data in this frame, if it is open.</summary>
    void MarkChanged();

    /// <summary>Time has passed: the screen also asks the server again for what it has from there.</summary>
    void Renew();
}

/// <summary>
/// A page, popup or panel of which the game has one. What changes its data calls <see cref="MarkChanged"/>, as often as it
/// likes: the screen rebuilds once a frame, and only while it is seen. It also rebuilds when a popup that lay over it has closed.
/// What must be asked for first comes with <see cref="Ask"/>, or <see cref="AskToShow"/> if the answer is what it shows.
/// </summary>
public abstract class Screen<T> : Single<T>, IScreen where T : Screen<T>
{
    private bool hasChanged;
    private Action? askAgain;
    private Routine? lastAsked;

    public bool IsOpen => Object.IsActive;

    /// <summary>What the player is told that he can't have without a connection.</summary>
    protected virtual string NeedsConnection => "Multiplayer functionality";

    public void MarkChanged() => hasChanged = true;

    public void Renew()
    {
        MarkChanged();
        if (IsOpen && Platform.Current.IsConnected && lastAsked is not { IsRunning: true })
        {
            askAgain?.Invoke();
        }
    }

    /// <summary>Shows the present data: all that depends on what the player owns belongs here. It asks no server, and leaves what was scrolled or chosen as it was.</summary>
    protected virtual void Rebuild()
    {
    }

    /// <summary>
    /// Asks the server, once it knows of all fights, and shows the answer, unless the screen has closed or has asked anew since.
    /// It may also ask while it is hidden, by a battle say; then the answer comes in any case.
    /// </summary>
    /// <param name="question">Calls the server, on a worker. A screen that needs two answers asks for both in one question.</param>
    /// <param name="show">Takes the answer, in step with the game.</param>
    /// <param name="wait">What the wait screen says meanwhile. Without it the menus show their small sign, and the player can go on.</param>
    /// <param name="failed">Runs in place of <paramref name="show"/> when there is no answer. Without it, a player who has pressed for it is told.</param>
    protected void Ask<TAnswer>(Func<TAnswer?> question, Action<TAnswer> show, string? wait = null, Action? failed = null)
    {
        var name = $"{GetType().Name} asks";
        var server = ServerManager.Instance;
        StopRoutine(name);
        server.StopRoutine(name);
        if (!Platform.Current.IsConnected)
        {
            // The screen may say something, too, but this is the reason.
            failed?.Invoke();
            UiUtils.CheckServerConnection(NeedsConnection);
            return;
        }

        // Routines end with their object, and a hidden screen's can't begin.
        Component asker = IsOpen ? this : server;
        var reporting = server.Fights.SendReports();
        var asking = Task.Run(() =>
        {
            reporting.Wait();
            return question();
        });
        failed ??= Engine.Input.IsActing ? static () => OkayDialog.Instance.Show("The server did not answer. Please try again.") : null;
        lastAsked = asker.StartRoutine(name, TakeAnswer(asking, show, wait, failed));
    }

    /// <summary>Like <see cref="Ask"/>, for an answer that grows old while the screen stays open.</summary>
    protected void AskToShow<TAnswer>(Func<TAnswer?> question, Action<TAnswer> show, string? wait = null)
    {
        askAgain = () => Ask(question, show);
        Ask(question, show, wait);
    }

    /// <summary>Rebuilds. Whatever else a screen does each frame, it does in <see cref="Component.Frame"/>.</summary>
    protected sealed override void LateFrame()
    {
        if (hasChanged)
        {
            hasChanged = false;
            Rebuild();
        }
    }

    private IEnumerator<Wait> TakeAnswer<TAnswer>(Task<TAnswer?> asking, Action<TAnswer> show, string? wait, Action? failed)
    {
        var signs = Engine.Own<WaitSigns>();
        signs.Add(wait);
        try
        {
            // A screen that asked while it was hidden may open and close before the answer is there.
            for (var hasOpened = false; !asking.IsCompleted; hasOpened |= IsOpen)
            {
                if (hasOpened && !IsOpen)
                {
                    yield break;
                }

                yield return Wait.Frame;
            }

            // It is over: this reports what has gone wrong.
            yield return Wait.For(asking);
        }
        finally
        {
            signs.Remove(wait);
        }

        if (asking is { IsCompletedSuccessfully: true, Result: { } answer })
        {
            show(answer);
        }
        else
        {
            failed?.Invoke();
        }
    }
}
