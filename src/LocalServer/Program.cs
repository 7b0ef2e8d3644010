using System.Globalization;
using System.Runtime.InteropServices;

namespace Vellumbra.LocalServer;

/// <summary>The server alone: games on this computer play against it with --server ADDRESS.</summary>
internal static class Program
{
    private const string Usage = """
        Vellumbra.LocalServer [--data DIR] [--port NUMBER] [--tools]

          --data DIR     keeps the players' games in this folder
          --port NUMBER  where games reach it; 5080 if nothing is said
          --tools        lets players change the games of others, to make opponents with
        """;

    /// <summary>Earlier versions kept the players' games there, wherever they were started.</summary>
    private const string EarlierFolder = "server-data";

    public static int Main(string[] arguments)
    {
        var options = new ServerOptions { DataFolder = "", Port = 5080, Content = ServerContent.OfPack() };
        for (var i = 0; i < arguments.Length; i++)
        {
            var value = i + 1 < arguments.Length ? arguments[i + 1] : "";
            switch (arguments[i])
            {
                case "--tools":
                    options = options with { AllowsTools = true };
                    continue;
                case "--data" when value.Length > 0:
                    options = options with { DataFolder = value };
                    break;
                case "--port" when ushort.TryParse(value, CultureInfo.InvariantCulture, out var port):
                    options = options with { Port = port };
                    break;
                default:
                    Console.Error.WriteLine(Usage);
                    return 1;
            }

            i++;
        }

        try
        {
            Serve(options.DataFolder.Length > 0 ? options : options with { DataFolder = FindData() });
            return 0;
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException or InvalidDataException)
        {
            Console.Error.WriteLine($"The game server can't start. {e.Message}");
            return 1;
        }
    }

    /// <summary>Beside the saved games of this user, so that a newer version finds it, too.</summary>
    private static string FindData()
    {
        var folder = Path.Combine(Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData, Environment.SpecialFolderOption.Create), "Vellumbra server");
        if (Directory.Exists(folder) || !Directory.Exists(EarlierFolder))
        {
            return folder;
        }

        try
        {
            Directory.Move(EarlierFolder, folder);
            return folder;
        }
        catch (IOException)
        {
            // It lies on another drive.
            return EarlierFolder;
        }
    }

    private static void Serve(ServerOptions options)
    {
        using var server = GameServer.Start(options);
        using var end = new ManualResetEventSlim();
        using var interrupt = PosixSignalRegistration.Create(PosixSignal.SIGINT, Stop);
        using var terminate = PosixSignalRegistration.Create(PosixSignal.SIGTERM, Stop);
        Console.WriteLine($"The game server listens at {server.Url}\nIt keeps the players' games in {Path.GetFullPath(options.DataFolder)}");
        end.Wait();

        void Stop(PosixSignalContext signal)
        {
            signal.Cancel = true;
            end.Set();
        }
    }
}
