using Vellumbra.LocalServer.Storage;

namespace Vellumbra.LocalServer.Calls;

/// <summary>
/// Who shares a daily league: friends, whatever their strength, and others who begin at about the same time. A league has the
/// same number of seats for one player as for several. The server's own players make room, and of those who stay some are near
/// each player's strength: a beginner among veterans finds his equals, and their points are worth as much as anybody's.
/// </summary>
internal sealed class Matchmaking(Database database, Players players)
{
    public const int Seats = 31;

    /// <summary>More would not find three equals each.</summary>
    private const int MostPlayers = 7;

    /// <summary>Who comes later than his friends still has half the day: enough for any place.</summary>
    private static readonly TimeSpan FriendsWait = TimeSpan.FromHours(12);

    private static readonly TimeSpan OthersWait = TimeSpan.FromHours(1);

    /// <summary>The running league that the player should enter, or none.</summary>
    /// <param name="name">Of the league that his stars have earned him. With friends he also plays in another.</param>
    public string? FindLeague(string player, string name, DateTime now)
    {
        var friends = FriendsOf(player);
        return database.Rows(
                "select id, name, starts from rankings where kind = $1 and starts > $2 order by starts desc",
                row => (Id: row.GetString(0), Name: row.GetString(1), Start: row.GetMoment(2)), Rankings.Tournament, now - FriendsWait)
            .Select(league => (League: league, Players: database.Rows("select player from ranking_players where ranking = $1 and is_human = 1", row => row.GetString(0), league.Id)))
            .Where(one => one.Players.Count < MostPlayers)
            .Select(one => (one.League, Friends: one.Players.Count(other => friends.Contains(other) || FriendsOf(other).Contains(player))))
            .Where(one => one.Friends > 0 || (one.League.Name == name && one.League.Start > now - OthersWait))
            .OrderByDescending(one => one.Friends)
            .Select(one => one.League.Id)
            .FirstOrDefault();
    }

    /// <summary>Seats the server's own players anew, after somebody has entered. Who takes another's seat takes over his points.</summary>
    public void MakeRoom(string league)
    {
        var strengths = database.Rows("select power from ranking_players where ranking = $1 and is_human = 1", row => row.GetDouble(0), league);

        // Each player in turn gets the next one nearest to him.
        var wanted = strengths
            .SelectMany(strength => database.Rows(
                $"select id, power from players where is_human = 0 order by abs(power - $1), id limit {Seats}", row => (Id: row.GetString(0), Power: row.GetDouble(1)), strength).Index())
            .OrderBy(one => one.Index).Select(one => one.Item).Distinct().Take(Seats - strengths.Count).ToList();
        var seated = database.Rows("select player from ranking_players where ranking = $1 and is_human = 0 order by points desc", row => row.GetString(0), league);
        var leaving = seated.Except(wanted.Select(one => one.Id)).ToList();
        var coming = wanted.ExceptBy(seated, one => one.Id).ToList();
        foreach (var (old, next) in leaving.Zip(coming))
        {
            database.Run("update ranking_players set player = $3, power = $4 where ranking = $1 and player = $2", league, old, next.Id, next.Power);
        }

        foreach (var old in leaving.Skip(coming.Count))
        {
            database.Run("delete from ranking_players where ranking = $1 and player = $2", league, old);
        }
    }

    /// <summary>Whom he calls so, who invited him, and whom he has invited.</summary>
    private HashSet<string> FriendsOf(string player) =>
    [
        .. players.Record<StateSocialData>(player)?.FriendIds ?? [],
        .. database.Rows("select referrer from referrals where player = $1 union select player from referrals where referrer = $1", row => row.GetString(0), player),
    ];
}
