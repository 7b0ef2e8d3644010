/*
 * Shows the player's current daily league and leads on to opponents, ranking, rewards and history.
 * Refresh clears League, asks the server through FindLeague and hands the answer to ShowLeague,
 * which fills the labels and starts a countdown that refreshes again once the league is over.
 * League is null from the start of a refresh until the answer arrives, so code that reads it must
 * allow for that or run only while the buttons tied to it are usable. Enabled refreshes, unless
 * opponents were queued.
 */
namespace Vellumbra.Pvp;

/// <summary>The league of the day: how the player stands, how long it lasts, and the ways to opponents, ranking and rewards.</summary>
public sealed class PvPSummaryPanelScript : Screen<PvPSummaryPanelScript>
{
    private const float CountingSeconds = 2;

    private bool findsOpponents;
    /// <summary>
    /// The figures of the last ShowLeague call, kept across refreshes so that new figures can count
    /// on from them. Its League is null before the first call.
    /// </summary>
    private (string? League, int Rank, double Points) shown;

    public ProgressBar LeagueProgressBar { get; set; }

    public Label LeagueProgressBarLabel { get; set; }

    public Label LeagueNameLabel { get; set; }

    public Label RankLabel { get; set; }

    public Label PointsLabel { get; set; }

    /// <summary>Where the player's figure stands.</summary>
    public Widget Captain { get; set; }

    /// <summary>None while it is being asked for. All parts of the page share it, and add the points of fights to it themselves.</summary>
    public TimeBasedTournement? League
    {
        get;
        private set
        {
            field = value;
            RankingButton.CanUse = RewardsButton.CanUse = value != null;
        }
    }

    public Button RankingButton { get; set; }

    public Button RewardsButton { get; set; }

    protected override string NeedsConnection => "PvP";

    /// <summary>
    /// While no league is held, the comparison with null gives false, so a league still being
    /// loaded counts as closed.
    /// </summary>
    private bool IsLeagueOpen => League?.EndDateTime > ServerManager.Instance.GetServerNow();

    /// <summary>The next time the panel is seen, it goes on to the opponents.</summary>
    public void QueueFindOpponents() => findsOpponents = true;

    /// <summary>
    /// Needs an open league and at least one ticket. It refreshes in both other cases, because
    /// Enabled may have come here instead of refreshing and the page would otherwise keep its old
    /// content. No ticket is spent here.
    /// </summary>
    public void FindOpponents()
    {
        if (!IsLeagueOpen)
        {
            Refresh();
        }
        else if (!CurrencyManager.Instance.HasEnough(CurrencyType.PvpTickets, 1))
        {
            Refresh();
            ShowNoEnergyDialog();
        }
        else
        {
            PvPMenuPanelScript.Instance.Show(OpponentSelectionPanelScript.Instance.Object);
            OpponentSelectionPanelScript.Instance.SetWithRelativePower(League!, GetRank());
        }
    }

    /// <summary>
    /// GetRank reads the league's players, so a league must be held. The League setter keeps
    /// RankingButton unusable until then.
    /// </summary>
    public void ShowRankings()
    {
        PvPMenuPanelScript.Instance.Show(RankPanelScript.Instance.Object);
        RankPanelScript.Instance.Set(League!, GetRank());
    }

    public void ShowRewards() => RankingTableRewardPopup.Instance.Show(League!);

    public void ShowHistory() => PvpHistoryPopupScript.Instance.Show();

    internal void ShowLeague(TimeBasedTournement league)
    {
        League = league;
        LeagueNameLabel.Text = league.Name;
        var (rank, points) = (GetRank(), league.Players!.Find(one => one.PlayerId == ServerManager.GetPlayerId())!.Points);
        // The labels count only if this same league was shown before with other points. From 200
        // points at rank 9 to 260 at rank 7, they run 200 to 260 and 9 to 7. In a new league, or
        // with equal points, both labels take the new figures at once, even if the rank has moved.
        var hasFought = shown.League == league.PK && shown.Points != points;
        Count(RankLabel, hasFought ? shown.Rank : rank, rank);
        Count(PointsLabel, hasFought ? shown.Points : points, points);
        // Must come after both counts, which start from the old values.
        shown = (league.PK, rank, points);
        Every(1, UpdateTimeRemaining);
    }

