/*
 * Plays the game's client against a running local server and checks league ratings, battle
 * records, day-long tournaments, survival weeks and guilds. The tests move the shared clock
 * through Time.Ahead instead of waiting, and where hours or days pass they usually renew the token
 * before they ask again. Some set Time.Ahead to a fixed distance and others add to it, which
 * matters when a step is inserted. Results are read back through the same client, often twice, to
 * show that asking again neither pays nor counts again.
 */
using System.Diagnostics;
using Microsoft.Data.Sqlite;

namespace Vellumbra.Tests.LocalServer;

public class RankingTests : ServerFixture
{
    private const string League = PvpConstants.ELO_9v9_ID;

    /// <summary>
    /// xUnit builds a new instance for each test case, so each case begins with its own player,
    /// made after the fixture's constructor has run.
    /// </summary>
    public RankingTests() => Client.CreateNewPlayer();

    [Theory]
    [InlineData(WinningPlayer.Attacker)]
    [InlineData(WinningPlayer.Defender)]
    [InlineData(WinningPlayer.Draw)]
    public void A_league_battle_changes_just_what_was_offered(WinningPlayer winner)
    {
        // The offer has to be fetched before the battle is reported, because it holds the points
        // that the report will bring.
        var offer = Client.GetEloOpponent(League, Client.LoginId)!;
        Assert.NotEqual(Client.LoginId, offer.PlayerInfo.PlayerId);
        // The points are added for each outcome alike, so a loss lowers the rating only by the
        // sign of PointsForLose. The rating is read here, before the battle is saved.
        var expected = Client.GetEloRecord(League, Client.LoginId)!.Rating + winner switch { WinningPlayer.Attacker => offer.PointsForWin, WinningPlayer.Defender => offer.PointsForLose, _ => offer.PointsForDraw };
        Assert.Equal(expected, Client.SaveEloBattleRecord(Client.LoginId, offer.PlayerInfo.PlayerId, League, winner)!.Rating);

        // A second report without a new offer counts for nothing.
        Time.Ahead += TimeSpan.FromMinutes(1);
        Assert.Equal(expected, Client.SaveEloBattleRecord(Client.LoginId, offer.PlayerInfo.PlayerId, League, WinningPlayer.Attacker)!.Rating);
    }

    /// <summary>Also on a server that an earlier version has begun.</summary>
    [Fact]
    public void A_league_of_thousands_answers_like_a_small_one()
    {
        // The time is taken while the league is still small, as the measure for the same requests
        // later.
        var small = MeasureQuickest();
        Server.Dispose();
        // The server is disposed before its database is opened here. Without pooling, the
        // connection really closes at the end of the block and holds no file when the server
        // starts again.
        using (var connection = new SqliteConnection($"Data Source={Path.Combine(FolderOf("first"), "server.db")};Pooling=False"))
        {
            connection.Open();
            using var fill = connection.CreateCommand();
            // The index is dropped so that the server has to start on a database without it. The
            // recursive query counts from 1 to 20000 and gives the players P1 to P20000. With i %
            // 2000 the ratings run from 0 to 1999, each held by ten of them, and
            // hex(zeroblob(1000)) makes 2000 characters of data per player.
            fill.CommandText = $"""
                drop index players_power;
                create temp table others as with recursive n(i) as (select 1 union all select i + 1 from n where i < 20000) select 'P' || i as id, i from n;
                insert into players select id, id, hex(zeroblob(1000)), i, 1, 1, 0, 0 from others;
                insert into elo (league, player, rating, created, updated) select '{League}', id, i % 2000, i, i from others;
                """;
            fill.ExecuteNonQuery();
        }

        // The same folder is used again, so this server finds the 20000 added players. The client
        // then needs its address and a token from it.
        Server = StartServer("first");
        Client.SetBaseUrl(Server.Url);
        Client.RefreshAuthToken();
        // Compares a ratio and not milliseconds, so the speed of the computer matters less: if the
        // small league took 2 ms, the large one may take 40.
        Assert.InRange(MeasureQuickest() / small, 0, 20);

        // The quickest of 20 rounds counts, so a single pause of the system doesn't decide the
        // result. Both answers must be there, or a fast failure would pass for a fast answer.
        double MeasureQuickest() => Enumerable.Range(0, 20).Min(_ =>
        {
            var start = Stopwatch.GetTimestamp();
            Assert.NotNull(Client.GetEloRecord(League, Client.LoginId));
            Assert.NotNull(Client.GetBattleRecords(League, Client.LoginId));
            return Stopwatch.GetElapsedTime(start).TotalMilliseconds;
        });
    }

