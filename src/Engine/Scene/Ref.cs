namespace Vellumbra;

/// <summary>
/// Remembers a component whose object may return to a pool. Once the object has been handed out again, or bound to
/// another unit, the reference is empty: the arrow that flew to the old unit must not strike the new one.
/// </summary>
public readonly struct Ref<T>(T? target) where T : Component
{
    private readonly T? target = target;
    private readonly int use = target?.Object.Use ?? 0;

    public T? Value => target is { Exists: true } && target.Object.Use == use ? target : null;

    public static implicit operator Ref<T>(T? target) => new(target);
}

/// <summary>The same for a scene object.</summary>
public readonly struct ObjectRef(SceneObject? target)
{
    private readonly SceneObject? target = target;
    private readonly int use = target?.Use ?? 0;

    public SceneObject? Value => target is { Exists: true } && target.Use == use ? target : null;

    /// <summary>False only for an object that was destroyed; one that has gone to its pool exists, though it means nothing any more.</summary>
    public bool Exists => target is { Exists: true };

    public static implicit operator ObjectRef(SceneObject? target) => new(target);
}
