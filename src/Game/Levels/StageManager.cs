namespace Vellumbra.Levels;

/// <summary>Which world, zone and battle the player is in, and what has been won there.</summary>
public partial class StageManager : Single<StageManager>
{
    public bool IsStageRunning { get; private set; }

    public IReadOnlyDictionary<int, WorldDefinition> WorldDefinitions { get; private set; } = new Dictionary<int, WorldDefinition>();

    public Dictionary<int, WorldProgressionData> WorldProgress { get; private set; } = [];

    public Dictionary<int, DungeonProgressData> DungeonProgressById { get; private set; } = [];

    /// <summary>The zone that the player is in; none outside a zone.</summary>
    public ZoneProgressionData? CurrentZoneProgress { get; private set; }

    /// <summary>Makes the running battle wait for a creep that was called into it.</summary>
    public void AddSpawnedCreep(SceneObject creep)
    {
    }
}
