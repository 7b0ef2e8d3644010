/*
 * Turns the text of an attribute into a value of the type its property has, trying the kinds of
 * type in a fixed order. Vector2 and lists call TryRead again for their parts, so a part follows
 * the same rules as a single value. ElementOf recognises the list types, and ListOf builds the
 * collection once each element has been read.
 */
using System.Globalization;
using System.Numerics;
using System.Reflection;

namespace Vellumbra.Templates;

/// <summary>Reads attributes by the type of the property they are for.</summary>
internal static class ValueReader
{
    public static bool TryRead(Type type, string text, out object? value)
    {
        // A nullable type is read as the type inside it, so int? takes the same texts as int.
        type = Nullable.GetUnderlyingType(type) ?? type;
        value = null;
        if (type == typeof(string))
        {
            value = text;
        }
        else if (type == typeof(bool))
        {
            // Only these exact lower-case words count; "True" gives null and so false at the end.
            value = text switch { "true" => true, "false" => false, _ => null };
        }
        else if (type.IsEnum)
        {
            // Numbers and lists of members, which the framework would take, are slips here.
            value = text.Length > 0 && char.IsLetter(text[0]) && !text.Contains(',') && Enum.TryParse(type, text, true, out var member) ? member : null;
        }
        else if (type == typeof(Vector2))
        {
            value = text.Split(',') is [var first, var second] && TryRead(typeof(float), first, out var x) && TryRead(typeof(float), second, out var y)
                ? new Vector2((float)x!, (float)y!) : null;
        }
        else if (type == typeof(Colour))
        {
            value = Colour.TryParse(text, out var colour) ? colour : null;
        }
        else if (ElementOf(type) is { } element)
        {
            // "a, b" gives "a" and "b". Empty text still gives one empty entry, which a list of
            // strings takes and a list of int refuses.
            var texts = text.Split(',', StringSplitOptions.TrimEntries);
            var values = Array.ConvertAll(texts, one => TryRead(element, one, out var read) ? read : null);
            // One unreadable element fails the whole list.
            value = values.Contains(null) ? null : ListOf(type, element, values);
        }
        else if (typeof(IConvertible).IsAssignableFrom(type))
        {
            try
            {
                // "300" for a byte overflows and ends in false, as "x" does by its format.
                value = Convert.ChangeType(text, type, CultureInfo.InvariantCulture);
            }
            catch (Exception e) when (e is FormatException or OverflowException)
            {
                return false;
            }
        }
        else if (type.GetMethod("Parse", BindingFlags.Public | BindingFlags.Static, [typeof(string)]) is { } parse)
        {
            try
            {
                // Unwrapped, a FormatException from Parse reaches the catch below instead of
                // arriving inside a TargetInvocationException.
                value = parse.Invoke(null, BindingFlags.DoNotWrapExceptions, null, [text], null);
            }
            catch (FormatException)
            {
                return false;
            }
        }

        // A type that no branch can read also ends here with null.
        return value != null;
    }

    /// <summary>What an array or list holds.</summary>
    public static Type? ElementOf(Type type) => type.IsArray ? type.GetElementType()
        : type.IsGenericType && (type.GetGenericTypeDefinition() == typeof(List<>) || type.GetGenericTypeDefinition() == typeof(IReadOnlyList<>)) ? type.GetGenericArguments()[0]
        : null;

    /// <summary>The values as the array or list that the property wants.</summary>
    public static object ListOf(Type type, Type element, object?[] values)
    {
        var array = Array.CreateInstance(element, values.Length);
        Array.Copy(values, array, values.Length);
        // IReadOnlyList gets the array itself, since an array implements it.
        return type.IsGenericType && type.GetGenericTypeDefinition() == typeof(List<>) ? Activator.CreateInstance(type, array)! : array;
    }
}
