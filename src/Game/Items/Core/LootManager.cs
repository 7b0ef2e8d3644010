namespace Vellumbra.Items.Core;

/// <summary>What comes in while nobody plays, and the record in which the player's items are kept.</summary>
public partial class LootManager : Single<LootManager>
{
    public int LootVaultLevel { get; private set; } = 1;
}
