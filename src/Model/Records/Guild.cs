/*
 * Describes guilds, applications to them and their history as records with the keys of DbEntry.
 * They hold data without checking it, so code that changes a guild has to keep ranks, list status
 * and member limit in step.
 */
namespace ZorvaneGameServer.Model.Guild;

public class GuildInformation : DbEntry
{
    public const int MostMembers = 5;

    public string GuildId { get; set; }
    public string GuildName { get; set; }
    public string? GuildDescription { get; set; }
    public string GuildFlagSpriteName { get; set; }
    public DateTime CreationTime { get; set; }
    /// <summary>
    /// Keyed by player id, so a player holds one rank.
    /// </summary>
    public Dictionary<string, GuildPlayerRank>? RankByMemberPlayerId { get; set; }
    public GuildSettings? GuildSettings { get; set; }
    public GuildListStatus GuildListStatus { get; set; }
}

/// <summary>How a guild admits players.</summary>
public class GuildSettings
{
    public bool ShouldAutoAccept { get; set; }

    /// <summary>Players cannot apply by themselves.</summary>
    public bool IsInvitationOnly { get; set; }

    public double MinimumPower { get; set; }
}

public class GuildApplication : DbEntry
{
    public string GuildId { get; set; }
    public string GuildName { get; set; }

    /// <summary>The applicant.</summary>
    public string PlayerId { get; set; }

    public DateTime Timestamp { get; set; }
    public GuildApplicationStatus Status { get; set; }
}

public class GuildHistoryLine : DbEntry
{
    public string GuildId { get; set; }
    public string GuildName { get; set; }
    public DateTime Timestamp { get; set; }
    public string Message { get; set; }
}

/// <summary>
/// Stored by number, so the order matters: Accepting is written as 1, while Priority, being 0, is
/// left out.
/// </summary>
public enum GuildListStatus
{
    Priority,
    Accepting,
    Full,
    Closed,
}

/// <summary>
/// Ranks are dictionary values, so a Founder is written although it is 0.
/// </summary>
public enum GuildPlayerRank
{
    Founder,
    Member,
}

public enum GuildApplicationStatus
{
    Pending,
    Accepted,
    Rejected,
}
