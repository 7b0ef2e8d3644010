/*
 * Shows whether a mode is chosen, won or locked, and passes a press up to the zone panel above it,
 * whose Setup then calls Set on the buttons again.
 */
namespace Vellumbra.World;

/// <summary>The button of a mode in which a zone can be fought for.</summary>
public sealed class ZoneModeProperty : Component
{
    public ZoneMode ZoneMode { get; set; }

    public SceneObject Selected { get; set; }

    public SceneObject Star { get; set; }

    public SceneObject NoStar { get; set; }

    public SceneObject Lock { get; set; }

    public Label Caption { get; set; }

    public Sprite Icon { get; set; }

    /// <summary>
    /// A won mode keeps its star even when shut; the empty star needs a mode that is open and not
    /// yet won.
    /// </summary>
    public void Set(bool isSelected, bool isCompleted, bool isOpen)
    {
        (Selected.Active, Star.Active, NoStar.Active, Lock.Active) = (isSelected, isCompleted, !isCompleted && isOpen, !isOpen);
        Caption.Alpha = Icon.Alpha = isOpen ? 1 : 0.5f;
    }

    public void Clicked() => Object.GetAbove<ZoneInfoDisplayScript>()!.SetZoneMode(ZoneMode);
}
