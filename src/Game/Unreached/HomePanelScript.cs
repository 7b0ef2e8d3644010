/*
 * Lists the upgrades that the account owns and those for sale, both read from
 * GlobalUpgradesManager. A press on an offer's tile comes back to GlobalUpgradePurchased, which
 * leaves payment and bookkeeping to the manager.
 */
namespace Vellumbra.Unreached;

/// <summary>The camp: what the account has been given for good, and what else can be bought for it.</summary>
public sealed class HomePanelScript : Screen<HomePanelScript>
{
    public Grid GlobalUpgradesGrid { get; set; }

    public Grid GlobalUpgradesForSaleGrid { get; set; }

    public Template GlobalUpgradePrefab { get; set; }

    public Template GlobalUpgradeForSalePrefab { get; set; }

    public Label MakeCampButtonLabel { get; set; }

    private static GlobalUpgradesManager Upgrades => GlobalUpgradesManager.Instance;

    /// <summary>Without enough gems nothing happens.</summary>
    public void GlobalUpgradePurchased(GlobalUpgradePurchaseModel offer)
    {
        if (Upgrades.TryBuy(offer))
        {
            // By now TryBuy has changed both lists and saved them, so the tiles on screen are out
            // of date.
            MarkChanged();
        }
    }

    protected override void Started() => MakeCampButtonLabel.Text = StageManager.Instance.IsStageRunning ? "RETURN TO MAP" : "MAKE WAR!";

    /// <summary>
    /// Fills the grids whenever the screen is enabled, which picks up changes made while it was
    /// hidden.
    /// </summary>
    protected override void Enabled() => Rebuild();

    protected override void Rebuild()
    {
        GlobalUpgradesGrid.Fill(Upgrades.GlobalUpgradesOwned, GlobalUpgradePrefab, (GlobalUpgradeTileScript tile, GlobalUpgradeModelBase upgrade) => tile.Set(upgrade));
        GlobalUpgradesForSaleGrid.Fill(Upgrades.GlobalUpgradesForSale, GlobalUpgradeForSalePrefab, (GlobalUpgradeTileScript tile, GlobalUpgradePurchaseModel offer) => tile.Set(offer));
    }
}
