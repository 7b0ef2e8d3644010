/*
 * Compares the time of saving one large player state on the game server with that on a minimal web
 * server over SQLite. Rows starts both in one temporary folder, logs in, and lets Row.Against send
 * the same bytes to each in turn. BareServer cuts the body into its top-level properties and
 * writes each as a row, all in one transaction. Both are reached through the same blocking Send,
 * so the client's share of the time is alike.
 */
using System.Net;
using System.Net.Http.Headers;
using System.Text;
using System.Text.Json;
using Microsoft.AspNetCore.Builder;
using Microsoft.AspNetCore.Hosting;
using Microsoft.Data.Sqlite;
using Microsoft.Extensions.Hosting;
using Vellumbra.LocalServer;
using Vellumbra.Model;
using ZorvaneGameServer.Model;
using ZorvaneServer.Model.Model.Equipment;

namespace Vellumbra.Benchmarks;

/// <summary>A player's whole state sent to the game server, against a bare server that cuts it into the same rows and writes them.</summary>
internal static class Saving
{
    /// <summary>
    /// Goes into the path and the parts of the state. The login body below spells the name out by
    /// itself, so a change here has to be made there too.
    /// </summary>
    private const string Player = "player";

    public static IEnumerable<Row> Rows()
    {
        var folder = Directory.CreateTempSubdirectory("vellumbra-saving").FullName;
        try
        {
            // Written once, before any timing, so that serialising isn't measured and both servers
            // get identical bytes.
            var body = Encoding.UTF8.GetBytes(ModelJson.Write(State()));
            using var server = GameServer.Start(new ServerOptions { DataFolder = folder, Content = new ServerContent(() => new(), () => [], () => "", 0, 0) });
            using var bare = new BareServer(Path.Combine(folder, "bare.db"));
            using var client = new HttpClient();
            // The answer is a JSON string, quotes included, which is why it is deserialised before
            // it goes into the header.
            var token = Send(client, HttpMethod.Post, $"{server.Url}/auth/token", """{"Username": "player", "Password": "secret"}"""u8.ToArray());
            client.DefaultRequestHeaders.Authorization = new AuthenticationHeaderValue("Bearer", JsonSerializer.Deserialize<string>(token));

            // Makes 500 unmeasured rounds and 2000 measured ones, each with one save to either
            // server, and divides the median times.
            yield return Row.Against(
                $"saving {body.Length / 1024} kB, against a bare server", 1.5,
                () => Send(client, HttpMethod.Put, $"{server.Url}/sync/{Player}", body),
                () => Send(client, HttpMethod.Put, bare.Url, body));
        }
        finally
        {
            // By now the client and both servers are disposed, as their scope is the try block.
            // This also runs when the caller stops enumerating early.
            Directory.Delete(folder, recursive: true);
        }
    }

    /// <summary>
    /// Blocks until the whole answer is read, so a measured time covers the full exchange. Any
    /// status but success throws, so a failed save can't pass for a fast one.
    /// </summary>
    private static byte[] Send(HttpClient client, HttpMethod method, string url, byte[] body)
    {
        using var request = new HttpRequestMessage(method, url) { Content = new ByteArrayContent(body) { Headers = { ContentType = new("application/json") } } };
        using var answer = client.Send(request);
        answer.EnsureSuccessStatusCode();
        using var content = new MemoryStream();
        answer.Content.ReadAsStream().CopyTo(content);
        return content.ToArray();
    }

