using System.Globalization;

namespace ZorvaneServer.Model.Model.Leaderboard;

/// <summary>What a leaderboard ranks: power, world stars, tournaments won, and the player statistics of the same name.</summary>
public enum LeaderboardType
{
    Power,
    WorldStars,
    TournamentWins,
    TilesCompleted,
    ZonesCompleted,
    CreepsKilled,
    HeroesKilled,
    LootChestsCollected,
    ItemsCrafted,
    ItemLevelsUpgraded,
    ItemsCombined,
    TotalGoldEarned,
    TotalGemsEarned,
    PvpGamesWon,
    PvpGamesPlayed,
    TournamentsPlayed,
    TotalCharacterLevels,
    MaxEverCharacterLevel,
    TotalJobLevels,
    MaxHeroReincarnation,
    ReincarnationCount,
    TotalHeroCount,
    ItemsExchanged,
    AdsViewed,
    ItemsPurchased,
}

public class LeaderboardResultItem
{
    public LeaderboardResultItem()
    {
    }

    public LeaderboardResultItem(string playerId) => PlayerId = playerId;

    /// <summary>Reads a stored entry, whose lookup key holds the value and the name between "#" signs.</summary>
    public LeaderboardResultItem(DbEntry entry)
    {
        var fields = entry.LOOKUP!.Split('#');
        PlayerId = entry.PK!.Replace("PLAYER_", "");
        if (fields.Length > 1 && double.TryParse(fields[1], NumberStyles.Float, CultureInfo.InvariantCulture, out var value))
        {
            Value = value;
        }

        Name = fields.Length > 2 ? fields[2] : "";
    }

    public string PlayerId { get; set; }
    public string Name { get; set; }
    public double Value { get; set; }
}

/// <summary>The top of a leaderboard and the place of the player who asks; places count from 1, below that is unranked.</summary>
public class LeaderboardResult
{
    public string PlayerId { get; set; }
    public long PlayerRank { get; set; }
    public long TotalPlayers { get; set; }
    public List<LeaderboardResultItem>? Leaderboard { get; set; }
}

/// <summary>The server's kept leaderboard, in rank order.</summary>
public class LeaderboardCache : DbEntry
{
    public LeaderboardType LeaderboardType { get; set; }
    public DateTime LastUpdated { get; set; }
    public OrderedDictionary<string, LeaderboardResultItem>? OrderedEntries { get; set; }
}
