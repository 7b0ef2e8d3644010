using System.Runtime.InteropServices;
using Microsoft.Xna.Framework;

namespace Vellumbra.Desktop;

/// <summary>The program's own window: stands where the player left it, and takes the picture that was asked for.</summary>
internal sealed class GameWindow(Engine engine, StartOptions options) : PlayWindow(engine)
{
    private readonly List<PosixSignalRegistration> signals = [];

    protected override void Initialize()
    {
        base.Initialize();
        Place();
        foreach (var signal in (PosixSignal[])[PosixSignal.SIGINT, PosixSignal.SIGTERM, PosixSignal.SIGHUP])
        {
            signals.Add(PosixSignalRegistration.Create(signal, context =>
            {
                context.Cancel = true;
                Engine.Post(Exit);
            }));
        }
    }

    protected override void Draw(GameTime gameTime)
    {
        base.Draw(gameTime);
        if (options.Picture != null && gameTime.TotalGameTime.TotalSeconds >= options.After)
        {
            SavePicture(options.Picture);
            Exit();
        }
    }

    protected override void OnExiting(object sender, ExitingEventArgs args)
    {
        signals.ForEach(signal => signal.Dispose());
        if (options.Picture == null)
        {
            var bounds = Window.ClientBounds;
            new WindowPlace(bounds.X, bounds.Y, bounds.Width, bounds.Height, Sdl.IsMaximised(Window.Handle)).Write(options.DataFolder);
        }

        base.OnExiting(sender, args);
    }

    /// <summary>The first window takes nine tenths of the display's height.</summary>
    private void Place()
    {
        if (options.Size is { } size)
        {
            SetSize(size.Width, size.Height);
            return;
        }

        var desk = Sdl.Desk() ?? (0, 0, 1920, 1080);
        var height = desk.Height * 9 / 10;
        Sdl.SetLeastSize(Window.Handle, Math.Min(540, height * 9 / 16), Math.Min(960, height));
        var last = WindowPlace.Read(options.DataFolder);
        if (last is { Width: > 0, Height: > 0 } && last.Width <= desk.Width && last.Height <= desk.Height)
        {
            SetSize(last.Width, last.Height);
            Window.Position = new Point(last.X, last.Y);
            if (last.IsMaximised)
            {
                Sdl.Maximise(Window.Handle);
            }
        }
        else
        {
            SetSize(height * 9 / 16, height);
            Window.Position = new Point(desk.X + ((desk.Width - (height * 9 / 16)) / 2), desk.Y + ((desk.Height - height) / 2));
        }
    }
}
