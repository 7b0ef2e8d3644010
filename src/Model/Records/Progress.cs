namespace ZorvaneServer.Model.Model.SaveState;

/// <summary>The player's progress in one world.</summary>
public class WorldProgressionData
{
    public int WorldDefinitionId { get; set; }
    public Dictionary<int, List<ZoneMode>> CompletedZonesById { get; set; }

    /// <summary>The star counts whose rewards were taken.</summary>
    public List<int> CollectedRewardStars { get; set; }

    public List<int> DailyZoneCollectedRewards { get; set; }
    public int DailyZoneConquestCount { get; set; }
    public int? DailyZoneBaseLevel { get; set; }
    public int? DailyZoneReinCountAtStart { get; set; }

    public bool IsZoneComplete(int zoneId, ZoneMode mode) => CompletedZonesById.GetValueOrDefault(zoneId)?.Contains(mode) == true;

    public bool IsValid() =>
        WorldDefinitionId >= 0 && CompletedZonesById is not null && CollectedRewardStars is not null && DailyZoneCollectedRewards is not null;
}

/// <summary>A zone run in progress, with what it has gathered so far.</summary>
public class ZoneProgressionData
{
    public int? RandomZoneSeed { get; set; }
    public int? ZoneId { get; set; }
    public ZoneMode ZoneMode { get; set; }
    public List<Coordinate> CompletedTiles { get; set; }
    public Coordinate CurrentTile { get; set; }
    public int? CurrentTileWave { get; set; }
    public double AccumulatedGems { get; set; }
    public double AccumulatedGold { get; set; }

    /// <summary>Item definition to count.</summary>
    public Dictionary<int, int>? AccumulatedItems { get; set; }

    public List<AppliedBonus> BonusEffects { get; set; }

    /// <summary>The health that each hero carries to the next tile.</summary>
    public Dictionary<int, double>? HeroHealthById { get; set; }

    public FormationKey? HeroFormation { get; set; }

    /// <summary>Tiles are conquered one after another without asking.</summary>
    public bool ShouldAutoConquest { get; set; }

    public bool IsValid() => CompletedTiles is not null && BonusEffects is not null;
}
