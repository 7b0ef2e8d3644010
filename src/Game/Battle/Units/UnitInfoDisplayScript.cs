using Vellumbra.Drawing;
using Vellumbra.Figures;
using Vellumbra.Text;

namespace Vellumbra.Battle.Units;

/// <summary>A tile that shows an enemy before the battle.</summary>
public sealed class UnitInfoDisplayScript : Component
{
    public Label Name { get; set; }

    public Label Power { get; set; }

    public Label Count { get; set; }

    /// <summary>The body stands in its middle and is as large as it has room: low creatures would be tiny beside tall ones.</summary>
    public Widget AvatarPlaceholder { get; set; }

    /// <summary>Shows the unit's body. The texts are filled in and hidden: the caller shows those that it wants.</summary>
    /// <param name="unit">Whom to show.</param>
    /// <param name="depthWidget">The body stands just in front of it.</param>
    public UnitInfoDisplayScript Set(UnitViewModel unit, Widget depthWidget)
    {
        Name.Text = Markup.Literal(unit.Name);
        Power.Text = $"HP:{UiUtils.AbbreviateNumber(unit.Health, 2)} ARM:{UiUtils.AbbreviateNumber(unit.Armor, 2)} DMG:{UiUtils.AbbreviateNumber(unit.Damage, 2)}";
        SceneObjectUtils.ClearChildren(AvatarPlaceholder.Object);
        var body = UiUtils.CreateUnitPreview(AvatarPlaceholder.Object, depthWidget, unit);
        if (body.GetBelow<Figure>(true) is { } figure)
        {
            var room = AvatarPlaceholder.Size;
            body.LocalScale = new(Math.Min(room.X * Camera.Zoom / figure.ShadowWidth, room.Y / figure.Height));
        }

        Count.Object.Active = Power.Object.Active = Name.Object.Active = false;
        return this;
    }
}