    /// <summary>Somebody who has played for some weeks.</summary>
    private static AggregateStateData State() => new()
    {
        PlayerInfo = new PlayerInfo { PlayerId = Player, Name = "PLAYER", Power = 1e6, CaptainLevel = 20 },
        StateAchievementData = new StateAchievementData { PlayerId = Player, CollectedAchievementIds = [.. Enumerable.Range(0, 300)] },
        StateCurrencyData = new StateCurrencyData { PlayerId = Player, Gold = 1e9 },
        StateHeroData = new StateHeroData
        {
            PlayerId = Player,
            HeroIdsOfActiveSpells = [0, 1, 2],
            PlayerHeroes =
            [
                .. Enumerable.Range(0, 40).Select(id => new JobBasedHeroModel
                {
                    Id = id,
                    Name = $"Hero {id}",
                    BodyParts = new CharBodyParts(),
                    CharacterLevel = 200,
                    Jobs = [.. Enumerable.Range(0, 4).Select(job => new JobStats { JobDefinitionId = job, SkillTreeNodeLevels = Enumerable.Range(0, 30).ToDictionary(node => node), AssignedSkillIds = [1, 2, 3] })],
                }),
            ],
        },
        StateLevelData = new StateLevelData { PlayerId = Player, WorldProgress = [] },
        StateLootData = new StateLootData
        {
            PlayerId = Player,
            Items = [.. Enumerable.Range(0, 1000).Select(id => new UpgradableItem { Id = id, ItemId = 1_000 + id, ItemBaseLevel = 50, ItemUpgradeLevel = 3 })],
            EquippedRunes = [],
            OfflineLootPerMinute = [],
        },
        StateSocialData = new StateSocialData { PlayerId = Player, FriendIds = [] },
        StateWorkshopData = new StateWorkshopData { PlayerId = Player, BlueprintStacks = [], Workshops = [] },
    };

    /// <summary>The same web server and database doing the same writes, and nothing else.</summary>
    private sealed class BareServer : IDisposable
    {
        private readonly WebApplication host;
        private readonly SqliteConnection connection;

        public BareServer(string path)
        {
            // Without pooling, Dispose really closes the file, which Windows demands before the
            // folder can be deleted.
            connection = new SqliteConnection($"Data Source={path};Pooling=False");
            connection.Open();
            using var schema = connection.CreateCommand();
            // With the kind as key, repeated saves overwrite their rows and the table doesn't grow
            // from round to round.
            schema.CommandText = "pragma journal_mode = wal; pragma synchronous = normal; create table records (kind text primary key, record blob)";
            schema.ExecuteNonQuery();
            // Not disposed here, because the request handler goes on using this command and its
            // two parameters after the constructor has returned. They are shared, so requests have
            // to come one at a time, as Send makes them.
            var insert = connection.CreateCommand();
            insert.CommandText = "insert into records (kind, record) values ($kind, $record) on conflict do update set record = $record";
            var kind = insert.Parameters.Add("$kind", SqliteType.Text);
            var record = insert.Parameters.Add("$record", SqliteType.Blob);
            var builder = WebApplication.CreateEmptyBuilder(new());
            // Port 0 lets the system choose a free one.
            builder.WebHost.UseKestrelCore().ConfigureKestrel(kestrel => kestrel.Listen(IPAddress.Loopback, 0));
            host = builder.Build();
            // Given a handler, Run only adds it to the pipeline, for every path and method, and
            // doesn't block; Start below begins to listen.
            host.Run(async context =>
            {
                // Needs a Content-Length, which the byte array content of Send provides; without
                // one the cast throws.
                var body = new byte[(int)context.Request.ContentLength!];
                await context.Request.Body.ReadExactlyAsync(body);
                using var transaction = connection.BeginTransaction(deferred: true);
                // The command has to carry the connection's open transaction, or executing it
                // throws. If Write fails, disposing the transaction without a commit rolls all
                // rows back.
                insert.Transaction = transaction;
                Write(body);
                transaction.Commit();
            });
            host.Start();
            // The chosen port is known only after Start.
            Url = host.Urls.Single();

            void Write(byte[] state)
            {
                // For {"a":[1,2],"b":3} the first Read takes the opening brace. The value of "a"
                // starts at byte 5, Skip goes to its closing bracket, and BytesConsumed is 10, so
                // the record is bytes 5 to 9, [1,2]. On a plain value such as 3, Skip stays where
                // it is. The closing brace of the whole ends the loop.
                var reader = new Utf8JsonReader(state);
                reader.Read();
                while (reader.Read() && reader.TokenType == JsonTokenType.PropertyName)
                {
                    kind.Value = reader.GetString();
                    reader.Read();
                    var start = (int)reader.TokenStartIndex;
                    reader.Skip();
                    record.Value = state[start..(int)reader.BytesConsumed];
                    insert.ExecuteNonQuery();
                }
            }
        }

        public string Url { get; }

        /// <summary>
        /// The web server goes first, since its handler writes through the connection.
        /// </summary>
        public void Dispose()
        {
            ((IDisposable)host).Dispose();
            connection.Dispose();
        }
    }
}
