using Vellumbra.Content;
using Vellumbra.Drawing;
using Vellumbra.Sound;
using Vellumbra.Templates;
using Vellumbra.Widgets;

namespace Vellumbra;

/// <summary>
/// One running game. Everything that changes during play hangs on it, so that tests, simulated battles and the
/// window's game run side by side: a fresh game is a new engine.
/// </summary>
public sealed partial class Engine : IDisposable
{
    /// <summary>Every step lasts this long in real time. Steps of another length would change who wins.</summary>
    public const double StepSeconds = 1 / 60.0;

    [ThreadStatic]
    private static Engine? current;

    [ThreadStatic]
    private static bool isStepping;

    // The thread-static is what everybody reads; the flowing value keeps it right on worker tasks.
    private static readonly AsyncLocal<Engine?> Flowing = new(change => current = change.CurrentValue);

    private readonly Queue<Action> posted = new();
    private readonly List<Action> arrived = [];
    private readonly List<Exception> failures = [];
    private bool disposed;

    public Engine(int seed = 1)
    {
        Scene = new Scene(this);
        GameChance = new Chance(seed);
        ShowChance = new Chance(seed ^ 0x5EED);
        Routines = new Routines(this);
        Tweens = new Tweens(this);
        Pools = new Pools(this);
        Contacts = new Contacts(this);
        Input = new Input(this);
        MakeCurrent();
    }

    /// <summary>The game that the calling code belongs to.</summary>
    public static Engine Current => current ?? throw new InvalidOperationException("No game is running on this thread.");

    public static bool IsRunning => current != null;

    /// <summary>Does the calling code run within a step? Then the picture stands still until it returns.</summary>
    public static bool IsStepping => isStepping;

    public Scene Scene { get; }

    /// <summary>Decides the game: loot, hits, maps. Its state is part of the saved game.</summary>
    public Chance GameChance { get; }

    /// <summary>Decides only looks and sounds, so that a drawn battle ends like the same battle undrawn.</summary>
    public Chance ShowChance { get; }

    public Routines Routines { get; }

    public Tweens Tweens { get; }

    public Pools Pools { get; }

    public Contacts Contacts { get; }

    public Input Input { get; }

    public Log Log { get; } = new();

    /// <summary>Pictures, templates, tables and sounds; shared with all other games. None in tests that need none.</summary>
    public ContentPack? Content { get; init; }

    /// <summary>The content's templates by name.</summary>
    public TemplateLibrary Templates
    {
        get => field ??= TemplateLibrary.Of(Content ?? throw new InvalidOperationException("This game was started without content."));
        init;
    }

    /// <summary>The interface: what lies on the canvas, in front of the battlefield.</summary>
    public Canvas Canvas => field ??= new Canvas(this);

    public Camera Camera => field ??= new Camera(this);

    /// <summary>True while somebody looks. What only pleases the eye costs nothing in a game without a window.</summary>
    public bool IsShown { get; set; }

    /// <summary>Set by the window, if there is a device.</summary>
    public ISoundOut? SoundOut { get; set; }

    /// <summary>The wall clock, for server time, offline loot and saves. Tests replace it.</summary>
    public TimeProvider Wall { get; set; } = TimeProvider.System;

    /// <summary>0 stands still, 1 is real time.</summary>
    public float TimeScale { get; set; } = 1;

    /// <summary>Game seconds since the start.</summary>
    public double Time { get; private set; }

    /// <summary>Game seconds of this step.</summary>
    public float Delta { get; private set; }

    /// <summary>Real seconds since the start, as the steps count them.</summary>
    public double RealTime { get; private set; }

    public long StepCount { get; private set; }

    /// <summary>Told of every error that a component, routine, tween or posted action ended with.</summary>
    public event Action<Exception>? Failed;

    /// <summary>The errors so far, the oldest hundred.</summary>
    public IReadOnlyList<Exception> Failures
    {
        get
        {
            lock (failures)
            {
                return [.. failures];
            }
        }
    }

    public void MakeCurrent() => Flowing.Value = this;

    /// <summary>
    /// Advances the game by one step. Ties, draws and deaths depend on this order: clock, input, contacts, components,
    /// routines, timers and tweens, figures, late components, posted actions.
    /// </summary>
    public void Step()
    {
        if (!ReferenceEquals(current, this))
        {
            MakeCurrent();
        }

        var isWithinAnother = isStepping;
        isStepping = true;
        try
        {
            RunStep();
        }
        finally
        {
            isStepping = isWithinAnother;
        }
    }

    private void RunStep()
    {
        lock (arrived)
        {
            foreach (var action in arrived)
            {
                posted.Enqueue(action);
            }

            arrived.Clear();
        }

        StepCount++;
        RealTime += StepSeconds;
        Delta = (float)(StepSeconds * TimeScale);
        Time += Delta;

        Input.Step();
        if (Delta > 0)
        {
            Contacts.Step(Delta);
        }

        Scene.Frame(Delta > 0);
        Routines.Step();
        Tweens.Step();
        if (Delta > 0)
        {
            Scene.MoveFigures();
        }

        Scene.LateFrame(Delta > 0);
        Routines.EndFrame();
        RunPosted();
    }

    /// <summary>Steps until so many game seconds have passed at the present time scale; for tests and simulations.</summary>
    public void Run(double gameSeconds)
    {
        var end = Time + gameSeconds;
        while (Time < end - 1e-6)
        {
            Step();
        }
    }

    /// <summary>
    /// Runs the action at the end of the present step, or of the next one when called from a worker: however fast an answer is,
    /// it never comes within the step that has asked.
    /// </summary>
    public void Post(Action action)
    {
        if (isStepping && ReferenceEquals(current, this))
        {
            posted.Enqueue(action);
            return;
        }

        lock (arrived)
        {
            arrived.Add(action);
        }
    }

    /// <summary>Runs the action, and keeps it from stopping others if it fails.</summary>
    public void Guard(Action action)
    {
        try
        {
            action();
        }
        catch (Exception e)
        {
            Report(e);
        }
    }

    /// <summary>Notes the error and lets the game go on.</summary>
    public void Report(Exception error)
    {
        lock (failures)
        {
            if (failures.Count < 100)
            {
                failures.Add(error);
            }
        }

        Failed?.Invoke(error);
    }

    private void RunPosted()
    {
        while (posted.TryDequeue(out var action))
        {
            Guard(action);
        }
    }

    /// <summary>Ends the game: its objects are destroyed, its routines disposed.</summary>
    public void Dispose()
    {
        if (disposed)
        {
            return;
        }

        disposed = true;
        var before = current;
        MakeCurrent();
        Scene.Clear();
        Flowing.Value = ReferenceEquals(before, this) ? null : before;
    }
}
