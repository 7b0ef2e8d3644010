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

    /// <summary>As they stand in the table. The highest rating only says where the bracket below it ends.</summary>
    internal static IEnumerable<(string Title, List<ClientItemStack> Items)> GetBrackets(Dictionary<int, List<ClientItemStack>> table)
    {
        List<int> ratings = [.. table.Keys.Order()];
        return table.Where(bracket => bracket.Key != ratings[^1]).Select(bracket =>
        {
            var (rating, next) = (bracket.Key, ratings.Find(one => one > bracket.Key));
            return (rating == ratings[0] ? $"RATING BELOW {next}" : next == ratings[^1] ? $"RATING ABOVE {rating}" : $"RATING {rating} - {next}", bracket.Value);
        });
    }
}
