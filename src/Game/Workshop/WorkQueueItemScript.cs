namespace Vellumbra.Workshop;

/// <summary>An order that waits.</summary>
public sealed class WorkQueueItemScript : Component
{
    private WorkshopRecord? workshop;

    public ItemBundleScript OutputItemGrid { get; set; }

    public Label OutputDescription { get; set; }

    public Label BuildCountLabel { get; set; }

    public Label TotalBuildTimeLabel { get; set; }

    public ProductionRecord? ProductionItem { get; private set; }

    /// <param name="workshop">Whose order it is.</param>
    /// <param name="order">A waiting one.</param>
    /// <param name="done">From the end of the order in production to the end of this one.</param>
    public void Setup(WorkshopRecord workshop, ProductionRecord order, TimeSpan done)
    {
        (this.workshop, ProductionItem) = (workshop, order);
        var left = order.NumberToProduce - order.NumberProduced;
        BuildCountLabel.Text = $"x{left}";
        TotalBuildTimeLabel.Text = $"+{UiUtils.FormatDuration(done)}";

        var output = WorkshopManager.Instance.GetOutput(order);
        if (order is ItemUpgradeProductionRecord)
        {
            output = [ItemHelper.CloneItemStack(output[0])];
            output[0].Item.ItemUpgradeLevel += left;
        }

        OutputItemGrid.Set(output);
        OutputDescription.Text = ItemHelper.GetNamedDescription(output[0].Item);
    }

    public void CancelClicked()
    {
        // The next order comes to lie here.
        Engine.Input.Rest();
        WorkshopManager.Instance.CancelProduction(workshop!, ProductionItem!);
    }
}
