/*
 * Follows the first order in a workshop's queue and shows its item, its count and two progress
 * bars, one for the present unit and one for the whole order. Setup binds the workshop and starts
 * a repeating update, which works out the times from the server's clock.
 */
namespace Vellumbra.Workshop;

/// <summary>What a workshop works on, and how long that still takes.</summary>
public sealed class WorkshopDisplayScript : Component
{
    /// <summary>
    /// The order and count last drawn. Null means nothing drawn yet, which differs from a pair of
    /// nulls for an idle workshop, so the first update also draws the idle state.
    /// </summary>
    private (ProductionRecord? Order, int? Done)? shown;

    public Label? TitleText { get; set; }

    public ItemDisplayBoxScript? ItemDisplay { get; set; }

    public Label NumberCompletedText { get; set; }

    public Label NextProgressText { get; set; }

    public ProgressBar NextProgressBar { get; set; }

    public Label TotalProgressText { get; set; }

    public ProgressBar TotalProgressBar { get; set; }

    public SceneObject? ActivePanel { get; set; }

    public SceneObject? InactivePanel { get; set; }

    public WorkshopRecord? ShownWorkshop { get; private set; }

    public void Setup(WorkshopRecord workshop)
    {
        (ShownWorkshop, shown) = (workshop, null);
        TitleText?.Text = $"Workshop {workshop.Id}";
        Every(1, UpdateProgress);
    }

    public void Click() => WorkshopPopupScript.Instance.Show(ShownWorkshop!);

    private void UpdateProgress()
    {
        var order = ShownWorkshop!.WorkQueue.FirstOrDefault();
        // The panels and the item box are set anew only when the order or its count changes; the
        // times below are written at each update.
        if (shown != (order, order?.NumberProduced))
        {
            shown = (order, order?.NumberProduced);
            ActivePanel?.Active = order != null;
            InactivePanel?.Active = order == null;
            ShowItem(order);
        }

        if (order != null)
        {
            var now = ServerManager.Instance.GetServerNow();
            var unit = WorkshopManager.Instance.GetProductionTime(order, 0);
            NumberCompletedText.Text = $"{order.NumberProduced} / {order.NumberToProduce}";
            Show(NextProgressText, NextProgressBar, unit - (now - order.LastItemStartTimeUTC), unit);
            // The total includes units already made. With 4 units of a minute each, 1 made and the
            // next half done, 2.5 of 4 minutes are left and the bar stands at 0.375.
            Show(TotalProgressText, TotalProgressBar, WorkshopCalculator.GetTotalTimeRemaining(order), WorkshopCalculator.GetTotalTime(order));
        }
    }

    private void ShowItem(ProductionRecord? order)
    {
        if (order == null)
        {
            ItemDisplay?.SetSprite(_ => Click(), PrefabFactory.Instance.GetSkillIconSprite("s_088"), 1);
        }
        else
        {
            var output = WorkshopManager.Instance.GetOutput(order)[0];
            ItemDisplay?.Set(output.Item, output.Count, _ => Click());
        }
    }

    /// <summary>
    /// The bar shows the share that is done: 15 of 60 seconds left give 0.75.
    /// </summary>
    private static void Show(Label text, ProgressBar bar, TimeSpan left, TimeSpan all) =>
        (text.Text, bar.Value) = (UiUtils.FormatDuration(left), 1 - (float)(left / all));
}
