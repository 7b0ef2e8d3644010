/*
 * Checks that a fight's outcome survives when the game is killed or the server disappears. A test
 * starts a game in the folder "Maren", brings it into a fight from the Fights table, and ends the
 * fight with Strike. Copying that folder to "killed" while the game still runs keeps what a dead
 * process would have left on the disk. New games then start, mostly from that copy, and their
 * state as told by Describe and their standing on the server are compared with the earlier ones,
 * usually over several starts, so that nothing is lost or counted twice.
 */
using Vellumbra.LocalServer;

namespace Vellumbra.Tests.LocalServer;

/// <summary>The game is killed in the middle of a fight, on its result or on a press, or the server goes away.</summary>
public sealed class ClosedResultTests : HostFixture
{
    /// <summary>
    /// Each entry knows how to reach its battlefield and which statistic counts its victories.
    /// Where no standing among others is involved the last three functions stay null, and the tests
    /// skip that comparison. Survival foresees "1" regardless of the argument, since its fight is
    /// over when the player's own heroes fall.
    /// </summary>
    private static readonly Dictionary<string, Fight> Fights = new()
    {
        ["tile"] = new(PlayerStatistic.TilesCompleted, _ => FightInZone(TileType.Common, repeats: false)),
        ["castle"] = new(PlayerStatistic.ZonesCompleted, _ => FightInZone(TileType.Final, repeats: false)),
        ["castle, again and again"] = new(PlayerStatistic.ZonesCompleted, _ => FightInZone(TileType.Final, repeats: true)),
        ["dungeon"] = new(PlayerStatistic.DungeonsCompleted, game =>
        {
            var hand = new Hand(game.Engine);
            hand.Tap("Dungeons");
            hand.Tap("Enter", DungeonsPanelScript.Instance.Grid.Object.Children[0]);
        }),
        ["survival"] = new(
            PlayerStatistic.SurvivalGamesPlayed,
            _ => Enter(Stages.GetCurrentWorld()!.ZoneDefinitions.First(zone => zone.ZoneType == ZoneType.Survival), repeats: false),
            () => Result.Title.Text["WAVE ".Length..],
            (server, player) => server.GetSurvivalRankingTable(Stages.GetCurrentWorld()!.Id, refresh: true)!.Players!.Find(one => one.PlayerId == player)!.Points,
            _ => "1"),
        ["daily league"] = new(
            PlayerStatistic.PvpGamesWon,
            game =>
            {
                // Each page fills only when the server has answered, so the league and then the
                // list of opponents are awaited before the next tap. A victory is worth 400 points
                // and giving up 40.
                var hand = OpenLeague(game, "Enter the League");
                Until(game, () => PvPSummaryPanelScript.Instance.League != null);
                hand.Tap("Find Opponents");
                Until(game, () => OpponentSelectionPanelScript.Instance is { IsOpen: true, OpponentGrid.Count: > 0 });
                hand.Tap("Fight", OpponentSelectionPanelScript.Instance.OpponentGrid.Object.Children[0]);
                GoToBattle(game, hand);
            },
            () => Result.Description.Text.Split('+')[^1].Split(' ')[0],
            (server, player) => server.GetTournement(server.PlayerInfo.PvpLeagueId!, refresh: true)!.Players!.Find(one => one.PlayerId == player)!.Points,
            isWon => isWon ? "400" : "40"),
        ["5v5"] = Ranked("Enter 5v5", PvpConstants.ELO_5v5_ID, PlayerStatistic.FiveVFiveGamesWon),
        ["9v9"] = Ranked("Enter 9v9", PvpConstants.ELO_9v9_ID, PlayerStatistic.NineVNineGamesWon),
        ["duel"] = new(PlayerStatistic.PvpGamesPlayed, _ =>
        {
            // Takes the first player on a far page of the 5v5 table as the friend. His heroes are
            // put into the cache before the setup begins, and no league is passed, so a duel has
            // no standing to compare.
            var friend = Ask(() => ServerManager.Instance.GetEloRecordPage(PvpConstants.ELO_5v5_ID, 9)!.Records[0].PlayerId);
            RankingService.CacheOpponentData(Ask(() => RankingService.GetOpponentData(friend)!));
            BattleSetup.Begin(Ask(() => ServerManager.Instance.GetPlayerInfo([friend])[0]), PvPMode.Duel, null);
        }),
    };

    private static StageManager Stages => StageManager.Instance;

    private static StageCompletePopup Result => StageCompletePopup.Instance;

