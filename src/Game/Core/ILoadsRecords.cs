namespace Vellumbra.Core;

/// <summary>A manager that takes its part of the player's records and the definitions when they have been loaded.</summary>
public interface ILoadsRecords
{
    void SetState(LoadedGameData data);
}
