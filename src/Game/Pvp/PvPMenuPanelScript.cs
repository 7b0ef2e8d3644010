namespace Vellumbra.Pvp;

/// <summary>
/// The page of the fights against other players. It shows one part at a time: the ways into the leagues with the player's
/// standing in each, or what one of them has led to.
/// </summary>
public sealed class PvPMenuPanelScript : Screen<PvPMenuPanelScript>
{
    /// <summary>Holds the parts.</summary>
    public SceneObject Parts { get; set; }

    public SceneObject ButtonPanel { get; set; }

    public Label DailyRank { get; set; }

    public Label DailyTime { get; set; }

    public Label ELO5v5Rank { get; set; }

    public Label ELO5v5Rating { get; set; }

    public Label ELO9v9Rank { get; set; }

    public Label ELO9v9Rating { get; set; }

    /// <summary>Opens a part in place of the one before.</summary>
    public void Show(SceneObject part)
    {
        foreach (var other in Parts.Children.Where(one => one != part))
        {
            other.Active = false;
        }

        part.Active = true;

        // The parts have their buttons in the same places.
        Engine.Input.Rest();
    }

    public void ShowButtonMenu()
    {
        Show(ButtonPanel);
        Refresh();
    }

    public void ShowDailyPvp() => Show(PvPSummaryPanelScript.Instance.Object);

    public void ShowELO5v5() => ShowRanked(PvPMode.ELO_5v5);

    public void ShowELO9v9() => ShowRanked(PvPMode.ELO_9v9);

    internal void ShowStandings(TimeBasedTournement? league, IReadOnlyDictionary<PvPMode, double> ranks, IReadOnlyDictionary<PvPMode, int> ratings)
    {
        Every(1, ShowDailyLeague);
        Write(PvPMode.ELO_5v5, ELO5v5Rank, ELO5v5Rating);
        Write(PvPMode.ELO_9v9, ELO9v9Rank, ELO9v9Rating);

        // It may end while the player looks on.
        void ShowDailyLeague()
        {
            var running = league?.EndDateTime > ServerManager.Instance.GetServerNow() ? league : null;
            var place = RankingService.GetRank(ServerManager.GetPlayerId(), running?.Players ?? []);
            DailyRank.Text = $"RANK: {(place < 0 ? "N/A" : place)}";
            DailyTime.Text = $"ENDS: {(running == null ? "N/A" : running.EndDateTime)}";
        }

        void Write(PvPMode mode, Label rank, Label rating)
        {
            rank.Text = $"RANK: {(ranks.GetValueOrDefault(mode) is > 0 and var known ? $"{known:N0}" : "Unranked")}";
            rating.Text = $"RATING: {(ratings.GetValueOrDefault(mode) is > 0 and var points ? points : "Unrated")}";
        }
    }

    /// <summary>A league that is still open after a battle brings itself up to date.</summary>
    protected override void Enabled()
    {
        // The daily league may end at any minute.
        Every(1, MarkChanged);
        if (ButtonPanel.Active)
        {
            Refresh();
        }
    }

    /// <summary>From the opponents and the ranking of a league that has ended, the way leads to the next.</summary>
    protected override void Rebuild()
    {
        if ((OpponentSelectionPanelScript.Instance.IsOpen || RankPanelScript.Instance.IsOpen)
            && PvPSummaryPanelScript.Instance.League?.EndDateTime <= ServerManager.Instance.GetServerNow())
        {
            ShowDailyPvp();
        }
    }

    private static void ShowRanked(PvPMode mode)
    {
        RankedPvPScript.Instance.SetMode(mode);
        Instance.Show(RankedPvPScript.Instance.Object);
    }

    private void Refresh()
    {
        var league = ServerManager.Instance.PlayerInfo.PvpLeagueId;
        Ask(
            () => (Ratings: RankingService.RefreshEloData(), League: string.IsNullOrWhiteSpace(league) ? null : ServerManager.Instance.GetTournement(league, refresh: false)),
            answer => ShowStandings(answer.League, RankingService.EloRanks, answer.Ratings),
            "Loading...");
    }
}
