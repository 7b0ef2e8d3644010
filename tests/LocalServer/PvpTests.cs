/*
 * Plays daily and ranked leagues from the menu to the result, with a server and one or two games
 * in the same process. Enter, SendFormation and Fight are the common way: open the league, send
 * the heroes, then force the outcome that the test wants. Fight decides battles by damage or by
 * the time limit, so results don't hang on the heroes' strength. Clock is moved to bring a league
 * to its end, and MakeCurrent chooses the game to go on with where two are open. Ask puts direct
 * questions to the server.
 */
using Vellumbra.LocalServer;

namespace Vellumbra.Tests.LocalServer;

/// <summary>Fights against other players, by the real buttons and against the real server.</summary>
public sealed class PvpTests : HostFixture
{
    /// <summary>
    /// Looked up at each use and not kept in a field, because the tests with two games change the
    /// current one in between.
    /// </summary>
    private static StageCompletePopup Result => StageCompletePopup.Instance;

    private static PvPSummaryPanelScript Daily => PvPSummaryPanelScript.Instance;

    private static RankedPvPScript Ranked => RankedPvPScript.Instance;

    [Fact]
    public void A_daily_league_counts_fights_for_a_day_and_pays_by_mail()
    {
        using var server = StartServer();
        using var game = StartVeteran(server.Url, "Maren");
        var hand = new Hand(game.Engine);
        hand.Tap("PvP");
        Until(game, () => PvPMenuPanelScript.Instance.DailyRank.Text == "RANK: N/A");
        hand.Tap("Enter the League");
        Until(game, () => Daily.League != null);
        Assert.Equal("0", Daily.PointsLabel.Text);

        // Against the strongest: 400 for the victory, 40 for the defeat, and as much for the draw.
        // Whoever goes back and comes again meets the same opponents.
        hand.Tap("Find Opponents");
        // The grid is fetched once and read again after the second search.
        var opponents = OpponentSelectionPanelScript.Instance.OpponentGrid;
        Until(game, () => opponents.Count > 0);
        var names = Names();
        hand.Tap("HeadBackButton");
        Until(game, () => Daily.League != null);
        hand.Tap("Find Opponents");
        Until(game, () => opponents.Count > 0);
        // Compares the players' ids in their order, so the same opponents in other rows would fail
        // too.
        Assert.Equal(names, Names());
        // The draw comes last because its button leads back to the league, while the other two go
        // straight on to the next opponents.
        foreach (var winner in (WinningPlayer[])[WinningPlayer.Attacker, WinningPlayer.Defender, WinningPlayer.Draw])
        {
            Until(game, () => OpponentSelectionPanelScript.Instance is { IsOpen: true, OpponentGrid.Count: > 0 });
            // The tap is confined to the first row, which holds the strongest opponent.
            hand.Tap("Fight", OpponentSelectionPanelScript.Instance.OpponentGrid.Object.Children[0]);
            SendFormation(game, hand);
            Fight(game, winner);
            hand.Tap(winner == WinningPlayer.Draw ? "StageCompleteReturnButton" : "Find Opponents");
        }

        List<string> Names() => opponents.Object.GetAllBelow<PlayerLineSummaryScript>().ConvertAll(row => row.Player.PlayerId);

        // 400 for the victory and 40 each for the defeat and the draw make 480.
        Until(game, () => Daily.PointsLabel.Text == "480");
        Assert.Equal(2, CurrencyManager.Instance.GetCurrencyAmount(CurrencyType.PvpTickets));
        hand.Tap("Ranking");
        Until(game, () => RankPanelScript.Instance.RankingGrid.Count == 10);
        hand.Tap("Friends");
        Until(game, () => RankPanelScript.Instance.RankingGrid.Count == 1);
        hand.Tap("HeadBackButton");
        Until(game, () => Daily.League != null);

        // Of the friends of last time, nothing is left.
        hand.Tap("Ranking");
        // Checked at once, without waiting: the single row of the friends' list must be gone
        // before the new ranking has arrived.
        Assert.NotEqual(1, RankPanelScript.Instance.RankingGrid.Count);
        hand.Tap("HeadBackButton");
        Until(game, () => Daily.League != null);
        hand.Tap("Rewards");
        Assert.Equal("480", RankingTableRewardPopup.Instance.YourPointsLabel.Text);
        hand.Press(Key.Escape);

        var league = Daily.League!.PK!;
        // An hour more than the league's day, so that it is surely over.
        Clock.Ahead = TimeSpan.FromHours(25);
        Until(game, () => Daily.League is { } next && next.PK != league);
        Assert.Equal("0", Daily.PointsLabel.Text);
        Assert.Equal(1, GameStats.AllTimeStatistics[PlayerStatistic.TournamentsPlayed]);
        // Asked twice, for a second look into the mailbox must not bring a second prize letter for
        // the same league.
        for (var i = 0; i < 2; i++)
        {
            Assert.Single(Ask(() => ServerManager.Instance.GetMailboxItems()!), letter => letter.Subject!.EndsWith("League"));
        }

        hand.Tap("Past Leagues");
        var history = PvpHistoryPopupScript.Instance;
        // One past league is listed; a tap on it shows ten players, and Back returns to the one
        // row.
        Until(game, () => history.Grid.Count == 1);
        hand.Tap(history.Grid.Object.Children[0]);
        Until(game, () => history.Grid.Count == 10);
        hand.Tap("Back");
        Until(game, () => history.Grid.Count == 1);
        hand.Tap("Champions");
        Until(game, () => history.Grid.Count == 10);
    }

