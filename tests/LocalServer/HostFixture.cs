using Vellumbra.LocalServer;

namespace Vellumbra.Tests.LocalServer;

/// <summary>The whole game from the loading screen on, with the shipped content and a server of its own.</summary>
public abstract class HostFixture : IDisposable
{
    private readonly string folder = Directory.CreateTempSubdirectory("vellumbra-start").FullName;

    protected ForwardClock Clock { get; } = new();

    public virtual void Dispose()
    {
        Directory.Delete(folder, recursive: true);
        GC.SuppressFinalize(this);
    }

    /// <param name="host">Each has a data folder as well.</param>
    protected GameServer StartServer(ServerContent? content = null, TimeProvider? clock = null, string host = "server") => GameServer.Start(new ServerOptions
    {
        DataFolder = FolderOf(host),
        Clock = clock ?? Clock,
        Content = content ?? ServerContent.OfPack(),
    });

    /// <param name="player">Each has a data folder.</param>
    /// <param name="content">Where it is not the shipped one.</param>
    protected GameHost Start(Task<string> serverUrl, Func<bool> isReady, string player = "player", Uri? invitation = null, bool isAway = false, ContentPack? content = null)
    {
        var game = new GameHost(content ?? ContentPack.Shipped, FolderOf(player), serverUrl) { IsAway = isAway };
        game.Engine.Wall = Clock;

        // A player's own game draws anew at each start.
        Chance.Game.State = 1;
        game.Begin(invitation);
        Until(game, isReady);
        return game;
    }

    protected static void Until(GameHost game, Func<bool> isSo) => Hand.Until(game.Engine, isSo);

    /// <summary>Until it is so and the game no longer waits for the server.</summary>
    protected static void UntilAnswered(GameHost game, Func<bool> isSo) => Until(game, () => isSo() && !FullScreenLoadDialog.Instance.IsOpen);

    /// <summary>The player looks on for so many seconds of his own.</summary>
    protected static void Watch(int seconds)
    {
        for (var i = 0; i < 60 * seconds; i++)
        {
            Engine.Current.Step();
        }

        Assert.Empty(Engine.Current.Failures);
    }

    /// <summary>Waits until the server has heard of all fights. The game stands still: nothing more is won, and no next fight begins.</summary>
    protected static void AwaitReports() => ServerManager.Instance.Fights.Reporting.Wait();

    /// <summary>Somebody to whom nothing is locked.</summary>
    protected GameHost StartVeteran(string server, string name, int honour = 20)
    {
        var game = Start(Task.FromResult(server), () => ManagersInitializer.IsGameReady, name);
        Veteran.Grow(honour);
        ServerManager.Instance.RenamePlayer(name);
        game.Engine.Step();
        return game;
    }

    protected string FolderOf(string whose) => Directory.CreateDirectory(Path.Combine(folder, whose)).FullName;
}
