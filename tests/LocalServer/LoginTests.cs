/*
 * Tries how a game logs in, syncs and recovers when the server, the local files or another
 * player's records are at fault. Most tests log in, bring one side into a special state, log in
 * again and compare the local records with the server's. The last argument of the Get calls, or
 * localOnly, chooses the side: true reads the local file, false asks the server. SaveGold writes
 * 77 to the local side only, so 77 or 0 tells which side a record came from. StopServer,
 * RestartServer and Stored reach the server's database behind the game's back.
 */
using System.Text.Json.Nodes;

namespace Vellumbra.Tests.LocalServer;

/// <summary>No answer, no damaged file and no other player may cost anyone the game.</summary>
public class LoginTests : ServerFixture
{
    private string Id => Client.LoginId;

    /// <summary>
    /// Lies in the folder that RestartServer opens again, so changes made to the file are what the
    /// next server finds.
    /// </summary>
    private string ServerFile => Path.Combine(FolderOf("first"), "server.db");

    [Fact]
    public void A_new_player_is_stored_whole_and_comes_back_from_the_local_files()
    {
        LogIn();
        var data = Client.LoadedGameData!;
        Assert.StartsWith("*GUEST", Client.PlayerInfo.Name);
        Assert.Equal((10, 5), (data.CurrencyData.Gems, data.CurrencyData.PvpTickets));
        Assert.Null(Client.GetLootData(Id, localOnly: false, refresh: true)!.StackableItems);
        // An empty PK would mean that the server had no such record for the new player.
        Assert.All((DbEntry?[])[Client.GetPlayerInfo(false), Client.GetHeroData(false), Client.GetSocialData(Id, localOnly: false)], record => Assert.False(string.IsNullOrEmpty(record!.PK)));

        // Only the local file gets the gold. After the next login the game has 77 and the server
        // still 0, which proves that the local files were used.
        SaveGold(77);
        LogIn();
        Assert.Equal(77, Client.LoadedGameData!.CurrencyData.Gold);
        Assert.Equal(0, Client.GetCurrencyData(false)!.Gold);
    }

    [Fact]
    public void A_developers_game_needs_no_loading_screen()
    {
        const string balance = "tables/configuration/StatConfiguration";
        // The shipped table names a fixed server. Its address is replaced, so that LoadDebug finds
        // this test's server.
        var text = ContentPack.Shipped.Text($"{balance}.json").Replace("http://127.0.0.1:5080/prod", Server.Url);
        using var game = new Engine { Content = ContentPack.Shipped.With(balance, [new(".json", text)]), Wall = Time };
        // Adds by hand the managers that the test then initializes without a loading screen.
        ManagersInitializer.AddManagers(new SceneObject("Root"));
        ServerManager.Instance.LoadDebug();
        Assert.True(ServerManager.Instance.Initialize(isAway: false));
        Assert.Single(HeroManager.Instance.Heroes);
        Assert.Equal(284, JsonFileStore.Load<List<MasteryOrbBase>>("generatedOrbs")!.Count);
    }

    [Fact]
    public void An_error_is_not_taken_for_a_missing_account()
    {
        LogIn();
        SaveGold(77);
        // Token and clock work, and only the player record fails. So the login gets as far as the
        // question whether the account exists and receives an error for an answer.
        using var server = new StubServer(asked => asked switch
        {
            "POST auth/token" => (200, "\"token\""),
            "GET time" => (200, "\"2030-01-01T00:00:00Z\""),
            _ when asked.StartsWith("GET playerinfo") => (500, """{"error": "no disk space"}"""),
            _ => (200, ""),
        });
        Client.SetBaseUrl(server.Url);
        ExpectsFailures = true;
        LogIn();
        Assert.Contains("error contacting the server", Told);
        // A sync would mean that the game had taken the error for "no such player" and begun to
        // upload.
        Assert.DoesNotContain(server.Asked, asked => asked.Contains("sync"));
        Assert.Equal(77, Client.GetCurrencyData(true)!.Gold);
    }

