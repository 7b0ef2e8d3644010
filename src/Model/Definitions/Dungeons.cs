namespace ZorvaneServer.Model.Model.Dungeon;

public class DungeonDefinition
{
    public int Id { get; set; }
    public int HonourLevelRequired { get; set; }
    public string Name { get; set; }
    public string IconSpriteName { get; set; }
    public string Description { get; set; }
    public string MapName { get; set; }
    public Dictionary<int, List<CreepStack>> CreepStacksByLevel { get; set; }
    public List<ILevelModifier>? LevelModifiers { get; set; }
    public List<DungeonLoot>? Rewards { get; set; }
    public DayOfWeek[] ActiveDaysOfWeek { get; set; }
    public Dictionary<int, List<ItemStack>>? UnlockCostByLevel { get; set; }

    /// <summary>Dungeon level to the factor on the player's power that sets the enemies' strength.</summary>
    public Dictionary<int, double> DungeonLevelPowerOffetsByRank { get; set; }

    public bool UsePowerOffsets { get; set; }
}

/// <summary>A change of a dungeon's level; there are no kinds of it yet.</summary>
public interface ILevelModifier;

/// <summary>A group of like enemies.</summary>
public class CreepStack
{
    /// <summary>Names in place of the creep's own.</summary>
    public string[] CreepNameOverrides { get; set; }

    public int CreepId { get; set; }

    /// <summary>The group's share of the level's strength, measured against the strongest group.</summary>
    public double DesiredCreepPower { get; set; }

    public int Count { get; set; }
    public float HealthMultiplier { get; set; }
    public float DamageMultiplier { get; set; }
    public float ArmorMultiplier { get; set; }
}

public class DungeonLoot
{
    public int MinDungeonLevel { get; set; }
    public int MaxDungeonLevel { get; set; }

    /// <summary>Thresholds up to 1; the lowest one that the draw reaches pays.</summary>
    public Dictionary<double, ItemStack> Rewards { get; set; }

    /// <summary>The chance that this pays at all.</summary>
    public double OverallProbability { get; set; }

    public double DungeonLevelMultiplier { get; set; }
}
