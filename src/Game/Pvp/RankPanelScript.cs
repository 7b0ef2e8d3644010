namespace Vellumbra.Pvp;

/// <summary>Who leads the daily league, and how the player's friends do in it.</summary>
public sealed class RankPanelScript : Screen<RankPanelScript>
{
    private const int Top = 10;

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

    public void ShowTopTen()
    {
        List<string> best = [.. league.Players!.OrderByDescending(one => one.Points).Take(Top).Select(one => one.PlayerId)];
        Load(() => best);
    }

    public void ShowFriends()
    {
        var (player, all) = (ServerManager.GetPlayerId(), league.Players!.Select(one => one.PlayerId).ToList());
        Load(() => [.. (ServerManager.Instance.GetSocialData(player, localOnly: true)?.FriendIds ?? []).Append(player).Where(all.Contains)]);
    }

    internal void ReloadOpponents(List<PlayerInfo> players)
    {
        RankingScrollView.ResetPosition();
        RankingGrid.Fill(
            players.OrderBy(one => RankingService.GetRank(one.PlayerId, league.Players!)), LineItemPrefab, (LineItemSummaryScript row, PlayerInfo player) => row.SetDuellist(player, league));
        EmptyLabel.Object.Active = players.TrueForAll(one => one.PlayerId == ServerManager.GetPlayerId());
    }

    private void Load(Func<List<string>> getIds) => Ask(() => ServerManager.Instance.GetPlayerInfo(getIds()), ReloadOpponents);
}
