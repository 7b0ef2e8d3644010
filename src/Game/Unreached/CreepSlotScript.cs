/*
 * Fills a row of labels from one creep. SetUnit keeps the unit and draws it at once; Refresh must
 * be called again after the unit changes, since nothing here watches it.
 */
using Vellumbra.Text;

namespace Vellumbra.Unreached;

/// <summary>One of the player's creeps, and what its next upgrade brings.</summary>
public sealed class CreepSlotScript : Component
{
    private UnitViewModel? unit;

    public Sprite? AvatarIcon { get; set; }

    public Label? UpgradeCostLabel { get; set; }

    public Label UpgradeAmountLabel { get; set; }

    public Label LevelLabel { get; set; }

    public Label CreepNameLabel { get; set; }

    public Label DamageLabel { get; set; }

    public Label HealthLabel { get; set; }

    public Label ArmorLabel { get; set; }

    public void SetUnit(UnitViewModel unit)
    {
        this.unit = unit;
        Refresh();
    }

    public void Refresh()
    {
        if (unit == null)
        {
            // Before SetUnit there is nothing to draw, so the labels stay as they are.
            return;
        }

        var (health, damage) = (UiUtils.AbbreviateNumber(unit.Health, 2), UiUtils.AbbreviateNumber(unit.Damage, 2));
        // Labels read codes such as [00FF00] in their text, hence the detour through
        // Markup.Literal for the name.
        CreepNameLabel.Text = Markup.Literal(unit.Name);
        UpgradeAmountLabel.Text = $"+{health}HP + {damage}DMG";
        (DamageLabel.Text, HealthLabel.Text, ArmorLabel.Text) = (damage, health, UiUtils.AbbreviateNumber(unit.Armor, 2));
        LevelLabel.Text = unit.UpgradeLevel.ToString();
    }
}
