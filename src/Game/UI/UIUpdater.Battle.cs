namespace Vellumbra.UI;

public partial class UIUpdater
{
    /// <summary>The heroes' portraits, in place of the tickets.</summary>
    public void SetGameMenuVisibility(bool visible)
    {
    }

    public void SetSurrenderButtonActive(bool active)
    {
    }

    /// <summary>Opens or closes the map tab.</summary>
    public void SetWorldOrZoneVisibility(bool state)
    {
    }

    public void UpdateLevel(int level)
    {
    }
}
