/*
 * Wraps a tower definition together with the pictures and building template that display it. The
 * base class passes reads and writes straight through to the definition, and the two derived
 * classes add what a buff or a spawning tower needs. Strengths, spawn counts and descriptions are
 * computed from the upgrade level at each read, so they follow Upgrade without a refresh. Two view
 * models over the same definition would share every change, so clone the definition where a tower
 * must stand alone.
 */
namespace Vellumbra.Unreached;

/// <summary>A building of the player's on one of the lanes. What changes is written into the definition that it was given.</summary>
public abstract class TowerViewModel(TowerModelBase model, Picture towerSprite, Picture shroudSprite, Template buildingTemplate)
{
    public TowerModelBase Model { get; } = model;

    public Picture TowerSprite { get; } = towerSprite;

    /// <summary>Covers the tile while the tower is hidden.</summary>
    public Picture ShroudSprite { get; } = shroudSprite;

    public Template BuildingTemplate { get; } = buildingTemplate;

    public string Name
    {
        get => Model.Name;
        set => Model.Name = value;
    }

    public int UpgradeLevel
    {
        get => Model.UpgradeLevel;
        set => Model.UpgradeLevel = value;
    }

    public int StarLevel => Model.StarLevel;

    /// <summary>Only active towers count.</summary>
    public bool IsActive
    {
        get => Model.IsActive;
        set => Model.IsActive = value;
    }

    /// <summary>
    /// Null means that the tower has no lane; TowerManager then leaves it out of the buffs of every
    /// lane.
    /// </summary>
    public Lane? Lane
    {
        get => Model.Lane;
        set => Model.Lane = value;
    }

    public abstract string Description { get; }

    /// <summary>
    /// Only raises the level: it takes no gold and tells nobody. Listeners of TowerManager hear of
    /// it through NotifyTowerChanged, which the caller has to call.
    /// </summary>
    public void Upgrade() => UpgradeLevel++;
}

/// <summary>Raises something of all friendly units in its lane.</summary>
public sealed class BuffTowerViewModel(BuffTowerModel model, Picture towerSprite, Picture shroudSprite, Template buildingTemplate)
    : TowerViewModel(model, towerSprite, shroudSprite, buildingTemplate)
{
    /// <summary>
    /// Hides the base property to give the narrower type. The cast holds because the constructor
    /// accepts only this kind of definition and the base property has no setter.
    /// </summary>
    public new BuffTowerModel Model => (BuffTowerModel)base.Model;

    public BuffType BuffType
    {
        get => Model.BuffType;
        set => Model.BuffType = value;
    }

    public float BuffPercentagePerLevel
    {
        get => Model.BuffPercentagePerLevel;
        set => Model.BuffPercentagePerLevel = value;
    }

    /// <summary>0.25 is a quarter more.</summary>
    public float BuffPercentage => BuffPercentagePerLevel * UpgradeLevel;

    /// <summary>
    /// The P format multiplies by 100 itself, so the fraction goes in unscaled: 0.25 per level at
    /// level 2 is 0.5 and reads as 50 percent.
    /// </summary>
    public override string Description => BuffType switch
    {
        BuffType.DamageBoost => $"Boosts damage done by all friendly units in its lane by {BuffPercentage:P}",
        BuffType.ArmorBoost => $"Boosts armor of all friendly units in its lane by {BuffPercentage:P}",
        BuffType.HealthBoost => $"Boosts health of all friendly units in its lane by {BuffPercentage:P}",
        _ => $"Unknown Buff {BuffType}:{BuffPercentage:P}",
    };
}

/// <summary>Sends units into its lane again and again.</summary>
public sealed class UnitSpawnTowerViewModel(
    UnitSpawnTowerModel model, Picture towerSprite, Picture shroudSprite, Template buildingTemplate, UnitViewModel spawnUnit)
    : TowerViewModel(model, towerSprite, shroudSprite, buildingTemplate)
{
    public new UnitSpawnTowerModel Model => (UnitSpawnTowerModel)base.Model;

    public UnitViewModel SpawnUnit { get; } = spawnUnit;

    /// <summary>In seconds.</summary>
    public float SpawnInterval
    {
        get => Model.SpawnInterval;
        set => Model.SpawnInterval = value;
    }

    public int BaseNumberOfSpawns => Model.BaseNumberOfSpawns;

    public int LevelsPerSpawnIncrease
    {
        get => Model.LevelsPerSpawnIncrease;
        set => Model.LevelsPerSpawnIncrease = value;
    }

    /// <summary>
    /// Whole-number division adds a spawn only at full steps: with a base of 2 and 3 levels per
    /// step, level 5 gives 2 + 1 = 3 and level 6 gives 4. A step of 0 means no growth, and testing
    /// for it avoids a division by zero.
    /// </summary>
    public int NumberOfSpawns => BaseNumberOfSpawns + (LevelsPerSpawnIncrease == 0 ? 0 : UpgradeLevel / LevelsPerSpawnIncrease);

    public override string Description => $"Spawns {NumberOfSpawns} {SpawnUnit.Name} every {SpawnInterval} seconds.";
}
