using System.Net;
using Microsoft.AspNetCore.Builder;
using Microsoft.AspNetCore.Hosting;
using Microsoft.AspNetCore.Hosting.Server;
using Microsoft.AspNetCore.Hosting.Server.Features;
using Microsoft.AspNetCore.Http;
using Microsoft.Data.Sqlite;
using Microsoft.Extensions.DependencyInjection;
using Microsoft.Extensions.Hosting;
using Vellumbra.LocalServer.Calls;
using Vellumbra.LocalServer.Hosting;
using Vellumbra.LocalServer.Storage;

namespace Vellumbra.LocalServer;

/// <summary>How a game server is to run.</summary>
public sealed record ServerOptions
{
    /// <summary>The folder of its one file.</summary>
    public required string DataFolder { get; init; }

    public required ServerContent Content { get; init; }

    /// <summary>Loopback only. 0 takes a free one.</summary>
    public int Port { get; init; }

    /// <summary>Lets every player change the records of others, to make opponents with.</summary>
    public bool AllowsTools { get; init; }

    public TimeProvider Clock { get; init; } = TimeProvider.System;

    /// <summary>Told of every error of the server itself, from any thread.</summary>
    public Action<Exception> Report { get; init; } = Console.Error.WriteLine;
}

/// <summary>
/// The game server: within the game's own process, or alone. It listens on this computer only. Closing it loses nothing, and
/// neither does killing it.
/// </summary>
public sealed class GameServer : IDisposable
{
    /// <summary>A game that finds no "prod" in its server's address takes it for a trial.</summary>
    private const string BasePath = "/prod";

    private readonly WebApplication host;
    private readonly Database database;

    private GameServer(WebApplication host, Database database, string url) => (this.host, this.database, Url) = (host, database, url);

    /// <summary>Where games find it.</summary>
    public string Url { get; }

    public static GameServer Start(ServerOptions options)
    {
        Directory.CreateDirectory(options.DataFolder);
        var database = new Database(Path.Combine(options.DataFolder, "server.db"));
        var builder = WebApplication.CreateEmptyBuilder(new WebApplicationOptions());
        builder.WebHost.UseKestrelCore().ConfigureKestrel(kestrel =>
        {
            kestrel.Listen(IPAddress.Loopback, options.Port);
            kestrel.AddServerHeader = false;
            kestrel.Limits.MaxRequestBodySize = null;
        });
        builder.Services.AddRoutingCore();
        builder.Services.AddSingleton<IHostLifetime, NoLifetime>();
        var host = builder.Build();

        // A web page in the player's browser can reach this computer's ports, but not pretend to be here. Which port it asks for says nothing: it may be forwarded.
        host.Use((context, next) =>
        {
            if (context.Request.Host.Host is "localhost" || (IPAddress.TryParse(context.Request.Host.Host, out var address) && IPAddress.IsLoopback(address)))
            {
                return next(context);
            }

            context.Response.StatusCode = StatusCodes.Status403Forbidden;
            return Task.CompletedTask;
        });
        host.UseRouting();
        try
        {
            Map(host, options, database);
        }
        catch (SqliteException e)
        {
            throw database.Unusable(e);
        }

        host.Start();
        return new GameServer(host, database, host.Services.GetRequiredService<IServer>().Features.Get<IServerAddressesFeature>()!.Addresses.Single() + BasePath);
    }

    public void Dispose()
    {
        host.StopAsync(TimeSpan.FromSeconds(1)).GetAwaiter().GetResult();
        ((IDisposable)host).Dispose();
        database.Dispose();
    }

    private static void Map(WebApplication host, ServerOptions options, Database database)
    {
        var (content, clock) = (options.Content, options.Clock);
        var logins = new Logins(database, clock);
        var mail = new Mail(database, clock);
        var players = new Players(database, content, mail, clock);
        var guilds = new Guilds(database, players, content, clock);
        var leagues = new Leagues(database, players, new Attacks(database, clock), clock);
        var rankings = new Rankings(database, players, mail, content, clock);
        var seed = () => Seed(database, content, players, guilds, leagues);
        seed();
        database.BeganAnew += seed;

        var routes = new Routes(host.MapGroup(BasePath), database, logins, options);
        logins.Map(routes);
        players.Map(routes);
        mail.Map(routes);
        new Chat(database, players, clock).Map(routes);
        guilds.Map(routes);
        new Gifts(database, players, mail, content, clock).Map(routes);
        leagues.Map(routes);
        rankings.Map(routes);
        new Leaderboards(database).Map(routes);
        new Tables(content).Map(routes);
        new Service(database, players, clock, options.AllowsTools).Map(routes);
    }

    /// <summary>Brings in the content's players, when they are new or have changed.</summary>
    private static void Seed(Database database, ServerContent content, Players players, Guilds guilds, Leagues leagues) => database.Together(() =>
    {
        if (database.Number("pragma user_version") == content.OpponentsVersion)
        {
            return false;
        }

        var opponents = content.ReadOpponents();
        foreach (var opponent in opponents)
        {
            players.Add(opponent);
        }

        leagues.Seed([.. opponents.OrderBy(one => one.PlayerInfo.Power).Select(one => one.PlayerInfo.PlayerId)]);
        guilds.Seed();
        database.Run($"pragma user_version = {content.OpponentsVersion}");
        return true;
    });

    /// <summary>The program, not the server within it, decides about signals to end.</summary>
    private sealed class NoLifetime : IHostLifetime
    {
        public Task WaitForStartAsync(CancellationToken cancellationToken) => Task.CompletedTask;

        public Task StopAsync(CancellationToken cancellationToken) => Task.CompletedTask;
    }
}