    /// <summary>
    /// False as well when there is no popup, as the pattern fails on null.
    /// </summary>
    private static bool IsToldOfDefeat => LootRewardPopup.Instance is { IsOpen: true, TitleLabel.Text: "Defeat" };

    /// <param name="kind">See <see cref="Fights"/>.</param>
    /// <param name="isHeard">The server knows how it has ended, but the game has no answer yet. Otherwise it has been gone since the middle of the fight.</param>
    [Theory]
    [InlineData("tile")]
    [InlineData("tile", false)]
    [InlineData("castle")]
    [InlineData("castle, again and again", false)]
    [InlineData("dungeon")]
    [InlineData("dungeon", false)]
    [InlineData("duel")]
    [InlineData("survival", false)]
    [InlineData("daily league")]
    [InlineData("daily league", false)]
    [InlineData("5v5")]
    [InlineData("9v9", false)]
    public void The_next_game_has_what_the_result_has_shown(string kind, bool isHeard = true)
    {
        var fight = Fights[kind];
        using var server = StartServer();
        using var silence = new ManualResetEventSlim();
        using var nobody = new StubServer(_ =>
        {
            // Holds each request open until the event is set, so the game gets neither an answer
            // nor an error from this server.
            silence.Wait();
            return (0, "");
        });
        string? standing;
        string records;
        using (var game = StartVeteran(server.Url, "Maren"))
        {
            fight.Begin(game);
            Until(game, () => Stages.IsBattleRunning() && game.Engine.Scene.WithTag("Hero").Any());
            if (!isHeard)
            {
                // From here on the reports of this game reach nobody. The call for the connection
                // dialog comes in the middle of the fight, but the dialog must hold back until the
                // result has been closed.
                ServerManager.Instance.SetBaseUrl(nobody.Url);
                UiUtils.ShowTerminalConnectionDialog();
            }

            // Strike returns true, so its negation never ends the wait; it only deals the blow at
            // each evaluation until the result opens. In survival the player's own side has to
            // fall.
            Until(game, () => Result.IsOpen || !Strike(kind == "survival" ? UnitSide.Player : UnitSide.Enemy));
            (standing, records) = (fight.GetShown?.Invoke(), Describe());
            // Copied before the game is disposed, so nothing that an orderly end may still write
            // gets into the copy.
            Copy(FolderOf("Maren"), FolderOf("killed"));
            if (!isHeard)
            {
                // The player reads the result before he is told to start the game again.
                Watch(seconds: 10);
                Assert.Equal((true, false), (Result.IsOpen, OkayDialog.Instance.IsOpen));
                Result.OnDoneClicked();
                // Only after the player has left the result may the dialog that was held back
                // appear.
                Until(game, () => OkayDialog.Instance.IsOpen);
                Assert.Contains("restart", OkayDialog.Instance.DialogText.Text);
            }

            // Lets go of the requests that are still held before the game is closed.
            silence.Set();
        }

        // Whoever finds a friend's server silent plays alone for a while.
        using var own = GameServer.Start(new ServerOptions { DataFolder = FolderOf("own"), Clock = Clock, Content = ServerContent.OfPack() });
        // The same folder is started three times, first on a server that knows nothing of the
        // fight, then twice on the real one. The records must be equal each time, so the detour
        // loses nothing and the repetition adds nothing.
        foreach (var next in (GameServer[])[own, server, server])
        {
            using var game = Start(Task.FromResult(next.Url), () => ManagersInitializer.IsGameReady, "killed");
            Assert.Equal(records, Describe());
            // The outcome may still be on its way; asking for the standing earlier could meet the
            // old one.
            AwaitReports();
            game.Engine.Step();
            // The standing is only compared on the server that the fight was begun on.
            if (next == server && fight.GetKept != null)
            {
                Assert.Equal(standing, Ask(() => $"{fight.GetKept(ServerManager.Instance, ServerManager.GetPlayerId())}"));
            }
        }
    }

