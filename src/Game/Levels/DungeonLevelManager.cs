namespace Vellumbra.Levels;

/// <summary>Runs battles in dungeons.</summary>
public partial class DungeonLevelManager : Single<DungeonLevelManager>
{
    public bool IsRunning { get; private set; }
}
