/*
 * Makes creeps ready for battle, singly at a given level, as random bosses or as a mixed group.
 * Each path clones a definition, changes level, strength and size on the clone, and only then
 * hands it to Build. The definitions in CreepModels are shared, so a change without the clone
 * would carry over to later creeps.
 */
namespace Vellumbra.Factories;

public partial class UnitFactory
{
    /// <summary>Below this level, bosses have fixed factors that a new player can stand up to.</summary>
    private const int FirstLevelOfFullBosses = 50;

    /// <summary>
    /// Counts from the start of the cape names, so their order decides what bosses can wear.
    /// </summary>
    private const int BossCapes = 11;

    /// <summary>A copy of one of the creeps, free to be changed.</summary>
    public static CreepDefinition GetRandomCreep(IEnumerable<CreepDefinition> candidates) =>
        DeepCloneHelper.DeepClone(RandomGenerator.Random(candidates));

    public CreepDefinition GetRandomCreep() => GetRandomCreep(CreepModels);

    /// <summary>The creep at this level; the top of the range changes nothing.</summary>
    public UnitViewModel BuildScaledCreep(double level, double levelTop, int creepId, float healthFactor, float damageFactor)
    {
        var creep = DeepCloneHelper.DeepClone(Definition(creepId));
        creep.UpgradeLevel = level;
        // Rounded up, so a small positive value does not drop to 0.
        creep.BaseDamagePercent = Math.Ceiling(creep.BaseDamagePercent * damageFactor);
        creep.BaseHealthPercent = Math.Ceiling(creep.BaseHealthPercent * healthFactor);
        return Build(creep);
    }

    /// <summary>Bosses that share the level, each with a name and traits of its own. The factors do not change them.</summary>
    public List<UnitViewModel> BuildRandomBossCreeps(int level, IReadOnlyCollection<int> creepIds, float healthFactor, float damageFactor, int count)
    {
        var candidates = GetCreepModels(creepIds);
        var bosses = new List<UnitViewModel>(Math.Max(count, 0));
        for (var i = 0; i < count; i++)
        {
            var boss = GetRandomCreep(candidates);
            // The level is shared by whole division: 10 among 3 bosses gives 3 each. It never
            // falls below 1.
            boss.UpgradeLevel = Math.Max(1, level / count);
            var (damage, health, armour) = level < FirstLevelOfFullBosses
                ? (3, 8, 1)
                : (GameStats.Configuration.BossDamageMultiplier, GameStats.Configuration.BossHealthMultiplier, GameStats.Configuration.BossArmorMultiplier);
            boss.BaseDamagePercent = Math.Round(boss.BaseDamagePercent * damage);
            boss.BaseHealthPercent = Math.Round(boss.BaseHealthPercent * health);
            boss.BaseArmorPercent = Math.Round(boss.BaseArmorPercent * armour);
            // Scale and speed have to be set before the modifier is applied, because it adds to
            // both. After it, the fixed speed would wipe out the modifier's share.
            boss.SpriteScale += 0.5f;
            boss.Speed = 2;
            RandomGenerator.ApplyRandomBonusAndName(boss);
            boss.MainAttack.BaseRange *= 1.5f;
            DressBoss(boss.DefaultEquipment ??= new());
            bosses.Add(Build(boss));
        }

        return bosses;
    }

    /// <summary>A mixed group, of which a quarter has a higher level and stands taller.</summary>
    public List<UnitViewModel> BuildRandomNamedCreeps(
        double minLevel, double maxLevel, IReadOnlyCollection<int> creepIds, float healthFactor, float damageFactor, int count)
    {
        var candidates = GetCreepModels(creepIds);
        var creeps = new List<UnitViewModel>();
        // A count of 8 gives six creeps here and two stronger ones below.
        for (var i = 0; i < count * 0.75; i++)
        {
            creeps.Add(Build(Scaled(GetRandomCreep(candidates), minLevel)));
        }

        for (var i = 0; i < count * 0.25; i++)
        {
            var creep = GetRandomCreep(candidates);
            // The level can be a fraction and can go past maxLevel by up to one. Scaled changes
            // the creep itself, so its result is not needed.
            Scaled(creep, Chance.Game.Range((float)minLevel, (float)(maxLevel + 1)));
            // Each level above the lowest adds 0.075, so four levels add 0.3. It reads the level
            // that Scaled has just set.
            creep.SpriteScale += (float)((creep.UpgradeLevel - minLevel) * 0.075f);
            creeps.Add(Build(creep));
        }

        return creeps;

        CreepDefinition Scaled(CreepDefinition creep, double level)
        {
            creep.UpgradeLevel = level;
            creep.BaseDamagePercent = Math.Round(creep.BaseDamagePercent * damageFactor);
            creep.BaseHealthPercent = Math.Round(creep.BaseHealthPercent * healthFactor);
            return creep;
        }
    }

    /// <summary>
    /// Keeps the order of CreepModels and passes over unknown ids, whereas Definition throws for
    /// one.
    /// </summary>
    internal List<CreepDefinition> GetCreepModels(IReadOnlyCollection<int> ids) => [.. CreepModels.Where(creep => ids.Contains(creep.Id))];

    private static void DressBoss(CharEquipmentMulti equipment)
    {
        var parts = PrefabFactory.Instance;
        List<string> capes = [.. parts.HeroCapeSpriteNames.Take(BossCapes)];
        List<string> helmets = [.. parts.HeroHelmetSpriteNames.Where(name => !name.StartsWith("Santa", StringComparison.Ordinal))];
        // A list of one, since equipment holds candidates. Allowing repeats makes even a single
        // candidate cost a draw, and no candidates give an empty list instead of an exception.
        equipment.Cape = RandomGenerator.Random(capes, 1, allowDuplicates: true, null);
        equipment.CapeColours = [RandomGenerator.GetRandomClothColor()];
        equipment.Helmet = RandomGenerator.Random(helmets, 1, allowDuplicates: true, null);
    }

    private CreepDefinition Definition(int id) => GetCreepModel(id) ?? throw new ArgumentException($"There is no creep with the id {id}.", nameof(id));
}