    [Fact]
    public void Nobody_looks_for_a_weaker_opponent_until_he_finds_one()
    {
        // Nine looks without any time passing must name one opponent, so asking again can't be
        // used to choose.
        Assert.Single(Enumerable.Range(0, 9).Select(_ => Look()).Distinct());
        // The query is lazy: the clock moves only while Distinct runs through it below, 99 minutes
        // in all. Running through it a second time would move the clock again.
        var offers = Enumerable.Range(0, 9).Select(_ =>
        {
            Time.Ahead += TimeSpan.FromMinutes(11);
            return Look();
        });
        Assert.NotEqual(1, offers.Distinct().Count());

        string Look() => Client.GetEloOpponent(League, Client.LoginId)!.PlayerInfo.PlayerId;
    }

    /// <summary>Who comes late and strong begins among the strong, but no power moves a rating that was fought for.</summary>
    [Fact]
    public void Until_the_first_battle_the_rating_follows_the_power()
    {
        // The expected values are taken from the computer players' own ratings, so they hold when
        // those change: power 620 begins 100 below AI6, and 1100 begins 100 below AI11.
        Assert.Equal(RatingOf("AI6") - 100, RatingWithPower(620));
        Assert.Equal(RatingOf("AI11") - 100, RatingWithPower(1100));
        var offer = Client.GetEloOpponent(League, Client.LoginId)!;
        // An opponent has been offered but not fought. Power 0 now leaves the rating where 1100
        // had put it.
        Assert.Equal(RatingOf("AI11") - 100, RatingWithPower(0));
        Client.SaveEloBattleRecord(Client.LoginId, offer.PlayerInfo.PlayerId, League, WinningPlayer.Attacker);
        // After the win only the offered points are added, though the power is reported as 0 once
        // more.
        Assert.Equal(RatingOf("AI11") - 100 + offer.PointsForWin, RatingWithPower(0));

        int RatingOf(string player) => Client.GetEloRecord(League, player)!.Rating;

        // Sends the player's record with the given power and reads back the rating that the server
        // then holds.
        int RatingWithPower(double power)
        {
            Client.ExecuteRequest(HttpMethod.Put, $"playerinfo/{Client.LoginId}", new PlayerInfo { PlayerId = Client.LoginId, Name = Client.PlayerInfo.Name, Power = power, LastUpdated = Client.GetServerNow() });
            return RatingOf(Client.LoginId);
        }
    }

    [Fact]
    public void Attacks_come_while_the_game_is_closed_and_stay_as_they_were()
    {
        // Kept for the end of the test, where the attacks suffered in the meantime must not have
        // changed it.
        var rating = Client.GetEloRecord(League, Client.LoginId)!.Rating;
        Assert.Empty(Attacks());
        Time.Ahead += TimeSpan.FromDays(6);
        Client.RefreshAuthToken();
        var first = Attacks();
        // Six days away must bring at least one attack and at most 21.
        Assert.InRange(first.Length, 1, 21);
        Assert.All(first, attack => Assert.Matches("^AI", attack.Attacker));
        // The records must come newest first. Tuples are compared by value, so the next line also
        // finds a changed time, attacker or winner when the same list is asked for again.
        Assert.Equal(first.OrderByDescending(attack => attack.Time), first);
        Assert.Equal(first, Attacks());
        Assert.Equal(rating, Client.GetEloRecord(League, Client.LoginId)!.Rating);

        (DateTime Time, string Attacker, WinningPlayer Winner)[] Attacks() =>
            [.. Client.GetBattleRecords(League, Client.LoginId)!.Select(battle => (battle.CreationTime, battle.AttackingPlayerId, battle.WinningPlayer))];
    }

