namespace Vellumbra.Social;

/// <summary>The player's guild. The server decides who belongs to one; the player's record repeats it.</summary>
public static class GuildInfoHolder
{
    public static bool IsInGuild => !string.IsNullOrWhiteSpace(GetGuildId());

    public static string? GetGuildId() => ServerManager.Instance.PlayerInfo.GuildId;

    public static void SetGuildId(string? id)
    {
        ServerManager.Instance.PlayerInfo.GuildId = id;
        ServerManager.Instance.SyncSaveStateToServer();
    }
}
