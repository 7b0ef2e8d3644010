/*
 * Shows an upgrade's icon, share and kind, and hands a press to the home panel as a purchase. Set
 * must come before ButtonClicked, because it stores the offer that the press passes on.
 */
namespace Vellumbra.Unreached;

/// <summary>An upgrade of the account: one that the player has, or one for sale.</summary>
public sealed class GlobalUpgradeTileScript : Component
{
    private GlobalUpgradePurchaseModel? offer;

    public Sprite IconSprite { get; set; }

    public Label ValueLabel { get; set; }

    public Label TypeLabel { get; set; }

    /// <summary>Of an offer.</summary>
    public Label? CostLabel { get; set; }

    public void Set(GlobalUpgradeModelBase upgrade)
    {
        // Null when the upgrade is no offer, which also clears the offer of an earlier Set.
        offer = upgrade as GlobalUpgradePurchaseModel;
        IconSprite.Picture = PrefabFactory.Instance.GetStatIconSprite(upgrade.IconSpriteName!);
        (ValueLabel.Text, TypeLabel.Text) = ($"+{upgrade.Percentage:P0}", $"{upgrade.Type}");
        if (CostLabel != null && offer != null)
        {
            UiUtils.ShowPrice(CostLabel, offer.GemCost);
        }
    }

    public void ButtonClicked() => HomePanelScript.Instance.GlobalUpgradePurchased(offer!);
}
