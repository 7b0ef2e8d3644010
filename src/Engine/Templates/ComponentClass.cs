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
                properties.TryAdd(property.Name, new ComponentProperty(property, first));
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

/// <summary>A property that templates may set. Most are never set: what that takes is made when it is needed.</summary>
internal sealed class ComponentProperty(PropertyInfo info, Component first)
{
    private static readonly NullabilityInfoContext Nullability = new();

    private readonly Lazy<(object? Value, bool IsKnown)> initial = new(() => Read(info, first));
    private readonly Lazy<PropertySetter> setter = new(() =>
        (PropertySetter)Activator.CreateInstance(typeof(PropertySetter<,>).MakeGenericType(info.DeclaringType!, info.PropertyType), info.SetMethod)!);

    public string Name => info.Name;

    public Type Type => info.PropertyType;

    public bool IsListener => info.PropertyType.IsAssignableTo(typeof(Delegate));

    /// <summary>May stay empty: declared as <c>Button?</c>, or filled by the component itself.</summary>
    public bool IsOptional => MayBeNull(info) || initial.Value.Value != null;

    /// <summary>An action that gives a component what a new one has there; none where that is a list or the like, which would then be shared.</summary>
    public Action<Component>? Restorer() =>
        initial.Value is (var value, true) && (info.PropertyType.IsValueType || value is null or string) ? Setter(value) : null;

    /// <summary>An action that gives a component this value.</summary>
    public Action<Component> Setter(object? value) => setter.Value.Of(value);

    /// <summary>The same for a value that differs with each component.</summary>
    public Action<Component> Setter(Func<Component, object?> value) => setter.Value.Of(value);

    private static (object? Value, bool IsKnown) Read(PropertyInfo info, Component first)
    {
        try
        {
            return (info.GetMethod?.Invoke(first, null), info.GetMethod != null);
        }
        catch (TargetInvocationException)
        {
            // Only answers on a living object; such a property has no value to go back to.
            return (null, false);
        }
    }

    private static bool MayBeNull(PropertyInfo info)
    {
        lock (Nullability)
        {
            return info.PropertyType.IsValueType || Nullability.Create(info).WriteState == NullabilityState.Nullable;
        }
    }
}

internal abstract class PropertySetter
{
    public abstract Action<Component> Of(object? value);

    public abstract Action<Component> Of(Func<Component, object?> value);
}

internal sealed class PropertySetter<TOwner, TValue>(MethodInfo method) : PropertySetter where TOwner : class
{
    private readonly Action<TOwner, TValue> set = method.CreateDelegate<Action<TOwner, TValue>>();

    public override Action<Component> Of(object? value)
    {
        var typed = (TValue)value!;
        return component => set((TOwner)(object)component, typed);
    }

    public override Action<Component> Of(Func<Component, object?> value) => component => set((TOwner)(object)component, (TValue)value(component)!);
}
