/*
 * Builds an object of a given type by reflection and fills its members with recognizable values.
 * Of starts at depth 0, and Value calls itself one level deeper for elements, constructor
 * arguments and properties. Simple types and collections are handled before the depth limit, so
 * they are filled at any depth, while records below it become null.
 */
namespace Vellumbra.Tests;

/// <summary>Makes records in which every member holds something.</summary>
public static class SampleRecord
{
    public static object Of(Type type) => Value(type, 0)!;

    private static object? Value(Type type, int depth)
    {
        var plain = Nullable.GetUnderlyingType(type) ?? type;
        if (plain == typeof(string))
        {
            return $"text {depth}";
        }

        if (plain.IsEnum)
        {
            // The last value is taken, since the first is often the one an unset member would
            // have.
            return Enum.GetValues(plain).GetValue(Enum.GetValues(plain).Length - 1);
        }

        if (plain == typeof(DateTime))
        {
            // Five ticks are half a microsecond, so a format that cuts the time to milliseconds
            // loses something that can be noticed.
            return new DateTime(2031, 5, 4, 3, 2, 1, DateTimeKind.Utc).AddTicks(5);
        }

        if (plain == typeof(TimeSpan))
        {
            return new TimeSpan(3, 4, 5);
        }

        if (plain.IsPrimitive)
        {
            return plain == typeof(bool) ? true : Convert.ChangeType(7 + depth, plain);
        }

        if (plain.IsArray)
        {
            var array = Array.CreateInstance(plain.GetElementType()!, 1);
            array.SetValue(Value(plain.GetElementType()!, depth + 1), 0);
            return array;
        }

        if (plain.IsGenericType)
        {
            var collection = Activator.CreateInstance(plain)!;
            var parts = plain.GetGenericArguments().Select(part => Value(part, depth + 1)).ToArray();
            // Past the depth limit a part is null. The collection then stays empty, as a
            // dictionary refuses a null key.
            if (parts.All(part => part is not null))
            {
                plain.GetMethod("Add", plain.GetGenericArguments())!.Invoke(collection, parts);
            }

            return collection;
        }

        // Skills hold skills: somewhere it must end.
        if (depth > 4)
        {
            return null;
        }

        var kind = plain.IsAbstract || plain.IsInterface
            ? typeof(DbEntry).Assembly.GetTypes().FirstOrDefault(kind => kind is { IsAbstract: false, IsClass: true } && kind.IsAssignableTo(plain))
            : plain;
        if (kind is null)
        {
            return null;
        }

        // The shortest public constructor is used, and its arguments are made the same way.
        var maker = kind.GetConstructors().MinBy(maker => maker.GetParameters().Length)!;
        var record = maker.Invoke([.. maker.GetParameters().Select(part => Value(part.ParameterType, depth + 1))]);
        foreach (var member in kind.GetProperties().Where(member => member.CanWrite))
        {
            member.SetValue(record, Value(member.PropertyType, depth + 1));
        }

        return record;
    }
}
