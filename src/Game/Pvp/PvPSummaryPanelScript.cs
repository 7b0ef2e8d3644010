namespace Vellumbra.Pvp;

/// <summary>The league of the day.</summary>
public partial class PvPSummaryPanelScript : Single<PvPSummaryPanelScript>
{
    /// <summary>Looks for opponents as soon as the page is seen.</summary>
    [Soon]
    public void QueueFindOpponents()
    {
    }
}