    [Fact]
    public void A_tournament_ends_after_a_day_and_pays_once()
    {
        var table = Client.JoinTournement(Client.LoginId);
        // Joining again while the tournament runs must lead back to the same table, not to a
        // second one.
        Assert.Equal(table.PK, Client.JoinTournement(Client.LoginId).PK);
        Assert.Equal(13, table.Players!.Count);
        Answer(done => Client.SendPvpBattleResult(Client.LoginId, "AI1", table.PK!, attackerWon: true, 400, done));

        Time.Ahead += TimeSpan.FromHours(25);
        Client.RefreshAuthToken();
        // The second round shows that reading the mailbox again doesn't create another prize.
        for (var i = 0; i < 2; i++)
        {
            Assert.Single(Client.GetMailboxItems()!, mail => mail.AttachedItems!.Exists(item => item.Count == 100));
        }

        var ended = Client.GetPvpHistory(Client.LoginId)!.Single();
        Assert.Equal((table.PK, 13), (ended.TournementId, ended.TotalPlayers));
        // Once the table has ended, joining leads to a new one, while the old one can still be
        // read and is marked as paid.
        Assert.NotEqual(table.PK, Client.JoinTournement(Client.LoginId).PK);
        Assert.True(Client.GetTournement(table.PK!, refresh: true)!.HasBeenPaidOut);
    }

    [Fact]
    public void Who_has_no_points_has_no_place_and_no_prize()
    {
        Client.JoinTournement(Client.LoginId);
        Time.Ahead += TimeSpan.FromHours(25);
        Client.RefreshAuthToken();
        // Without a battle the player stays at no points, so the history still has its entry, but
        // with rank -1, and no league letter arrives.
        Assert.Equal((-1, 0), (Client.GetPvpHistory(Client.LoginId)!.Single().PlayerRank, Client.GetMailboxItems()!.Count(mail => mail.Subject!.EndsWith("League"))));
    }

    /// <summary>The player's page looks for it as soon as it has ended, whoever is there.</summary>
    [Fact]
    public void A_tournament_that_ended_while_the_server_was_away_still_counts()
    {
        var table = Client.JoinTournement(Client.LoginId).PK!;
        Answer(done => Client.SendPvpBattleResult(Client.LoginId, "AI1", table, attackerWon: true, 400, done));

        // The page asks also when the server didn't say in time that it goes on.
        Client.CompletePvpTournement();
        // The tournament still runs, so completing it must leave the player in it.
        Assert.Equal(table, Client.PlayerInfo.PvpLeagueId);

        Time.Ahead += TimeSpan.FromHours(25);
        // Here the client finds no server. The failed attempt must leave the tournament open, so
        // that it can be completed after the server is back.
        Client.SetBaseUrl("http://127.0.0.1:1");
        Assert.Throws<ServerException>(Client.CompletePvpTournement);
        Client.SetBaseUrl(Server.Url);
        Client.RefreshAuthToken();
        Client.CompletePvpTournement();
        Client.CompletePvpTournement();
        Until(() => GameStats.AllTimeStatistics[PlayerStatistic.TournamentsPlayed] > 0);
        // Completing twice must count one tournament, and the player must no longer be in a
        // league.
        Assert.Equal((1, null), (GameStats.AllTimeStatistics[PlayerStatistic.TournamentsPlayed], Client.PlayerInfo.PvpLeagueId));
    }