    /// <summary>He needn't wait for the cheering, nor for the page.</summary>
    /// <param name="kind">See <see cref="Fights"/>.</param>
    /// <param name="isKilled">Two steps after the last blow. Otherwise it is closed in the very step.</param>
    [Theory]
    [InlineData("tile", false)]
    [InlineData("tile", true)]
    [InlineData("castle", false)]
    [InlineData("castle", true)]
    [InlineData("dungeon", false)]
    [InlineData("dungeon", true)]
    [InlineData("survival", false)]
    [InlineData("survival", true)]
    [InlineData("daily league", false)]
    [InlineData("daily league", true)]
    [InlineData("5v5", false)]
    [InlineData("9v9", true)]
    public void A_victory_is_the_players_from_the_last_blow_on(string kind, bool isKilled)
    {
        // Survival ends with the fall of the player's heroes, and still counts as a game played.
        var (fight, fallen) = (Fights[kind], kind == "survival" ? UnitSide.Player : UnitSide.Enemy);
        using var server = StartServer();
        string? standing;
        double victories;
        using (var game = StartVeteran(server.Url, "Maren"))
        {
            // Read before the fight, as the later check asks for exactly one more.
            victories = GameStats.AllTimeStatistics[fight.Victories];
            fight.Begin(game);
            // Clears the earlier waves and stops striking as soon as the last one stands, because
            // the first half of the condition then spares the blow. The next Strike is therefore
            // the deciding one.
            Until(game, () => Stages.IsBattleRunning() && (IsLastWave() || !Strike(fallen)));
            // Must be asked before the blow: the expected rating is worked out from the records as
            // they are before the battle counts.
            standing = fight.Foresee?.Invoke(true);
            Strike(fallen);
            // When it is not killed, the game is disposed right after the blow, without another
            // step. The copy is made after just two steps, well before anyone could have closed
            // the result.
            if (isKilled)
            {
                game.Engine.Step();
                game.Engine.Step();
                Copy(FolderOf("Maren"), FolderOf("killed"));
            }
        }

        var records = "";
        // The first start has to bring the victory, and the second must find the same state, so it
        // isn't counted again.
        foreach (var isFirst in (bool[])[true, false])
        {
            using var game = Start(Task.FromResult(server.Url), () => ManagersInitializer.IsGameReady, isKilled ? "killed" : "Maren");
            Assert.Equal((victories + 1, false), (GameStats.AllTimeStatistics[fight.Victories], IsToldOfDefeat));
            // The first round has nothing to compare with and passes through isFirst.
            Assert.True(isFirst || records == Describe());
            records = Describe();
            AwaitReports();
            if (fight.GetKept != null)
            {
                Assert.Equal(standing, Ask(() => $"{fight.GetKept(ServerManager.Instance, ServerManager.GetPlayerId())}"));
            }
        }

        // A boss or a hero on the losing side marks the last wave. In survival that side is the
        // player's own, so the first hero is enough.
        bool IsLastWave() => Engine.Current.Scene.WithTag("Boss").Concat(Engine.Current.Scene.WithTag("Hero")).Any(one => one.Get<AIInterface>()!.Side == fallen);
    }

    /// <summary>However long it was away: a server that is back before the fight is over was missed by nobody.</summary>
    [Fact]
    public void A_fight_outlasts_a_restart_of_the_server()
    {
        using var server = StartServer();
        using var nobody = new StubServer(_ => (0, ""));
        using var game = StartVeteran(server.Url, "Maren");
        Fights["tile"].Begin(game);
        ServerManager.Instance.SetBaseUrl(nobody.Url);
        // Runs on another thread, because the call blocks while it keeps trying and the game has
        // to go on stepping.
        var asking = Task.Run(ServerManager.Instance.SyncServerTime);
        // More than six requests show that the call doesn't give up at once. Had it ended early,
        // the last assertion would find out, as it also asks for the result true.
        Until(game, () => asking.IsCompleted || nobody.Asked.Count(asked => asked == "GET time") > 6);
        // The call that is already under way has to pick up the new address and succeed.
        ServerManager.Instance.SetBaseUrl(server.Url);
        Until(game, () => asking.IsCompleted);
        Assert.True(asking is { IsCompletedSuccessfully: true, Result: true });
    }

