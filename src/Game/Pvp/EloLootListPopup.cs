namespace Vellumbra.Pvp;

/// <summary>What a ranked victory pays, by the player's rating.</summary>
public sealed class EloLootListPopup : Popup<EloLootListPopup>
{
    public ScrollView ScrollView { get; set; }

    public Grid Grid { get; set; }

    public Template LineItemPrefab { get; set; }

    public void Show(PvPMode mode)
    {
        Open();
        ScrollView.ResetPosition();
        var brackets = GetBrackets(League.Of(mode).Loot);
        Grid.Fill(brackets, LineItemPrefab, (RewardSummaryLineScript row, (string Title, List<ClientItemStack> Items) bracket) => row.Set(bracket.Title, bracket.Items));
    }

    /// <summary>The last rating only says where the bracket before it ends.</summary>
    private static IEnumerable<(string Title, List<ClientItemStack> Items)> GetBrackets(Dictionary<int, List<ClientItemStack>> table)
    {
        var (lowest, highest, ratings) = (table.Keys.Min(), table.Keys.Max(), table.OrderBy(bracket => bracket.Key));
        return ratings.Zip(ratings.Skip(1), (bracket, next) => (
            bracket.Key == lowest ? $"RATING BELOW {next.Key}" : next.Key == highest ? $"RATING ABOVE {bracket.Key}" : $"RATING {bracket.Key} - {next.Key}",
            bracket.Value));
    }
}
