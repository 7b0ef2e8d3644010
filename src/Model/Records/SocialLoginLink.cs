namespace ZorvaneGameServer.Model;

/// <summary>Ties a platform's sign-in account and a device to a player.</summary>
public class SocialLoginLink : DbEntry
{
    public string PlayerId { get; set; }
    public string? SocialId { get; set; }
    public string DeviceId { get; set; }
    public string? DeviceName { get; set; }

    /// <summary>False once the player went on playing on another device.</summary>
    public bool IsCurrentlyActive { get; set; }

    public DateTime LastUsed { get; set; }
}
