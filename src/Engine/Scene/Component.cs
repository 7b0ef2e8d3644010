using System.Collections.Concurrent;
using System.Reflection;

namespace Vellumbra;

/// <summary>When a component's <see cref="Component.Frame"/> runs within a step.</summary>
public enum FrameOrder
{
    /// <summary>Units choose targets, walk and strike.</summary>
    Controllers,

    /// <summary>Missiles, zones and charges; a charge overwrites the place that its unit's controller just chose.</summary>
    Movers,

    /// <summary>Buffs, shields and other effects that run out.</summary>
    Countdowns,

    /// <summary>Everything that is no part of a battle; goes on while the game is paused.</summary>
    Rest,
}

/// <summary>Puts a battle component into its place within the step. Those without it run last, also in a pause.</summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class RunsAttribute(FrameOrder order) : Attribute
{
    public FrameOrder Order { get; } = order;
}

/// <summary>Marks a component whose object is switched off once it is created, until somebody opens it.</summary>
public interface IBeginsClosed;

/// <summary>
/// Behaviour of a scene object. The steps in their order: <see cref="Created"/> at once, also on an inactive object;
/// <see cref="Enabled"/> inside the call that activates; <see cref="Started"/> once before the first frame;
/// <see cref="Frame"/> and <see cref="LateFrame"/> each step; <see cref="Disabled"/>; <see cref="Destroyed"/>.
/// </summary>
public abstract class Component
{
    private readonly Kind kind;

    protected Component() => kind = Kind.Of(GetType());

    public SceneObject Object { get; internal set; } = null!;

    public Engine Engine => Object.Engine;

    /// <summary>False once removed or once its object is destroyed.</summary>
    public bool Exists { get; private set; } = true;

    /// <summary>The component's own switch, apart from its object's.</summary>
    public bool IsOn
    {
        get;
        set
        {
            if (field != value)
            {
                field = value;
                Refresh();
            }
        }
    } = true;

    /// <summary>Switched on, and its object is active.</summary>
    public bool IsEnabled { get; private set; }

    internal bool HasStarted { get; set; }

    internal FrameOrder Order => kind.Order;

    internal bool HasFrame => kind.HasFrame;

    internal bool HasLateFrame => kind.HasLateFrame;

    protected virtual void Created()
    {
    }

    protected virtual void Enabled()
    {
    }

    protected virtual void Started()
    {
    }

    protected virtual void Frame()
    {
    }

    protected virtual void LateFrame()
    {
    }

    protected virtual void Disabled()
    {
    }

    protected virtual void Destroyed()
    {
    }

    /// <summary>Clears private state when the object is taken from its pool, after the template's values are back.</summary>
    protected virtual void Reset()
    {
    }

    public T? Get<T>() where T : class => Object.Get<T>();

    /// <summary>
    /// Runs the steps at once to their first wait. A running routine of the same name on this component ends. An object that is
    /// switched off runs none: that is reported as an error.
    /// </summary>
    public Routine StartRoutine(string name, IEnumerator<Wait> steps) => Engine.Routines.Start(this, name, steps);

    public void StopRoutine(string name) => Engine.Routines.Stop(this, name);

    /// <summary>Runs the action after so many game seconds, unless the object is switched off or reused before.</summary>
    public Timer After(double seconds, Action action) => Engine.Tweens.After(Object, seconds, action);

    /// <summary>
    /// Runs the action now and then again after so many real seconds each, however fast a battle goes: for countdowns. It rests
    /// while the object is switched off; the same action started anew takes the place of the old one.
    /// </summary>
    public Timer Every(double seconds, Action action) => Engine.Tweens.Every(Object, seconds, action);

    internal void Create()
    {
        if (this is ISingle)
        {
            Engine.Register(GetType(), this);
        }

        Engine.Guard(Created);
        if (this is IBeginsClosed)
        {
            Object.Active = false;
        }
    }

    internal void Start()
    {
        HasStarted = true;
        Engine.Guard(Started);
    }

    internal void RunFrame() => Frame();

    internal void RunLateFrame() => LateFrame();

    internal void BeginAgain() => Engine.Guard(Reset);

    internal void Refresh()
    {
        var now = IsOn && Exists && Object.IsActive;
        if (now == IsEnabled)
        {
            return;
        }

        IsEnabled = now;
        Engine.Scene.SetRunning(this, now);
        if (now)
        {
            Engine.Guard(Enabled);
        }
        else
        {
            Engine.Routines.Stop(this);
            Engine.Guard(Disabled);
        }
    }

    internal void Destroy()
    {
        Exists = false;
        Refresh();
        Engine.Routines.Stop(this);
        Engine.Tweens.StopAll(this);
        if (this is ISingle)
        {
            Engine.Unregister(GetType(), this);
        }

        Engine.Guard(Destroyed);
    }

    /// <summary>What a component class takes part in, found out once for each class.</summary>
    private sealed record Kind(FrameOrder Order, bool HasFrame, bool HasLateFrame)
    {
        private static readonly ConcurrentDictionary<Type, Kind> Known = new();

        public static Kind Of(Type type) => Known.GetOrAdd(type, static t => new Kind(
            t.GetCustomAttribute<RunsAttribute>(true)?.Order ?? FrameOrder.Rest,
            Overrides(t, nameof(Component.Frame)),
            Overrides(t, nameof(Component.LateFrame))));

        private static bool Overrides(Type type, string step) =>
            type.GetMethod(step, BindingFlags.Instance | BindingFlags.NonPublic, [])!.DeclaringType != typeof(Component);
    }
}