    [Fact]
    public void A_fight_over_the_end_of_the_league_counts_and_a_ticket_buys_none_after_it()
    {
        using var server = StartServer();
        using var game = StartVeteran(server.Url, "Maren");
        var hand = new Hand(game.Engine);
        hand.Tap("PvP");
        Until(game, () => PvPMenuPanelScript.Instance.DailyRank.Text != "");
        hand.Tap("Enter the League");
        Choose();
        // Kept from before the end, to show that the refused battle has cost no ticket and that a
        // new league has come.
        var (tickets, league) = (CurrencyManager.Instance.GetCurrencyAmount(CurrencyType.PvpTickets), Daily.League!);
        // The opponent is chosen but the battle not yet begun when the league ends. "To Battle"
        // must then refuse and leave the tickets alone.
        Sleep(TimeSpan.FromHours(24));
        hand.Tap("To Battle");
        Assert.StartsWith("This league has just ended", OkayDialog.Instance.DialogText.Text);
        Assert.Equal((tickets, false), (CurrencyManager.Instance.GetCurrencyAmount(CurrencyType.PvpTickets), StageManager.Instance.IsBattleRunning()));
        hand.Tap("Ok");

        Until(game, () => Daily.League is { } next && next.PK != league.PK);
        league = Daily.League!;
        Choose();
        // 23.9 hours and another 0.2 make 24.1: the battle begins just inside the league and is
        // decided just after its end, and its points still count.
        Sleep(TimeSpan.FromHours(23.9));
        hand.Tap("To Battle");
        Sleep(TimeSpan.FromHours(0.2));
        Fight(game, WinningPlayer.Attacker);
        Assert.EndsWith("+400 points in the league", Result.Description.Text);
        hand.Tap("StageCompleteReturnButton");
        Until(game, () => Daily.League is { } next && next.PK != league.PK);
        // The game has gone on to the next league, so the old one is asked for by its key, with a
        // refresh, to see what the server itself has noted.
        Assert.Equal(400, Ask(() => ServerManager.Instance.GetTournement(league.PK!, refresh: true)!.Players!.Find(one => one.PlayerId == ServerManager.GetPlayerId())!.Points));

        // Moves the clock, gives the game one step to notice it, and waits until no loading screen
        // is in the way of the next tap.
        void Sleep(TimeSpan time)
        {
            Clock.Ahead += time;
            game.Engine.Step();
            Until(game, () => !FullScreenLoadDialog.Instance.IsOpen);
        }

        // Stops at the formation, with "To Battle" not yet pressed, so that the caller can let
        // time pass before it.
        void Choose()
        {
            Until(game, () => Daily.League != null);
            hand.Tap("Find Opponents");
            Until(game, () => OpponentSelectionPanelScript.Instance is { IsOpen: true, OpponentGrid.Count: > 0 });
            hand.Tap("Fight", OpponentSelectionPanelScript.Instance.OpponentGrid.Object.Children[0]);
            Until(game, () => BattleSetupPanelScript.Instance.IsOpen && !FullScreenLoadDialog.Instance.IsOpen);
        }
    }

