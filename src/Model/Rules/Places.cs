namespace Vellumbra.Rules;

/// <summary>Places in a ranking, counted from 1, and what they pay.</summary>
public static class Places
{
    /// <summary>1 for the most points, of equals the one who stands first in the list; -1 for somebody who is not in it.</summary>
    public static int Of(string playerId, IEnumerable<RankingTablePlayer> players) =>
        players.OrderByDescending(one => one.Points).ToList().FindIndex(one => one.PlayerId == playerId) is >= 0 and var index ? index + 1 : -1;

    /// <summary>What the place's tier pays; a place before the first tier gets what the last one does.</summary>
    public static List<ItemStack> Loot(LootTable table, int place)
    {
        var tiers = table.RankToItemStack;
        return tiers[tiers.Keys.Where(first => first <= place).DefaultIfEmpty(tiers.Keys.Max()).Max()];
    }
}
