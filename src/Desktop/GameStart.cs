using System.Diagnostics;
using Vellumbra.Core;
using Vellumbra.Drawing;

namespace Vellumbra.Desktop;

/// <summary>
/// Runs a game on another thread until it can be played, so that meanwhile the window opens and reads its pictures. From the
/// first step on, whoever touches the engine holds its lock.
/// </summary>
internal sealed class GameStart : IDisposable
{
    private readonly GameHost game;
    private Task running;
    private volatile bool isOver;

    public GameStart(GameHost game, Uri? invitation)
    {
        this.game = game;
        running = Scene = Task.Run(() => Begin(invitation));
    }

    /// <summary>Ends when there is something to show.</summary>
    public Task Scene { get; }

    public bool IsRunning => !running.IsCompleted;

    /// <summary>To be called when the game has a window, and with it a platform.</summary>
    public void GoOn() => running = Scene.ContinueWith(_ => Run(), TaskContinuationOptions.OnlyOnRanToCompletion);

    /// <summary>To be called when the player sees the loading screen.</summary>
    public void ReadAhead()
    {
        game.ReadAhead();
        Rehearsal.Begin(Rehearsal.Game);
    }

    public void Dispose()
    {
        isOver = true;
        Task.WaitAny(running);
    }

    private void Begin(Uri? invitation)
    {
        game.Begin(invitation);

        // Laying out the first texts takes long, and they are kept.
        new Painter(game.Engine).Paint(new DrawList());
    }

    private void Run()
    {
        var engine = game.Engine;
        for (long last = 0; !isOver && !ManagersInitializer.IsGameReady; Thread.Sleep(1))
        {
            lock (engine)
            {
                // A step comes early when the start can go on with it.
                if (Stopwatch.GetElapsedTime(last).TotalSeconds >= Engine.StepSeconds || engine.Routines.AreAnswered)
                {
                    last = Stopwatch.GetTimestamp();
                    engine.Step();
                }
            }
        }
    }
}
