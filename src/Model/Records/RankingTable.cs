namespace ZorvaneGameServer.Model.PvP;

/// <summary>A ranking over a period, known by its <see cref="DbEntry.PK"/>.</summary>
public class RankingTable : DbEntry
{
    public DateTime StartDateTime { get; set; }
    public DateTime EndDateTime { get; set; }
    public bool HasBeenPaidOut { get; set; }
    public List<RankingTablePlayer>? Players { get; set; }
    public LootTable? LootTable { get; set; }
    public DateTime LastUpdatedPlayers { get; set; }

    /// <summary>The battles already counted.</summary>
    public List<string>? ProcessedBattleRecordIds { get; set; }

    public List<string> GetProcessedBattleRecordIds() => ProcessedBattleRecordIds ??= [];

    public List<string> AddProcessedBattleRecordIds(string[] ids)
    {
        GetProcessedBattleRecordIds().AddRange(ids);
        return ProcessedBattleRecordIds!;
    }

    /// <summary>Takes the rows out, which are stored on their own.</summary>
    public void StripForSavingToDatabase()
    {
        ProcessedBattleRecordIds = null;
        Players = null;
        LastUpdatedPlayers = default;
    }
}

public class TimeBasedTournement : RankingTable
{
    /// <summary>The name of its league.</summary>
    public string Name { get; set; }
}

public class SurvivalZoneRanking : RankingTable
{
    public int WorldDefinitionId { get; set; }
}

/// <summary>What each place in a ranking wins.</summary>
public class LootTable
{
    public int Id { get; set; }
    public DateTime CreationTime { get; set; }

    /// <summary>The first place of each tier, counted from 1, to the tier's rewards.</summary>
    public Dictionary<int, List<ItemStack>> RankToItemStack { get; set; }
}

/// <summary>A finished tournament as the player sees it afterwards.</summary>
public class PvpHistory
{
    public string TournementId { get; set; }
    public string Name { get; set; }
    public int TotalPlayers { get; set; }
    public int PlayerRank { get; set; }

    /// <summary>Best first.</summary>
    public string[]? TopTenPlayerIds { get; set; }

    public DateTime EndDateTime { get; set; }
}
