namespace Vellumbra.Pvp;

/// <summary>What rankings have in common: who it is and where he stands. A tap leads to the player.</summary>
internal static class RankingRows
{
    public static LineItemSummaryScript SetRanked(
        this LineItemSummaryScript row, PlayerInfo player, int rank, FormationKey defence = FormationKey.CLASSIC_PVP_DEFENCE)
    {
        row.Set(player.Name).SetAvatar(player).SetSlot1("RANK", $"{rank:N0}").SetRankStyle(rank)
            .SetClickAction(() => PlayerDetailsPopupScript.Instance.Show(player, defence).WithFriendButton());
        return player.PlayerId == ServerManager.GetPlayerId() ? row.SetOwnStyle() : row;
    }

    /// <summary>A row of a daily league.</summary>
    public static void SetDuellist(this LineItemSummaryScript row, PlayerInfo player, RankingTable league)
    {
        row.SetRanked(player, RankingService.GetRank(player.PlayerId, league.Players!))
            .SetSlot3("PWR", UiUtils.AbbreviateNumber(player.Power))
            .SetSlot4("W/L", DescribeFights(player))
            .SetSlot5("POINTS", $"{league.Players!.Find(one => one.PlayerId == player.PlayerId)?.Points ?? 0}");
    }

    /// <summary>How many fights of daily leagues the player has won and lost.</summary>
    public static string DescribeFights(PlayerInfo player)
    {
        // Of the player's own, the server knows those until the last save.
        var statistics = player.PlayerId == ServerManager.GetPlayerId() ? GameStats.AllTimeStatistics.ToMap() : player.AllTimeStatistics ?? [];
        var won = statistics.GetValueOrDefault(PlayerStatistic.PvpGamesWon);
        var lost = statistics.TryGetValue(PlayerStatistic.PvpGamesPlayed, out var played) ? played - won : 0;
        return $"{UiUtils.AbbreviateNumber(won)}-{UiUtils.AbbreviateNumber(lost)}";
    }

    /// <summary>A row of a leaderboard.</summary>
    public static void SetLeader(this LineItemSummaryScript row, PlayerInfo player, int rank, string header, double value) => row.SetRanked(player, rank)
        .SetSlot3("HON", $"{player.CaptainLevel}")
        .SetSlot4("PWR", UiUtils.AbbreviateNumber(player.Power))
        .SetSlot5(header, UiUtils.AbbreviateNumber(value));
}