    /// <summary>Else the page asks for it again and again until the game's clock has come to the real end, and counts it too early.</summary>
    [Fact]
    public void A_daily_league_goes_on_when_its_host_has_put_his_clock_right()
    {
        // The server gets a clock of its own, so that it can differ from the game's.
        var host = new ForwardClock();
        using var server = StartServer(clock: host);
        // A first visit joins the league and ends; the game below comes back to it under the same
        // name.
        using (StartVeteran(server.Url, "Maren"))
        {
            Ask(() => ServerManager.Instance.JoinTournement(ServerManager.GetPlayerId()));
        }

        (Clock.Ahead, host.Ahead) = (TimeSpan.FromHours(23), TimeSpan.FromHours(23.999));
        using var game = Start(Task.FromResult(server.Url), () => ManagersInitializer.IsGameReady, "Maren");
        // The host's clock was 3.6 seconds short of 24 hours when the game started. Now it is put
        // back to 23 hours, and nearly an hour of the league is left.
        host.Ahead = Clock.Ahead;
        var league = ServerManager.Instance.PlayerInfo.PvpLeagueId;
        PvPMenuPanelScript.Instance.Object.Active = true;
        PvPMenuPanelScript.Instance.ShowDailyPvp();
        Until(game, () => Daily.League != null);
        // Moves both clocks 20 seconds on, past the 3.6 seconds that the game may have reckoned
        // with at its start but far from the real end.
        Clock.Ahead = host.Ahead += TimeSpan.FromSeconds(20);
        Watch(3);
        // The same league must still be shown, and none may have been counted as played.
        Assert.Equal((league, 0), (Daily.League?.PK, GameStats.AllTimeStatistics[PlayerStatistic.TournamentsPlayed]));
    }

    /// <summary>However many friends share a league, it has a place for each prize, and everybody finds his equals in it.</summary>
    [Fact]
    public void A_beginner_shares_the_daily_league_with_a_veteran_and_is_no_fodder()
    {
        using var server = StartServer();
        using var anna = StartVeteran(server.Url, "Anna", 40);
        var friend = ServerManager.GetPlayerId();
        var league = Join(anna);
        using var ben = StartVeteran(server.Url, "Ben", 15);
        SocialManager.Instance.AddFriend(friend);
        // Ben comes first, so that he joins the league in which his friend already is; then Anna
        // joins again and must see the same one with him in it.
        foreach (var game in (GameHost[])[ben, anna])
        {
            // Both games live in one process, so the managers must be those of the game whose turn
            // it is.
            game.Engine.MakeCurrent();
            var shared = Join(game);
            Assert.Equal((league.PK, 31), (shared.PK, shared.Players!.Count));
            // Three opponents and the player himself make four different ids. If one of the three
            // came twice, or were the player, there would be fewer.
            Assert.Equal(4, RankingService.GetOpponents(shared, ServerManager.GetPlayerId()).Select(one => one.PlayerId).Append(ServerManager.GetPlayerId()).Distinct().Count());
        }

        static TimeBasedTournement Join(GameHost game)
        {
            // The server matches what it has been told last.
            var isSent = false;
            // The callback sets the flag, and the wait below lets the game go on until it has
            // come. Joining earlier could match the player by old data.
            ServerManager.Instance.SyncSaveStateToServer(() => isSent = true);
            Until(game, () => isSent);
            return Ask(() => ServerManager.Instance.JoinTournement(ServerManager.GetPlayerId()));
        }
    }

