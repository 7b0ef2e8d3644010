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

    public void ShowTopTen() => Ask(() => RankingService.GetPlayers(league, isTopTen: true), ReloadOpponents);

    public void ShowFriends() => Ask(() => RankingService.GetPlayers(league, isTopTen: false), ReloadOpponents);

    internal void ReloadOpponents(List<PlayerInfo> players)
    {
        RankingScrollView.ResetPosition();
        RankingGrid.Fill(players, LineItemPrefab, (LineItemSummaryScript row, PlayerInfo player) => row.SetDuellist(player, league));
        EmptyLabel.Object.Active = players.TrueForAll(one => one.PlayerId == ServerManager.GetPlayerId());
    }
}
