using Vellumbra.Drawing;

namespace Vellumbra;

/// <summary>All scene objects of a game, and the lists that keep a step from searching them.</summary>
public sealed class Scene(Engine engine)
{
    private readonly List<SceneObject> roots = [];
    private readonly Dictionary<string, List<SceneObject>> tagged = [];
    private readonly RunList[] frames = [new(), new(), new(), new()];
    private readonly RunList[] lateFrames = [new(), new()];
    private readonly RunList figures = new();
    private readonly List<Component> starting = [];

    public IReadOnlyList<SceneObject> Roots => roots;

    /// <summary>Changes whenever something that is drawn on the canvas comes, goes or changes its place in the hierarchy.</summary>
    internal long Arrangement { get; private set; }

    /// <summary>The active objects with the tag in the order of their activation, as a list of the caller's own.</summary>
    public List<SceneObject> WithTag(string tag) => tagged.TryGetValue(tag, out var found) ? [.. found] : [];

    /// <summary>The same without a copy, for who only looks: it changes as objects come and go.</summary>
    public IReadOnlyList<SceneObject> Tagged(string tag) => tagged.TryGetValue(tag, out var found) ? found : Array.Empty<SceneObject>();

    /// <summary>Every component of the kind in the scene, in hierarchy order. Walks everything: not for each step.</summary>
    public List<T> FindAll<T>(bool alsoInactive = false) where T : class
    {
        var found = new List<T>();
        foreach (var root in roots)
        {
            found.AddRange(root.GetAllBelow<T>(alsoInactive));
        }

        return found;
    }

    internal void AddRoot(SceneObject root) => roots.Add(root);

    internal void RemoveRoot(SceneObject root) => roots.Remove(root);

    internal void AddTagged(SceneObject one)
    {
        if (one.Tag.Length == 0)
        {
            return;
        }

        if (!tagged.TryGetValue(one.Tag, out var list))
        {
            tagged[one.Tag] = list = [];
        }

        list.Add(one);
    }

    internal void RemoveTagged(SceneObject one)
    {
        if (one.Tag.Length > 0 && tagged.TryGetValue(one.Tag, out var list))
        {
            list.Remove(one);
        }
    }

    /// <summary>Tells the canvas that its list is out of date, if the object is on it.</summary>
    internal void Rearranged(SceneObject one)
    {
        while (one.Parent != null)
        {
            one = one.Parent;
        }

        if (one.Layer == Layers.UI)
        {
            Arrangement++;
        }
    }

    /// <summary>Takes an enabled component into the lists of all steps that it has a part in, or takes it out.</summary>
    internal void SetRunning(Component component, bool runs)
    {
        if (component is IDrawn)
        {
            Rearranged(component.Object);
        }

        if (runs && !component.HasStarted)
        {
            starting.Add(component);
        }

        if (component.HasFrame)
        {
            frames[(int)component.Order].Set(component, runs);
        }

        if (component.HasLateFrame)
        {
            lateFrames[component.Order == FrameOrder.Rest ? 1 : 0].Set(component, runs);
        }

        if (component is IMovesFigure)
        {
            figures.Set(component, runs);
        }

        engine.Contacts.SetRunning(component, runs);
    }

    internal void Frame(bool timeRuns)
    {
        StartNew();
        for (var order = timeRuns ? 0 : (int)FrameOrder.Rest; order < frames.Length; order++)
        {
            frames[order].Run(static c => c.RunFrame());
        }
    }

    internal void MoveFigures() => figures.Run(static c => ((IMovesFigure)c).Move(c.Engine.Delta));

    internal void LateFrame(bool timeRuns)
    {
        for (var i = timeRuns ? 0 : 1; i < lateFrames.Length; i++)
        {
            lateFrames[i].Run(static c => c.RunLateFrame());
        }
    }

    internal void Clear()
    {
        while (roots.Count > 0)
        {
            roots[^1].Destroy();
        }

        engine.Pools.Clear();
    }

    private void StartNew()
    {
        for (var i = 0; i < starting.Count; i++)
        {
            if (starting[i] is { IsEnabled: true, HasStarted: false } component)
            {
                component.Start();
            }
        }

        starting.Clear();
    }
}

/// <summary>A component that moves a figure's clips on; runs after tweens, because clip events cast skills.</summary>
public interface IMovesFigure
{
    void Move(float seconds);
}