    [Fact]
    public void The_hall_of_fame_is_full_whatever_it_shows_today()
    {
        using var server = StartServer();
        using var game = StartVeteran(server.Url, "Maren");
        var hall = HallOfFamePopup.Instance;
        // The two random boards can change with the date, so ten days in a row are tried.
        for (var day = 0; day < 10; day++)
        {
            Clock.Ahead = TimeSpan.FromDays(day);
            hall.Show();
            Until(game, () => hall.Grid.Count == 10);
            // The labels are read once, before the first tap, so the loop keeps to the boards
            // offered that day.
            foreach (var board in (string[])[hall.RandomButton1Label.Text, hall.RandomButton2Label.Text, "Power"])
            {
                new Hand(game.Engine).Tap(board, hall.Object);
                Until(game, () => hall.Grid.Count == 10);
            }
        }
    }

    /// <summary>From a result, the next search begins while the server is still being told of the last battle, or had no room for it.</summary>
    [Fact]
    public void A_ranked_league_keeps_every_rating_that_was_shown()
    {
        using var server = StartServer();
        using var game = StartVeteran(server.Url, "Maren");
        var hand = Enter(game);
        hand.Tap("Find the Next Opponent");
        SendFormation(game, hand);
        Until(game, () => PvPLevelManager.Instance.IsRunning);
        // The rating as the player saw it before his first battle. From here on, each battle must
        // start from the rating shown last.
        var rating = Ranked.PointsLabel.Text;
        using var full = new StubServer(_ => (403, "There is no room left on the disk."));
        // Both victories are reported to the server without room, the defeat and the draw to the
        // real one. A victory stands last, so the menu afterwards must show a rating whose report
        // was refused.
        foreach (var winner in (WinningPlayer[])[WinningPlayer.Attacker, WinningPlayer.Defender, WinningPlayer.Draw, WinningPlayer.Attacker])
        {
            Until(game, () => PvPLevelManager.Instance.IsRunning);
            ServerManager.Instance.SetBaseUrl(winner == WinningPlayer.Attacker ? full.Url : server.Url);
            Fight(game, winner);
            // The reports must have gone out before the address is set back, or a victory's report
            // could reach the real server after all.
            AwaitReports();
            ServerManager.Instance.SetBaseUrl(server.Url);
            // The record from before the battle must equal what the last result showed, or the
            // menu in the first round. A refused report must not throw the player back.
            Assert.Equal(rating, $"{Ranked.PrevPlayerRecord!.Rating}");
            rating = Result.RankLabel.Text;
            // A draw may leave the rating as it is, so a change is asked for only after a victory
            // or a defeat.
            if (winner != WinningPlayer.Draw)
            {
                Assert.NotEqual($"{Ranked.PrevPlayerRecord.Rating}", rating);
            }
        }

        hand.Tap("Return to Menu");
        // Back in the menu, the rating must be the one that the last result showed.
        Until(game, () => Ranked.PointsLabel.Text == rating);
        hand.Tap("Top Ten");
        Until(game, () => Ranked.RankingGrid.Count == 20);
        hand.Tap("Rewards");
        Assert.Equal(4, EloLootListPopup.Instance.Grid.Count);
        hand.Press(Key.Escape);
        hand.Tap("Attacks");
        // The player has attacked others, but nobody has attacked him.
        Until(game, () => BattleRecordHistoryPopupScript.Instance.EmptyLabel.Object.IsActive);
    }

