namespace ZorvaneServer.Model.Model.Stage;

/// <summary>What is on a tile.</summary>
public class StageBase
{
    public int Id { get; set; }
    public string Name { get; set; }
    public string? TileSpriteName { get; set; }
    public TileType TileType { get; set; }
}

/// <summary>A tile that is fought for.</summary>
public class BattleStageBase : StageBase
{
    /// <summary>One of these is drawn.</summary>
    public List<string> UsableMaps { get; set; }

    public float UnitHealthMultiplier { get; set; }
    public float UnitDamageMultiplier { get; set; }

    /// <summary>Creep to how often it comes up.</summary>
    public OrderedDictionary<int, double> UnitTable { get; set; }

    public OrderedDictionary<int, double>? LootTable { get; set; }
    public double GoldMultiplier { get; set; }
    public double GemReward { get; set; }
    public double OfflineGoldIncrement { get; set; }
}

public class FiniteStage : BattleStageBase
{
    /// <summary>Creep to the number of bosses made from it.</summary>
    public OrderedDictionary<int, int> BossTable { get; set; }

    public int NumberOfLevels { get; set; }
}

/// <summary>The stage of a survival zone.</summary>
public class ZorvaneStage : BattleStageBase
{
    public List<int>? BossTypeIds { get; set; }
    public int[]? BossLevelIntervalRange { get; set; }
}

public class BonusEffectStage : StageBase
{
    public int Duration { get; set; }
    public BonusType BonusType { get; set; }
    public double PercentageAmount { get; set; }
}

public class CurrencyBonusStage : StageBase
{
    public double GemReward { get; set; }
    public double GoldReward { get; set; }
}

/// <summary>A bonus in force during a zone run.</summary>
public class AppliedBonus
{
    public int Duration { get; set; }
    public double PercentageAmount { get; set; }
    public BonusType BonusType { get; set; }
}

public enum TileType
{
    Common,
    Uncommon,
    Rare,
    Mine,
    Final,
    Bonus,
    HealthRestore,
    StatusEffect,
}
