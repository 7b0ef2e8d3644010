using System.Text;

namespace Vellumbra.Core;

/// <summary>A player's game, from the loading screen to the last save. Whoever has a window steps and shows the engine.</summary>
public sealed class GameHost : IDisposable
{
    /// <summary>What goes wrong with every step would fill the disk of a game that is left open.</summary>
    private const int MostErrors = 1000;

    private readonly Stream log;
    private readonly Task<string> serverUrl;
    private int errors;

    /// <param name="dataFolder">Where this player's game is kept; no other game may use it at the same time.</param>
    /// <param name="serverUrl">The game server's address, as soon as it listens.</param>
    public GameHost(ContentPack content, string dataFolder, Task<string> serverUrl)
    {
        this.serverUrl = serverUrl;
        Engine = new Engine(Environment.TickCount) { Content = content };
        log = Open(Path.Combine(dataFolder, "log.txt"));
        Engine.Log.Written += Write;
        Engine.Failed += error =>
        {
            if (Interlocked.Increment(ref errors) <= MostErrors)
            {
                Write(LogLevel.Error, error.ToString());
            }
        };
        JsonFileStore.OpenFolder(dataFolder);
    }

    public Engine Engine { get; }

    /// <summary>The server is somebody else's, and his tables hold.</summary>
    public bool IsAway { get; init; }

    /// <summary>Shows the loading screen, and goes on from there.</summary>
    /// <param name="invitation">The link with which somebody has invited the player.</param>
    public void Begin(Uri? invitation = null)
    {
        var root = new SceneObject("GameRoot") { Tag = "GameRoot" };
        root.Add<ServerManager>();
        var connecting = ServerManager.Instance.Connect(serverUrl);
        var social = root.Add<SocialManager>();
        if (invitation != null)
        {
            social.OnDynamicLinkReceived(invitation);
        }

        root.Add<AssetBundleManager>();
        root.Add<PrefabFactory>();
        root.Add<ManagersInitializer>();
        var start = Engine.Templates.Find("Start").Build();
        Engine.Templates.Find("OkayDialog").Build(start.Find("Messages"));
        LoadingScript.Instance.Begin(connecting, IsAway);
    }

    /// <summary>Reads what the start needs soon on other processors. It would hold up the loading screen, so that comes first.</summary>
    public void ReadAhead()
    {
        Task.Run(Engine.Templates.Prepare);
        Task.Run(ServerManager.ReadDefinitions);
    }

    /// <summary>Saves and ends the game.</summary>
    public void Dispose()
    {
        Engine.MakeCurrent();
        if (Engine.One<StageManager>()?.IsBattleRunning() == true)
        {
            // Who has just been felled falls now, and that may decide it.
            Engine.Step();
        }

        Engine.One<ServerManager>()?.HandleApplicationQuit();
        Engine.Dispose();
        log.Dispose();
    }

    /// <summary>Without its log the game goes on.</summary>
    private static Stream Open(string path)
    {
        try
        {
            return new FileStream(path, FileMode.Create, FileAccess.Write, FileShare.Read, bufferSize: 0);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Console.Error.WriteLine($"The log can't be written: {e.Message}");
            return Stream.Null;
        }
    }

    private void Write(LogLevel level, string text)
    {
        if (level == LogLevel.Error)
        {
            Console.Error.WriteLine(text);
        }

        try
        {
            lock (log)
            {
                log.Write(Encoding.UTF8.GetBytes($"{DateTime.Now:HH:mm:ss} {level,-7} {text}{Environment.NewLine}"));
            }
        }
        catch (IOException e)
        {
            // On a full disk the game goes on without its log.
            Console.Error.WriteLine(e.Message);
        }
    }
}
