namespace Vellumbra.Workshop;

/// <summary>The page of the workshops, and of the exchange that gets them their materials.</summary>
public sealed class CraftingPanelScript : Screen<CraftingPanelScript>
{
    public SceneObject BuildPanel { get; set; }

    public SceneObject ExchangePanel { get; set; }

    /// <summary>A tab was switched; only the one that goes on matters.</summary>
    public void ShowTab(SceneObject panel, bool isOn)
    {
        if (isOn)
        {
            BuildPanel.Active = panel == BuildPanel;
            ExchangePanel.Active = panel == ExchangePanel;
        }
    }
}
