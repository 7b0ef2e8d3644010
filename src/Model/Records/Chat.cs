namespace ZorvaneServer.Model.Model.Chat;

public class ChatMessageLine : DbEntry
{
    public string ChatRoomId { get; set; }
    public string PlayerId { get; set; }

    /// <summary>The author's name when it was written.</summary>
    public string PlayerName { get; set; }

    public DateTime Timestamp { get; set; }
    public string Message { get; set; }
}

/// <summary>A report of a chat line; the client names the line and itself, the server completes the rest.</summary>
public class ReportedChatMessage : DbEntry
{
    public string MessagePK { get; set; }
    public string MessageSK { get; set; }
    public string? ReportedPlayerId { get; set; }
    public string ReportingPlayerId { get; set; }
    public DateTime Timestamp { get; set; }
    public string? Reason { get; set; }
}

/// <summary>Who may not write, and until when. Kept by the server.</summary>
public class MutedPlayers : DbEntry
{
    public Dictionary<string, DateTime>? MutedPlayersByExpiry { get; set; }
}

/// <summary>A mail to a player, with items to take out.</summary>
public class MailboxItem : DbEntry
{
    public string PlayerId { get; set; }

    /// <summary>Which server the game has asked for the gifts. The letters of another may have the same keys.</summary>
    public int Server { get; set; }

    public DateTime Timestamp { get; set; }
    public string? Message { get; set; }
    public string? Subject { get; set; }
    public List<ItemStack>? AttachedItems { get; set; }
    public bool HasRead { get; set; }
    public bool HasCollectedItems { get; set; }
    public bool IsDeleted { get; set; }
}

/// <summary>Something the client reports to the server's log.</summary>
public class LogLine : DbEntry
{
    public string PlayerId { get; set; }
    public string PlayerName { get; set; }
    public DateTime Timestamp { get; set; }
    public string Event { get; set; }
    public string? Message { get; set; }
    public string? Error { get; set; }
    public string? StackTrace { get; set; }
}
