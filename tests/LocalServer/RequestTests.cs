/*
 * Checks how the client treats the server's answers: which it accepts, which it asks for again,
 * and when it stops the game. Most of it runs against a StubServer, whose function gets the method
 * and path as one text and returns a status and a body, while Asked keeps what arrived for
 * counting. The tests of the Host header and of failure reports use the real server. Told holds
 * what the player was shown.
 */
using Vellumbra.LocalServer;

namespace Vellumbra.Tests.LocalServer;

/// <summary>How often the game asks, what it takes for an answer, and when it gives up.</summary>
public class RequestTests : ServerFixture
{
    /// <summary>
    /// 400 and 403 are final after one try and end without an error. 204, 404 and 500 are tried six
    /// times before the client gives up. With 401 it asks, renews the token, asks, renews and asks
    /// a last time, which makes three tries and two renewals.
    /// </summary>
    [Theory]
    [InlineData(200, 1, "answer")]
    [InlineData(400, 1, "refusal")]
    [InlineData(403, 1, "refusal")]
    [InlineData(204, 6, "failure")]
    [InlineData(404, 6, "failure")]
    [InlineData(500, 6, "failure")]
    [InlineData(401, 3, "failure")]
    public void Only_success_is_an_answer(int status, int tries, string outcome)
    {
        // Only the request for the player gets the tested status. Tokens are granted, so a failure
        // can't come from the renewal.
        using var server = new StubServer(asked => asked switch
        {
            "GET playerinfo/P" => (status, """{"PlayerId": "P"}"""),
            "POST auth/token" => (200, "\"token\""),
            _ => (200, "1"),
        });
        Client.SetBaseUrl(server.Url);

        PlayerInfo? answer = null;
        var error = Record.Exception(() => answer = Client.GetPlayerInfo("P", localOnly: false));
        Engine.Step();
        // An exception is a failure, the expected player an answer, and a call that ends without
        // either a refusal.
        Assert.Equal(outcome, error != null ? "failure" : answer?.PlayerId == "P" ? "answer" : "refusal");
        Assert.Equal(tries, server.Asked.Count(asked => asked == "GET playerinfo/P"));
        Assert.Equal(status == 401 ? 2 : 0, server.Asked.Count(asked => asked == "POST auth/token"));
        Assert.Equal(outcome == "failure", Told.Contains("error contacting the server"));
        // A failure stops the game's time, while a refusal lets it run on.
        Assert.Equal(outcome == "failure" ? 0 : 1, Engine.TimeScale);
    }

    /// <summary>It knows no token any more, and says so even to who asks for the last time.</summary>
    [Fact]
    public void A_server_that_was_restarted_is_asked_again()
    {
        // Tries 1 to 5 get status 0, the sixth 401 and the seventh 200. The 401 thus falls on the
        // try that would otherwise be the last, and the client must still renew its token and ask
        // once more.
        var tries = 0;
        using var server = new StubServer(asked => asked switch
        {
            "GET playerinfo/P" => (++tries > 6 ? 200 : tries > 5 ? 401 : 0, """{"PlayerId": "P"}"""),
            "POST auth/token" => (200, "\"token\""),
            _ => (200, "1"),
        });
        Client.SetBaseUrl(server.Url);
        Assert.Equal("P", Client.GetPlayerInfo("P", localOnly: false)?.PlayerId);
    }

    [Fact]
    public void Who_asks_for_the_same_shares_an_answer_and_nobody_waits_for_another()
    {
        // Holds back the answers to the rankings until it is set, while the search for a name is
        // answered at once.
        using var isFound = new ManualResetEventSlim();
        using var server = new StubServer(asked =>
        {
            if (asked.Contains("nametoid"))
            {
                return (200, "\"friend\"");
            }

            isFound.Wait();
            return (200, "{}");
        });
        Client.SetBaseUrl(server.Url);
        var rankings = Array.ConvertAll([1, 2], _ => Task.Run(() => Client.GetSurvivalRankingTable(0, refresh: false)));
        Until(() => server.Asked.Count > 0);
        // This must return while the rankings are still held back. If it waited for them, the
        // event below would never be set.
        Assert.Equal("friend", Client.GetPlayerIdFromName("FRIEND"));
        isFound.Set();
        // Both tasks must end with one shared table, which Distinct reduces to a single entry.
        Assert.NotNull(Assert.Single(rankings.Select(ranking => ranking.Result).Distinct()));
    }

