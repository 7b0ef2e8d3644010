namespace Vellumbra.Factories;

/// <summary>Makes units and runtime skills from their definitions.</summary>
public partial class UnitFactory : Single<UnitFactory>, IManager
{
    private OrderedDictionary<int, CreepDefinition>? creeps;

    /// <summary>For a game that brings its own creeps.</summary>
    public bool BypassLoadDefinitions { get; set; }

    /// <summary>All creeps, in table order. Definitions are shared by all games: copy one before changing it.</summary>
    public IReadOnlyList<CreepDefinition> CreepModels => Creeps.Values;

    /// <summary>Read when first asked for: whether a skill can be cast depends on other managers.</summary>
    private OrderedDictionary<int, CreepDefinition> Creeps
    {
        get
        {
            if (creeps == null && !BypassLoadDefinitions && Engine.Content != null)
            {
                LoadCreepDefinitions();
            }

            return creeps ??= [];
        }
    }

    public static List<CreepDefinition> ReadCreeps() => AssetBundleManager.GetDownloadedAssetBundle("creep_definitions").ReadAll<CreepDefinition>();

    public void LoadCreepDefinitions()
    {
        var all = ReadCreeps();
        var ids = all.Select(creep => creep.Id).ToHashSet();
        creeps = new(SkillCheck.LeaveOutBroken(all, ids.Contains).Select(creep => KeyValuePair.Create(creep.Id, creep)));
    }

    public CreepDefinition? GetCreepModel(string name) => CreepModels.SingleOrDefault(creep => creep.Name == name);

    public CreepDefinition? GetCreepModel(int id) => Creeps.GetValueOrDefault(id);

    /// <summary>A unit with a look of its own. It keeps the definition that it is given.</summary>
    public static UnitViewModel Build(BasicUnitModel definition) => new(
        definition,
        PrefabFactory.Instance.GetCreepPrefab(definition.PrefabName ?? ""),
        Build(definition.MainAttack),
        (definition.ActiveSkills ?? []).Select(Build),
        [],
        definition.BodyParts == null ? null : RandomGenerator.Random(definition.BodyParts),
        definition.DefaultEquipment == null ? new CharEquipment() : RandomGenerator.Random(definition.DefaultEquipment),
        definition.TemplateOverride);

    /// <summary>The looks that a definition offers, in one line.</summary>
    public static string GetBodyPartsAsString(CharBodyPartsMulti? parts)
    {
        return parts == null
            ? "null"
            : $"Head:{List(parts.Head)}, Body:{List(parts.Body)}, Eyes:{List(parts.Eyes)}, Hair:{List(parts.Hair)}, Mouth:{List(parts.Mouth)}";

        static string List(List<string>? names) => string.Concat((names ?? []).Select(name => ", " + name));
    }
}
