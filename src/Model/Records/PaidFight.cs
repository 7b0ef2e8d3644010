namespace ZorvaneGameServer.Model;

/// <summary>A fight that was paid for and has not ended: in a dungeon, or against another player. Whoever leaves it has given up.</summary>
public class PaidFight
{
    public int DungeonId { get; set; }

    /// <summary>Nobody in a dungeon.</summary>
    public string? Opponent { get; set; }

    public PvpConstants.PvPMode Mode { get; set; }
    public double OpponentPower { get; set; }
}
