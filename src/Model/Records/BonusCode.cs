namespace ZorvaneServer.Model.Model.BonusCode;

/// <summary>A code that players enter for a gift. Kept by the server, like its tracker.</summary>
public class BonusCodeDefinition : DbEntry
{
    public string Code { get; set; }
    public List<ItemStack> Bonuses { get; set; }
    public DateTime CreatedOn { get; set; }
    public DateTime ExpiresOn { get; set; }
    public int? MaxUses { get; set; }
    public int? MaxLevel { get; set; }
}

public class BonusCodeTracker : DbEntry
{
    public string Code { get; set; }
    public DateTime LastUpdated { get; set; }
    public Dictionary<string, DateTime>? UsageDateByPlayerId { get; set; }
}
