namespace Vellumbra.Core;

public class ManagersInitializer : Single<ManagersInitializer>
{
    /// <summary>The managers have the player's records and the game is in sight. Before that nothing is saved.</summary>
    public bool IsInitialized { get; internal set; }

    /// <summary>False also in games that have no player: tests and simulated battles.</summary>
    public static bool IsGameReady => Engine.Current.One<ManagersInitializer>() is { IsInitialized: true };
}
