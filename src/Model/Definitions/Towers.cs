namespace ZorvaneGameServer.Model;

/// <summary>A tower, with the level the player has built it to.</summary>
public class TowerModelBase
{
    public string Name { get; set; }
    public int StarLevel { get; set; }
    public string? TowerSpriteName { get; set; }
    public string? TowerTileShroudName { get; set; }
    public string? BuildingPrefabName { get; set; }
    public bool IsActive { get; set; }
    public Lane? Lane { get; set; }
    public int UpgradeCostDecreaseLevel { get; set; }
    public int UpgradeLevel { get; set; }
    public int BaseGoldUpgradeCost { get; set; }

    public virtual TowerModelBase Clone() => (TowerModelBase)MemberwiseClone();
}

/// <summary>Raises something of the player's units.</summary>
public class BuffTowerModel : TowerModelBase
{
    public BuffType BuffType { get; set; }
    public float BuffPercentagePerLevel { get; set; }
}

/// <summary>Sends units into battle.</summary>
public class UnitSpawnTowerModel : TowerModelBase
{
    public int BaseNumberOfSpawns { get; set; }
    public BasicUnitModel SpawnUnit { get; set; }
    public float SpawnInterval { get; set; }

    /// <summary>One unit more for each so many tower levels; 0 adds none.</summary>
    public int LevelsPerSpawnIncrease { get; set; }

    /// <summary>The copy's unit can be changed as well.</summary>
    public override TowerModelBase Clone()
    {
        if (SpawnUnit is null)
        {
            throw new InvalidOperationException($"The tower '{Name}' has no unit to spawn.");
        }

        var copy = (UnitSpawnTowerModel)base.Clone();
        copy.SpawnUnit = SpawnUnit.Clone();
        return copy;
    }
}

public class LootItemModelBase
{
    public string Name { get; set; }
    public string SpriteName { get; set; }
}

/// <summary>Fragments held towards a tower.</summary>
public class LootItemTowerFragment : LootItemModelBase
{
    public int FragmentCount { get; set; }
    public int FragmentsRequired { get; set; }
    public int StarRating { get; set; }
}
