namespace Vellumbra.Pvp;

/// <summary>What each place of a ranking pays, and where the player stands in it. The server pays, by mail.</summary>
public sealed class RankingTableRewardPopup : Popup<RankingTableRewardPopup>
{
    public Template RewardSummaryLinePrefab { get; set; }

    public ScrollView RewardsScrollView { get; set; }

    public Grid RewardGrid { get; set; }

    public Label YourPointsLabel { get; set; }

    public Label YourRankLabel { get; set; }

    public void Show(RankingTable table)
    {
        Open();
        RewardsScrollView.ResetPosition();
        RewardGrid.Fill(GetTiers(table.LootTable!), RewardSummaryLinePrefab, (RewardSummaryLineScript row, (string Title, List<ItemStack> Items) tier) =>
            row.Set(tier.Title, tier.Items.ToClientRecord()));
        var (player, players) = (ServerManager.GetPlayerId(), table.Players ?? []);
        var own = players.Find(one => one.PlayerId == player);
        YourPointsLabel.Text = own == null ? "N/A" : $"{own.Points}";
        YourRankLabel.Text = own == null ? "N/A" : $"{RankingService.GetRank(player, players)}";
    }

    /// <summary>The last tier only says where the one before it ends.</summary>
    private static IEnumerable<(string Title, List<ItemStack> Items)> GetTiers(LootTable table)
    {
        var tiers = table.RankToItemStack.OrderBy(tier => tier.Key);
        return tiers.Zip(tiers.Skip(1), (tier, next) => (next.Key == tier.Key + 1 ? $"Rank {tier.Key}" : $"Rank {tier.Key} - {next.Key - 1}", tier.Value));
    }
}
