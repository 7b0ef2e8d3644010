namespace ZorvaneGameServer.Model.GlobalUpgrades;

/// <summary>A lasting bonus bought with gems.</summary>
public class GlobalUpgradeModelBase
{
    public string Name { get; set; }
    public string? IconSpriteName { get; set; }
    public GlobalUpgradeType Type { get; set; }
    public float Percentage { get; set; }
}

public class GlobalUpgradePurchaseModel : GlobalUpgradeModelBase
{
    /// <summary>A decimal number.</summary>
    public string GemCost { get; set; }
}
