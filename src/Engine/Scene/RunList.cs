namespace Vellumbra;

/// <summary>
/// Components in the order of their activation, safe to change while it runs: what is added meanwhile waits for the next run.
/// One that fails stops no other.
/// </summary>
internal sealed class RunList
{
    private readonly List<Component?> items = [];
    private bool hasGaps;
    private bool running;

    /// <summary>Takes the component in as the last, or takes it out.</summary>
    public void Set(Component component, bool runs)
    {
        if (runs)
        {
            items.Add(component);
        }
        else if (!running)
        {
            items.Remove(component);
        }
        else if (items.IndexOf(component) is >= 0 and var index)
        {
            items[index] = null;
            hasGaps = true;
        }
    }

    public void Run(Action<Component> step)
    {
        running = true;
        var count = items.Count;
        for (var i = 0; i < count; i++)
        {
            if (items[i] is { } component)
            {
                try
                {
                    step(component);
                }
                catch (Exception e)
                {
                    component.Engine.Report(e);
                }
            }
        }

        running = false;
        if (hasGaps)
        {
            items.RemoveAll(static item => item == null);
            hasGaps = false;
        }
    }
}