    [Fact]
    public void A_server_without_the_player_takes_the_local_records()
    {
        LogIn();
        SaveGold(77);
        // One record is missing on both sides: locally from here on, and on the new server from
        // the start. The login has to make a new one.
        JsonFileStore.SetAside(Id, typeof(StateSocialData));
        // A folder of its own makes this a server that has never heard of the player.
        Server = StartServer("second");
        Client.SetBaseUrl(Server.Url);
        LogIn();
        Assert.Equal(77, Client.GetCurrencyData(false)!.Gold);
        Assert.Equal(77, Client.LoadedGameData!.CurrencyData.Gold);
        Assert.NotNull(Client.GetSocialData(Id, localOnly: false));
    }

    [Fact]
    public void What_the_server_cannot_read_any_more_costs_nobody_the_game_or_his_guild()
    {
        LogIn();
        SaveGold(77);
        var guild = Client.CreateGuild(Id, "The Owls", "owl")!.GuildId;
        Assert.True(Answer(done => Client.SendChatMessage(new() { ChatRoomId = "GLOBAL_1", Message = "Hello", Timestamp = Client.GetServerNow() }, done)).IsSuccess);
        // A lone brace is no complete JSON, so every row of the four tables is now unreadable, the
        // other players' rows included.
        Stored("update players set info = '{'");
        Stored("update guilds set guild = '{'");
        Stored("update chat set line = '{'");
        Stored("update mail set mail = '{'");
        LogIn();
        // The guild id is back on both sides, although the server's own player row could not be
        // read.
        Assert.Equal(("", guild, guild), (Told, Client.PlayerInfo.GuildId, Client.GetPlayerInfo(false)!.GuildId));
        Assert.Equal(77, Client.GetCurrencyData(false)!.Gold);
        // The guild keeps its name and its founder, too.
        Assert.Equal([("The Owls", 1), ("Wolves", 1)], Client.ListGuilds()!.Select(one => (one.GuildName, one.RankByMemberPlayerId!.Count)));
        // Unreadable lines are left out and the call still answers. Mail and leaderboard below
        // must answer as well.
        Assert.Empty(Client.GetLatestChatMessageLines("GLOBAL_1", DateTime.UnixEpoch)!);
        Assert.NotNull(Client.GetMailboxItems());
        Assert.NotNull(Client.GetLeaderboard(Id, LeaderboardType.WorldStars, 5));
    }

    /// <summary>
    /// The file is damaged once under a running server and once between two runs.
    /// </summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_damaged_server_file_costs_nobody_the_game(bool isInUse)
    {
        LogIn();
        SaveGold(77);
        if (isInUse)
        {
            AwaitNews();

            // The server reads anew what another program has changed.
            Stored("insert into log (line) values ('')");
            // Moves everything from the write-ahead log into the main file and empties the log.
            // Otherwise the server could still read good pages from the log.
            Stored("pragma wal_checkpoint(truncate)");
        }
        else
        {
            StopServer();
        }

        // The first 8192 bytes stay, so the file still begins like a database and the damage shows
        // only when later pages are read.
        File.WriteAllBytes(ServerFile, [.. File.ReadAllBytes(ServerFile).Select((value, at) => at < 8192 ? value : (byte)0xA5)]);
        if (!isInUse)
        {
            RestartServer();
        }

        LogIn();
        // The gold was only in the local files, so the login has stored it in the new database.
        Assert.Equal(77, Client.GetCurrencyData(false)!.Gold);
        Assert.Equal("", Told);
        // The server's own players are there again as well.
        Assert.Equal("RIVAL1", Client.GetPlayerInfo("AI1", localOnly: false)!.Name);
        // The damaged file is kept under another name, and just once.
        Assert.Single(Directory.GetFiles(FolderOf("first"), "server.db.damaged-*"));
    }

