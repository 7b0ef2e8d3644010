namespace ZorvaneGameServer.Model;

/// <summary>A player's account, as the player and everybody else sees it.</summary>
public class PlayerInfo : DbEntry
{
    public string PlayerId { get; set; }

    /// <summary>Empty when the player is in no guild.</summary>
    public string? GuildId { get; set; }

    public string Name { get; set; }
    public DateTime LastUpdated { get; set; }
    public double Power { get; set; }

    /// <summary>Shown as the honour level.</summary>
    public int CaptainLevel { get; set; }

    /// <summary>Earned in total, not within the level.</summary>
    public double CaptainExp { get; set; }

    /// <summary>The tournament that the player is entered in.</summary>
    public string? PvpLeagueId { get; set; }

    /// <summary>The tournament that was counted last on each server, by its number. Until the next one begins, the server still has the player in it.</summary>
    public Dictionary<int, string>? CountedPvpLeagueIdsByServer { get; set; }

    /// <summary>The survival ranking of each world that the player is entered in.</summary>
    public Dictionary<int, string>? SurvivalLeagueIdsByWorldId { get; set; }

    public Dictionary<PlayerStatistic, double>? AllTimeStatistics { get; set; }
    public Dictionary<PlayerStatistic, double>? DailyStatistics { get; set; }
    public Dictionary<PlayerStatistic, double>? WeeklyStatistics { get; set; }

    /// <summary>False for the players that the server keeps as opponents.</summary>
    public bool IsHuman { get; set; }

    public List<int>? CompletedTutorialIds { get; set; }
    public bool HasBeenPromptedToRate { get; set; }
    public CharBodyParts? AvatarBodyParts { get; set; }
    public CharEquipment? AvatarEquipment { get; set; }
    public bool AvatarHideHelmet { get; set; }
    public bool AvatarHideBack { get; set; }

    /// <summary>Set on the server's copy: the next load takes the server's records instead of the local files.</summary>
    public bool ForceSyncFromServer { get; set; }

    public DateTime CreationTime { get; set; }
    public int PlayerGSIBucket { get; set; }
    public int TotalWorldStarsCollected { get; set; }
    public int TotalTournementWins { get; set; }
    public bool HasClickedDiscord { get; set; }
    public bool HasClickedFacebook { get; set; }
    public bool HasClickedTwitter { get; set; }

    /// <summary>Kept by the server, like the other rights and marks here; what a client sends for them is not taken.</summary>
    public bool IsAdmin { get; set; }

    public bool IsChatModerator { get; set; }
    public int ExtraVipExperience { get; set; }

    /// <summary>The version of the game that last wrote the record.</summary>
    public string? ClientVersion { get; set; }

    public string? ReferrerPlayerId { get; set; }

    /// <summary>Oldest first.</summary>
    public List<string>? PreviousNames { get; set; }

    public bool IsAccountLocked { get; set; }
    public Dictionary<string, int>? InfringementsByCount { get; set; }
    public Dictionary<FormationKey, HeroFormation>? HeroFormations { get; set; }

    /// <summary>For the first key of a group, the formation made active last; no entry means that first key.</summary>
    public Dictionary<FormationKey, FormationKey>? ActiveFormations { get; set; }

    /// <summary>How often each paid offer was bought, by the offer's key.</summary>
    public Dictionary<string, int>? PremiumPurchases { get; set; }
}
