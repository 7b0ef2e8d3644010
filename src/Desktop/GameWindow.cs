/*
 * Takes the game from its loading screen to its end. The constructor chooses size and place,
 * BeginRun waits for the first scene, and Initialize places the window and listens for signals.
 * Update reacts to minimising and looks at the window's place once a second; EndDraw notices when
 * the loading screen gives way to the game. Work on the engine goes through Engine.Post, as
 * another thread may be stepping it. OnExiting stops that thread before it writes the place.
 */
using System.Diagnostics;
using System.Runtime;
using System.Runtime.InteropServices;
using Microsoft.Xna.Framework;
using Vellumbra.Desktop.Sound;
using Vellumbra.Server;
using Vellumbra.Social;

namespace Vellumbra.Desktop;

/// <summary>The program's own window: stands where the player left it, and takes the picture that was asked for.</summary>
internal sealed class GameWindow : PlayWindow
{
    /// <summary>What the last save takes at most, unless it hangs.</summary>
    private static readonly TimeSpan LongestFarewell = TimeSpan.FromSeconds(10);

    private readonly StartOptions options;
    private readonly GameStart start;
    private readonly DataFolder folder;
    private readonly List<PosixSignalRegistration> signals = [];
    private readonly (int Width, int Height) least;

    /// <summary>Where the window stands, or stood before it filled the display; none if its size was asked for.</summary>
    private WindowPlace? place;
    private bool isMinimised;
    private bool isPlaying;
    private TimeSpan nextLook;
    private string? shown;

    public GameWindow(Engine engine, StartOptions options, GameStart start, DataFolder folder)
        : base(engine)
    {
        this.options = options;
        this.start = start;
        this.folder = folder;
        var desks = Sdl.Desks();
        var desk = desks.FirstOrDefault(new WindowPlace(0, 0, 1920, 1080, IsMaximised: false));

        // The first window takes nine tenths of the display's height.
        var height = desk.Height * 9 / 10;
        // Whole numbers, cut off: a display of 1080 lines gives 972 and 546.
        var width = height * 9 / 16;

        // The player may take it to a lower one.
        var lowest = desks.Select(one => one.Height).DefaultIfEmpty(desk.Height).Min() * 9 / 10;
        // At most 540 by 960, less if the lowest display needs it: 768 lines give 388 by 691.
        least = (Math.Min(540, lowest * 9 / 16), Math.Min(960, lowest));
        if (options.Size is { } size)
        {
            // place stays null, so this window is neither moved nor remembered.
            SetFirstSize(size.Width, size.Height);
            return;
        }

        place = WindowPlace.Read(options.DataFolder);
        // A kept place is dropped if it is too small, on none of the displays now present, or
        // fills one, which would leave no smaller size to return to.
        if (place == null || place.Width < least.Width || place.Height < least.Height || !desks.Exists(place.IsOn) || desks.Exists(place.Fills))
        {
            place = new WindowPlace(desk.X + ((desk.Width - width) / 2), desk.Y + ((desk.Height - height) / 2), width, height, IsMaximised: false);
        }

        SetFirstSize(place.Width, place.Height);
    }

    /// <summary>
    /// Without a chosen server the game runs its own; neither that nor one on this computer needs a
    /// network.
    /// </summary>
    protected override bool NeedsNetwork => options.Server is { } server && !new Uri(server).IsLoopback;

    protected override bool IsStarting => start.IsRunning;

    /// <summary>
    /// Holds back the first Update until there is a scene; an error of Begin is thrown here as
    /// itself, not wrapped.
    /// </summary>
    protected override void BeginRun() => start.Scene.GetAwaiter().GetResult();

