namespace ZorvaneGameServer.Model.PvP;

/// <summary>A player's standing in a ranked league. League and player are its keys under readable names.</summary>
public class ELORecord : DbEntry
{
    public string RankingTableId { get => PK!; set => PK = value; }
    public string PlayerId { get => SK!; set => SK = value; }
    public DateTime CreationTime { get; set; }
    public DateTime LastUpdated { get; set; }
    public double Wins { get; set; }
    public double Losses { get; set; }
    public int Rating { get; set; }
}

/// <summary>An opponent offered for a league battle, with what the battle would change of the player's rating.</summary>
public class ELOOpponent
{
    public string RankingTableId { get; set; }
    public ELORecord Record { get; set; }
    public PlayerInfo PlayerInfo { get; set; }
    public StateHeroData HeroData { get; set; }
    public StateLootData LootData { get; set; }
    public int PointsForWin { get; set; }
    public int PointsForLose { get; set; }
    public int PointsForDraw { get; set; }
}

/// <summary>A page of a league's ranking, best first; pages count from 0.</summary>
public class ELORecordPage
{
    public string RankingTableId { get; set; }
    public ELORecord[] Records { get; set; }
    public int PageNumber { get; set; }
    public int PageStartRank { get; set; }
}

/// <summary>The outcome of a battle between players, as reported to the server.</summary>
public class BattleRecord : DbEntry
{
    public string RankingTableId { get; set; }
    public DateTime CreationTime { get; set; }
    public string AttackingPlayerId { get; set; }
    public string DefendingPlayerId { get; set; }
    public WinningPlayer WinningPlayer { get; set; }

    /// <summary>Tournament points; 0 in a league, where the server works out the ratings.</summary>
    public int Points { get; set; }
}

public enum WinningPlayer
{
    Attacker,
    Defender,
    Draw,
}

public static class PvpConstants
{
    public const string ELO_5v5_ID = "ELO_5v5";
    public const string ELO_9v9_ID = "ELO_9v9";

    /// <summary>The leagues whose fights change a rating, with their tables on the server.</summary>
    public static IReadOnlyDictionary<PvPMode, string> RankedLeagues { get; } = new OrderedDictionary<PvPMode, string>
    {
        [PvPMode.ELO_5v5] = ELO_5v5_ID,
        [PvPMode.ELO_9v9] = ELO_9v9_ID,
    };

    /// <summary>The leagues from the lowest up, with the stars each asks for.</summary>
    public static IReadOnlyDictionary<string, int> LeagueStarRequirements { get; } = new OrderedDictionary<string, int>
    {
        ["Novice League"] = 0,
        ["Bronze Beginner League"] = 5,
        ["Silver Beginner League"] = 15,
        ["Gold Beginner League"] = 30,
        ["Bronze Squire League"] = 60,
        ["Silver Squire League"] = 85,
        ["Gold Squire League"] = 115,
        ["Bronze Challenger League"] = 195,
        ["Silver Challenger League"] = 235,
        ["Gold Challenger League"] = 280,
        ["Black Diamond League"] = 10000,
    };

    public enum PvPMode
    {
        Duel,
        DailyTournament,
        ELO_5v5,
        ELO_9v9,
    }
}