    /// <summary>The log of the killed server still lies there.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_backup_of_the_server_is_what_it_was_also_when_it_is_put_back_after_a_crash(bool isCopiedWhileItRuns)
    {
        LogIn();
        // The guild exists before the copy is made, and its founder leaves it afterwards. His
        // membership later tells which state is in force.
        var guild = Client.CreateGuild(Id, "The Owls", "owl")!.GuildId;
        StopServer();
        if (isCopiedWhileItRuns)
        {
            RestartServer();
            File.Copy(ServerFile, ServerFile + ".backup");

            // The log that is left continues a file that has grown.
            Grow();
            // Empties the log, so that the next Grow starts a new one on top of a main file larger
            // than the backup.
            Stored("pragma wal_checkpoint(truncate)");
            Grow();
        }
        else
        {
            File.Copy(ServerFile, ServerFile + ".backup");
            RestartServer();
        }

        LogIn();
        // This change must be gone once the backup is back.
        Client.ExecuteRequest(HttpMethod.Put, $"guild/{guild}/member/{Id}/leave");
        // Copied before Dispose, because SQLite removes the log when the last connection closes
        // cleanly.
        File.Copy(ServerFile + "-wal", ServerFile + ".log");
        Server.Dispose();
        // The old main file now lies beside a newer log, as it would after a crash and a restored
        // backup.
        File.Move(ServerFile + ".backup", ServerFile, overwrite: true);
        File.Move(ServerFile + ".log", ServerFile + "-wal");
        RestartServer();
        LogIn();
        Assert.Equal("", Told);
        // Had the leftover log been applied to the backup, the founder would be missing here.
        Assert.Equal([Id], Client.GetGuild(guild)!.RankByMemberPlayerId!.Keys);

        // Counts from 1 to 99 and writes a line for each: 999 random bytes are 1998 hex digits, so
        // one call adds about 198,000 characters.
        void Grow() => Stored("with recursive number(i) as (select 1 union all select i + 1 from number where i < 99) insert into log (line) select hex(randomblob(999)) from number");
    }

    [Fact]
    public void A_forced_sync_takes_the_servers_records_once()
    {
        LogIn();
        // Leaves the mark on the server that its records are to win over the local ones.
        Client.SyncStateToServerInternal(forceSyncFromServer: true);
        SaveGold(77);
        // The sync below is to run as in a game that has finished loading.
        new SceneObject("Initializer").Add<ManagersInitializer>().IsInitialized = true;
        Client.SyncStateToServerInternal(null, forceSyncFromServer: false);
        Engine.Step();
        Assert.Contains("error contacting the server", Told);
        // While the mark stands, the local 77 must not get through.
        Assert.Equal(0, Client.GetCurrencyData(false)!.Gold);

        LogIn();
        // The login took the server's 0 in place of the local 77.
        Assert.Equal(0, Client.LoadedGameData!.CurrencyData.Gold);
        // The mark is cleared a while after the login, first seen on the server. If it stayed,
        // every later login would throw away local progress.
        Until(() => !Client.GetPlayerInfo(false)!.ForceSyncFromServer);
        Assert.False(Client.GetPlayerInfo(true)!.ForceSyncFromServer);
    }

    [Fact]
    public void A_slow_server_gets_one_sync_at_a_time_and_lets_the_player_go()
    {
        LogIn();
        new SceneObject("Initializer").Add<ManagersInitializer>().IsInitialized = true;
        // Holds back the answer to each sync until the test allows it. Is declared before the
        // server and so disposed after it, as a request may still be waiting on it.
        using var answers = new ManualResetEventSlim();
        using var server = new StubServer(asked =>
        {
            if (asked.StartsWith("PUT sync"))
            {
                answers.Wait();
            }

            return (200, asked.StartsWith("GET playerinfo") ? """{"PK": "1"}""" : "");
        });
        Client.SetBaseUrl(server.Url);
        // Counts the callbacks of finished syncs, not the requests.
        var stored = 0;
        Sync();
        Until(() => server.Asked.Any(IsSync));
        Sync();
        Sync();
        // Must return while the first sync still hangs. If it waited for the answer, the test
        // would never reach the line that releases it.
        Client.HandleApplicationQuit();
        // The two later calls and the quit have sent nothing of their own so far.
        Assert.Single(server.Asked, IsSync);
        answers.Set();
        // Three callbacks but two requests: the first sync, and one more that serves both calls
        // that came meanwhile.
        Until(() => stored == 3);
        Assert.Equal(2, server.Asked.Count(IsSync));

        void Sync() => Client.SyncSaveStateToServer(() => stored++);

        static bool IsSync(string asked) => asked.StartsWith("PUT sync");
    }

