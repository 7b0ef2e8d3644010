using Vellumbra.Text;

namespace Vellumbra.Battle.Units;

/// <summary>A tile that shows an enemy before the battle.</summary>
public sealed class UnitInfoDisplayScript : Component
{
    public Label Name { get; set; }

    public Label Power { get; set; }

    public Label Count { get; set; }

    public SceneObject AvatarPlaceholder { get; set; }

    /// <summary>Shows the unit's body. The texts are filled in and hidden: the caller shows those that it wants.</summary>
    /// <param name="unit">Whom to show.</param>
    /// <param name="depthWidget">The body stands just in front of it.</param>
    public UnitInfoDisplayScript Set(UnitViewModel unit, Widget depthWidget)
    {
        Name.Text = Markup.Literal(unit.Name);
        Power.Text = $"HP:{UiUtils.AbbreviateNumber(unit.Health, 2)} ARM:{UiUtils.AbbreviateNumber(unit.Armor, 2)} DMG:{UiUtils.AbbreviateNumber(unit.Damage, 2)}";
        SceneObjectUtils.ClearChildren(AvatarPlaceholder);
        UiUtils.CreateUnitPreview(AvatarPlaceholder, depthWidget, unit);
        Count.Object.Active = Power.Object.Active = Name.Object.Active = false;
        return this;
    }
}
