namespace Vellumbra.Server;

/// <summary>The way to the game server: login, the player's records, and every call of its interface.</summary>
public partial class ServerManager : Single<ServerManager>, IManager
{
    /// <summary>The player who is logged in.</summary>
    public PlayerInfo PlayerInfo { get; private set; } = new();

    /// <summary>Saves the player's account with what the managers know of it.</summary>
    public void SavePlayerInfo(bool localOnly) => throw new NotImplementedException();

    /// <summary>The tournament with its players, as last fetched unless that is too long ago.</summary>
    public TimeBasedTournement? GetTournement(string id, bool refresh) => throw new NotImplementedException();
}