    [Fact]
    public void Records_that_arrive_late_displace_no_newer_ones()
    {
        LogIn();
        // Collects the records as they are now, to be sent later as a batch that was long on its
        // way.
        var late = new AggregateStateData { PlayerInfo = Client.GetPlayerInfo(true)! };
        foreach (var kind in RecordKind.All)
        {
            late.Set(kind, (StateBase)JsonFileStore.Load(Id, kind.Type, decipher: true)!);
        }

        // Gives the records saved below a later time than the batch, by which the server can tell
        // old from new.
        Time.Ahead += TimeSpan.FromSeconds(1);
        SaveGold(77);
        Client.SavePlayerInfo(Client.PlayerInfo, localOnly: true, forceSyncFromServer: false);
        Client.SyncStateToServerInternal(forceSyncFromServer: false);
        // Is not refused; its older records just don't replace the newer ones.
        Client.ExecuteRequest(HttpMethod.Put, $"sync/{Id}", late);
        Assert.Equal(77, Client.GetCurrencyData(false)!.Gold);
    }

    [Fact]
    public void A_slow_answer_does_not_put_the_clock_wrong()
    {
        var delay = TimeSpan.FromSeconds(10);
        // The clock moves 10 seconds while the request is under way, and the answer tells the time
        // at its end.
        using var server = new StubServer(_ =>
        {
            Time.Ahead += delay;
            return (200, $"\"{Time.GetUtcNow().UtcDateTime:O}\"");
        });
        Client.SetBaseUrl(server.Url);
        Assert.True(Client.SyncServerTime());
        // Compared with the time of asking, the offset would be 10 seconds, and with half the
        // round trip added, 5. Only the time of arrival gives zero.
        Assert.Equal(TimeSpan.Zero, Client.ServerTimeOffset);
    }

    [Theory]
    [InlineData("99.0.0", true)]
    [InlineData("0.25.0", false)]
    public void Only_a_game_that_a_newer_version_has_saved_is_left_alone(string version, bool isNewer)
    {
        LogIn();
        Client.PlayerInfo.ClientVersion = version;
        // The version goes into the local record, which is what the next login looks at.
        Client.SavePlayerInfo(Client.PlayerInfo, localOnly: true, forceSyncFromServer: false);
        ExpectsFailures = isNewer;
        LogIn();
        // The message has to name the version that saved the game. An older version must not bring
        // it up.
        Assert.Equal(isNewer, Told.Contains($"newer version of Vellumbra, {version}"));
    }

    [Fact]
    public void Who_finds_his_name_taken_on_another_server_is_told_what_the_others_see()
    {
        LogIn();
        // A player of the server's own has this name, on every server that the tests start.
        Client.PlayerInfo.Name = "RIVAL1";
        Client.SavePlayerInfo(Client.PlayerInfo, localOnly: true, forceSyncFromServer: false);
        // This server doesn't know the player, so his local record arrives there with a name that
        // is taken.
        Client.SetBaseUrl(StartServer("second").Url);
        LogIn();
        Client.TakeServersName(Client.PlayerInfo.Name);
        Until(() => Told != "");
        // He is a guest again, and his own game shows the same name as the server.
        Assert.True(Client.IsGuest);
        Assert.Equal(Client.GetPlayerInfo(false)!.Name, Client.PlayerInfo.Name);
    }

    [Fact]
    public void A_record_without_a_name_takes_the_one_that_others_see()
    {
        LogIn();
        Client.PlayerInfo.Name = "SOMEBODY7";
        Client.SavePlayerInfo(Client.PlayerInfo, localOnly: true, forceSyncFromServer: false);
        // The server has to know the name before the local record loses it.
        Client.SyncStateToServerInternal(forceSyncFromServer: false);
        Client.PlayerInfo.Name = null!;
        Client.SavePlayerInfo(Client.PlayerInfo, localOnly: true, forceSyncFromServer: false);
        // The local record still counts; only the missing name is filled in from the server.
        LogIn();
        Assert.Equal("SOMEBODY7", Client.PlayerInfo.Name);
    }

