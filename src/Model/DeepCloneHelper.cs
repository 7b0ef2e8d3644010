/*
 * Makes deep copies through delegates that are kept in one shared dictionary, by the value's
 * runtime type. DeepClone returns plain values at once and otherwise fetches the delegate, which
 * Build makes on first use: a typed Copy method for arrays and the known collections, or a
 * compiled expression for other types. These delegates call DeepClone again for what they contain,
 * so the copying goes down level by level until only plain values are left.
 */
using System.Collections.Concurrent;
using System.Linq.Expressions;
using System.Reflection;

namespace Vellumbra.Model;

/// <summary>
/// Copies a record with everything below it, by code compiled once for each type. Texts are shared, listeners are left
/// behind. A record must not contain itself.
/// </summary>
public static class DeepCloneHelper
{
    /// <summary>
    /// Two threads may build the same type's copier at once; one of them is kept, and both would
    /// copy alike.
    /// </summary>
    private static readonly ConcurrentDictionary<Type, Func<object, object>> Copiers = new();

    /// <summary>
    /// MemberwiseClone is protected, so it is reached by reflection; the delegate's argument
    /// becomes the object to clone.
    /// </summary>
    private static readonly Func<object, object> Shallow =
        typeof(object).GetMethod("MemberwiseClone", BindingFlags.Instance | BindingFlags.NonPublic)!.CreateDelegate<Func<object, object>>();

    /// <summary>
    /// The runtime type decides, so a list in a field declared as object is still copied as a list.
    /// Nothing remembers what was copied: an object reached by two paths becomes two copies.
    /// </summary>
    public static T DeepClone<T>(T value) => value is null || IsPlain<T>() ? value : (T)Copiers.GetOrAdd(value.GetType(), Build)(value);

    /// <summary>Whether assigning a value of the type already copies it whole.</summary>
    private static bool IsPlain(Type type) =>
        type == typeof(string) || type.IsPrimitive || type.IsEnum
        || (type.IsValueType && Fields(type).All(field => field.FieldType == type || IsPlain(field.FieldType)));

    /// <summary>
    /// Goes up the base classes one by one, because reflection on a derived type leaves out the
    /// private fields of its bases.
    /// </summary>
    private static IEnumerable<FieldInfo> Fields(Type type)
    {
        for (var level = type; level is not null && level != typeof(object); level = level.BaseType)
        {
            foreach (var field in level.GetFields(BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly))
            {
                yield return field;
            }
        }
    }

    private static Func<object, object> Build(Type type)
    {
        // Reached when the declared type hides a plain value, such as a string in an object field.
        if (IsPlain(type))
        {
            return value => value;
        }

        // Only the exact collection types match; a class derived from List<> goes to BuildRecord.
        var form = type.IsGenericType ? type.GetGenericTypeDefinition() : null;
        return type.IsArray ? Collection(nameof(CopyArray), type.GetElementType()!)
            : form == typeof(List<>) ? Collection(nameof(CopyList), type.GetGenericArguments())
            : form == typeof(HashSet<>) ? Collection(nameof(CopySet), type.GetGenericArguments())
            : form == typeof(Dictionary<,>) ? Collection(nameof(CopyMap), type.GetGenericArguments())
            : form == typeof(OrderedDictionary<,>) ? Collection(nameof(CopyOrderedMap), type.GetGenericArguments())
            : BuildRecord(type);
    }

    /// <summary>
    /// The Copy methods are found by name, so each needs a single overload that takes and returns
    /// object.
    /// </summary>
    private static Func<object, object> Collection(string method, params Type[] of) =>
        typeof(DeepCloneHelper).GetMethod(method, BindingFlags.Static | BindingFlags.NonPublic)!.MakeGenericMethod(of)
            .CreateDelegate<Func<object, object>>();

    private static Func<object, object> BuildRecord(Type type)
    {
        var deep = Fields(type).Where(field => !IsPlain(field.FieldType)).ToArray();
        if (deep.Length == 0)
        {
            return Shallow;
        }

        var source = Expression.Parameter(typeof(object));
        var copy = Expression.Variable(type);
        var steps = new List<Expression> { Expression.Assign(copy, Expression.Convert(Expression.Invoke(Expression.Constant(Shallow), source), type)) };
        foreach (var field in deep)
        {
            var member = Expression.Field(copy, field);
            // The member still holds the source's reference from the shallow copy, and is
            // overwritten with its clone. Delegates become null, or the copy would call the
            // source's listeners.
            Expression value = typeof(Delegate).IsAssignableFrom(field.FieldType)
                ? Expression.Default(field.FieldType)
                : Expression.Call(typeof(DeepCloneHelper), nameof(DeepClone), [field.FieldType], member);
            steps.Add(Expression.Assign(member, value));
        }

        // A block's value is its last expression, so the copy must come last.
        steps.Add(copy);
        return Expression.Lambda<Func<object, object>>(Expression.Block([copy], steps), source).Compile();
    }

    private static object CopyArray<T>(object source) => IsPlain<T>() ? ((T[])source).Clone() : Array.ConvertAll((T[])source, DeepClone);

    private static object CopyList<T>(object source) => IsPlain<T>() ? new List<T>((List<T>)source) : ((List<T>)source).ConvertAll(DeepClone);

    private static object CopySet<T>(object source)
    {
        var set = (HashSet<T>)source;
        // The comparer goes along, or the copy could judge equality differently.
        return IsPlain<T>() ? new HashSet<T>(set, set.Comparer) : new HashSet<T>(set.Select(DeepClone), set.Comparer);
    }

    private static object CopyMap<TKey, TValue>(object source) where TKey : notnull
    {
        var map = (Dictionary<TKey, TValue>)source;
        return IsPlain<TValue>() ? new Dictionary<TKey, TValue>(map) : map.ToDictionary(pair => pair.Key, pair => DeepClone(pair.Value));
    }

    /// <summary>
    /// Adding the pairs as they are enumerated keeps their order.
    /// </summary>
    private static object CopyOrderedMap<TKey, TValue>(object source) where TKey : notnull =>
        new OrderedDictionary<TKey, TValue>(((OrderedDictionary<TKey, TValue>)source).Select(pair => KeyValuePair.Create(pair.Key, DeepClone(pair.Value))));

    private static bool IsPlain<T>() => Plain<T>.Is;

    private static class Plain<T>
    {
        /// <summary>
        /// Worked out once for each T, so that copying a long list doesn't examine the fields of
        /// its element type again and again.
        /// </summary>
        public static readonly bool Is = IsPlain(typeof(T));
    }
}
