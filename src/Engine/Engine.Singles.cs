using System.Collections.Concurrent;

namespace Vellumbra;

/// <summary>What a game has one of: its managers and screens, and objects of its own such as settings, stores and caches.</summary>
public sealed partial class Engine
{
    private readonly Lock registering = new();
    private object?[] singles = new object?[64];

    /// <summary>The game's one instance of a manager or screen, or none.</summary>
    public T? One<T>() where T : class
    {
        var index = Slot<T>.Index;
        return index < singles.Length ? (T?)singles[index] : null;
    }

    /// <summary>The same for a class that is known only at run time.</summary>
    public object? One(Type type)
    {
        var index = Slots.Of(type);
        return index < singles.Length ? singles[index] : null;
    }

    internal void Register(Type type, object instance)
    {
        var index = Slots.Of(type);
        lock (registering)
        {
            if (index >= singles.Length)
            {
                Array.Resize(ref singles, Math.Max(index + 1, singles.Length * 2));
            }

            singles[index] = instance;
        }
    }

    internal void Unregister(Type type, object instance)
    {
        var index = Slots.Of(type);
        lock (registering)
        {
            if (ReferenceEquals(singles[index], instance))
            {
                singles[index] = null;
            }
        }
    }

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

    private static class Slots
    {
        private static readonly ConcurrentDictionary<Type, int> Indices = new();
        private static int count = -1;

        public static int Of(Type type) => Indices.GetOrAdd(type, _ => Interlocked.Increment(ref count));
    }

    private static class Slot<T>
    {
        public static readonly int Index = Slots.Of(typeof(T));
    }
}
