using Vellumbra.LocalServer.Storage;

namespace Vellumbra.LocalServer.Calls;

/// <summary>Battles between players, told apart by ranking, attacker and moment: a report that comes twice is one battle.</summary>
internal static class Battles
{
    /// <returns>False for one that is known already.</returns>
    public static bool Add(Database database, string ranking, BattleRecord battle) => database.Run(
        "insert or ignore into battles (ranking, attacker, defender, fought, winner, points) values ($1, $2, $3, $4, $5, $6)",
        ranking, battle.AttackingPlayerId, battle.DefendingPlayerId ?? "", battle.CreationTime, (int)battle.WinningPlayer, battle.Points) > 0;

    /// <summary>The latest attacks on the player.</summary>
    public static List<BattleRecord> Against(Database database, string ranking, string player, int most) => database.Rows(
        $"select id, attacker, defender, fought, winner, points from battles where ranking = $1 and defender = $2 order by fought desc limit {most}",
        row => new BattleRecord
        {
            PK = $"BATTLE_{ranking}",
            SK = $"{row.GetInt64(0)}",
            RankingTableId = ranking,
            AttackingPlayerId = row.GetString(1),
            DefendingPlayerId = row.GetString(2),
            CreationTime = row.GetMoment(3),
            WinningPlayer = (WinningPlayer)row.GetInt32(4),
            Points = row.GetInt32(5),
        },
        ranking, player);
}
