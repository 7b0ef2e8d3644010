/*
 * Runs a ranked league: it shows the player's standing, pages through the ranking and takes him
 * into fights. Mode chooses the league and has to be set before the screen opens, since Enabled
 * asks for the standing and the player's own page at once. Pages arrive through ShowPage and end
 * in ReloadRankings, which keeps the current one for the paging buttons. A fight goes from
 * FindOpponent through Search and SetUp to ProceedWithAttack, and OpponentRecord and
 * PrevPlayerRecord hold its details from SetUp on.
 */
namespace Vellumbra.Pvp;

/// <summary>A ranked league: the player attacks what others have left to defend them, and gains or loses rating.</summary>
public sealed class RankedPvPScript : Screen<RankedPvPScript>
{
    private const int SearchAttempts = 5;

    /// <summary>
    /// The page shown last, null until the first has arrived. Paging counts on from its number.
    /// </summary>
    private RankingPage? page;

    /// <summary>The player has asked for his own row. When its page is only renewed, the list stays where he reads it.</summary>
    private bool seeksOwnRow;

    public Label TitleLabel { get; set; }

    public Sprite Emblem { get; set; }

    public Label RankLabel { get; set; }

    public Label PointsLabel { get; set; }

    public Label PvPCoinRewardsLeftToday { get; set; }

    public ScrollView RankingScrollView { get; set; }

    public Grid RankingGrid { get; set; }

    public Template LineItemPrefab { get; set; }

    public Button PrevPageButton { get; set; }

    public Button NextPageButton { get; set; }

    public PvPMode Mode { get; private set; } = PvPMode.ELO_5v5;

    /// <summary>Whom the player fights or has fought last, and what that is worth.</summary>
    public ELOOpponent? OpponentRecord { get; internal set; }

    /// <summary>The player's own standing before that fight.</summary>
    public ELORecord? PrevPlayerRecord { get; internal set; }

    protected override string NeedsConnection => "PvP";

    private League League => League.Of(Mode);

    /// <summary>Chooses the league that is shown next.</summary>
    public void SetMode(PvPMode mode)
    {
        Mode = mode;
        (TitleLabel.Text, Emblem.Picture) = (League.Title, Engine.Content!.FindPicture(League.Emblem));
    }

    public void FindOpponent() => FindOpponent(autoStart: false);

    /// <summary>On to the next battle, from the result of the last.</summary>
    public void FindOpponentAutoStart() => FindOpponent(autoStart: true);

    public void ShowTopTen() => ShowPage(0);

    public void ShowMe()
    {
        seeksOwnRow = true;
        ShowPage(null);
    }

    /// <summary>
    /// With no page yet, -1 + 1 asks for page 0.
    /// </summary>
    public void ShowNextPage() => ShowPage((page?.Ranking.PageNumber ?? -1) + 1);

    /// <summary>
    /// PrevPageButton is usable only while a page with a number above 0 is shown, so page is set
    /// here and the number asked for is at least 0.
    /// </summary>
    public void ShowPrevPage() => ShowPage(page!.Ranking.PageNumber - 1);

    public void ShowFormation()
    {
        if (Mode == PvPMode.ELO_5v5)
        {
            FormationPopupScript.Instance.Show5v5ELOPVP();
        }
        else
        {
            FormationPopupScript.Instance.ShowClassicPVP();
        }
    }

    public void ShowRewards() => EloLootListPopup.Instance.Show(Mode);

    public void ShowHistory() => BattleRecordHistoryPopupScript.Instance.Show(League.TableId, ServerManager.GetPlayerId());

    /// <summary>
    /// A negative rank means that there is none. A missing record compares as false and reads as
    /// unrated, like a rating below 1.
    /// </summary>
    internal void ShowStanding(ELORecord? record, double rank)
    {
        RankLabel.Text = rank < 0 ? "Unranked" : $"{rank:N0}";
        PointsLabel.Text = record?.Rating >= 1 ? $"{record.Rating}" : "Unrated";
    }

    internal void ReloadRankings(RankingPage shown)
    {
        page = shown;
        PrevPageButton.CanUse = shown.Ranking.PageNumber > 0;
        // Ranks are given before records without a known player are dropped, so a dropped one
        // leaves a gap and the rows below keep their true rank. On a page that starts at 41, the
        // third record is 43 even if the second is missing.
        var rows = shown.Ranking.Records
            .Select((record, i) => (Record: record, Rank: shown.Ranking.PageStartRank + i, Player: shown.Players.Find(one => one.PlayerId == record.PlayerId)!))
            .Where(one => one.Player != null);
        // A record without wins and losses gets a dash, since its rate would divide by zero.
        RankingGrid.Fill(rows, LineItemPrefab, (LineItemSummaryScript row, (ELORecord Record, int Rank, PlayerInfo Player) one) => row
            .SetRanked(one.Player, one.Rank, League.Defence)
            .SetSlot3("PWR", UiUtils.AbbreviateNumber(one.Player.Power))
            .SetSlot4("WR", one.Record is { Wins: 0, Losses: 0 } ? "-" : $"{one.Record.Wins / (one.Record.Wins + one.Record.Losses):P2}")
            .SetSlot5("RATING", $"{one.Record.Rating}"));
    }