    protected override void Initialize()
    {
        base.Initialize();
        if (place != null)
        {
            Sdl.SetLeastSize(Window.Handle, least.Width, least.Height);
            // Set before maximising, so that this is the place the window returns to.
            Window.Position = new Point(place.X, place.Y);
            if (place.IsMaximised)
            {
                Sdl.Maximise(Window.Handle);
            }
        }

        foreach (var signal in (PosixSignal[])[PosixSignal.SIGINT, PosixSignal.SIGTERM, PosixSignal.SIGHUP])
        {
            // Kept in a list, since a registration that is collected stops listening. The handler
            // runs on another thread; Cancel keeps the system from ending the process before Exit
            // has run.
            signals.Add(PosixSignalRegistration.Create(signal, context =>
            {
                context.Cancel = true;
                Engine.Post(Exit);
            }));
        }
    }

    /// <summary>Minimised, the game saves and plays on unseen.</summary>
    protected override void Update(GameTime gameTime)
    {
        if (isMinimised != Sdl.IsMinimised(Window.Handle))
        {
            isMinimised = !isMinimised;
            // CallPlayer may have left a message in the title.
            Window.Title = Name;
            // A copy for the posted action: the field may have changed again before it runs.
            var isPaused = isMinimised;
            SoundOut.Mute(isPaused);
            Engine.Post(() =>
            {
                Engine.One<ServerManager>()?.HandleApplicationPause(isPaused);
                Engine.One<NotificationsManager>()?.HandleApplicationPause(isPaused);
            });
        }

        if (isMinimised)
        {
            SuppressDraw();
        }

        if (gameTime.TotalGameTime >= nextLook)
        {
            nextLook = gameTime.TotalGameTime + TimeSpan.FromSeconds(1);
            RememberPlace();
            if (folder.TakeCall())
            {
                Sdl.Raise(Window.Handle);
            }
        }

        base.Update(gameTime);
        isPlaying = !start.IsRunning;
    }

    /// <summary>Who shuts the computer down or signs out has turned to something else before, and the game may not hear of it any more.</summary>
    protected override void OnDeactivated(object sender, EventArgs args)
    {
        base.OnDeactivated(sender, args);
        Engine.Post(() => Engine.One<ServerManager>()?.HandleApplicationPause(true));
    }

    protected override void Draw(GameTime gameTime)
    {
        base.Draw(gameTime);
        if (options.Picture != null && gameTime.TotalGameTime.TotalSeconds >= options.After)
        {
            File.WriteAllBytes(options.Picture, TakePicture());
            Exit();
        }
    }

    /// <summary>The log tells how long the player waited.</summary>
    protected override void EndDraw()
    {
        base.EndDraw();
        var now = isPlaying ? "game" : "loading screen";
        if (shown != now)
        {
            shown = now;
            using var process = Process.GetCurrentProcess();
            Log.Info($"The {now} was in sight after {(DateTime.Now - process.StartTime).TotalSeconds:0.00} s.");
            if (!isPlaying)
            {
                start.ReadAhead();
            }
            else if (GCSettings.LatencyMode == GCLatencyMode.NoGCRegion)
            {
                // EndNoGCRegion throws when no such region is in force, and a collection may have
                // ended it earlier.
                GC.EndNoGCRegion();
            }
        }
    }

    protected override void OnExiting(object sender, ExitingEventArgs args)
    {
        // Before that, a second signal would cut off the last save.
        Task.Delay(LongestFarewell).ContinueWith(_ => signals.ForEach(signal => signal.Dispose()));
        // Waits for the starting thread, so that it no longer steps the engine while the game
        // ends.
        start.Dispose();
        if (options.Picture == null)
        {
            RememberPlace();
            place?.Write(options.DataFolder);
        }

        base.OnExiting(sender, args);
    }

    private void RememberPlace()
    {
        // Minimised, the window has no bounds worth returning to.
        if (place == null || isMinimised)
        {
            return;
        }

        var (at, size) = (Sdl.PlaceOf(Window.Handle), Window.ClientBounds.Size);
        var now = new WindowPlace(at.X, at.Y, size.X, size.Y, IsMaximised: false);
        // Filling the display changes the flag alone and keeps the earlier bounds: 546 by 972
        // stays remembered until the window is smaller again.
        place = Sdl.IsMaximised(Window.Handle) || Sdl.Desks().Exists(now.Fills) ? place with { IsMaximised = true } : now;
    }
}
