namespace ZorvaneServer.Model.Model.Dungeon;

/// <summary>The player's progress in one dungeon.</summary>
public class DungeonProgressData
{
    public int DungeonId { get; set; }
    public int Rank { get; set; }
    public Dictionary<int, int>? CompletionCountByRank { get; set; }

    public bool IsValid() => true;
}
