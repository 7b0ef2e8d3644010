namespace Vellumbra;

/// <summary>
/// Objects that are used again instead of made anew. Taking one gives it the template's values and a new use number;
/// putting it back detaches it, stops its routines, timers and tweens, and removes what was added to it.
/// </summary>
public sealed class Pools(Engine engine)
{
    private readonly Dictionary<Template, Stack<SceneObject>> free = [];

    /// <summary>An inactive object of the template: place it, fill it, then activate it.</summary>
    public SceneObject Take(Template template, SceneObject? parent = null)
    {
        while (free.TryGetValue(template, out var stack) && stack.TryPop(out var one))
        {
            if (!one.Exists || !template.Root.Fits(one))
            {
                one.Destroy();
                continue;
            }

            one.IsPooled = false;
            one.BeginUse();
            template.Root.Apply(one, first: false);
            BeginAgain(one);
            if (parent == null)
            {
                engine.Scene.AddRoot(one);
            }
            else
            {
                one.SetParent(parent);
                one.LocalPosition = template.Root.Position;
                one.LocalRotation = template.Root.Rotation;
                one.LocalScale = template.Root.Scale;
            }

            return one;
        }

        var made = template.Build(parent, active: false);
        made.BeginUse();
        return made;
    }

    /// <summary>Takes the object back; one that came from no template is destroyed. Returning twice does no harm.</summary>
    public void Return(SceneObject one)
    {
        if (!one.Exists || one.IsPooled)
        {
            return;
        }

        if (one.Template == null)
        {
            one.Destroy();
            return;
        }

        // First of all, because what the object does when it is switched off may be to return itself.
        one.IsPooled = true;
        one.Active = false;
        CleanUp(one);
        one.SetParent(null);
        engine.Scene.RemoveRoot(one);
        one.BeginUse();
        if (!free.TryGetValue(one.Template, out var stack))
        {
            free[one.Template] = stack = new Stack<SceneObject>();
        }

        stack.Push(one);
    }

    /// <summary>Gives an object in use its template's values again, as if it had just been taken. Who holds it, also the player's finger, keeps it.</summary>
    /// <returns>False if it can't be renewed because its nodes or components are no longer those of the template. Return it then.</returns>
    public bool Renew(SceneObject one)
    {
        one.Active = false;
        CleanUp(one);
        if (one.Template?.Root.Fits(one) != true)
        {
            return false;
        }

        one.Template.Root.Apply(one, first: false);
        BeginAgain(one);
        return true;
    }

    internal void Clear()
    {
        foreach (var one in free.Values.SelectMany(stack => stack).ToList())
        {
            one.Destroy();
        }

        free.Clear();
    }

    private static void BeginAgain(SceneObject one)
    {
        for (var i = 0; i < one.Components.Count; i++)
        {
            one.Components[i].BeginAgain();
        }

        for (var i = 0; i < one.Children.Count; i++)
        {
            BeginAgain(one.Children[i]);
        }
    }

    /// <summary>Leaves only what the template gave. Objects of other pools that hang below go back to theirs first.</summary>
    private void CleanUp(SceneObject one)
    {
        engine.Tweens.StopAll(one);
        for (var i = one.Children.Count - 1; i >= 0; i--)
        {
            var child = one.Children[i];
            if (child.Source != null && child.Template == null)
            {
                CleanUp(child);
            }
            else
            {
                Return(child);
            }
        }

        var own = one.Source?.Parts.Count ?? 0;
        for (var i = one.Components.Count - 1; i >= own; i--)
        {
            one.Remove(one.Components[i]);
        }

        for (var i = 0; i < one.Components.Count; i++)
        {
            engine.Tweens.StopAll(one.Components[i]);
        }
    }
}