    protected override void Enabled()
    {
        SceneObjectUtils.ClearChildren(Captain.Object);
        UiUtils.CreateHeroPreview(Captain, HeroManager.Instance.GetAvatarHero());
        if (findsOpponents)
        {
            // Cleared before it is acted on, so that it holds for one opening only.
            findsOpponents = false;
            FindOpponents();
        }
        else
        {
            Refresh();
        }
    }

    /// <summary>Lets the number run from what was seen last to what is new.</summary>
    private static void Count(Label label, double from, double to)
    {
        // A count still running from an earlier call would go on overwriting the label.
        label.Engine.Tweens.StopAll(label);
        label.Text = $"{from}";
        if (from != to)
        {
            Tween.Value(label, (float)from, (float)to, CountingSeconds, value => label.Text = $"{MathF.Ceiling(value)}").Eased(Ease.InOut);
        }
    }

    /// <summary>The league that the player is in, or a new one when that has ended. Asks the server.</summary>
    private static TimeBasedTournement FindLeague()
    {
        var (server, player) = (ServerManager.Instance, ServerManager.GetPlayerId());

        // The host may have set his clock since the login.
        server.SyncServerTime();
        if (server.PlayerInfo.PvpLeagueId is { Length: > 0 } id)
        {
            // The league is kept only if it can be fetched, has not ended and lists the player,
            // since ShowLeague reads the player's entry from it.
            if (server.GetTournement(id, refresh: true) is { } league
                && league.EndDateTime > server.GetServerNow() && league.Players?.Exists(one => one.PlayerId == player) == true)
            {
                return league;
            }

            // Reached when the player has a league id but that league fails the test above. It is
            // completed before another is joined.
            server.CompletePvpTournement();
        }

        return server.JoinTournement(player);
    }

    private static void ShowNoEnergyDialog()
    {
        // Read once, so the gems taken are the number that the dialog names.
        var price = GameStats.Configuration.PvpTicketRestoreGemCost;
        YesNoDialog.Instance.Show($"PvP tickets exhausted. Replenish {CurrencyManager.BASE_MAX_TICKETS} tickets for {price} gems?", Replenish)
            .SetButtonTexts("Yes, Please.", "No, Thanks.");

        void Replenish()
        {
            if (CurrencyManager.Instance.TrySpend(CurrencyType.Crystal, price))
            {
                CurrencyManager.Instance.AddCurrency(CurrencyType.PvpTickets, CurrencyManager.BASE_MAX_TICKETS, countAsEarned: true);
                TransientNotifcationPopup.Instance.Show($"+{CurrencyManager.BASE_MAX_TICKETS} PvP Tickets");
            }
            else
            {
                OkayDialog.Instance.Show("Insufficient Gems");
            }
        }
    }

    private int GetRank() => RankingService.GetRank(ServerManager.GetPlayerId(), League!.Players!);

    private void Refresh()
    {
        // Comes first because it disables both buttons and makes UpdateTimeRemaining return early.
        // The countdown would otherwise write over the loading text.
        League = null;
        LeagueProgressBar.Value = 0;
        LeagueProgressBarLabel.Text = "Loading...";
        LeagueNameLabel.Text = RankLabel.Text = PointsLabel.Text = "";
        RankingService.SendPvPFormations();
        Ask(FindLeague, ShowLeague, failed: () => LeagueProgressBarLabel.Text = "The server did not answer. Please try again.");
    }

    private void UpdateTimeRemaining()
    {
        if (League is not { } league)
        {
            return;
        }

        var left = league.EndDateTime - ServerManager.Instance.GetServerNow();
        if (left <= TimeSpan.Zero)
        {
            // This sets League to null, so later ticks return at the top instead of asking the
            // server again each second.
            Refresh();
            return;
        }

        LeagueProgressBarLabel.Text = UiUtils.DescribeDuration(left);
        // The share of the league's time that is left: 6 hours of 24 give 0.25.
        LeagueProgressBar.Value = (float)(left / (league.EndDateTime - league.StartDateTime));
    }
}
