namespace Vellumbra.Pvp;

/// <summary>Whom the player may fight in the daily league.</summary>
public static partial class RankingService
{
    /// <summary>A tough, an equal and a weak one of the table. Where there is none, the player meets himself.</summary>
    public static List<RankingTablePlayer> GetOpponents(RankingTable table, string playerId)
    {
        List<RankingTablePlayer> opponents = [];
        foreach (var search in (Func<RankingTable, string, IEnumerable<string>, RankingTablePlayer?>[])[GetToughOpponent, GetEqualOpponent, GetWeakOpponent])
        {
            if (search(table, playerId, opponents.Select(one => one.PlayerId)) is { } opponent)
            {
                opponents.Add(opponent);
            }
        }

        return opponents;
    }

    public static RankingTablePlayer? GetToughOpponent(RankingTable table, string playerId, IEnumerable<string> exclusions) =>
        Search(table, playerId, exclusions, (rules, widening) => (rules.PvpMatchmakingToughMin, rules.PvpMatchmakingToughMax * widening));

    public static RankingTablePlayer? GetEqualOpponent(RankingTable table, string playerId, IEnumerable<string> exclusions) =>
        Search(table, playerId, exclusions, (rules, widening) => (-rules.PvpMatchmakingEqualMin * widening, rules.PvpMatchmakingEqualMax * widening));

    public static RankingTablePlayer? GetWeakOpponent(RankingTable table, string playerId, IEnumerable<string> exclusions) =>
        Search(table, playerId, exclusions, (rules, widening) => (-rules.PvpMatchmakingWeakMin * widening, -rules.PvpMatchmakingWeakMax));

    /// <summary>Asks the server for another player's heroes and items.</summary>
    public static OpponentData? GetOpponentData(string playerId) =>
        ServerManager.Instance.GetHeroData(playerId, localOnly: false) is { } heroes
        && ServerManager.Instance.GetLootData(playerId, localOnly: false, refresh: true) is { } items
            ? new(heroes, items)
            : null;

    /// <summary>Keeps another player's heroes and items: without them he can be neither shown nor fought.</summary>
    public static void CacheOpponentData(OpponentData data)
    {
        ItemManager.Instance.CachePlayerItems(data.Items);
        HeroManager.Instance.CacheOpponentHeroes(data.Heroes);
    }

    /// <param name="table">The league.</param>
    /// <param name="playerId">Who looks for an opponent.</param>
    /// <param name="exclusions">Who has been chosen already.</param>
    /// <param name="getWindow">The power wanted, as what it is above the player's own in parts of that.</param>
    private static RankingTablePlayer? Search(
        RankingTable table, string playerId, IEnumerable<string> exclusions, Func<StatConfiguration, int, (double Least, double Most)> getWindow)
    {
        var (rules, players) = (GameStats.Configuration, table.Players ?? []);
        var power = HeroManager.Instance.GetPlayerPowerIncludingInactive(false);
        List<RankingTablePlayer> found = [];
        for (var widening = 1; widening < rules.PvpMatchmakingSearchIterations && found.Count < rules.PvpMatchmakingSearchMinVolume; widening++)
        {
            var (least, most) = getWindow(rules, widening);
            found = players.FindAll(one => one.Power >= power + (power * least) && one.Power <= power + (power * most)
                && one.PlayerId != playerId && !exclusions.Contains(one.PlayerId));
        }

        return found.Count > 0 ? RandomGenerator.Random(found) : players.Find(one => one.PlayerId == playerId);
    }
}

/// <summary>What another player fights with.</summary>
public sealed record OpponentData(StateHeroData Heroes, StateLootData Items);
