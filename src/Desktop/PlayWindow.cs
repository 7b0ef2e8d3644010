using System.Diagnostics;
using System.Net.NetworkInformation;
using Microsoft.Xna.Framework;
using Microsoft.Xna.Framework.Graphics;
using Vellumbra.Desktop.Drawing;
using Vellumbra.Desktop.Sound;
using Vellumbra.Drawing;
using Vellumbra.Widgets;

namespace Vellumbra.Desktop;

/// <summary>The window that a game is played in: steps it, shows it, and tells it what the player does.</summary>
public class PlayWindow : Game
{
    /// <summary>The window's title.</summary>
    protected const string Name = "Vellumbra";

    private const double StepMilliseconds = Engine.StepSeconds * 1000;

    private static readonly Color Night = new(0x14, 0x10, 0x2A);

    protected Engine Engine { get; }
    private readonly Painter painter;
    private readonly DrawList list = new();
    private readonly GraphicsDeviceManager graphics;
    private readonly SoundOut sound = new(TimeProvider.System);
    private readonly InputFeed input;
    private readonly AtlasTextures pages;
    private ListRenderer? renderer;

    /// <summary>Milliseconds from the begin of this frame to the next step. The first picture waits for none.</summary>
    private double due = -StepMilliseconds;

    public PlayWindow(Engine engine)
    {
        Engine = engine;
        painter = new Painter(engine);
        engine.IsShown = true;
        engine.SoundOut = sound;
        engine.SetOwn<Platform>(new WindowPlatform(this));
        graphics = new GraphicsDeviceManager(this)
        {
            GraphicsProfile = GraphicsProfile.HiDef,
            SynchronizeWithVerticalRetrace = true,
        };

        // The framework would keep a processor busy until the next step. After a pause the game makes up for a few and lets the others go.
        IsFixedTimeStep = false;
        MaxElapsedTime = TimeSpan.FromSeconds(0.1);
        InactiveSleepTime = TimeSpan.Zero;
        IsMouseVisible = true;
        Window.Title = Name;
        Window.AllowUserResizing = true;
        input = new InputFeed(engine.Input);

        // The click that brings the window to the front counts like any other.
        Sdl.SetVariable("SDL_MOUSE_FOCUS_CLICKTHROUGH", "1");
        Sdl.Listen(input.Hear);
        pages = new AtlasTextures(graphics, engine.Content?.Pages ?? []);
    }

    /// <summary>The game server is on another computer.</summary>
    protected virtual bool NeedsNetwork => false;

    /// <summary>The game still runs on another thread, which holds the engine's lock whenever it is busy.</summary>
    protected virtual bool IsStarting => false;

    protected CanvasView View => new(GraphicsDevice.PresentationParameters.BackBufferWidth, GraphicsDevice.PresentationParameters.BackBufferHeight);

    /// <summary>Lets windows exist only in memory, and sounds nowhere: pictures are taken on machines without a display. To be called before the first window.</summary>
    public static void StayUnseen()
    {
        Sdl.SetVariable("SDL_VIDEODRIVER", "offscreen");
        Sdl.SetVariable("ALSOFT_DRIVERS", "null");
    }

    /// <summary>Pixels; to be called before the window opens.</summary>
    protected void SetFirstSize(int width, int height) =>
        (graphics.PreferredBackBufferWidth, graphics.PreferredBackBufferHeight) = (width, height);

    /// <summary>What the window shows as PNG, drawn anew: a window in memory doesn't take the size it is given.</summary>
    protected byte[] TakePicture()
    {
        var view = View;
        using var picture = new RenderTarget2D(GraphicsDevice, view.Width, view.Height);
        GraphicsDevice.SetRenderTarget(picture);
        DrawFrame();
        GraphicsDevice.SetRenderTarget(null);
        var file = new MemoryStream();
        picture.SaveAsPng(file, view.Width, view.Height);
        return file.ToArray();
    }

    protected override void LoadContent()
    {
        renderer = new ListRenderer(GraphicsDevice, pages);

        // The framework opens a smaller window first, and some drivers learn its new size only here: the first picture would be cut off.
        GraphicsDevice.Present();
    }

    /// <summary>Waits for the next step, and takes all that are due.</summary>
    protected override void Update(GameTime gameTime)
    {
        due -= gameTime.ElapsedGameTime.TotalMilliseconds;
        Thread.Sleep((int)Math.Max(0, due));
        do
        {
            due += StepMilliseconds;
            Step();
        }
        while (due < 0);
    }

    protected virtual void Step() => Hold(() =>
    {
        input.Pass(View);
        if (!IsStarting)
        {
            Engine.Step();
        }
    });

    protected override void Draw(GameTime gameTime) => DrawFrame();

    private void DrawFrame()
    {
        // While a game that starts is busy, its last picture stays.
        Hold(
            () =>
            {
                list.Clear();
                painter.Paint(list);
                if (Engine.Content is { } content)
                {
                    Sides.Draw(list, content, ((View.Width / View.Scale) - Canvas.Width) / 2, Engine.RealTime);
                }
            },
            waits: list.Commands.IsEmpty);
        pages.LoadNext(IsStarting);
        GraphicsDevice.Clear(Night);
        renderer!.Draw(list, View);
    }

    /// <summary>Does something with the game, unless another thread is doing so.</summary>
    private void Hold(Action action, bool waits = false)
    {
        if (Monitor.TryEnter(Engine, waits ? Timeout.Infinite : 0))
        {
            try
            {
                action();
            }
            finally
            {
                Monitor.Exit(Engine);
            }
        }
    }

    protected override void Dispose(bool disposing)
    {
        if (disposing)
        {
            renderer?.Dispose();
            pages.Dispose();
            sound.Dispose();
        }

        base.Dispose(disposing);
    }

    private sealed class WindowPlatform(PlayWindow window) : Platform
    {
        public override string Clipboard
        {
            get => Sdl.ClipboardText;
            set => Sdl.ClipboardText = value;
        }

        public override bool IsConnected => !window.NeedsNetwork || NetworkInterface.GetIsNetworkAvailable();

        public override byte[] TakePicture() => window.TakePicture();

        public override void Quit()
        {
            base.Quit();
            window.Exit();
        }

        public override void CallPlayer(string title, string text)
        {
            window.Window.Title = $"{title} {text}";
            Sdl.Flash(window.Window.Handle);
        }

        protected override void OpenPage(Uri page) => Process.Start(new ProcessStartInfo(page.AbsoluteUri) { UseShellExecute = true })?.Dispose();
    }
}