    [Fact]
    public void A_lost_record_comes_back_from_the_server_with_its_kinds()
    {
        LogIn();
        // Two different classes share one queue. Their kinds must be written along with them, or
        // the items could not come back as what they were.
        Client.SaveWorkshopData(
            new StateWorkshopData { BlueprintStacks = [], Workshops = [new ZorvaneServer.Model.Model.Equipment.Workshop { WorkQueue = [new BlueprintProductionItem { BlueprintId = 1 }, new ItemUpgradeProductionItem { UpgradableItemId = 2 }] }] }, localOnly: true);
        Client.SyncStateToServerInternal(forceSyncFromServer: false);
        // Without the local file the login has to fetch the record from the server.
        JsonFileStore.SetAside(Id, typeof(StateWorkshopData));
        LogIn();
        Assert.Collection(
            Client.LoadedGameData!.WorkshopData.Workshops.Single().WorkQueue,
            first => Assert.Equal(1, Assert.IsType<BlueprintProductionItem>(first).BlueprintId),
            second => Assert.Equal(2, Assert.IsType<ItemUpgradeProductionItem>(second).UpgradableItemId));
    }

    /// <summary>Friends don't all install a new version on the same day.</summary>
    [Fact]
    public void Games_of_earlier_versions_lack_a_record_and_later_ones_find_theirs_again()
    {
        LogIn();
        SaveGold(77);
        // The social record's time is noted before the sync, to show afterwards that the sync
        // didn't touch it.
        var (known, later) = (Client.GetSocialData(Id, localOnly: false), $$"""{"PlayerId":"{{Id}}","Dragons":[{"$type":"ZorvaneServer.Model.Dragon, ZorvaneServer.Model"}]}""");
        // Is built by hand to be both at once: an earlier game's sync, as the social record is
        // missing, and a later one's, as it brings a kind that the model lacks.
        Client.ExecuteRequest(HttpMethod.Put, $"sync/{Id}", new JsonObject
        {
            ["PlayerInfo"] = JsonNode.Parse(ModelJson.Write(Client.GetPlayerInfo(true))),
            ["StateCurrencyData"] = JsonNode.Parse(ModelJson.Write(Client.GetCurrencyData(true))),
            ["StateDragonData"] = JsonNode.Parse(later),
        });
        // The gold was taken, and the record that was not sent kept its old time.
        Assert.Equal((77, known!.LastUpdated), (Client.GetCurrencyData(false)!.Gold, Client.GetSocialData(Id, localOnly: false)!.LastUpdated));
        var dragons = Client.ExecuteRequest<JsonObject>(HttpMethod.Get, $"dragondata/{Id}")!;
        // The type name comes back as it was sent, although no such class exists here.
        Assert.Equal("ZorvaneServer.Model.Dragon, ZorvaneServer.Model", (string?)dragons["Dragons"]![0]!["$type"]);
        // A player who has stored none gets an empty answer, not an error.
        Assert.Null(Client.ExecuteRequest<JsonObject>(HttpMethod.Get, $"dragondata/AI1"));
        Assert.Empty(Client.ExecuteRequest<JsonArray>(HttpMethod.Post, $"dragondata", new[] { Id, "AI1" })!);
    }

    /// <summary>Otherwise the week's tasks come next year.</summary>
    [Fact]
    public void What_a_clock_ahead_has_noted_happened_now_when_it_was_set_back()
    {
        // The player is created under this clock, so all his first dates lie a year ahead.
        Time.Ahead = TimeSpan.FromDays(365);
        LogIn();
        Client.SaveAchievementData(new() { WeeklyCalculatedDate = Client.GetServerNow().Date }, validate: true, localOnly: true);
        Time.Ahead = TimeSpan.Zero;
        LogIn();

        var (data, now) = (Client.LoadedGameData!, Client.GetServerNow());
        // Dates ahead of the present are drawn back to today, so that the weekly and daily steps
        // go on from now and not in a year.
        Assert.Equal((now.Date, now.Date), (data.AchievementData.WeeklyCalculatedDate, data.CurrencyData.LastCurrencyConversionReset));
        // Times of day are drawn back to the moment of the login; the minute allows for the time
        // that the test takes.
        Assert.All([data.PlayerInfo.CreationTime, data.CurrencyData.LastPvpTicketIncrement], date => Assert.InRange(date, now.AddMinutes(-1), now));
    }