    [Fact]
    public void Two_players_on_one_server_fight_each_other()
    {
        // Content without opponents of its own, so that the two players can meet nobody but each
        // other.
        using var server = StartServer(new ServerContent(() => new(), () => [], () => "", 0, worlds: 2));
        using var anna = StartVeteran(server.Url, "Anna");
        Enter(anna);
        // Maren can fight Anna only with a defence to stand against, so the server must have
        // Anna's formation before Maren comes.
        Until(anna, () => Ask(() => ServerManager.Instance.GetPlayerInfo(false)!.HeroFormations!.ContainsKey(FormationKey.ELO_5V5_PVP_DEFENCE)));

        // Maren's game is closed before Anna looks at her list, so what Anna sees comes from the
        // server.
        using (var maren = StartVeteran(server.Url, "Maren"))
        {
            var hand = Enter(maren);
            Until(maren, () => Ranked.RankingGrid.Count == 2);
            Assert.False(Ranked.PrevPageButton.CanUse);
            hand.Tap("NextPageButton");
            Until(maren, () => !Ranked.NextPageButton.CanUse);
            hand.Tap("Find the Next Opponent");
            SendFormation(maren, hand);
            Fight(maren, WinningPlayer.Attacker);
            Assert.Equal("ANNA", Ranked.OpponentRecord!.PlayerInfo.Name);
            hand.Tap("StageCompleteReturnButton");
            Until(maren, () => Ranked.PointsLabel.Text != "");
        }

        // Maren's game was the current one until now; without this, the taps and the lookups below
        // wouldn't belong together.
        anna.Engine.MakeCurrent();
        new Hand(anna.Engine).Tap("Attacks");
        Until(anna, () => BattleRecordHistoryPopupScript.Instance.Grid.Count == 1);
        Assert.EndsWith("MAREN", BattleRecordHistoryPopupScript.Instance.Grid.Object.Children[0].Get<BattleHistorySummaryScript>()!.NameLabel.Text);
    }

    /// <summary>Goes to the league of five.</summary>
    private static Hand Enter(GameHost game)
    {
        var hand = new Hand(game.Engine);
        hand.Tap("PvP");
        // The texts are empty until the server has answered, which makes them the sign that the
        // page can be used.
        Until(game, () => PvPMenuPanelScript.Instance.ELO5v5Rating.Text != "");
        hand.Tap("Enter 5v5");
        Until(game, () => Ranked.PointsLabel.Text != "");
        return hand;
    }

    /// <summary>
    /// Needs an opponent already chosen or being searched for, since that is what opens the
    /// formation panel.
    /// </summary>
    private static void SendFormation(GameHost game, Hand hand)
    {
        Until(game, () => BattleSetupPanelScript.Instance.IsOpen);
        hand.Tap("To Battle");
    }

    /// <summary>Decides the battle that has begun, and waits for its result.</summary>
    private static void Fight(GameHost game, WinningPlayer winner)
    {
        var battle = PvPLevelManager.Instance;
        // A battle whose enemies are all dead is decided already, so it isn't taken for the one to
        // be fought now.
        Until(game, () => battle.IsRunning && !battle.AreAllEnemiesDead());
        // The side that is to lose is struck down. For a draw the choice doesn't matter, because
        // nobody is hurt.
        var (limit, losers) = (battle.TimeLimit, winner == WinningPlayer.Attacker ? battle.EnemyHeroes : battle.PlayerHeroes);
        if (winner == WinningPlayer.Draw)
        {
            // With no time left and both sides alive, the battle ends undecided.
            battle.TimeLimit = 0;
        }
        else
        {
            // The list is a copy, so that a death may change the battle's own collection during
            // the loop. The damage is far beyond any hero's health.
            losers.Values.ToList().ForEach(unit => unit.Ai.Value!.ApplyDamage(1e15, null, handleDeath: true));
        }

        Until(game, () => Result.IsOpen);
        // Restored after the result, or the next battle would be out of time from its first
        // moment.
        battle.TimeLimit = limit;
    }

    /// <summary>
    /// Runs the question on another thread and blocks until it is answered. The game makes no step
    /// meanwhile, so a question must not wait for one. A failure arrives wrapped in an
    /// AggregateException.
    /// </summary>
    private static T Ask<T>(Func<T> question) => Task.Run(question).Result;
}
