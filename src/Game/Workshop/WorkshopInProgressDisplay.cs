/*
 * Shows the first order of a workshop's queue, or a label when the queue is empty. Set stores the
 * workshop, picks the view that fits the order's type and starts a repeated refresh of the price.
 * CancelProduction and CompleteNow ask first and pass the order to WorkshopManager on yes. Set
 * must have run before either, and the queue must hold an order, because both read its first entry
 * without a check.
 */
namespace Vellumbra.Workshop;

/// <summary>The order in production, with what it takes to stop it or to have it now.</summary>
public sealed class WorkshopInProgressDisplay : Component
{
    private WorkshopRecord? workshop;

    public SceneObject NoWorkLabel { get; set; }

    /// <summary>All that shows only while there is work.</summary>
    public SceneObject Work { get; set; }

    public BlueprintDisplayBoxScript BlueprintView { get; set; }

    public ItemUpgradeDisplayScript UpgradeView { get; set; }

    public WorkshopDisplayScript WorkshopDisplay { get; set; }

    public Label CompleteNowCost { get; set; }

    public void Set(WorkshopRecord workshop)
    {
        this.workshop = workshop;
        var order = workshop.WorkQueue.FirstOrDefault();
        NoWorkLabel.Active = order == null;
        Work.Active = order != null;
        // A type test on null is false, so without an order both views are hidden as well.
        BlueprintView.Object.Active = order is BlueprintProductionRecord;
        UpgradeView.Object.Active = order is ItemUpgradeProductionRecord;
        if (order != null)
        {
            Every(1, ShowPrice);
            WorkshopDisplay.Setup(workshop);
        }

        switch (order)
        {
            case BlueprintProductionRecord made:
                BlueprintView.Setup(CraftingHelper.GetBlueprint(made), 1, made.BaseItemLevel);
                break;
            case ItemUpgradeProductionRecord raised:
                UpgradeView.Setup(WorkshopManager.Instance.GetUpgradedItem(raised));
                break;
        }
    }

    public void CancelProduction()
    {
        // Held in locals so that the answer applies to the order that was asked about, even if the
        // queue moves on while the dialog is open. WorkshopManager ignores an order that has left
        // the queue by then.
        var (workshop, order) = (this.workshop!, this.workshop!.WorkQueue[0]);
        YesNoDialog.Instance.Show("Are you sure you want to cancel this item?", () => WorkshopManager.Instance.CancelProduction(workshop, order));
    }

    public void CompleteNow()
    {
        // The question quotes the cost at this moment; CompleteProductionNow works it out again on
        // yes, so the gems taken can differ.
        var (workshop, order) = (this.workshop!, this.workshop!.WorkQueue[0]);
        YesNoDialog.Instance.Show(
            $"Complete now for {WorkshopCalculator.GetCompleteNowCost(order)} gems?", () => WorkshopManager.Instance.CompleteProductionNow(workshop, order));
    }

    /// <summary>It falls with the time that is left.</summary>
    private void ShowPrice()
    {
        // The queue may have emptied since Set started the repeat, so the first order is looked up
        // at each run.
        if (workshop!.WorkQueue.FirstOrDefault() is { } order)
        {
            UiUtils.ShowPrice(CompleteNowCost, $"{WorkshopCalculator.GetCompleteNowCost(order):N0}");
        }
    }
}
