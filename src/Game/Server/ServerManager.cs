namespace Vellumbra.Server;

/// <summary>
/// The way to the game server: login, the player's records, and every call of its interface. Calls that return an answer
/// wait for it: make them on a worker, behind a wait screen.
/// </summary>
public partial class ServerManager : Single<ServerManager>, IManager
{
    /// <summary>The version of the game.</summary>
    public static string AppVersion { get; } = typeof(ServerManager).Assembly.GetName().Version!.ToString(3);

    /// <summary>The player who is logged in.</summary>
    public PlayerInfo PlayerInfo { get; private set; } = new();

    /// <summary>The records and definitions of the last login, until the managers have taken them.</summary>
    public LoadedGameData? LoadedGameData { get; private set; }

    public string DeviceId { get; private set; } = "";

    /// <summary>Whom to log in: this installation's own player, or that of a linked account.</summary>
    public string LoginId { get; private set; } = "";

    /// <summary>The managers have their records, and the game has begun.</summary>
    public bool IsLoggedIn { get; private set; }

    /// <summary>The player's id; empty before the login.</summary>
    public static string GetPlayerId() => Instance.PlayerInfo.PlayerId ?? "";

    /// <param name="id">Blank for this installation's own player.</param>
    public void SetLoginId(string? id)
    {
        DeviceId = Installation.Current.DeviceId;
        LoginId = string.IsNullOrWhiteSpace(id) ? DeviceId : id;
    }
}
