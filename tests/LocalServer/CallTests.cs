/*
 * Sends the game's real client calls to the local server and checks what comes back. The table
 * pairs a name with a call and a condition, and one test runs it in order for a new player, while
 * another sends messages, codes, gifts, referrals and battle results and checks their effects. A
 * third runs both against a database built from a stored script. The order of the table matters:
 * "survival" expects the player to have no rank yet, and "survival level" then submits a result
 * that puts him first.
 */
namespace Vellumbra.Tests.LocalServer;

/// <summary>The game's every call gets an answer that it can read.</summary>
public class CallTests : ServerFixture
{
    /// <summary>
    /// Has to be a constant, because the table also uses it inside a property pattern.
    /// </summary>
    private const string League = PvpConstants.ELO_5v5_ID;

    /// <summary>Each call with what its answer must hold.</summary>
    private static readonly OrderedDictionary<string, Func<ServerManager, object?>> Calls = new()
    {
        ["time"] = game => game.SyncServerTime(),
        ["own account"] = game => game.GetPlayerInfo(false)!.PK,
        ["heroes"] = game => game.GetHeroData(false)!.PlayerHeroes.Single().Name,
        ["items"] = game => game.GetLootData(false)!.PK,
        ["currencies"] = game => game.GetCurrencyData(false)!.Gems == 10,
        ["workshops"] = game => game.GetWorkshopData(false)!.Workshops,
        ["achievements"] = game => game.GetAchievementData(false)!.PK,
        ["levels"] = game => game.GetLevelData(false)!.WorldProgress[0],
        ["social"] = game => game.GetSocialData(game.LoginId, localOnly: false)!.FriendIds,
        ["accounts"] = game => game.GetPlayerInfo(["AI3", "nobody", "AI1", "AI3"]).Select(one => one.PlayerId).SequenceEqual(["AI3", "AI1"]),
        ["all heroes"] = game => game.GetHeroData(["AI1", "AI2"]).Count == 2,
        ["all items"] = game => game.GetLootData(["AI1", "AI2"]).Count == 2,
        ["nobody"] = game => game.GetPlayerInfo("nobody", localOnly: false)!.PlayerId == null && game.GetHeroData("nobody", localOnly: false) == null,
        ["name"] = game => game.GetPlayerIdFromName("Rival2") == "AI2" && game.GetPlayerIdFromName("a/b") == null,
        ["chat"] = game => game.GetLatestChatMessageLines("GLOBAL_1", DateTime.UnixEpoch),
        ["chat count"] = game => game.GetChatMessageCount("GLOBAL_1", DateTime.UnixEpoch) == 0,
        ["mail"] = game => game.GetMailboxItems()!.Single().AttachedItems,
        ["mail count"] = game => game.GetMailboxItemCount() == 1,
        ["guilds"] = game => game.ListGuilds()!.Single().GuildSettings,
        ["guild"] = game => game.GetGuild("wolves")!.RankByMemberPlayerId!.Single(),
        ["standing"] = game => game.GetEloRecord(League, game.LoginId)!.Rating > 0,
        ["made-up player or world"] = game => game.GetEloRecord(League, "nobody") == null && game.GetSurvivalRankingTable(77, refresh: true) == null,
        ["place"] = game => game.GetEloRating(League, "AI12") == 1,
        ["opponent"] = game => game.GetEloOpponent(League, game.LoginId) is { PlayerInfo: not null, HeroData: not null, LootData: not null, RankingTableId: League, PointsForWin: > 0, PointsForLose: < 0 },
        ["matchup"] = game => game.GetEloRecordAndOpponent(League) is ({ PlayerId: not null }, { Record: not null }),
        ["page"] = game => game.GetEloRecordPage(League, 0)!.Records[0].PlayerId == "AI12",
        ["page past the end"] = game => game.GetEloRecordPage(League, 99)!.Records.Length > 0,
        ["own page"] = game => game.GetEloRecordPageOfPlayer(League, "AI1")!.PageStartRank == 1,
        ["battles"] = game => game.GetBattleRecords(League, game.LoginId),
        ["history"] = game => game.GetPvpHistory(game.LoginId),
        ["tournament"] = game => game.JoinTournement(game.LoginId).Players!.Single(one => one.PlayerId == game.LoginId),
        ["opponents"] = game => game.GetTournementOpponents(game.JoinTournement(game.LoginId).PK!, game.LoginId)!.Count == 3,
        ["leaderboard"] = game => game.GetLeaderboard("AI12", LeaderboardType.Power, 5) is { PlayerRank: 1, Leaderboard.Count: 5 },
        ["unranked"] = game => game.GetLeaderboard(game.LoginId, LeaderboardType.CreepsKilled, 5)!.PlayerRank == 0,
        ["survival"] = game => game.GetSurvivalRankingTable(2, refresh: true) is { WorldDefinitionId: 2, LootTable.RankToItemStack.Count: > 0, Players.Count: > 0 } table
            && game.GetSurvivalRankingTable(table.PK!) is { Players: null } && game.GetSurvivalRankingTableWithPlayers(table.PK!) is { Players: not null }
            && table.Players.MaxBy(one => one.Power)!.Points == table.Players.Max(one => one.Points) && game.GetSurvivalRank(table.PK!, game.LoginId) == -1,
        ["survival level"] = game => game.ExecuteRequest<SurvivalZoneRanking>(HttpMethod.Get, $"SurvivalRanking/submit/{game.LoginId}/2/500") is { } table && game.GetSurvivalRank(table.PK!, game.LoginId) == 1,
        ["sign-in"] = game => game.LinkSocialLogin("me", isCurrentlyActive: true, switchAccount: false) == null,
    };