    [Fact]
    public void A_record_that_breaks_a_manager_is_replaced_by_an_older_one_only_if_the_player_wants_it()
    {
        LogIn();
        SaveGold(77);
        // From here on the local records hold 77 gold and the server 0, so the end shows which of
        // them are in use.
        Client.SavePlayerInfo(Client.PlayerInfo, localOnly: true, forceSyncFromServer: false);
        // Has to be filled by hand, since no scene supplies its texts and buttons.
        var question = new YesNoDialog
        {
            TitleText = new(),
            QuestionText = new(),
            PositiveButton = new(),
            NegativeButton = new(),
            PositiveButtonText = new(),
            NegativeButtonText = new(),
        };
        new SceneObject("Question").Add(question);
        // Throws as soon as records are handed to it, so every Initialize below fails.
        new SceneObject("Manager").Add<BrokenManager>();
        // Away from home the player only gets a message, and no question that could cost him
        // records.
        Assert.False(Client.Initialize(isAway: true));
        Until(() => Told != "");
        Assert.EndsWith("you can go on at home.", Told);
        OkayDialog.Instance.Close();
        // Is put in only now, so the attempt made away is not counted in the list below.
        var counter = new Counter();
        Engine.SetOwn<Platform>(counter);
        Assert.False(Client.Initialize(isAway: false));
        // A single failure was reported, with three parameters.
        Assert.Equal([("DataCorrupted", "message"), ("DataCorrupted", "stacktrace"), ("DataCorrupted", "PlayerId")], counter.Counted);
        Until(() => question.IsOpen);
        // As long as the question is open, nothing has been replaced.
        Assert.Equal(77, Client.GetCurrencyData(true)!.Gold);

        question.YesClicked();
        Until(() => Told != "");
        Assert.False(Client.IsLoggedIn);
        Assert.StartsWith("Local data appears to have been corrupted.", Told);
        // Only after Yes does the server's older record, with 0 gold, take the place of the local
        // one.
        Assert.Equal(0, Client.GetCurrencyData(true)!.Gold);
    }

    [Fact]
    public void Nobody_writes_or_logs_in_as_another()
    {
        LogIn();
        var other = AnotherGame();
        // The second game's calls need its own engine to be current. The first one is made current
        // again before the final check.
        other.Engine.MakeCurrent();
        other.SetLoginId(Id);
        // Knowing somebody's id is not enough to get a token for it.
        Assert.Throws<ServerException>(other.RefreshAuthToken);

        other.SetLoginId(null);
        // With an id of its own the other game gets a valid token. It then takes the first
        // player's id but keeps that token, so the refusals below concern the owner and not a
        // missing login.
        other.CreateNewPlayer();
        other.SetLoginId(Id);
        other.SetPlayerInfo(new PlayerInfo { PlayerId = Id, Name = "THIEF" });
        Assert.Throws<ServerException>(() => other.ExecuteRequest(HttpMethod.Put, $"playerinfo/{Id}", other.PlayerInfo));
        Assert.Throws<ServerException>(() => other.GetCurrencyData(false));
        Engine.MakeCurrent();
        // The name is the old one, so the refused write left no trace.
        Assert.StartsWith("*GUEST", Client.GetPlayerInfo(false)!.Name);
    }

    /// <summary>
    /// The cases are a record for somebody else, a type name that is no record's, and a number too
    /// large for a double. Send puts the login id in place of ME.
    /// </summary>
    [Theory]
    [InlineData("currencydata", """{"PlayerId": "AI1"}""")]
    [InlineData("workshopdata", """{"PlayerId": "ME", "Workshops": [{"$type": "System.IO.FileInfo, System.Runtime"}]}""")]
    [InlineData("playerinfo", """{"PlayerId": "ME", "Power": 1e999}""")]
    public void A_record_that_nobody_may_send_is_refused(string kind, string record)
    {
        LogIn();
        Assert.Throws<ServerException>(() => Send(Client, kind, record));
    }

