namespace ZorvaneGameServer.Model.PvP;

/// <summary>A player's standing and the opponent offered for the next battle, in one answer.</summary>
public class ELOMatchup
{
    public ELORecord Item1 { get; set; }
    public ELOOpponent Item2 { get; set; }
}
