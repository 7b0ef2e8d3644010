namespace Vellumbra;

/// <summary>Components in the order of their activation, safe to change while it runs. What is added meanwhile waits for the next run.</summary>
internal sealed class RunList
{
    private readonly List<Component?> items = [];
    private bool hasGaps;
    private bool running;

    public void Add(Component component) => items.Add(component);

    public void Remove(Component component)
    {
        var index = items.IndexOf(component);
        if (index < 0)
        {
            return;
        }

        if (running)
        {
            items[index] = null;
            hasGaps = true;
        }
        else
        {
            items.RemoveAt(index);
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
                step(component);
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