    /// <summary>A page in the player's browser reaches this computer's ports, but under its own name.</summary>
    [Theory]
    [InlineData("localhost:5080", 200)]
    [InlineData("127.0.0.1:15080", 200)]
    [InlineData("[::1]", 200)]
    [InlineData("rebound.example:5080", 403)]
    [InlineData("localhost.example", 403)]
    public void The_server_answers_those_who_ask_for_this_computer(string host, int status)
    {
        // The request goes to the real address, and only the Host header changes. A port in it, or
        // none, makes no difference, but a name that merely begins with localhost is refused.
        using var http = new HttpClient();
        using var request = new HttpRequestMessage(HttpMethod.Get, Server.Url + "/time") { Headers = { Host = host } };
        Assert.Equal(status, (int)http.Send(request).StatusCode);
    }

    [Fact]
    public void The_host_reads_where_his_server_has_failed()
    {
        // Collects what the server reports to its host. The last function of the content throws,
        // so the request for the tables fails inside the server.
        var told = new List<Exception>();
        using var server = GameServer.Start(new ServerOptions
        {
            DataFolder = FolderOf("broken"),
            Content = new ServerContent(() => new(), () => [], () => "", 0, 0, () => throw new InvalidOperationException("The pack is gone.")),
            Report = told.Add,
        });
        Client.SetBaseUrl(server.Url);
        Client.RefreshAuthToken();
        Assert.Throws<ServerException>(Client.ListBundles);
        var text = told[0].ToString();
        // The report must name the request, the cause and the place in the server's code, but must
        // not give away the player's token.
        Assert.Contains("GET /prod/tables failed.", text);
        Assert.Contains("The pack is gone.", text);
        Assert.Contains("   at Vellumbra.LocalServer.", text);
        Assert.DoesNotContain(Client.AuthToken, text);
    }

    [Fact]
    public void An_older_server_leaves_each_game_its_own_tables()
    {
        // Here 404 means an empty list, unlike in the request for a player, where it ends in an
        // error.
        using var server = new StubServer(_ => (404, ""));
        Client.SetBaseUrl(server.Url);
        Assert.Empty(Client.ListBundles());
    }

    [Theory]
    [InlineData(200, 1)]
    [InlineData(400, 1)]
    [InlineData(204, 6)]
    [InlineData(500, 6)]
    public void What_is_sent_in_the_background_completes_or_ends_the_game(int status, int tries)
    {
        using var server = new StubServer(_ => (status, "text"));
        Client.SetBaseUrl(server.Url);
        ServerResponse? answer = null;
        Client.SendLogLine("Event", "", null, null, response => answer = response);
        // Waits for either end, since a request that is given up shows a message and never calls
        // back.
        Until(() => answer != null || Told.Length > 0);
        Assert.Equal(tries, server.Asked.Count);
        Assert.Equal(tries == 1 ? "" : "Connection to server lost. Please restart the game.", Told);
        if (status == 500)
        {
            // Attempts are counted from 0, so the first of the six is logged as attempt 0.
            Assert.Equal("PUT system/sendlog/ - Attempt 0 failed - InternalServerError - Internal Server Error", Engine.Log.Lines[0].Text);
        }
    }

    /// <summary>The server gives a gift only once. Whoever asks again because the first answer was lost still gets it.</summary>
    [Theory]
    [InlineData(0, true)]
    [InlineData(500, false)]
    public void A_gift_is_not_lost_with_the_answer(int first, bool isGiven)
    {
        // The first request gets the tested status and later ones 400. After a lost answer that
        // refusal means the gift was already given, so it counts as success. After a 500 the
        // server had answered, and the refusal stands.
        var asked = 0;
        using var server = new StubServer(_ => (asked++ == 0 ? first : 400, "This mail is no longer there."));
        Client.SetBaseUrl(server.Url);
        Assert.Equal(isGiven, Answer(done => Client.SetMailboxItemCollected(new MailboxItem(), done)).IsSuccess);
    }

    [Fact]
    public void The_token_never_goes_to_another_server_or_unprotected()
    {
        Client.RefreshAuthToken();
        // An unencrypted address on another host is refused, and the token stays. The encrypted
        // one is accepted, but the token is dropped.
        Assert.Throws<ArgumentException>(() => Client.SetBaseUrl("http://example.com/prod"));
        Assert.NotEmpty(Client.AuthToken);
        Client.SetBaseUrl("https://example.com/prod");
        Assert.Empty(Client.AuthToken);
    }
}
