namespace Vellumbra.Server;

/// <summary>The game's clock, and how the player's progress is kept.</summary>
public partial class ServerManager
{
    /// <summary>What the server's clock is ahead of this computer's.</summary>
    public TimeSpan ServerTimeOffset { get; private set; }

    /// <summary>The moment that counts for every rule of the game and every date in a record, in universal time.</summary>
    public DateTime GetServerNow() => Engine.Wall.GetUtcNow().UtcDateTime + ServerTimeOffset;

    /// <summary>Has every manager write its record to the local files.</summary>
    public void SaveManagersState()
    {
        foreach (var manager in Engine.Scene.FindAll<IKeepsRecords>(alsoInactive: true).OrderBy(manager => manager.RecordOrder))
        {
            manager.SaveRecords();
        }
    }
}