    /// <param name="begun">Hours after the beginning of the league, which lasts for a day.</param>
    /// <param name="reported">When the server hears of the fight; it may have been away.</param>
    /// <param name="asked">When the player's game asks for letters.</param>
    [Theory]
    [InlineData(23.99, 24.02, 24.01, true)]
    [InlineData(1, 70, 71, true)]
    [InlineData(23.99, 26, 25, false)]
    [InlineData(24.01, 24.02, 25, false)]
    public void A_fight_that_began_in_time_counts_until_the_prize_is_there(double begun, double reported, double asked, bool counts)
    {
        // Each case first earns one point in time, so a prize is due whether or not the later
        // fight counts. The start is noted before the clock moves, because Report counts its hours
        // from it.
        var (start, table) = (Time.GetUtcNow().UtcDateTime, Client.JoinTournement(Client.LoginId).PK!);
        Report(0.5, 1);
        // Sorting by hour lets the letters be asked for before or after the report. In the first
        // case they are asked for at 24.01 and a fight begun at 23.99 is reported at 24.02, which
        // still counts. In the third they are asked for at 25 and the report at 26 is too late.
        // The step at 80 moves the clock well past the end.
        foreach (var (hours, act) in new (double, Action)[] { (reported, () => Report(begun, 400)), (asked, () => Client.GetMailboxItemCount()), (80, () => { }) }.OrderBy(one => one.Item1))
        {
            Time.Ahead = TimeSpan.FromHours(hours);
            Client.RefreshAuthToken();
            act();
        }

        for (var i = 0; i < 2; i++)
        {
            Assert.Single(Client.GetMailboxItems()!, mail => mail.Subject!.EndsWith("League"));
        }

        // 401 is the first point and the 400 of the later fight; 1 means that the fight was left
        // out.
        Assert.Equal(counts ? 401 : 1, Client.GetTournement(table, refresh: true)!.Players!.Find(one => one.PlayerId == Client.LoginId)!.Points);

        // Writes the record directly, so that the time of the fight can differ from the time at
        // which the server hears of it.
        void Report(double hours, int points) => Client.ExecuteRequest(HttpMethod.Put, $"tournementranking/battle", new BattleRecord
        {
            RankingTableId = table,
            AttackingPlayerId = Client.LoginId,
            CreationTime = start.AddHours(hours),
            Points = points,
        });
    }

    [Fact]
    public void Weak_opponents_survive_few_waves()
    {
        // The key of the running week is kept, because a week later the same request gives another
        // table.
        var week = Client.GetSurvivalRankingTable(1, refresh: true)!.PK!;
        Time.Ahead = TimeSpan.FromDays(7);
        Client.RefreshAuthToken();
        Assert.All(Client.GetSurvivalRankingTableWithPlayers(week)!.Players!, one => Assert.InRange(one.Points, 1, 5));
    }

    [Fact]
    public void A_survival_run_counts_in_the_week_in_which_it_ended()
    {
        // Both the week and the moment of the end are noted before the clock moves, and the moment
        // is sent along as ticks.
        var (week, ended) = (Client.GetSurvivalRankingTable(1, refresh: true)!.PK!, Time.GetUtcNow().UtcDateTime);
        Time.Ahead = TimeSpan.FromDays(7);
        Client.RefreshAuthToken();
        Client.ExecuteRequest(HttpMethod.Get, $"SurvivalRanking/submit/{Client.LoginId}/{1}/{70}?ended={ended.Ticks}");
        Assert.Equal(1, Client.GetSurvivalRank(week, Client.LoginId));
        // The late run must appear in the old week alone, and its prize must still arrive, once.
        Assert.DoesNotContain(Client.GetSurvivalRankingTable(1, refresh: true)!.Players!, one => one.PlayerId == Client.LoginId);
        Assert.Single(Client.GetMailboxItems()!, mail => mail.Subject == "Survival");
    }

