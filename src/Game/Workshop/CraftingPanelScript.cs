namespace Vellumbra.Workshop;

/// <summary>The page of the workshops, of the exchange that gets them their materials, and of research.</summary>
public sealed class CraftingPanelScript : Screen<CraftingPanelScript>
{
    public SceneObject BuildPanel { get; set; }

    public SceneObject ExchangePanel { get; set; }

    public SceneObject ResearchPanel { get; set; }

    /// <summary>A level of research waits to be taken.</summary>
    public SceneObject ResearchReadyMark { get; set; }

    /// <summary>A tab was switched; only the one that goes on matters.</summary>
    public void ShowTab(SceneObject panel, bool isOn)
    {
        if (isOn)
        {
            foreach (var one in (SceneObject[])[BuildPanel, ExchangePanel, ResearchPanel])
            {
                one.Active = one == panel;
            }
        }
    }

    protected override void Enabled()
    {
        ResearchManager.Instance.ReadyChanged += MarkChanged;
        MarkChanged();
    }

    protected override void Disabled() => ResearchManager.Instance.ReadyChanged -= MarkChanged;

    protected override void Rebuild() => ResearchReadyMark.Active = ResearchManager.Instance.HasReadyLevel;
}