    /// <summary>
    /// The cases are a number where a list belongs, a list with no hero in it, and a hero at the
    /// highest level that an int can hold.
    /// </summary>
    [Theory]
    [InlineData("5")]
    [InlineData("[null]")]
    [InlineData("""[{"CharacterLevel": 2147483647, "Jobs": [{"JobDefinitionId": 6, "IsActive": true}]}]""")]
    public void A_record_that_cannot_be_played_harms_nobody_else(string heroes)
    {
        LogIn();
        var other = AnotherGame();
        other.Engine.MakeCurrent();
        other.CreateNewPlayer();
        // Is accepted, unlike the records in the test above, so the server now holds heroes that
        // nobody can fight.
        Send(other, "herodata", $$"""{"PlayerId": "ME", "HeroIdsOfActiveSpells": [], "PlayerHeroes": {{heroes}}}""");
        Assert.NotNull(other.GetEloRecord(PvpConstants.ELO_5v5_ID, other.LoginId));
        Engine.MakeCurrent();
        Assert.Null(Client.GetHeroData(other.LoginId, localOnly: false));
        // When several players are asked for, the bad record is left out and the good one still
        // comes.
        Assert.Equal([Id], Client.GetHeroData([other.LoginId, Id]).Select(heroes => heroes.PlayerId));
        // Asked 50 times, since a single answer would prove little about an opponent who may be
        // drawn by chance.
        Assert.All(Enumerable.Range(0, 50), _ => Assert.StartsWith("AI", Client.GetEloOpponent(PvpConstants.ELO_5v5_ID, Id)!.PlayerInfo.PlayerId));
    }

    [Fact]
    public void A_table_that_cannot_be_read_costs_no_record()
    {
        LogIn();
        SaveGold(77);
        // A ContentException blames the tables and not the records, so the player reads its own
        // message and his records stay.
        new SceneObject("Manager").Add(new BrokenManager { Problem = new ContentException("Install the game again.") });
        Assert.False(Client.Initialize(isAway: false));
        Until(() => Told != "");
        Assert.Equal("Install the game again.", Told);
        Assert.Equal(77, Client.GetCurrencyData(true)!.Gold);
    }

    /// <summary>A game gives up at anything but an answer or a refusal.</summary>
    [Theory]
    [InlineData("PUT", "herodata/ME", """{"PlayerId": "ME", "\uD800": 1}""")]
    [InlineData("PUT", "herodata/ME", """{"PlayerId": "ME", "PK": "", "PlayerHeroes": [{"Name": "\uD800"}]}""")]
    [InlineData("GET", "system/getplayers/lastupdated/9223372036854775807", "")]
    [InlineData("GET", "system/getplayers/lastupdated/-9223372036854775808", "")]
    public void Half_characters_and_endless_numbers_are_answered_or_refused(string method, string path, string body)
    {
        Client.SetBaseUrl(StartServer("tools", tools: true).Url);
        LogIn();
        using var http = new HttpClient();
        using var request = new HttpRequestMessage(new(method), Client.BaseUrl + path.Replace("ME", Id)) { Content = new StringContent(body.Replace("ME", Id)) };
        request.Headers.Authorization = new("Bearer", Client.AuthToken);
        // Any other status, such as 500, fails the test, and so does a connection that breaks off.
        Assert.Contains((int)http.Send(request).StatusCode, (int[])[200, 400]);
    }

