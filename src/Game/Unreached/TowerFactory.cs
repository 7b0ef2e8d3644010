/*
 * Holds a fixed list of tower definitions and turns a definition into a view model with its
 * pictures, building and, for spawning towers, a unit. CreateTowerModels fills the list through
 * the helpers Spawn and Buff, which look up creeps by name, so UnitFactory has to be ready first.
 * Build picks the view model by the definition's type. Since the view model writes its changes
 * into the definition, GetRandomTower clones the one it picked, which keeps the shared list as it
 * was.
 */
namespace Vellumbra.Unreached;

/// <summary>Makes towers from their definitions, and keeps those that the game brings itself.</summary>
public sealed class TowerFactory : Single<TowerFactory>
{
    /// <summary>Copy one before changing it.</summary>
    public IReadOnlyList<TowerModelBase> TowerModels { get; private set; } = [];

    /// <summary>The creeps must have been loaded.</summary>
    protected override void Started() => CreateTowerModels();

    /// <summary>
    /// Replaces the whole list with new definitions; towers built earlier keep the old ones. The
    /// order matters to callers that pick by index, as the tower card sample does with the first
    /// entry.
    /// </summary>
    public void CreateTowerModels() => TowerModels =
    [
        Spawn("Ogre Den", 3, "Skeletons", "RedBarracks", Lane.Right, "Ogre", 1, 30),
        Spawn("Skeleton House", 1, "Skeletons", "RedBarracks", Lane.Right, "Skeleton Warrior", 2),
        Spawn("Skeleton Archer", 1, "Skeletons", "RedBarracks", Lane.Middle, "Skeleton Archer", 1),
        Spawn("Skeleton Mage", 1, "Skeletons", "RedBarracks", null, "Skeleton Mage", 1),
        Spawn("Hooman House", 1, "HoomanSword", "Barracks", Lane.Left, "Hooman Warrior", 2),
        Spawn("Hooman Archer", 1, "HoomanSword", "Barracks", Lane.Middle, "Hooman Archer", 1),
        Spawn("Hooman Mage", 2, "HoomanSword", "Barracks", null, "Hooman Mage", 1),
        Buff("Damage Boost I", 1, "Damage", BuffType.DamageBoost, 0.25f),
        Buff("Armor Boost I", 1, "Armor", BuffType.ArmorBoost, 0.25f),
        Buff("Health Boost I", 1, "Heart", BuffType.HealthBoost, 0.25f),
        Buff("Damage Boost II", 4, "Damage", BuffType.DamageBoost, 1),
        Buff("Armor Boost II", 4, "Armor", BuffType.ArmorBoost, 1),
        Buff("Health Boost II", 4, "Heart", BuffType.HealthBoost, 1),
        Spawn("Hooman House II", 5, "HoomanSword", "Barracks", Lane.Left, "Hooman Warrior", 5),
        Spawn("Hooman Mage II", 6, "HoomanSword", "Barracks", null, "Hooman Mage", 3),
    ];

    /// <summary>The tower keeps the definition that it is given.</summary>
    public TowerViewModel Build(TowerModelBase model)
    {
        var prefabs = PrefabFactory.Instance;
        // A missing building stops the build here, with the names of both the tower and the
        // template, instead of failing later when the building is needed.
        var building = prefabs.GetGamePrefab(model.BuildingPrefabName)
            ?? throw new ContentException($"The tower {model.Name} has no building: \"{model.BuildingPrefabName}\".");
        var (sprite, shroud) = (prefabs.GetTowerSprite(model.TowerSpriteName), prefabs.GetTowerSprite(model.TowerTileShroudName));
        // A new kind of definition needs its own case here, or it ends in the exception. Each call
        // for a spawning tower asks UnitFactory for a unit again.
        return model switch
        {
            BuffTowerModel buff => new BuffTowerViewModel(buff, sprite, shroud, building),
            UnitSpawnTowerModel spawn => new UnitSpawnTowerViewModel(spawn, sprite, shroud, building, UnitFactory.Build(spawn.SpawnUnit)),
            _ => throw new TypeLoadException("Tower type not found"),
        };
    }

    /// <summary>A new player has none.</summary>
    public static List<TowerViewModel> GetDefaultTowers() => [];

    /// <summary>A tower of its own, with so many stars.</summary>
    public TowerViewModel GetRandomTower(int starLevel) =>
        Build(RandomGenerator.Random(TowerModels.Where(tower => tower.StarLevel == starLevel)).Clone());

    /// <summary>
    /// Towers start at upgrade level 1 and gain one spawn for every three levels: with one base
    /// spawn, levels 1 and 2 send one unit and level 3 sends two. The creep's name must be known to
    /// UnitFactory. A null lane leaves the tower without one.
    /// </summary>
    private static UnitSpawnTowerModel Spawn(
        string name, int stars, string sprite, string building, Lane? lane, string creep, int spawns, float interval = 10) => new()
        {
            Name = name,
            StarLevel = stars,
            TowerSpriteName = sprite,
            TowerTileShroudName = "Test64",
            BuildingPrefabName = building,
            Lane = lane,
            UpgradeLevel = 1,
            BaseGoldUpgradeCost = 100,
            SpawnUnit = UnitFactory.Instance.GetCreepModel(creep)!,
            BaseNumberOfSpawns = spawns,
            SpawnInterval = interval,
            LevelsPerSpawnIncrease = 3,
        };

    /// <summary>
    /// The value per level is a fraction: 0.25 gives a quarter at level 1 and three quarters at
    /// level 3. No lane is set here, and TowerManager counts a buff only for the lane that its
    /// tower stands in.
    /// </summary>
    private static BuffTowerModel Buff(string name, int stars, string sprite, BuffType buff, float perLevel) => new()
    {
        Name = name,
        StarLevel = stars,
        TowerSpriteName = sprite,
        TowerTileShroudName = "Test64",
        BuildingPrefabName = "RedBarracks",
        UpgradeLevel = 1,
        BaseGoldUpgradeCost = 100,
        BuffType = buff,
        BuffPercentagePerLevel = perLevel,
    };
}
