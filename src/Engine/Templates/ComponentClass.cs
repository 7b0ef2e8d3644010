using System.Collections.Concurrent;
using System.Reflection;
using System.Runtime.CompilerServices;
using Vellumbra.Widgets;

namespace Vellumbra.Templates;

/// <summary>What templates need to know about a component class; found out once for each class.</summary>
internal sealed class ComponentClass
{
    private static readonly ConcurrentDictionary<Type, ComponentClass> Known = new();

    private readonly Dictionary<string, ComponentProperty> properties = [];

    private ComponentClass(Type type)
    {
        Type = type;
        Make = (Func<Component>)typeof(ComponentClass).GetMethod(nameof(New), BindingFlags.NonPublic | BindingFlags.Static)!
            .MakeGenericMethod(type).CreateDelegate(typeof(Func<Component>));
        var first = Make();
        foreach (var property in type.GetProperties(BindingFlags.Instance | BindingFlags.Public))
        {
            if (property.GetSetMethod() is { } set && property.GetIndexParameters().Length == 0 && property.DeclaringType != typeof(Component)
                && !set.ReturnParameter.GetRequiredCustomModifiers().Contains(typeof(IsExternalInit)))
            {
                properties.TryAdd(property.Name, ComponentProperty.Of(property, first));
            }
        }
    }

    public Type Type { get; }

    public Func<Component> Make { get; }

    public IEnumerable<ComponentProperty> Properties => properties.Values;

    public bool IsWidget => Type.IsAssignableTo(typeof(Widget));

    public static ComponentClass Of(Type type) => Known.GetOrAdd(type, static t => new ComponentClass(t));

    /// <summary>The property that an attribute names: "picture" is Picture.</summary>
    public ComponentProperty? Property(string attribute) => properties.GetValueOrDefault(char.ToUpperInvariant(attribute[0]) + attribute[1..]);

    private static Component New<T>() where T : Component, new() => new T();
}

/// <summary>A property that templates may set.</summary>
internal abstract class ComponentProperty(PropertyInfo info, object? initial, bool hasInitial)
{
    private static readonly NullabilityInfoContext Nullability = new();

    public string Name => info.Name;

    public Type Type => info.PropertyType;

    public bool IsListener => info.PropertyType.IsAssignableTo(typeof(Delegate));

    /// <summary>May stay empty: declared as <c>Button?</c>, or filled by the component itself.</summary>
    public bool IsOptional { get; } = initial != null || MayBeNull(info);

    public static ComponentProperty Of(PropertyInfo info, Component first)
    {
        object? initial = null;
        var hasInitial = false;
        try
        {
            initial = info.GetMethod?.Invoke(first, null);
            hasInitial = info.GetMethod != null;
        }
        catch (TargetInvocationException)
        {
            // Only answers on a living object; such a property has no value to go back to.
        }

        var type = typeof(ComponentProperty<,>).MakeGenericType(info.DeclaringType!, info.PropertyType);
        return (ComponentProperty)Activator.CreateInstance(type, info, initial, hasInitial)!;
    }

    /// <summary>An action that gives a component what a new one has there; none where that is a list or the like, which would then be shared.</summary>
    public Action<Component>? Restorer() => hasInitial && (info.PropertyType.IsValueType || initial is null or string) ? Setter(initial) : null;

    /// <summary>An action that gives a component this value.</summary>
    public abstract Action<Component> Setter(object? value);

    /// <summary>The same for a value that differs with each component.</summary>
    public abstract Action<Component> Setter(Func<Component, object?> value);

    private static bool MayBeNull(PropertyInfo info)
    {
        lock (Nullability)
        {
            return info.PropertyType.IsValueType || Nullability.Create(info).WriteState == NullabilityState.Nullable;
        }
    }
}

internal sealed class ComponentProperty<TOwner, TValue>(PropertyInfo info, object? initial, bool hasInitial) : ComponentProperty(info, initial, hasInitial)
    where TOwner : class
{
    private readonly Action<TOwner, TValue> set = info.SetMethod!.CreateDelegate<Action<TOwner, TValue>>();

    public override Action<Component> Setter(object? value)
    {
        var typed = (TValue)value!;
        return component => set((TOwner)(object)component, typed);
    }

    public override Action<Component> Setter(Func<Component, object?> value) => component => set((TOwner)(object)component, (TValue)value(component)!);
}
