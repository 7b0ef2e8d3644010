/*
 * Turns the command line into a ServerOptions record, then runs the game server until a signal
 * asks it to stop. Main replaces the options copy by copy, lets FindData choose a folder only when
 * none was given, and hands the result to Serve. Serve blocks Main's thread until its Stop
 * handler, called on another thread, sets the shared event; then the server is disposed and Main
 * returns 0. Wrong arguments, a busy port or an unusable folder end in a message on the error
 * stream and exit code 1.
 */
using System.Globalization;
using System.Net.Sockets;
using System.Runtime.InteropServices;
using Microsoft.AspNetCore.Connections;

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
        if (arguments is ["--help" or "-h"])
        {
            Console.WriteLine(Usage);
            return 0;
        }

        var options = new ServerOptions { DataFolder = "", Port = 5080, Content = ServerContent.OfPack() };
        for (var i = 0; i < arguments.Length; i++)
        {
            // A following word that starts with -- counts as the next option: in --data --tools,
            // --data gets no value and ends in the error below.
            var value = i + 1 < arguments.Length && !arguments[i + 1].StartsWith("--") ? arguments[i + 1] : "";
            switch (arguments[i])
            {
                case "--tools":
                    options = options with { AllowsTools = true };
                    // Skips the extra step at the loop's end, since --tools takes no value.
                    continue;
                case "--data" when value.Length > 0:
                    options = options with { DataFolder = value };
                    break;
                // A ushort holds 0 to 65535, so 70000 or a word fails here and goes on to the
                // error case.
                case "--port" when ushort.TryParse(value, CultureInfo.InvariantCulture, out var port):
                    options = options with { Port = port };
                    break;
                case "--data" or "--port":
                    Console.Error.WriteLine($"{arguments[i]} lacks its value, or has a wrong one.\n\n{Usage}");
                    return 1;
                default:
                    Console.Error.WriteLine($"There is no option {arguments[i]}.\n\n{Usage}");
                    return 1;
            }

            // Steps over the value just used; the loop's own step then reaches the next option.
            i++;
        }

        try
        {
            Serve(options.DataFolder.Length > 0 ? options : options with { DataFolder = FindData() });
            return 0;
        }
        catch (Exception e) when (e is SocketException || e.InnerException is AddressInUseException)
        {
            // Must be caught before the IOException below: an address in use can arrive wrapped in
            // one, and the message would then blame the folder.
            Console.Error.WriteLine($"The game server can't listen at port {options.Port}: {e.Message}\nPerhaps it is already running. If not, choose another port with --port NUMBER.");
            return 1;
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException or InvalidDataException)
        {
            Console.Error.WriteLine($"The game server can't start. {e.Message}{(e is InvalidDataException ? "" : "\nChoose another folder with --data DIR.")}");
            return 1;
        }
    }

    /// <summary>Beside the saved games of this user, so that a newer version finds it, too.</summary>
    private static string FindData()
    {
        // Create makes the parent folder if it is missing; otherwise its path would come back
        // empty and the result would be relative to the working directory.
        var folder = Path.Combine(Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData, Environment.SpecialFolderOption.Create), "Vellumbra server");
        // A folder that is already there wins, since Directory.Move can't replace one.
        if (Directory.Exists(folder) || !File.Exists(Path.Combine(EarlierFolder, "server.db")))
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
        using var end = new ManualResetEventSlim();
        using var server = GameServer.Start(options);
        foreach (var signal in (PosixSignal[])[PosixSignal.SIGINT, PosixSignal.SIGTERM, PosixSignal.SIGHUP])
        {
            // Nothing takes it back, nor may the collector: Windows would first wait for Stop to return.
            GCHandle.Alloc(PosixSignalRegistration.Create(signal, Stop));
        }

        Console.WriteLine($"The game server listens at {server.Url}\nIt keeps the players' games in {Path.GetFullPath(options.DataFolder)}");
        end.Wait();

        void Stop(PosixSignalContext signal)
        {
            // Keeps the signal's usual action from ending the process before Serve has disposed
            // the server.
            signal.Cancel = true;
            end.Set();

            // Windows would end the program at once when this returns. It ends by itself when all is closed.
            Thread.Sleep(Timeout.Infinite);
        }
    }
}
