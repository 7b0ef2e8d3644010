namespace ZorvaneServer.Model.Model.World;

public class WorldDefinition
{
    public int Id { get; set; }
    public string Name { get; set; }

    /// <summary>A zone's id is its place in this list.</summary>
    public List<ZoneDefinition> ZoneDefinitions { get; set; }

    /// <summary>The stages that the zones put on their tiles.</summary>
    public List<StageBase> TileDefinitions { get; set; }

    public List<StageBase>? BonusTileDefinitions { get; set; }
    public Dictionary<string, double>? Modifiers { get; set; }

    /// <summary>The number of stars to the item it earns, whatever the name says.</summary>
    public OrderedDictionary<int, int>? RewardStarsByItemId { get; set; }

    public Dictionary<ZoneMode, double> BaseCreepLevelByMode { get; set; }

    /// <summary>Added for each zone before.</summary>
    public Dictionary<ZoneMode, double> CreepLevelPerZoneByMode { get; set; }

    /// <summary>Those that the zone draws its tiles from.</summary>
    public IEnumerable<StageBase> GetStages(ZoneDefinition zone) => TileDefinitions.Where(stage => zone.TileDefinitionIds.Contains(stage.Id));

    /// <summary>The last tile of a zone with a map.</summary>
    public FiniteStage GetCastle(ZoneDefinition zone) => GetStages(zone).OfType<FiniteStage>().First(stage => stage.TileType == TileType.Final);
}

/// <summary>A map of hexagonal tiles, laid out from its seed.</summary>
public class ZoneDefinition
{
    public int Id { get; set; }
    public ZoneType ZoneType { get; set; }
    public string Name { get; set; }
    public int Seed { get; set; }
    public int TilesWidth { get; set; }
    public int TilesHeight { get; set; }
    public List<int> TileDefinitionIds { get; set; }
    public List<int>? BonusTileDefinitionIds { get; set; }
    public Dictionary<string, double>? Modifiers { get; set; }

    /// <summary>How often each type of tile comes up.</summary>
    public OrderedDictionary<TileType, double>? TileTypeProbabilityTable { get; set; }
}

/// <summary>The place of a tile.</summary>
public record struct Coordinate(int X, int Y);

public enum ZoneMode
{
    Normal,
    Horde,
    Endurance,
}

public enum ZoneType
{
    TileMap,

    /// <summary>Waves and bosses without end.</summary>
    Survival,

    /// <summary>A tile map whose creeps keep up with the player.</summary>
    AdaptiveTileMap,
}
