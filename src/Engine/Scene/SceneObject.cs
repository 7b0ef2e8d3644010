using System.Numerics;

namespace Vellumbra;

/// <summary>A node of the scene: a place, a name and components that give it behaviour.</summary>
public sealed class SceneObject
{
    private readonly List<Component> components = [];
    private readonly List<SceneObject> children = [];
    private int structure;
    private bool active = true;
    private bool dirty = true;
    private Matrix3x2 world;

    /// <summary>Makes an active object. With a parent it takes the parent's layer.</summary>
    public SceneObject(string name, SceneObject? parent = null, bool active = true)
    {
        Engine = Engine.Current;
        Name = name;
        this.active = active;
        Layer = parent?.Layer ?? 0;
        Parent = parent;
        parent?.Attach(this);
        if (parent == null)
        {
            Engine.Scene.AddRoot(this);
        }

        Refresh();
    }

    public Engine Engine { get; }

    public string Name { get; set; }

    /// <summary>One of <see cref="Layers"/>. Children keep their own.</summary>
    public int Layer
    {
        get;
        set
        {
            if (field != value)
            {
                field = value;
                Collider?.ChangeLayer();
            }
        }
    }

    /// <summary>False once destroyed. Asking a destroyed object for anything else is harmless and finds nothing.</summary>
    public bool Exists { get; private set; } = true;

    /// <summary>Changes with each hand-out from a pool and each binding to another unit; see <see cref="Ref{T}"/>.</summary>
    public int Use { get; private set; }

    /// <summary>The template that this object was made from, if any.</summary>
    public Template? Template { get; internal set; }

    /// <summary>The part of the template that this very node stands for.</summary>
    internal TemplateNode? Source { get; set; }

    /// <summary>True for an object that lies in a pool, ready to be taken.</summary>
    public bool IsPooled { get; internal set; }

    public SceneObject? Parent { get; private set; }

    public IReadOnlyList<SceneObject> Children => children;

    public IReadOnlyList<Component> Components => components;

    /// <summary>Active itself and in all its parents.</summary>
    public bool IsActive { get; private set; }

    /// <summary>The object's own flag. Setting it runs the enable or disable steps inside the call.</summary>
    public bool Active
    {
        get => active;
        set
        {
            if (active != value && Exists)
            {
                active = value;
                Refresh();
            }
        }
    }

    public string Tag
    {
        get;
        set
        {
            if (field == value)
            {
                return;
            }

            if (IsActive)
            {
                Engine.Scene.RemoveTagged(this);
            }

            field = value;
            if (IsActive)
            {
                Engine.Scene.AddTagged(this);
            }
        }
    } = "";

    public Vector2 LocalPosition
    {
        get;
        set
        {
            field = value;
            MarkMoved();
        }
    }

    /// <summary>Degrees, counter-clockwise.</summary>
    public float LocalRotation
    {
        get;
        set
        {
            field = value;
            MarkMoved();
        }
    }

    public Vector2 LocalScale
    {
        get;
        set
        {
            field = value;
            MarkMoved();
        }
    } = Vector2.One;

    /// <summary>Place in the scene. Setting it keeps the parent.</summary>
    public Vector2 Position
    {
        get => Parent == null ? LocalPosition : World.Translation;
        set => LocalPosition = Parent == null ? value : Parent.ToLocal(value);
    }

    /// <summary>Degrees in the scene, counter-clockwise.</summary>
    public float Rotation
    {
        get
        {
            var sum = LocalRotation;
            for (var above = Parent; above != null; above = above.Parent)
            {
                sum += above.LocalRotation;
            }

            return sum;
        }
        set => LocalRotation = value - (Parent?.Rotation ?? 0);
    }

    /// <summary>From the object's own coordinates to the scene's.</summary>
    public ref readonly Matrix3x2 World
    {
        get
        {
            if (dirty)
            {
                world = Matrix3x2.CreateScale(LocalScale);
                if (LocalRotation != 0)
                {
                    world *= Matrix3x2.CreateRotation(LocalRotation * (MathF.PI / 180));
                }

                world.Translation = LocalPosition;
                if (Parent != null)
                {
                    world *= Parent.World;
                }

                dirty = false;
            }

            return ref world;
        }
    }

    internal Collider? Collider { get; set; }

    /// <summary>A point of the scene in the object's own coordinates; of one that is scaled to nothing, the same point.</summary>
    public Vector2 ToLocal(Vector2 point) => Matrix3x2.Invert(World, out var inverse) ? Vector2.Transform(point, inverse) : point;

    public bool IsBelow(SceneObject other)
    {
        for (var above = Parent; above != null; above = above.Parent)
        {
            if (above == other)
            {
                return true;
            }
        }

        return false;
    }

    /// <summary>Hangs the object on another parent, in its last place, or frees it.</summary>
    /// <param name="parent">The new parent, or none.</param>
    /// <param name="keepPlace">Keep the place in the scene; else the local position, rotation and scale are reset.</param>
    public void SetParent(SceneObject? parent, bool keepPlace = false)
    {
        if (!Exists || parent == this || parent?.IsBelow(this) == true)
        {
            throw new InvalidOperationException($"'{Name}' can't hang on '{parent?.Name}'.");
        }

        var place = Position;
        var rotation = Rotation;
        if (parent != Parent)
        {
            Engine.Scene.Rearranged(this);
            Detach();
            Parent = parent;
            if (parent == null)
            {
                Engine.Scene.AddRoot(this);
            }
            else
            {
                parent.Attach(this);
            }

            Engine.Scene.Rearranged(this);
        }

        if (keepPlace)
        {
            Position = place;
            Rotation = rotation;
        }
        else
        {
            (LocalPosition, LocalRotation, LocalScale) = (Vector2.Zero, 0, Vector2.One);
        }

        MarkMoved();
        Refresh();
    }

