namespace Vellumbra.Model;

/// <summary>What players find on a new server, and what they win.</summary>
public sealed class ServerTables
{
    public List<GuildInformation>? Guilds { get; set; }

    public List<BonusCodeDefinition>? BonusCodes { get; set; }

    /// <summary>What every new player finds in the mailbox.</summary>
    public MailboxItem? WelcomeMail { get; set; }

    public LootTable? TournamentLoot { get; set; }

    public LootTable? SurvivalLoot { get; set; }
}