    [Fact]
    public void Only_the_server_gives_rights_and_names_are_unique()
    {
        LogIn();
        GameExtensions.BadWords = GameExtensions.ParseBadWords("badword");
        var before = Client.PlayerInfo.CreationTime;
        // Case makes no difference: "rival1" is taken by RIVAL1.
        Assert.Equal("Name already in use.", Client.ValidatePlayerName("rival1"));
        Assert.Equal("Invalid name.", Client.ValidatePlayerName("BadWord"));
        // A name that begins like a guest's is treated as if none had been entered.
        Assert.Equal("Please enter your name before continuing.", Client.ValidatePlayerName("Guesthouse"));
        Assert.Null(Client.ValidatePlayerName("Anna"));

        // The game claims rights and an earlier birth for itself. Of all this the server may take
        // over only the new name.
        Client.PlayerInfo.IsAdmin = Client.PlayerInfo.IsChatModerator = true;
        Client.PlayerInfo.CreationTime = new DateTime(2001, 1, 1, 0, 0, 0, DateTimeKind.Utc);
        Client.RenamePlayer("Anna");
        Until(() => Client.GetPlayerInfo(false)!.Name == "ANNA");
        var stored = Client.GetPlayerInfo(false)!;
        Assert.Equal((false, false, before), (stored.IsAdmin, stored.IsChatModerator, stored.CreationTime));

        // A line break at the end must not make a taken name pass for a new one.
        foreach (var taken in (string[])["RIVAL1", "RIVAL1\n"])
        {
            Client.PlayerInfo.Name = taken;
            Client.ExecuteRequest(HttpMethod.Put, $"playerinfo/{Id}", Client.PlayerInfo);
            // The request itself goes through, but the player keeps the name he had.
            Assert.Equal("ANNA", Client.GetPlayerInfo(false)!.Name);
        }

        // What was sent before the name changed may come after it.
        Client.ExecuteRequest(HttpMethod.Put, $"playerinfo/{Id}", new PlayerInfo { PlayerId = Id, Name = "OLDNAME", LastUpdated = stored.LastUpdated.AddSeconds(-1) });
        Assert.Equal("ANNA", Client.GetPlayerInfo(false)!.Name);

        // Whoever can't have the wished name is called by the id, which another may have for a name.
        Client.ExecuteRequest(HttpMethod.Put, $"playerinfo/{Id}", new PlayerInfo { PlayerId = Id, Name = "*GUEST77", LastUpdated = Client.GetServerNow() });
        var other = AnotherGame();
        other.Engine.MakeCurrent();
        other.SetLoginId("77");
        other.ExecuteRequest(HttpMethod.Put, $"playerinfo/77", new PlayerInfo { PlayerId = "77", Name = "RIVAL1" });
        // RIVAL1 is taken, so id 77 falls back to *GUEST77. The first player has just taken that
        // name, so an X is added.
        Assert.Equal("*GUEST77X", other.GetPlayerInfo(false)!.Name);
    }

    /// <summary>The game tells of its new player without waiting. Where that finds no server, it says that the connection is lost.</summary>
    private void AwaitNews() => Until(() => Stored("select count(*) from log") is > 0L);

    /// <summary>
    /// Waits for the new player's report to arrive, because a server stopped earlier would make the
    /// game tell of a lost connection and spoil the checks of Told.
    /// </summary>
    private void StopServer()
    {
        AwaitNews();
        Server.Dispose();
    }

    /// <summary>
    /// Opens the same data folder again. The client has to be given the new address, or it would go
    /// on asking the stopped server.
    /// </summary>
    private void RestartServer()
    {
        Server = StartServer("first");
        Client.SetBaseUrl(Server.Url);
    }

    /// <summary>
    /// Only the gold varies; the other figures are fixed, with 10 gems and 5 tickets as a new
    /// player has. The server learns nothing of it before a sync.
    /// </summary>
    private void SaveGold(double gold) => Client.SaveCurrencyData(gold, 10, 1, 1, default, 5, default, 5, localOnly: true);

    /// <summary>
    /// Sends a bare JSON tree instead of a model object, so records can go out that the model
    /// classes could not express.
    /// </summary>
    private static void Send(ServerManager game, string kind, string record) =>
        game.ExecuteRequest(HttpMethod.Put, $"{kind}/{game.LoginId}", JsonNode.Parse(record.Replace("ME", game.LoginId)));

    /// <summary>
    /// Fails when Initialize hands out the records. The kind of Problem decides what the game does
    /// next: the default is taken for a damaged record, a ContentException for damaged tables.
    /// </summary>
    private sealed class BrokenManager : Component, IKeepsRecords
    {
        public Exception Problem { get; init; } = new InvalidDataException("No such item.");

        public RecordOrder RecordOrder => RecordOrder.Items;

        public void LoadRecords(LoadedGameData data) => throw Problem;
    }

    private sealed class Counter : Platform
    {
        public List<(string, string)> Counted { get; } = [];

        public override bool CountsEvents => true;

        /// <summary>
        /// Keeps one pair for each parameter, made of the event's name and the parameter's key. The
        /// values are dropped, as a stack trace could not be compared.
        /// </summary>
        public override void CountEvent(string name, IReadOnlyList<KeyValuePair<string, object>> parameters) => Counted.AddRange(parameters.Select(one => (name, one.Key)));
    }
}
