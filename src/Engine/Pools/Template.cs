using System.Numerics;

namespace Vellumbra;

/// <summary>
/// A named plan for scene objects: pools are keyed by it, and the name is unique in the whole game. It never changes and
/// is shared by all games in the process. Screens and units come from the XML files of the content, tests write theirs in code.
/// </summary>
public sealed class Template(TemplateNode root)
{
    public string Name => Root.Name;

    public int Layer => Root.Layer;

    public TemplateNode Root { get; } = root;

    /// <summary>Makes an object that belongs to no pool. Its components are created before it is switched on, and may keep it off.</summary>
    public SceneObject Build(SceneObject? parent = null, bool active = true)
    {
        var made = new SceneObject(Root.Name, parent, active: false) { Template = this, IsPooled = true };
        Root.Place(made);
        Root.Apply(made, first: true);
        made.Active = active && Root.Active;
        Root.Create(made);
        made.IsPooled = false;
        made.Refresh();
        return made;
    }
}

/// <summary>One node of a template: its place, its components with their values, and what hangs below it.</summary>
public sealed class TemplateNode(string name)
{
    public string Name { get; } = name;

    public string Tag { get; init; } = "";

    public int Layer { get; init; }

    public bool Active { get; init; } = true;

    public Vector2 Position { get; init; }

    public float Rotation { get; init; }

    public Vector2 Scale { get; init; } = Vector2.One;

    public List<TemplatePart> Parts { get; } = [];

    public List<TemplateNode> Children { get; } = [];

    /// <summary>Adds a component whose values are set when the object is made and each time it leaves its pool.</summary>
    public TemplateNode With<T>(Action<T>? values = null) where T : Component, new()
    {
        Parts.Add(new TemplatePart(typeof(T), static () => new T(), values == null ? null : c => values((T)c), null));
        return this;
    }

    public TemplateNode With(TemplateNode child)
    {
        Children.Add(child);
        return this;
    }

    internal void Place(SceneObject made)
    {
        made.Source = this;
        made.Layer = Layer;
        foreach (var part in Parts)
        {
            made.Place(part.Make());
        }

        foreach (var child in Children)
        {
            child.Place(new SceneObject(child.Name, made, active: false));
        }
    }

    /// <summary>Gives the object the template's values; links to other nodes only the first time.</summary>
    internal void Apply(SceneObject made, bool first)
    {
        made.Name = Name;
        made.Tag = Tag;
        made.Layer = Layer;
        made.LocalPosition = Position;
        made.LocalRotation = Rotation;
        made.LocalScale = Scale;
        for (var i = 0; i < Parts.Count; i++)
        {
            var component = made.Components[i];
            component.IsOn = true;
            if (!first)
            {
                Parts[i].Restore?.Invoke(component);
            }

            Parts[i].Values?.Invoke(component);
        }

        for (var i = 0; i < Children.Count; i++)
        {
            Children[i].Apply(made.Children[i], first);
            made.Children[i].Active = Children[i].Active;
        }

        if (first)
        {
            for (var i = 0; i < Parts.Count; i++)
            {
                Parts[i].Links?.Invoke(made.Components[i]);
            }
        }
    }

    /// <summary>Runs the creation step of every component, in hierarchy order.</summary>
    internal void Create(SceneObject made)
    {
        for (var i = 0; i < Parts.Count; i++)
        {
            made.Components[i].Create();
        }

        for (var i = 0; i < Children.Count; i++)
        {
            Children[i].Create(made.Children[i]);
        }
    }

    /// <summary>Does the object still have the components and nodes it was made with, in their order?</summary>
    internal bool Fits(SceneObject made)
    {
        if (made.Source != this || made.Components.Count != Parts.Count || made.Children.Count != Children.Count)
        {
            return false;
        }

        for (var i = 0; i < Parts.Count; i++)
        {
            if (made.Components[i].GetType() != Parts[i].Type)
            {
                return false;
            }
        }

        for (var i = 0; i < Children.Count; i++)
        {
            if (!Children[i].Fits(made.Children[i]))
            {
                return false;
            }
        }

        return true;
    }
}

/// <summary>A component of a template node.</summary>
/// <param name="Type">Its class.</param>
/// <param name="Make">Makes a new one.</param>
/// <param name="Values">Sets its properties; again each time the object leaves its pool.</param>
/// <param name="Links">Fills its references to other nodes of the same template; once.</param>
/// <param name="Restore">Takes back what was changed since the object was made and what <paramref name="Values"/> doesn't set.</param>
public sealed record TemplatePart(Type Type, Func<Component> Make, Action<Component>? Values, Action<Component>? Links, Action<Component>? Restore = null);
