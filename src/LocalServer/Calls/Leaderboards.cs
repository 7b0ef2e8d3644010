/*
 * Ranks all players with a value above 0 in one statistic on each call, and returns the top rows
 * together with the asking player's own place.
 */
using Vellumbra.LocalServer.Hosting;
using Vellumbra.LocalServer.Storage;

namespace Vellumbra.LocalServer.Calls;

/// <summary>The best players in everything that the game counts.</summary>
internal sealed class Leaderboards(Database database)
{
    private const int MostRows = 500;

    /// <summary>
    /// TryParse also takes plain numbers, so IsDefined has to turn away those that stand for no
    /// type.
    /// </summary>
    public void Map(Routes routes) => routes.Get("leaderboard/{type}/{player}/{count}", call =>
        Enum.TryParse<LeaderboardType>(call.Text("type"), out var type) && Enum.IsDefined(type)
            ? Rank(type, call.Id("player"), Math.Clamp(call.Number("count"), 0, MostRows))
            : throw new Refusal());

    private LeaderboardResult Rank(LeaderboardType type, string player, long count)
    {
        // This becomes part of the SQL text, so only fixed names and defined enum names may get
        // here.
        var value = type switch
        {
            LeaderboardType.Power => "power",
            LeaderboardType.WorldStars => Member(nameof(PlayerInfo.TotalWorldStarsCollected)),
            LeaderboardType.TournamentWins => Member(nameof(PlayerInfo.TotalTournementWins)),
            _ => Member($"{nameof(PlayerInfo.AllTimeStatistics)}.{type}"),
        };
        var ranked = database.Rows(
            $"select id, name, {value} as value from players where value > 0 order by value desc, id",
            row => new LeaderboardResultItem(row.GetString(0)) { Name = row.GetString(1), Value = row.GetDouble(2) });
        // The place is sought before the list is cut: index 2 gives 3, and a player not found
        // gives -1 + 1 = 0.
        return new LeaderboardResult
        {
            PlayerId = player,
            PlayerRank = ranked.FindIndex(one => one.PlayerId == player) + 1,
            TotalPlayers = ranked.Count,
            Leaderboard = [.. ranked.Take((int)count)],
        };

        static string Member(string path) => $"iif(json_valid(info), info ->> '$.{path}', 0)";
    }
}