    [Theory]
    [InlineData(0.5, false, true)]
    [InlineData(2, false, false)]
    [InlineData(11, true, true)]
    [InlineData(13, true, false)]
    public void A_league_that_began_lately_takes_others_in_and_friends_for_half_a_day(double hoursLater, bool areFriends, bool isShared)
    {
        // A stranger shares the league after half an hour but not after two hours, a friend after
        // 11 hours but not after 13.
        var league = Client.JoinTournement(Client.LoginId).PK;
        Time.Ahead += TimeSpan.FromHours(hoursLater);
        var other = AnotherGame();
        // The other game's engine has to be the current one before its client is used.
        other.Engine.MakeCurrent();
        other.CreateNewPlayer();
        if (areFriends)
        {
            // Only the newcomer names the other as a friend, and that is enough to share the
            // league.
            other.ExecuteRequest(HttpMethod.Put, $"socialdata/{other.LoginId}", new StateSocialData { PlayerId = other.LoginId, FriendIds = [Client.LoginId] });
        }

        Assert.Equal(isShared, other.JoinTournement(other.LoginId).PK == league);
    }

    [Fact]
    public void What_is_won_after_the_clock_was_ahead_is_paid_at_the_end()
    {
        var table = Client.JoinTournement(Client.LoginId);
        // The hours are set, not added, so the clock goes 25 hours ahead, back to the beginning
        // and ahead again. The prize already paid stays while the clock is back, and the second
        // win brings a second one, so the counts are 0, 1, 1 and 2.
        foreach (var (hours, prizes) in new (int, int)[] { (0, 0), (25, 1), (0, 1), (25, 2) })
        {
            Time.Ahead = TimeSpan.FromHours(hours);
            Client.RefreshAuthToken();
            Assert.Equal(prizes, Client.GetMailboxItems()!.Count(mail => mail.Subject!.EndsWith("League")));
            if (hours == 0)
            {
                Answer(done => Client.SendPvpBattleResult(Client.LoginId, "AI1", table.PK!, attackerWon: true, 400, done));
            }
        }
    }

    [Fact]
    public void A_tournament_of_next_year_is_todays_when_the_clock_was_set_back()
    {
        Time.Ahead = TimeSpan.FromDays(365);
        var table = Client.JoinTournement(Client.LoginId);
        Time.Ahead = TimeSpan.Zero;

        // Whoever is in one only looks at it, and enters another when it has ended.
        var now = Client.GetTournement(table.PK!, refresh: true)!;
        Assert.Equal(table.PK, Client.JoinTournement(Client.LoginId).PK);
        // Measured from today's clock, the end must lie within a day. The end set a year ahead
        // would keep the player in this table for that year.
        Assert.InRange(now.EndDateTime - Time.GetUtcNow().UtcDateTime, TimeSpan.FromHours(23), TimeSpan.FromHours(24));
    }

    [Fact]
    public void Guilds_hold_five_and_end_with_their_last_member()
    {
        var guild = Client.CreateGuild(Client.LoginId, "The Owls", "owl")!;
        // Creating a guild while already in one gives back the existing guild.
        Assert.Equal(guild.GuildId, Client.CreateGuild(Client.LoginId, "The Owls", "owl")!.GuildId);
        Assert.Equal(guild.GuildId, Client.GetPlayerInfo(false)!.GuildId);
        Assert.Null(Client.JoinGuild("wolves"));

        // The query is lazy, so the five games join only when the comparison below runs through
        // it, which has to happen before the founder leaves. Each round makes the test's own
        // engine current again.
        var others = Enumerable.Range(0, 5).Select(_ =>
        {
            var other = AnotherGame();
            other.Engine.MakeCurrent();
            other.CreateNewPlayer();
            var joined = other.JoinGuild(guild.GuildId) != null;
            Engine.MakeCurrent();
            return joined;
        });
        // The founder holds the first of five places, so four may join and the fifth is turned
        // away.
        Assert.Equal([true, true, true, true, false], others);

        Client.PlayerInfo.GuildId = guild.GuildId;
        var rest = Client.LeaveGuild()!;
        // Four remain after the founder has left, and the first of them now holds his rank.
        Assert.Equal((4, GuildPlayerRank.Founder), (rest.RankByMemberPlayerId!.Count, rest.RankByMemberPlayerId.Values.First()));
    }
}
