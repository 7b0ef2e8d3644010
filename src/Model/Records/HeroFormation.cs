namespace ZorvaneServer.Model.Model.Hero;

/// <summary>Who stands where, with which runes, and whose spells the player can cast.</summary>
public class HeroFormation
{
    public Dictionary<int, int> HeroIdByPosition { get; set; }

    /// <summary>Ids of owned runes.</summary>
    public Dictionary<int, int> RuneIdByPosition { get; set; }

    public List<int> HeroIdsOfActiveSpells { get; set; }
}
