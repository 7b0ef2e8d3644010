/*
 * Lists the workshops as cards and offers a new one while their number is below the limit.
 * RefreshWorkshops reads everything afresh from WorkshopManager, both when the screen is enabled
 * and at each Rebuild. Between Enabled and Disabled, WorkshopsChanged calls MarkChanged.
 */
namespace Vellumbra.Workshop;

/// <summary>All workshops, and the next one for as long as another may be bought.</summary>
public sealed class WorkshopPanelScript : Screen<WorkshopPanelScript>
{
    public Label BusyLabel { get; set; }

    public SceneObject Smithy { get; set; }

    /// <summary>Holds the workshops and the offer below them.</summary>
    public Table Cards { get; set; }

    public Grid WorkshopsPanelGrid { get; set; }

    public Template WorkshopItemDisplayPrefab { get; set; }

    public NewWorkshopDisplayScript NewWorkshop { get; set; }

    public void RefreshWorkshops()
    {
        var workshops = WorkshopManager.Instance.Workshops;
        BusyLabel.Text = $"Work goes on while you are away. Busy workshops: {workshops.Count(one => one.WorkQueue.Count > 0)} of {workshops.Count}.";
        WorkshopsPanelGrid.Fill(workshops, WorkshopItemDisplayPrefab, (WorkshopDisplayScript card, WorkshopRecord workshop) => card.Setup(workshop));
        Smithy.Active = workshops.Count == 1;
        NewWorkshop.Object.Active = workshops.Count < GetMaxWorkshopCount();
        NewWorkshop.Setup(WorkshopCalculator.GetNewWorkshopCost());
        // Comes last, because the height of the grid and whether the offer shows are settled only
        // by the lines above.
        Cards.Reposition();
    }

    protected override void Enabled()
    {
        WorkshopManager.Instance.WorkshopsChanged += MarkChanged;
        // Changes made while the screen was disabled were not heard, so it is filled at once.
        RefreshWorkshops();
    }

    protected override void Disabled() => WorkshopManager.Instance.WorkshopsChanged -= MarkChanged;

    protected override void Rebuild() => RefreshWorkshops();

    /// <summary>
    /// The configured number plus the perk's value at the player's VIP level; the cast drops any
    /// fraction.
    /// </summary>
    private static int GetMaxWorkshopCount() =>
        GameStats.Configuration.MaxWorkshopCount + (int)GameStats.GetVipPerkValue(VipPerk.ExtraWorkshopSlot, GameDefinitions.GetVipLevel());
}
