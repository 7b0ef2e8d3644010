using Microsoft.Xna.Framework.Graphics;
using Vellumbra.Content;
using Vellumbra.Core;

namespace Vellumbra.Desktop;

internal static class Program
{
    /// <summary>Bytes; even the first start of a new game makes less until that is in sight.</summary>
    private const long MemoryOfStart = 200 << 20;

    private const string LinuxPackages = """


        On Debian and Ubuntu install what it needs with

            sudo apt install libgl1 libegl1 libgl1-mesa-dri


        """;

    private static string NoGraphics =>
        $"The window could not be opened, because OpenGL doesn't work here.{(OperatingSystem.IsLinux() ? LinuxPackages : " ")}A newer driver for the graphics card may help. The system says:";

    private static string? VideoDriver => Environment.GetEnvironmentVariable("SDL_VIDEODRIVER");

    public static int Main(string[] arguments)
    {
        if (arguments is ["--help" or "-h"])
        {
            Console.WriteLine(StartOptions.Usage);
            if (OperatingSystem.IsWindows())
            {
                // There the program has no console to write to.
                Sdl.ShowMessage(StartOptions.Usage, isError: false);
            }

            return 0;
        }

        try
        {
            Play(StartOptions.Read(arguments));
            return 0;
        }
        catch (Exception e)
        {
            var message = e switch
            {
                UserException or ContentException or InvalidDataException or IOException or UnauthorizedAccessException => e.Message,
                NoSuitableGraphicsDeviceException => $"{NoGraphics} {(e.InnerException is PlatformNotSupportedException cause ? cause : e).Message}",
                _ => $"Vellumbra had to stop because of an error in the game. Please start it again.\n\n{e}",
            };
            Console.Error.WriteLine(message);
            if (VideoDriver is not ("offscreen" or "dummy"))
            {
                Sdl.ShowMessage(message, isError: true);
            }

            return 1;
        }
    }

    /// <summary>The server, the game and its window begin side by side. See <see cref="LoadingScript"/> for what the game then does.</summary>
    private static void Play(StartOptions options)
    {
        // Nearly all that a start makes is kept, and a collection would take a tenth of it.
        GC.TryStartNoGCRegion(MemoryOfStart);
        Rehearsal.Begin(Rehearsal.Drawing);
        using var folder = new DataFolder(options.DataFolder);
        if (folder.IsTaken)
        {
            return;
        }

        using var server = new OwnServer(options);
        using var game = new GameHost(ContentPack.Shipped, options.DataFolder, server.Url) { IsAway = options.Server != null };
        server.Report = game.Engine.Report;
        using var start = new GameStart(game, options.Link);
        using var window = new GameWindow(game.Engine, options, start, folder);
        if (Sdl.IsUnseen && VideoDriver == null)
        {
            throw new UserException("There is no display to open a window on.");
        }

        start.GoOn();
        window.Run();
    }
}
