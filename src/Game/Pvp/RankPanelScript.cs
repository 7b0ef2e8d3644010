/*
 * Lists the top ten of a daily league or the player's friends in it. Set must come first, as it
 * stores the league that the other methods read. Load then fetches a newer table from the server,
 * which replaces the stored one and supplies the ranks and points of the rows.
 */
namespace Vellumbra.Pvp;

/// <summary>Who leads the daily league, and how the player's friends do in it.</summary>
public sealed class RankPanelScript : Screen<RankPanelScript>
{
    private RankingTable league;

    public Template LineItemPrefab { get; set; }

    public ScrollView RankingScrollView { get; set; }

    public Grid RankingGrid { get; set; }

    public Label EmptyLabel { get; set; }

    public Label YourPowerLabel { get; set; }

    public Label YourRankLabel { get; set; }

    public void Set(RankingTable table, int rank)
    {
        league = table;
        YourPowerLabel.Text = UiUtils.AbbreviateNumber(HeroManager.Instance.GetPlayerPowerIncludingInactive(false));
        YourRankLabel.Text = $"{rank}";
        ShowTopTen();
    }

    public void ShowTopTen() => Load(isTopTen: true);

    public void ShowFriends() => Load(isTopTen: false);

    internal void ReloadOpponents(List<PlayerInfo> players) =>
        RankingGrid.Fill(players, LineItemPrefab, (LineItemSummaryScript row, PlayerInfo player) => row.SetDuellist(player, league));

    /// <summary>Friends may have come or fought since the player entered the league. Until the server has said so, the list is empty.</summary>
    private void Load(bool isTopTen)
    {
        var id = league.PK!;
        RankingGrid.Clear();
        RankingScrollView.ResetPosition();
        EmptyLabel.Object.Active = false;
        AskToShow(
            () => ServerManager.Instance.GetTournement(id, refresh: true) is { } now ? new Standing(now, RankingService.GetPlayers(now, isTopTen)) : null,
            standing =>
            {
                // Replaced before the rows are filled, because ReloadOpponents reads ranks and
                // points from this field.
                league = standing.League;
                YourRankLabel.Text = $"{RankingService.GetRank(ServerManager.GetPlayerId(), league.Players!)}";
                ReloadOpponents(standing.Players);
                // The friends list counts as empty when it holds nobody but the player himself, or
                // nobody at all. The top ten does not show the label.
                EmptyLabel.Object.Active = !isTopTen && standing.Players.TrueForAll(one => one.PlayerId == ServerManager.GetPlayerId());
            });
    }

    private sealed record Standing(RankingTable League, List<PlayerInfo> Players);
}