    /// <summary>Nobody tries his luck again, or takes a press back, by killing the game.</summary>
    [Fact]
    public void The_next_game_has_what_the_player_has_done_himself()
    {
        const int Flyer = ItemHelper.RECRUIT_REFRESH_ITEM_ID;
        using var server = StartServer();
        double flyers;
        using (var game = StartVeteran(server.Url, "Maren"))
        {
            // Gives what one recruiting costs and saves it, so the copy starts from a state in
            // which the flyers were there.
            ItemManager.Instance.AddItem(Flyer, RecruitHeroPopupScript.FlyersPerRecruit);
            ServerManager.Instance.SaveManagersState();
            RecruitHeroPopupScript.Instance.Show();
            var hand = new Hand(game.Engine);
            hand.Tap("Send", RecruitHeroPopupScript.Instance.RefreshItemBox.Object);
            hand.Tap("Fire");
            // The game may or may not ask for a confirmation before it sends the hero away.
            if (YesNoDialog.Instance.IsOpen)
            {
                hand.Tap("Yes");
            }

            var pressed = game.Engine.RealTime;
            // Gives the presses more than a second to be saved before the folder is copied.
            Until(game, () => game.Engine.RealTime > pressed + 1);
            flyers = ItemManager.Instance.GetItemCount(Flyer);
            Copy(FolderOf("Maren"), FolderOf("killed"));
        }

        using var next = Start(Task.FromResult(server.Url), () => ManagersInitializer.IsGameReady, "killed");
        // The hero that was sent away must not be back, and the flyers must be the same as after
        // the presses, not as before them.
        Assert.Equal((0, flyers), (HeroManager.Instance.RecruitableHeroes.Count, ItemManager.Instance.GetItemCount(Flyer)));
    }

    /// <summary>Nobody gains by pulling the plug: the price is paid, and the fight has brought what a defeat brings, once.</summary>
    [Theory]
    [InlineData("dungeon")]
    [InlineData("daily league")]
    [InlineData("5v5")]
    public void A_fight_that_was_left_counts_as_given_up(string kind)
    {
        var fight = Fights[kind];
        using var server = StartServer();
        string? lost;
        (double, double, int) paid;
        using (var game = StartVeteran(server.Url, "Maren"))
        {
            var price = Price();
            fight.Begin(game);
            game.Engine.Step();
            // Asked while the fight is still open, when the records from before it are at hand;
            // false stands for giving up.
            lost = fight.Foresee?.Invoke(false);
            paid = Price();
            // The dungeon and the daily league take their price on entering, while a 5v5 fight
            // costs nothing, so only there are both prices equal.
            Assert.Equal(kind == "5v5", price == paid);
            Copy(FolderOf("Maren"), FolderOf("killed"));
        }

        var records = "";
        foreach (var isFirst in (bool[])[true, false])
        {
            using var game = Start(Task.FromResult(server.Url), () => ManagersInitializer.IsGameReady, "killed");
            // The defeat is announced at the first start and not again at the second.
            Assert.Equal(isFirst, IsToldOfDefeat);
            Assert.Equal(paid, Price());
            // A league fight raises one of these counters and a 5v5 fight the other, so the sum is
            // 1 if the defeat was counted once. A dungeon raises neither.
            Assert.Equal(kind == "dungeon" ? 0 : 1, GameStats.AllTimeStatistics[PlayerStatistic.PvpGamesPlayed] + GameStats.AllTimeStatistics[PlayerStatistic.FiveVFiveGamesPlayed]);
            if (fight.GetKept != null)
            {
                AwaitReports();
                Assert.Equal(lost, Ask(() => $"{fight.GetKept(ServerManager.Instance, ServerManager.GetPlayerId())}"));
            }

            // On the first start the text is still empty and therefore differs; on the second it
            // must be equal, or the defeat would have been settled twice.
            Assert.Equal(isFirst, records != Describe());
            records = Describe();
        }

        // A tuple, so one comparison covers tickets, tokens and free entries together.
        static (double Tickets, double Tokens, int FreeEntries) Price() => (
            CurrencyManager.Instance.GetCurrencyAmount(CurrencyType.PvpTickets), ItemManager.Instance.GetItemCount(ItemHelper.DUNGEON_TOKEN_ITEM_ID), Stages.RemainingFreeDungeonsToday);
    }

    /// <summary>
    /// Writes the player's possessions, heroes, progress and statistics as one text, so two states
    /// can be compared as strings and a difference is readable. What isn't listed here goes
    /// unnoticed in those comparisons.
    /// </summary>
    private static string Describe() => ModelJson.Write(new object[]
    {
        Enum.GetValues<CurrencyType>().Select(CurrencyManager.Instance.GetCurrencyAmount),
        ServerManager.Instance.PlayerInfo.CaptainExp,
        HeroManager.Instance.Heroes.Select(hero => hero.GetModel()),
        ItemManager.Instance.PlayerItems.Select(item => new[] { item.ItemId, item.ItemLevel, ItemHelper.GetOwnedCount(item) }),
        Stages.GetCurrentWorldProgress()!.CompletedZonesById,
        Stages.CurrentZoneProgress!,
        Stages.DungeonProgressById,
        GameStats.AllTimeStatistics,
    }, indented: true);

