namespace Vellumbra.Model;

/// <summary>What a battle pays. Gold and captain experience stand among the items.</summary>
public class RewardBundle
{
    /// <summary>Added to the gold that an hour away earns.</summary>
    public double OfflineGoldBoost { get; set; }

    /// <summary>Added to the experience that an hour away earns.</summary>
    public double OfflineExpBoost { get; set; }

    public List<ClientItemStack> Items { get; set; } = [];

    public List<ClientBlueprintStack> Blueprints { get; set; } = [];
}
