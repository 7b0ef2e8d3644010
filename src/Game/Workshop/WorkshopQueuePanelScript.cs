namespace Vellumbra.Workshop;

/// <summary>The orders that wait for the one in production.</summary>
public sealed class WorkshopQueuePanelScript : Component
{
    private const float Margin = 32;

    public ScrollView ScrollView { get; set; }

    public Grid WorkQueueGrid { get; set; }

    public Template WorkQueueItemPrefab { get; set; }

    public SceneObject QueueEmptyLabel { get; set; }

    /// <summary>What its orders take, or the word that there are none.</summary>
    public float Height => Math.Max(120, WorkQueueGrid.Extent.Size.Y) + Margin;

    public void Set(WorkshopRecord workshop)
    {
        var waiting = workshop.WorkQueue.Skip(1).ToList();
        QueueEmptyLabel.Active = waiting.Count == 0;
        var time = TimeSpan.Zero;
        WorkQueueGrid.Fill(
            waiting.ConvertAll(order => (Order: order, Done: time += WorkshopCalculator.GetTotalTime(order))),
            WorkQueueItemPrefab,
            (WorkQueueItemScript row, (ProductionRecord Order, TimeSpan Done) entry) => row.Setup(workshop, entry.Order, entry.Done));
    }
}
