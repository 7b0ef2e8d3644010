namespace Vellumbra.Levels;

/// <summary>Runs battles against other players' heroes.</summary>
public partial class PvPLevelManager : Single<PvPLevelManager>
{
    public bool IsRunning { get; private set; }

    public void Stop() => IsRunning = false;
}