    protected override void Enabled()
    {
        MarkChanged();
        RankLabel.Text = PointsLabel.Text = "";
        RankingGrid.Clear();
        seeksOwnRow = true;
        PrevPageButton.CanUse = false;
        RankingService.SendPvPFormations();
        // Taken once, so the standing, the rank and the page all belong to the same league even if
        // the mode changes while the server is asked.
        var (server, league, player) = (ServerManager.Instance, League.TableId, ServerManager.GetPlayerId());
        AskToShow(
            () => (Own: server.GetEloRecord(league, player), Rank: server.GetEloRating(league, player), Page: GetPage(league, null)),
            answer =>
            {
                ShowStanding(answer.Own, answer.Rank);
                // Without a page the standing is still shown, and the list stays empty.
                if (answer.Page != null)
                {
                    ShowOwnPage(answer.Page);
                }
            },
            "Loading...");
    }

    protected override void Rebuild()
    {
        // Wins beyond the daily limit would make this negative: 12 wins with a limit of 10 show 0.
        var left = Math.Max(0, GameStats.Configuration.PvPCoinRewardsPerDay - GameStats.GetDailyStatistic(League.Won));
        PvPCoinRewardsLeftToday.Text = $"Victories with bonus loot still available today: {left}";
    }

    /// <summary>A page of the ranking, or the one that the player stands on. Asks the server.</summary>
    private static RankingPage? GetPage(string league, int? number)
    {
        var server = ServerManager.Instance;
        // No number means the page on which the player stands.
        var ranking = number is { } known ? server.GetEloRecordPage(league, known) : server.GetEloRecordPageOfPlayer(league, ServerManager.GetPlayerId());
        // A second request fetches the players for the records of the page. It is skipped when
        // there is no ranking.
        return ranking == null ? null : new(ranking, server.GetPlayerInfo([.. ranking.Records.Select(record => record.PlayerId)]));
    }

    private void ShowPage(int? number)
    {
        var league = League.TableId;
        RankingScrollView.ResetPosition();
        AskToShow(() => GetPage(league, number), number == null ? ShowOwnPage : shown =>
        {
            ReloadRankings(shown);

            // Beyond the end, the server answers with the last page.
            NextPageButton.CanUse = shown.Ranking.PageNumber == number;
        });
    }

    private void ShowOwnPage(RankingPage own)
    {
        ReloadRankings(own);
        // No page number was asked for, so there is nothing to compare with to detect the end. The
        // button stays usable, and a press on the last page turns it off through the check in
        // ShowPage.
        NextPageButton.CanUse = true;
        if (seeksOwnRow && RankingGrid.Show<(ELORecord Record, int Rank, PlayerInfo Player)>(one => one.Player.PlayerId == ServerManager.GetPlayerId()) is { } row)
        {
            RankingScrollView.CentreOn(row);
        }

        // Cleared whether or not the row was found, so one request centres the list at most once.
        seeksOwnRow = false;
    }

    private void FindOpponent(bool autoStart)
    {
        // The next opponent displaces the one whose fight is still to be counted.
        var (league, server) = (League.TableId, ServerManager.Instance);
        // Waits for the report of the last fight. If that ends with false, no search is made and
        // the null answer stands for failure.
        Ask(() => server.Fights.Reporting.Result ? Search(league) : null, found => SetUp(found, autoStart), "Finding opponent...", () =>
        {
            // The first message is for a report that finished with false. A report that failed
            // with an error, or a search that found nobody, gets the second.
            OkayDialog.Instance.Show(server.Fights.Reporting is { IsCompletedSuccessfully: true, Result: false }
                ? "The game server has no room for your last fight yet. It is saved here. Please try again in a minute."
                : "No opponent was found. Please try again in a minute.");
            StageManager.Instance.ReturnFromPvp(Mode);
        });
    }

    /// <summary>Asks the server for an opponent, and for the rating that the offer rests on.</summary>
    private Offer? Search(string league)
    {
        var (server, player) = (ServerManager.Instance, ServerManager.GetPlayerId());
        for (var attempt = 0; attempt < SearchAttempts; attempt++)
        {
            // An offer needs both an opponent with a ranking table and the player's own record. If
            // either is missing, the whole attempt is repeated.
            if (server.GetEloOpponent(league, player) is { RankingTableId.Length: > 0 } opponent && server.GetEloRecord(league, player) is { } own)
            {
                return new(opponent, own);
            }

            // Blocks for a second after each failed attempt, about five in all besides the
            // requests. Search therefore belongs in the question given to Ask and not in code that
            // updates the screen.
            Task.Delay(TimeSpan.FromSeconds(1), Engine.Wall).Wait();
        }

        return null;
    }

    private void SetUp(Offer found, bool autoStart)
    {
        (OpponentRecord, PrevPlayerRecord) = (found.Opponent, found.Own);

        // Until the first fight it follows the player's power.
        PointsLabel.Text = $"{found.Own.Rating}";
        // Stored before the setup is shown, so the opponent's heroes and loot are there by the
        // time a fight can start.
        RankingService.CacheOpponentData(new(found.Opponent.HeroData, found.Opponent.LootData));
        var opponent = found.Opponent.PlayerInfo;
        BattleSetup.Show(opponent, Mode, () => ProceedWithAttack(opponent), () => StageManager.Instance.ReturnFromPvp(Mode), autoStart);
    }

    private void ProceedWithAttack(PlayerInfo opponent)
    {
        // The fight is registered before it begins, so that EndBattle has an open battle to close
        // when the result comes.
        ServerManager.Instance.Fights.BeginBattle(opponent.PlayerId, League.TableId, 0);
        BattleSetup.Begin(opponent, Mode, result => ServerManager.Instance.Fights.EndBattle(result.Winner, 0));
    }

    internal sealed record RankingPage(ELORecordPage Ranking, List<PlayerInfo> Players);

    private sealed record Offer(ELOOpponent Opponent, ELORecord Own);
}
