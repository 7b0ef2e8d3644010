/*
 * Offers opponents in the daily league and takes the player from the choice through the battle to
 * the points. SetWithRelativePower draws or keeps the offer, and ReloadOpponents makes the rows. A
 * tap on Fight runs StartFight, which loads the opponent and opens the battle setup;
 * ProceedWithAttack then takes the ticket and begins, and SaveResult books the points. The league
 * and offer fields carry the state between these steps, so SetWithRelativePower must come first.
 */
namespace Vellumbra.Pvp;

/// <summary>Whom to fight in the daily league: up to three opponents, who bring the more points the stronger they are.</summary>
public sealed class OpponentSelectionPanelScript : Screen<OpponentSelectionPanelScript>
{
    private const int PointsForStrongest = 400;

    private RankingTable league;
    /// <summary>
    /// The league's key and the ids drawn for it. The default value, with no league, means that the
    /// next visit draws anew.
    /// </summary>
    private (string? League, List<string> Players) offer;

    public Template PlayerLineSummaryPrefab { get; set; }

    public Grid OpponentGrid { get; set; }

    public Label EmptyLabel { get; set; }

    public Label YourPowerLabel { get; set; }

    public Label YourRankLabel { get; set; }

    /// <summary>Draws opponents. They stay, however often the player goes away and comes back, until he has paid with a ticket.</summary>
    /// <param name="rank">The player's own, or -1.</param>
    public void SetWithRelativePower(RankingTable table, int rank)
    {
        league = table;
        OpponentGrid.Clear();
        EmptyLabel.Object.Active = false;
        YourPowerLabel.Text = UiUtils.AbbreviateNumber(HeroManager.Instance.GetPlayerPowerIncludingInactive(false));
        YourRankLabel.Text = $"{rank}";
        // A new draw happens only for another league or after a ticket cleared the offer. Only ids
        // are kept, so the players' power and level are fetched again on each visit.
        if (offer.League != table.PK)
        {
            offer = (table.PK, [.. RankingService.GetOpponents(table, ServerManager.GetPlayerId()).Select(one => one.PlayerId)]);
        }

        var opponents = offer.Players;
        // A failed request ends like an empty one, with the empty label.
        Ask(() => ServerManager.Instance.GetPlayerInfo(opponents), ReloadOpponents, failed: () => ReloadOpponents([]));
    }

    public void Forfeit() => YesNoDialog.Instance.Show("A PvP ticket will be consumed if you choose to forfeit. Are you sure?", ForfeitConfirmed);

    internal void ReloadOpponents(List<PlayerInfo> opponents)
    {
        // Each place down halves the points: 400, 200, 100 for a win, and through ForLoss 40, 20,
        // 10 for a loss.
        var strongestFirst = opponents.OrderByDescending(one => one.Power).Select((one, i) => (Player: one, Points: PointsForStrongest >> i));
        OpponentGrid.Fill(strongestFirst, PlayerLineSummaryPrefab, (PlayerLineSummaryScript row, (PlayerInfo Player, int Points) one) => row.Set(one.Player)
            .WithActionButton("Fight", opponent => StartFight(opponent, one.Points))
            .WithSlot1("HON", $"{one.Player.CaptainLevel}")
            .WithSlot2("PWR", UiUtils.AbbreviateNumber(one.Player.Power))
            .WithSlot3("WIN", $"{one.Points}")
            .WithSlot4("LOSE", $"{ForLoss(one.Points)}"));
        EmptyLabel.Object.Active = opponents.Count == 0;
    }

    /// <summary>A draw counts as one.</summary>
    private static int ForLoss(int pointsForWin) => pointsForWin / 10;

    private void ForfeitConfirmed()
    {
        if (TrySpendTicket())
        {
            PvPMenuPanelScript.Instance.ShowDailyPvp();
        }
    }

    /// <summary>Only for what can still count: the player may have taken his time to choose.</summary>
    private bool TrySpendTicket()
    {
        // The end is tested first, so that no ticket is spent on a league that is over.
        if (HasEnded() || !CurrencyManager.Instance.TrySpend(CurrencyType.PvpTickets, 1))
        {
            return false;
        }

        offer = default;
        return true;
    }

    /// <summary>Then the player is told so, and led to the next league.</summary>
    private bool HasEnded()
    {
        // At the very moment of EndDateTime the league already counts as ended.
        if (league.EndDateTime > ServerManager.Instance.GetServerNow())
        {
            return false;
        }

        PvPMenuPanelScript.Instance.ShowDailyPvp();
        OkayDialog.Instance.Show("This league has just ended, and the next one begins. You keep your ticket.");
        return true;
    }

    private void StartFight(PlayerInfo opponent, int points)
    {
        // Asked here before anything loads, and again in TrySpendTicket, because the league may
        // end while the battle setup is open.
        if (HasEnded())
        {
            return;
        }

        Ask(
            () => RankingService.GetOpponentData(opponent.PlayerId),
            data =>
            {
                // Must come before BattleSetup.Show, which expects the opponent's heroes and items
                // to be known.
                RankingService.CacheOpponentData(data);
                BattleSetup.Show(opponent, PvPMode.DailyTournament, () => ProceedWithAttack(opponent, points));
            },
            "Loading...");
    }

    private void ProceedWithAttack(PlayerInfo opponent, int points)
    {
        if (TrySpendTicket())
        {
            // The battle is announced with the points for a loss, 40 where a win brings 400;
            // SaveResult reports the final ones.
            ServerManager.Instance.Fights.BeginBattle(opponent.PlayerId, league.PK!, ForLoss(points));
            BattleSetup.Begin(opponent, PvPMode.DailyTournament, result => SaveResult(result, points));
        }
    }

    /// <summary>
    /// Whatever isn't a win pays the points for a loss and is reported as the defender's victory,
    /// draws included.
    /// </summary>
    private void SaveResult(BattleResult result, int pointsForWin)
    {
        var points = result.IsWon ? pointsForWin : ForLoss(pointsForWin);
        // Raises the player's points in the table held here as well; if he isn't listed in it,
        // nothing is added.
        league.Players!.Find(one => one.PlayerId == ServerManager.GetPlayerId())?.Points += points;
        ServerManager.Instance.Fights.EndBattle(result.IsWon ? WinningPlayer.Attacker : WinningPlayer.Defender, points);
        result.Mention($"+{points} points in the league");
        PvPMenuPanelScript.Instance.ShowDailyPvp();
    }
}
