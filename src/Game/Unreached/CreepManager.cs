namespace Vellumbra.Unreached;

/// <summary>The player's own creeps.</summary>
public sealed class CreepManager : Component
{
    public IReadOnlyList<Template> CreepPrefabs { get; set; } = [];

    public IReadOnlyList<Picture> CreepAvatarIcons { get; set; } = [];

    public List<UnitViewModel> Units { get; } = [];
}

/// <summary>The panel on which each creep has a row.</summary>
public sealed class CreepSlotContainer : Component
{
    public CreepManager? CreepManagerScript { get; set; }

    public Template? CreepSlotPrefab { get; set; }
}
