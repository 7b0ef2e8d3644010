namespace Vellumbra;

public sealed partial class Engine
{
    private readonly Lock registering = new();

    public Log Log { get; } = new();

    /// <summary>
    /// The game's one object of a class that is no component: settings, stores, caches. Made when first asked for, from
    /// any thread.
    /// </summary>
    public T Own<T>() where T : class, new()
    {
        if (One<T>() is { } known)
        {
            return known;
        }

        lock (registering)
        {
            if (One<T>() is { } made)
            {
                return made;
            }

            var one = new T();
            Register(typeof(T), one);
            return one;
        }
    }

    /// <summary>Puts an object in the place of the one that <see cref="Own{T}"/> gives.</summary>
    public void SetOwn<T>(T one) where T : class => Register(typeof(T), one);
}