    [Fact]
    public void Every_call_is_answered()
    {
        Client.RefreshAuthToken();
        // The calls ask about LoginId, so the player has to exist before the table is run.
        Client.CreateNewPlayer();
        // A call fails if it gives null or false; whatever else it returns counts as an answer.
        // What is left are the keys of the failed calls, so the assertion's message names them. An
        // exception ends the test at that call.
        Assert.Empty(Calls.Where(call => call.Value(Client) is null or false).Select(call => call.Key));
        // The log is read after one more step, so that whatever surfaces in that step counts as
        // well.
        Engine.Step();
        Assert.Empty(Engine.Log.Lines);
    }

    [Fact]
    public void Every_call_is_answered_from_a_file_that_the_first_version_has_begun()
    {
        // The order matters: the server lets go of its database, the file is deleted, the script
        // builds the old tables, and only then does a server start on that folder.
        Server.Dispose();
        File.Delete(Path.Combine(FolderOf("first"), "server.db"));
        Stored(File.ReadAllText(Path.Combine(AppContext.BaseDirectory, "Saves", "server.sql")));
        Server = StartServer("first");
        // The client still holds the address of the server that was disposed.
        Client.SetBaseUrl(Server.Url);
        Every_call_is_answered();
        // Creates a player of its own, so it doesn't depend on what the calls before it have left
        // with theirs.
        Every_report_is_answered();
    }

    [Fact]
    public void Every_report_is_answered()
    {
        Client.CreateNewPlayer();
        var player = Client.LoginId;
        var line = new ChatMessageLine { ChatRoomId = "GLOBAL_1", Message = "[FF0000]Hello", Timestamp = Client.GetServerNow() };
        Assert.True(Answer(done => Client.SendChatMessage(line, done)).IsSuccess);
        // Sending the very same line again succeeds but adds nothing, as Single shows below. The
        // line is sent without a name or id, yet comes back with both, and its colour tag is kept
        // as written.
        Assert.True(Answer(done => Client.SendChatMessage(line, done)).IsSuccess);
        var said = Client.GetLatestChatMessageLines("GLOBAL_1", Client.GetServerNow())!.Single();
        Assert.Equal(("[FF0000]Hello", Client.PlayerInfo.Name, player), (said.Message, said.PlayerName, said.PlayerId));
        // The report names the message only by its two keys, but what is stored must also say who
        // wrote it.
        Assert.True(Answer(done => Client.ReportChatMessage(new ReportedChatMessage { MessagePK = said.PK!, MessageSK = said.SK! }, done)).IsSuccess);
        Assert.Equal(player, ModelJson.Read<ReportedChatMessage>((string)Stored("select report from chat_reports")!)!.ReportedPlayerId);

        Assert.True(Answer(done => Client.RedeemBonusCode("hello", done)).IsSuccess);
        // Upper and lower case make no difference to a code, so this is the second use of "hello".
        // The slash in "a/b" further down must not break the request: the answer is the one for an
        // unknown code.
        Assert.Equal("You have already used this code.", Answer(done => Client.RedeemBonusCode("HELLO", done)).Content);
        Assert.Equal("This code has expired.", Answer(done => Client.RedeemBonusCode("LATE", done)).Content);
        Assert.Equal("There is no such code.", Answer(done => Client.RedeemBonusCode("a/b", done)).Content);
        // The gift is expected at the front of the mailbox, as the code has just been redeemed.
        var gift = Client.GetMailboxItems()![0];
        Assert.Equal(5, gift.AttachedItems!.Single().Count);
        Assert.True(Answer(done => Client.SetMailboxItemRead(gift, done)).IsSuccess);
        Assert.True(Answer(done => Client.SetMailboxItemCollected(gift, done)).IsSuccess);
        // Collecting a second time is refused, so the same items can't be taken twice.
        Assert.True(Answer(done => Client.SetMailboxItemCollected(gift, done)).IsRefusal);
        Assert.True(Answer(done => Client.SetMailboxItemDeleted(gift, done)).IsSuccess);
        Assert.DoesNotContain(Client.GetMailboxItems()!, mail => mail.SK == gift.SK);

        Client.PlayerInfo.ReferrerPlayerId = "AI1";
        Assert.True(Answer(Client.SetReferralStarted).IsSuccess);
        // Repeating the start succeeds but brings no second reward: exactly one mail with 500 of
        // an item may be there. Activating the referral is refused for this player.
        Assert.True(Answer(Client.SetReferralStarted).IsSuccess);
        Assert.Single(Client.GetMailboxItems()!, mail => mail.AttachedItems!.Exists(item => item.Count == 500));
        Assert.True(Answer(Client.SetReferralActivated).IsRefusal);

        var tournament = Client.JoinTournement(player);
        for (var i = 0; i < 2; i++)
        {
            Assert.True(Answer(done => Client.SendPvpBattleResult(player, "AI1", tournament.PK!, attackerWon: true, 9999, done)).IsSuccess);
            // Moves the clock on by a second, so that the two victories don't share one moment.
            Time.Ahead += TimeSpan.FromSeconds(1);
        }

        // Both victories count, at 400 points each: 2 × 400 = 800.
        Assert.Equal(800, Client.GetTournement(tournament.PK!, refresh: true)!.Players!.Single(one => one.PlayerId == player).Points);
    }
}
