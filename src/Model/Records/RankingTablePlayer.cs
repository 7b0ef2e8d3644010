namespace ZorvaneServer.Model.Model.PvP;

/// <summary>A row of a ranking table, which is ordered by points, highest first.</summary>
public class RankingTablePlayer : DbEntry
{
    public RankingTablePlayer()
    {
    }

    public RankingTablePlayer(string playerId, string rankingTableId) => (PlayerId, RankingTableId) = (playerId, rankingTableId);

    public string PlayerId { get; set; }
    public string RankingTableId { get; set; }
    public double Power { get; set; }
    public double Points { get; set; }
}

/// <summary>Tournaments won by player. Kept by the server.</summary>
public class HallOfFame : DbEntry
{
    public Dictionary<string, int>? AllTimeWinsByPlayerId { get; set; }
}
