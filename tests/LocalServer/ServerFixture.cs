/*
 * Gives a test class a game engine, a running server on a temporary folder and a client that has
 * joined it, with one clock for both that the test moves. The constructor starts the server first,
 * because Join needs its address. A test then calls the client, lets the engine run in Until until
 * the answer is there, and reads the outcome through Told, Stored or the client itself. Dispose
 * stops the servers before it deletes the folder in which they keep their files.
 */
using Microsoft.Data.Sqlite;
using Vellumbra.LocalServer;

namespace Vellumbra.Tests.LocalServer;

/// <summary>A game and a server of its own, with a few players written by hand.</summary>
public abstract class ServerFixture : EngineFixture
{
    private readonly string folder = Directory.CreateTempSubdirectory("vellumbra-server").FullName;
    private readonly List<GameServer> servers = [];

    protected ServerFixture()
        : base(ContentPack.Shipped)
    {
        Server = StartServer("first");
        Client = Join(Engine);
    }

    protected ForwardClock Time { get; } = new();

    /// <summary>What the player was told last.</summary>
    protected string Told => OkayDialog.Instance.IsOpen ? OkayDialog.Instance.DialogText.Text : "";

    /// <summary>
    /// A subclass may put another server here. Join reads the address when it is called, so a
    /// client that has joined stays with the old server until SetBaseUrl is called.
    /// </summary>
    protected GameServer Server { get; set; }

    protected ServerManager Client { get; }

    /// <summary>Another game on the same server, with an installation of its own; the test's own is current again afterwards.</summary>
    protected ServerManager AnotherGame()
    {
        var client = Join(new Engine { Content = ContentPack.Shipped });
        Engine.MakeCurrent();
        return client;
    }

    protected string FolderOf(string data) => Path.Combine(folder, data);

    /// <summary>Asks the first server's file, or changes it.</summary>
    protected object? Stored(string sql)
    {
        // Without pooling the file is let go as soon as the connection is disposed, so the folder
        // can be deleted at the end. The name is fixed to "first", whatever Server holds by then.
        using var connection = new SqliteConnection($"Data Source={Path.Combine(FolderOf("first"), "server.db")};Pooling=False");
        connection.Open();
        using var command = connection.CreateCommand();
        command.CommandText = sql;
        return command.ExecuteScalar();
    }

    protected GameServer StartServer(string data, bool tools = false)
    {
        // The same name leads to the same folder, so another start under it meets what the earlier
        // one stored. Rivals AI1 to AI12 come with the content.
        var server = GameServer.Start(new ServerOptions
        {
            DataFolder = FolderOf(data),
            AllowsTools = tools,
            Clock = Time,
            Content = new ServerContent(Tables, () => [.. Enumerable.Range(1, 12).Select(Opponent)], () => "badword", 1, worlds: 3),
        });
        servers.Add(server);
        return server;
    }

    public override void Dispose()
    {
        base.Dispose();
        servers.ForEach(server => server.Dispose());
        Directory.Delete(folder, recursive: true);
    }

    /// <inheritdoc cref="Hand.Until"/>
    protected void Until(Func<bool> isSo) => Hand.Until(Engine, isSo);

    protected void LogIn()
    {
        var isOver = false;
        Client.StartRoutine("log in", Steps());
        Until(() => isOver);

        IEnumerator<Wait> Steps()
        {
            try
            {
                // The parts are functions, so that the second routine is made when the first has
                // ended.
                foreach (var part in (Func<IEnumerator<Wait>>[])[() => Client.InitialiseServerConnection(Client.Connect(Task.FromResult(Client.BaseUrl))), Client.LoadServerData])
                {
                    yield return Wait.For(Client.StartRoutine("part", part()));
                }
            }
            finally
            {
                // In the finally block, so that an exception in these steps ends the wait in LogIn
                // too. Whether the login worked is left for the caller to check.
                isOver = true;
            }
        }
    }

    /// <summary>The answer to a call that comes back later.</summary>
    protected ServerResponse Answer(Action<Action<ServerResponse>> call)
    {
        ServerResponse? answer = null;
        call(response => answer = response);
        // The callback may come in a later step, so the engine has to run on; a null response
        // would count as no answer yet.
        Until(() => answer != null);
        return answer!;
    }

