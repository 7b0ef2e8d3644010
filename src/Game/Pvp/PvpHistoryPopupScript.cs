/*
 * Shows one of three lists in a single popup: past leagues, the top players of one league, or the
 * players with the most tournament wins. Each goes through Load, which sets the title, empties the
 * grid, hides the empty label and both buttons and asks the server. The callback then fills the
 * grid and turns on the button that suits its list. A row of ShowLeagues opens ShowLeague, which
 * ends in ShowPlayers just as the champions do.
 */
using Vellumbra.Text;

namespace Vellumbra.Pvp;

/// <summary>The daily leagues that the player was in, the best of one of them, or those who have won most: one list for all three.</summary>
public sealed class PvpHistoryPopupScript : Popup<PvpHistoryPopupScript>
{
    private const int Champions = 10;

    public Label TitleText { get; set; }

    public ScrollView ScrollView { get; set; }

    public Grid Grid { get; set; }

    public Label EmptyLabel { get; set; }

    public Template PastLeaguePrefab { get; set; }

    public Template LineItemPrefab { get; set; }

    public Button ChampionsButton { get; set; }

    public Button BackButton { get; set; }

    private static ServerManager Server => ServerManager.Instance;

    public void Show()
    {
        Open();
        Refresh();
    }

    /// <summary>Back to the list of leagues.</summary>
    public void Refresh()
    {
        var player = ServerManager.GetPlayerId();
        Load("PvP History", () =>
        {
            // A null answer counts as no leagues. Leagues without top players are dropped here
            // because the first of them is read as the winner, below and in ShowLeagues.
            List<PvpHistory> leagues = [.. (Server.GetPvpHistory(player) ?? []).Where(league => league.TopTenPlayerIds?.Length > 0)];
            // Distinct keeps someone who won several leagues from being asked for more than once.
            return (Leagues: leagues, Winners: Server.GetPlayerInfo([.. leagues.Select(league => league.TopTenPlayerIds![0]).Distinct()]));
        }, answer => ShowLeagues(answer.Leagues, answer.Winners));
    }

    public void ShowChampions()
    {
        var player = ServerManager.GetPlayerId();
        Load("PvP Champions", () =>
        {
            // A missing leaderboard becomes an empty list. The order in which GetPlayerInfo
            // returns the players decides the rank they are shown with.
            var best = Server.GetLeaderboard(player, LeaderboardType.TournamentWins, Champions)?.Leaderboard ?? [];
            return Server.GetPlayerInfo([.. best.Select(one => one.PlayerId)]);
        }, ShowChampions);
    }

    internal void ShowLeagues(List<PvpHistory> leagues, List<PlayerInfo> winners)
    {
        Grid.Fill(leagues.OrderByDescending(league => league.EndDateTime), PastLeaguePrefab, (LineItemSummaryScript row, PvpHistory league) =>
        {
            row.Set(league.Name).SetRankStyle(league.PlayerRank).SetClickAction(() => ShowLeague(league))
                .SetSlot3("Your Rank", league.PlayerRank < 1 ? "N/A" : $"{league.PlayerRank}")
                .SetSlot5("Ended", TimeAgo(league.EndDateTime));
            // If the winner's data did not come back, the row simply stays without avatar and
            // winner.
            if (winners.Find(one => one.PlayerId == league.TopTenPlayerIds![0]) is { } winner)
            {
                row.SetAvatar(winner).SetSlot1("Winner", Markup.Literal(winner.Name));
            }
        });
        EmptyLabel.Object.Active = leagues.Count == 0;
        ChampionsButton.Object.Active = true;
    }

    private static string TimeAgo(DateTime end) => $"{UiUtils.RoundDuration(ServerManager.Instance.GetServerNow() - end)} ago";

    /// <summary>
    /// The players are sorted by their rank in the league's own table. SetDuellist works out that
    /// rank again for the row, so the running number from ShowPlayers is ignored.
    /// </summary>
    private void ShowLeague(PvpHistory league) => Load(
        $"{league.Name} - {TimeAgo(league.EndDateTime)}",
        () => (Table: Server.GetTournement(league.TournementId, refresh: false), Players: Server.GetPlayerInfo(league.TopTenPlayerIds!)),
        answer => ShowPlayers(
            answer.Players.OrderBy(one => RankingService.GetRank(one.PlayerId, answer.Table!.Players!)), (row, player, _) => row.SetDuellist(player, answer.Table!)));

    private void ShowChampions(List<PlayerInfo> champions) =>
        ShowPlayers(champions, (row, player, rank) => row.SetLeader(player, rank, "WINS", player.TotalTournementWins));

    /// <summary>
    /// The rank handed to the callback is the position in the sequence, counted from 1, so callers
    /// must pass the players already in order.
    /// </summary>
    private void ShowPlayers(IEnumerable<PlayerInfo> players, Action<LineItemSummaryScript, PlayerInfo, int> set)
    {
        Grid.Fill(players.Index(), LineItemPrefab, (LineItemSummaryScript row, (int Index, PlayerInfo Player) one) => set(row, one.Player, one.Index + 1));
        BackButton.Object.Active = true;
    }

    /// <summary>Empties the list until the answer is there.</summary>
    private void Load<T>(string title, Func<T> question, Action<T> show)
    {
        TitleText.Text = title;
        Grid.Clear();
        ScrollView.ResetPosition();
        // Hidden for the whole wait; ShowLeagues and ShowPlayers each turn on only what belongs to
        // their list.
        EmptyLabel.Object.Active = ChampionsButton.Object.Active = BackButton.Object.Active = false;
        AskToShow(question, show, "Loading...");
    }
}
