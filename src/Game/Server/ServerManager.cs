namespace Vellumbra.Server;

/// <summary>The way to the game server: login, the player's records, and every call of its interface.</summary>
public partial class ServerManager : Single<ServerManager>, IManager
{
    /// <summary>The player who is logged in.</summary>
    public PlayerInfo PlayerInfo { get; private set; } = new();
}
