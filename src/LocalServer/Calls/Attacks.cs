using Vellumbra.LocalServer.Storage;

namespace Vellumbra.LocalServer.Calls;

/// <summary>
/// Battles against a player's defence. The server's own players fight some too, up to three a day and league; they happen
/// when somebody looks, at moments that follow from player and date, and change nobody's rating.
/// </summary>
internal sealed class Attacks(Database database, TimeProvider clock)
{
    private const int MostShown = 50;
    private const int MostADay = 3;

    /// <summary>Older ones are told only to those who looked at the time.</summary>
    private const int Days = 7;

    /// <summary>An attacker is one of so many whose rating is nearest.</summary>
    private const int Nearest = 20;

    private const double ChanceOfDraw = 0.1;

    /// <summary>The latest first.</summary>
    public List<BattleRecord> On(string league, string player)
    {
        var now = clock.GetUtcNow().UtcDateTime;
        var (rating, start) = database.Row(
            "select rating, created from elo join players on id = player where league = $1 and player = $2 and is_human = 1",
            row => (row.GetInt32(0), row.GetInt64(1)), league, player);
        foreach (var moment in Moments(league, player, now).Where(moment => start > 0 && moment.Ticks > start && moment <= now))
        {
            if (database.Number("select count(*) from battles where ranking = $1 and defender = $2 and fought = $3", league, player, moment) == 0)
            {
                Fight(league, player, rating, moment);
            }
        }

        return Battles.Against(database, league, player, MostShown);
    }

    private static IEnumerable<DateTime> Moments(string league, string player, DateTime now) =>
        from day in Enumerable.Range(0, Days)
        from attack in Enumerable.Range(0, MostADay)
        let date = now.Date.AddDays(-day)
        let lot = $"{attack} {date:yyyyMMdd} {league} {player}"
        where Lot.Of($"whether {lot}") < 0.5
        select date + TimeSpan.FromDays(Lot.Of($"when {lot}"));

    private void Fight(string league, string player, int rating, DateTime moment)
    {
        var attackers = database.Rows(
            $"select player, rating from players cross join elo on player = id where league = $1 and is_human = 0 order by abs(rating - $2), player limit {Nearest}",
            row => (Id: row.GetString(0), Rating: row.GetInt32(1)), league, rating);
        if (attackers.Count == 0)
        {
            return;
        }

        var attacker = attackers[Random.Shared.Next(attackers.Count)];
        var surplus = Leagues.ChanceToWin(attacker.Rating, rating) - Random.Shared.NextDouble();
        Battles.Add(database, league, new BattleRecord
        {
            AttackingPlayerId = attacker.Id,
            DefendingPlayerId = player,
            CreationTime = moment,
            WinningPlayer = Math.Abs(surplus) < ChanceOfDraw / 2 ? WinningPlayer.Draw : surplus > 0 ? WinningPlayer.Attacker : WinningPlayer.Defender,
        });
    }
}
