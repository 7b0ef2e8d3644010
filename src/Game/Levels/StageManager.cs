namespace Vellumbra.Levels;

/// <summary>Which world, zone and battle the player is in, and what has been won there.</summary>
public partial class StageManager : Single<StageManager>
{
    public bool IsStageRunning { get; private set; }
}