    public T Add<T>() where T : Component, new() => (T)Add(new T());

    public Component Add(Component component)
    {
        Place(component);
        component.Create();
        component.Refresh();
        return component;
    }

    /// <summary>Puts the component on the object without running any of its steps yet.</summary>
    internal void Place(Component component)
    {
        component.Object = this;
        components.Add(component);
        structure++;
    }

    /// <summary>Takes a component off for good; look-ups no longer find it as soon as this begins.</summary>
    public void Remove(Component component)
    {
        if (components.Remove(component))
        {
            structure++;
            component.Destroy();
        }
    }

    /// <summary>The first component of the kind on the object itself; a base class or an interface will do.</summary>
    public T? Get<T>() where T : class
    {
        for (var i = 0; i < components.Count; i++)
        {
            if (components[i] is T found)
            {
                return found;
            }
        }

        return null;
    }

    public T GetOrAdd<T>() where T : Component, new() => Get<T>() ?? Add<T>();

    /// <summary>All components of the kind on the object itself, in the order added, as a list of the caller's own.</summary>
    public List<T> GetAll<T>() where T : class
    {
        var found = new List<T>();
        AddOwn(found);
        return found;
    }

    /// <summary>The first component of the kind on the object or below it, depth first.</summary>
    public T? GetBelow<T>(bool alsoInactive = false) where T : class
    {
        if (!alsoInactive && !IsActive)
        {
            return null;
        }

        var found = Get<T>();
        for (var i = 0; found == null && i < children.Count; i++)
        {
            found = children[i].GetBelow<T>(alsoInactive);
        }

        return found;
    }

    /// <summary>All components of the kind on the object and below it, in hierarchy order.</summary>
    public List<T> GetAllBelow<T>(bool alsoInactive = false) where T : class
    {
        var found = new List<T>();
        Collect(found, alsoInactive);
        return found;
    }

    /// <summary>The nearest component of the kind on the object or above it.</summary>
    public T? GetAbove<T>() where T : class
    {
        for (var above = this; above != null; above = above.Parent)
        {
            if (above.Get<T>() is { } found)
            {
                return found;
            }
        }

        return null;
    }

    /// <summary>The first object of the name below this one, inactive ones included, depth first.</summary>
    public SceneObject? Find(string name)
    {
        for (var i = 0; i < children.Count; i++)
        {
            if (children[i].Name == name)
            {
                return children[i];
            }

            if (children[i].Find(name) is { } found)
            {
                return found;
            }
        }

        return null;
    }

    /// <summary>Gives the object a new use number: references that were taken before now mean nothing.</summary>
    public void BeginUse() => Use++;

    /// <summary>Ends the object and all below it, at once.</summary>
    public void Destroy()
    {
        if (!Exists)
        {
            return;
        }

        active = false;
        Refresh();
        Exists = false;
        Use++;
        Detach();
        Parent = null;
        while (children.Count > 0)
        {
            children[^1].Destroy();
        }

        while (components.Count > 0)
        {
            Remove(components[^1]);
        }

        Engine.Tweens.StopAll(this);
    }

    /// <summary>Brings the enabled state of the object, its components and its children in line with the active flags.</summary>
    internal void Refresh()
    {
        var now = active && Exists && !IsPooled && (Parent == null || Parent.IsActive);
        if (now != IsActive)
        {
            IsActive = now;
            if (now)
            {
                Engine.Scene.AddTagged(this);
            }
            else
            {
                Engine.Scene.RemoveTagged(this);
                Engine.Tweens.SwitchOff(this);
            }
        }
        else if (!now)
        {
            return;
        }

        // A callback may add, remove or move things; starting over is harmless because each step is done only once.
        int seen;
        do
        {
            seen = structure;
            for (var i = 0; i < components.Count && seen == structure; i++)
            {
                components[i].Refresh();
            }

            for (var i = 0; i < children.Count && seen == structure; i++)
            {
                if (children[i].IsActive != (children[i].active && IsActive && !children[i].IsPooled))
                {
                    children[i].Refresh();
                }
            }
        }
        while (seen != structure);
    }

    private void Collect<T>(List<T> found, bool alsoInactive) where T : class
    {
        if (!alsoInactive && !IsActive)
        {
            return;
        }

        AddOwn(found);
        for (var i = 0; i < children.Count; i++)
        {
            children[i].Collect(found, alsoInactive);
        }
    }

    private void AddOwn<T>(List<T> found) where T : class
    {
        for (var i = 0; i < components.Count; i++)
        {
            if (components[i] is T one)
            {
                found.Add(one);
            }
        }
    }

    private void Attach(SceneObject child)
    {
        children.Add(child);
        structure++;
    }

    private void Detach()
    {
        if (Parent == null)
        {
            Engine.Scene.RemoveRoot(this);
        }
        else
        {
            Parent.children.Remove(this);
            Parent.structure++;
        }
    }

    private void MarkMoved()
    {
        if (dirty)
        {
            return;
        }

        dirty = true;
        Collider?.Move();
        for (var i = 0; i < children.Count; i++)
        {
            children[i].MarkMoved();
        }
    }

    public override string ToString() => Name;
}
