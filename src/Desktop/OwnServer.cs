using Vellumbra.LocalServer;

namespace Vellumbra.Desktop;

/// <summary>The game server within the game's own process.</summary>
internal sealed class OwnServer : IDisposable
{
    private readonly Task<GameServer>? starting;

    public OwnServer(StartOptions options)
    {
        if (options.Server != null)
        {
            Url = Task.FromResult(options.Server);
            return;
        }

        starting = Task.Run(() => GameServer.Start(new ServerOptions { DataFolder = options.DataFolder, Content = ServerContent.OfPack(), Report = error => Report(error) }));
        Url = starting.ContinueWith(started => started.Result.Url, TaskContinuationOptions.ExecuteSynchronously);
    }

    /// <summary>Where it listens, or the server of the player's choice.</summary>
    public Task<string> Url { get; }

    /// <summary>Told of every error of the server itself.</summary>
    public Action<Exception> Report { get; set; } = Console.Error.WriteLine;

    public void Dispose()
    {
        if (starting?.IsCompletedSuccessfully == true)
        {
            starting.Result.Dispose();
        }
    }
}
