namespace Vellumbra.Unreached;

/// <summary>A building that pays gold at the end of each cycle, once it has been unlocked.</summary>
public sealed class FactoryBuilding
{
    public int Id { get; set; }

    public string? Name { get; set; }

    public float CycleSeconds { get; set; } = 60;

    /// <summary>Seconds of the present cycle that have passed.</summary>
    public float Elapsed { get; set; }

    /// <summary>Gold a cycle for each level.</summary>
    public int AmountPerLevel { get; set; } = 1000;

    public int Level { get; set; }

    public int UnlockCost { get; set; }

    public int CostPerLevel { get; set; }

    public bool IsUnlocked { get; set; }

    /// <summary>Gold at the end of a cycle.</summary>
    public int Reward => AmountPerLevel * Level;

    /// <summary>Gold for the next level.</summary>
    public int UpgradeCost => CostPerLevel * Level;

    public FactoryBuilding Clone() => (FactoryBuilding)MemberwiseClone();
}