    /// <summary>
    /// HELLO has a gift and no expiry date, while LATE ran out in 2020, ten years before the clock
    /// starts.
    /// </summary>
    private static ServerTables Tables() => new()
    {
        WelcomeMail = new MailboxItem { Subject = "Welcome" },
        BonusCodes = [new BonusCodeDefinition { Code = "HELLO", Bonuses = [Gems(5)] }, new BonusCodeDefinition { Code = "LATE", ExpiresOn = new DateTime(2020, 1, 1) }],
        Guilds = [new GuildInformation { GuildId = "wolves", GuildName = "Wolves", RankByMemberPlayerId = new() { ["AI1"] = GuildPlayerRank.Founder } }],
        TournamentLoot = new LootTable { RankToItemStack = new() { [1] = [Gems(100)], [40] = [] } },
        SurvivalLoot = new LootTable { RankToItemStack = new() { [1] = [Gems(10)], [4] = [] } },
    };

    private static ItemStack Gems(double count) => new() { Item = new UpgradableItem { ItemId = 5_000_020 }, Count = count };

    private static JobBasedHeroModel Guard => new()
    {
        Name = "Guard",
        CharacterLevel = 1,
        BodyParts = new CharBodyParts(),
        Jobs = [new JobStats { JobDefinitionId = JobTypeDefinition.StartingJobId, JobLevel = 1, IsActive = true }],
        Equipment = [],
        Statistics = [],
    };

    /// <summary>
    /// Strength follows the number: 3 gives AI3, called RIVAL3, with power 300 and captain level 3.
    /// Guard builds a new hero at each read, so no two opponents share one.
    /// </summary>
    private static Opponent Opponent(int number) => new()
    {
        PlayerInfo = new PlayerInfo { PlayerId = $"AI{number}", Name = $"RIVAL{number}", Power = 100 * number, CaptainLevel = number, CreationTime = new DateTime(2024, 1, 1, 0, 0, 0, DateTimeKind.Utc) },
        HeroData = new StateHeroData { PlayerId = $"AI{number}", PlayerHeroes = [Guard], HeroIdsOfActiveSpells = [] },
        LootData = new StateLootData { PlayerId = $"AI{number}", Items = [], EquippedRunes = [], OfflineLootPerMinute = [] },
    };

    private ServerManager Join(Engine engine)
    {
        engine.Wall = Time;
        new SceneObject("OkayDialog").Add(new OkayDialog { Button = new(), ButtonText = new(), TitleText = new(), DialogText = new() });
        new SceneObject("Pictures").Add<PrefabFactory>();
        var client = new SceneObject("Root").Add<ServerManager>();
        client.SetBaseUrl(Server.Url);
        client.SetLoginId(null);
        return client;
    }
}

/// <summary>
/// A clock that only a test puts forward: it is never midnight by chance, and nobody sleeps because the machine is busy. As
/// no two things happen at once, each look at it is a microsecond after the one before. Who waits by it waits a hundredth.
/// </summary>
public sealed class ForwardClock : TimeProvider
{
    private long looks;

    public static DateTime Start { get; } = new(2030, 3, 6, 12, 0, 0, DateTimeKind.Utc);

    public TimeSpan Ahead { get; set; }

    /// <summary>
    /// Server threads and the game may ask at the same time, hence Interlocked. With Ahead at one
    /// day, the third look gives 7 March 2030, 12:00:00.000003.
    /// </summary>
    public override DateTimeOffset GetUtcNow() => Start + Ahead + TimeSpan.FromMicroseconds(Interlocked.Increment(ref looks));

    /// <summary>
    /// A wait of ten seconds ends after a tenth of a real second, however far Ahead is put; the
    /// period is passed on unchanged.
    /// </summary>
    public override ITimer CreateTimer(TimerCallback callback, object? state, TimeSpan dueTime, TimeSpan period) => base.CreateTimer(callback, state, dueTime / 100, period);
}
