namespace Vellumbra.Factories;

/// <summary>Makes units and runtime skills from their definitions.</summary>
public partial class UnitFactory : Single<UnitFactory>
{
    /// <summary>All creeps, in table order. Definitions are shared by all games: copy one before changing it.</summary>
    public IReadOnlyList<CreepDefinition> CreepModels { get; private set; } = [];

    public CreepDefinition? GetCreepModel(string name) => throw new NotImplementedException();

    public CreepDefinition? GetCreepModel(int id) => throw new NotImplementedException();

    /// <summary>A unit with a look of its own. It keeps the definition that it is given.</summary>
    public static UnitViewModel Build(BasicUnitModel definition) => throw new NotImplementedException();

    /// <summary>The creep at this level; the top of the range changes nothing.</summary>
    public UnitViewModel BuildScaledCreep(double level, double levelTop, int creepId, float healthFactor, float damageFactor) =>
        throw new NotImplementedException();

    /// <summary>Bosses that share the level, each with a name and traits of its own.</summary>
    public List<UnitViewModel> BuildRandomBossCreeps(int level, IReadOnlyCollection<int> creepIds, float healthFactor, float damageFactor, int count) =>
        throw new NotImplementedException();
}