    private static Fight Ranked(string button, string league, PlayerStatistic won) => new(
        won,
        game =>
        {
            var hand = OpenLeague(game, button);
            // The points appear once the record has been fetched; before that there is nothing to
            // find an opponent for.
            UntilAnswered(game, () => RankedPvPScript.Instance.PointsLabel.Text != "");
            hand.Tap("Find the Next Opponent");
            GoToBattle(game, hand);
        },
        () => Result.RankLabel.Text,
        (server, player) => server.GetEloRecord(league, player)!.Rating,
        isWon =>
        {
            // PointsForLose is negative, so adding is right in both cases. From a rating of 1000
            // with an offer of 20 and -15, a victory gives "1020" and a defeat "985".
            var (own, offer) = (RankedPvPScript.Instance.PrevPlayerRecord!, RankedPvPScript.Instance.OpponentRecord!);
            return $"{own.Rating + (isWon ? offer.PointsForWin : offer.PointsForLose)}";
        });

    /// <summary>
    /// Skips the way over the map: enters the first zone that isn't completed and directly starts
    /// the first stage of the wanted type. Without such a zone or stage, First throws.
    /// </summary>
    private static void FightInZone(TileType type, bool repeats)
    {
        var world = Stages.GetCurrentWorld()!;
        Enter(StageManager.MapZones(world).First(zone => !Stages.GetCurrentWorldProgress()!.CompletedZonesById.ContainsKey(zone.Id)), repeats);
        Stages.StartStage(10, world.TileDefinitions.OfType<FiniteStage>().First(one => one.TileType == type), new(0, 2), _ => { });
    }

    private static void Enter(ZoneDefinition zone, bool repeats)
    {
        Stages.EnterZone(Stages.GetCurrentWorld()!, zone, null, ZoneMode.Normal, repeats);
        // Set after entering, so that the wanted value holds whatever entering has left there.
        Stages.AutoRepeatZone = repeats;
    }

    private static Hand OpenLeague(GameHost game, string button)
    {
        var hand = new Hand(game.Engine);
        hand.Tap("PvP");
        // An empty rating means that the server hasn't answered yet, and the league button is
        // tapped only after that.
        Until(game, () => PvPMenuPanelScript.Instance.ELO5v5Rating.Text != "");
        hand.Tap(button);
        return hand;
    }

    private static void GoToBattle(GameHost game, Hand hand)
    {
        UntilAnswered(game, () => BattleSetupPanelScript.Instance.IsOpen);
        hand.Tap("To Battle");
    }

    /// <summary>
    /// Enemies may be creeps, bosses, a base or, against other players, heroes, so the side decides
    /// among the tags. Buildings found by those tags are hit whatever their side. The damage is far
    /// beyond any health here, and the constant true lets the call stand inside a wait.
    /// </summary>
    private static bool Strike(UnitSide side)
    {
        string[] tags = side == UnitSide.Player ? ["Hero"] : ["Creep", "Boss", "MainBase", "Hero"];
        foreach (var unit in tags.SelectMany(Engine.Current.Scene.WithTag).Select(one => one.Get<AIInterface>()!).Where(one => one.Side == side || one.IsBuilding))
        {
            unit.ApplyDamage(1e15, null, handleDeath: true);
        }

        return true;
    }

    /// <summary>
    /// Puts a blocking question to the server on another thread and waits for the answer. If the
    /// question throws, the exception arrives wrapped in an AggregateException.
    /// </summary>
    private static T Ask<T>(Func<T> question) => Task.Run(question).Result;

    /// <summary>
    /// Waits for pending writes first, so no half-written file is copied. Takes the files at the
    /// top of the folder, not subfolders, and throws if one already exists, so a target serves once
    /// in a test.
    /// </summary>
    private static void Copy(string from, string to)
    {
        JsonFileStore.WriteKept().Wait();
        foreach (var file in Directory.GetFiles(from))
        {
            File.Copy(file, Path.Combine(to, Path.GetFileName(file)));
        }
    }

    /// <param name="Victories">Counts them.</param>
    /// <param name="Begin">Gets the player to the battlefield.</param>
    /// <param name="GetShown">Where the result says that he stands among others.</param>
    /// <param name="GetKept">Where the server says so.</param>
    /// <param name="Foresee">Where he will stand if he wins, or gives up.</param>
    private sealed record Fight(
        PlayerStatistic Victories,
        Action<GameHost> Begin,
        Func<string>? GetShown = null,
        Func<ServerManager, string, double>? GetKept = null,
        Func<bool, string>? Foresee = null);
}
