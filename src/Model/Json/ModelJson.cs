using System.ComponentModel;
using System.Reflection;
using System.Text.Json;
using System.Text.Json.Serialization;
using System.Text.Json.Serialization.Metadata;

namespace Vellumbra.Model;

/// <summary>
/// The one JSON form of records: files, tables and bodies. Members that hold their empty value are left out, and a member
/// left out reads as that value, whatever a constructor had put there. Where a member is declared as a base of several
/// kinds, "$type" names the kind; only the kinds of this library exist.
/// </summary>
public static class ModelJson
{
    private const string LibraryName = "ZorvaneServer.Model";

    private static readonly Type[] Kinds =
        [.. typeof(ModelJson).Assembly.GetTypes().Where(type => type is { IsClass: true, IsAbstract: false } && type.Namespace?.StartsWith("Zorvane") == true)];

    public static JsonSerializerOptions Options { get; } = Create(indented: false);

    private static JsonSerializerOptions Indented { get; } = Create(indented: true);

    private static JsonSerializerOptions Strict { get; } = new(Options) { UnmappedMemberHandling = JsonUnmappedMemberHandling.Disallow };

    /// <summary>Whether a "$type" names a kind of this library. A later version may have more of them than this one.</summary>
    public static bool IsKind(string name) => name.StartsWith("Zorvane", StringComparison.Ordinal) && name.EndsWith($", {LibraryName}", StringComparison.Ordinal);

    public static string Write<T>(T value, bool indented = false) => JsonSerializer.Serialize(value, indented ? Indented : Options);

    /// <summary>Bad input is refused with the source (a file, an address), the member and the reason.</summary>
    public static T? Read<T>(string json, string? source = null) => (T?)Read(json, typeof(T), source);

    /// <inheritdoc cref="Read{T}(string, string?)"/>
    public static object? Read(string json, Type type, string? source = null) => Read(json, type, Options, source);

    /// <summary>For tables that people write: a member that the record does not have is a mistake, too.</summary>
    public static T? ReadStrictly<T>(string json, string? source = null) => (T?)Read(json, typeof(T), Strict, source);

    private static object? Read(string json, Type type, JsonSerializerOptions options, string? source)
    {
        try
        {
            return JsonSerializer.Deserialize(json, type, options);
        }
        catch (JsonException error)
        {
            var reason = error.Message.Split(" Path: ")[0];
            if (error.InnerException is FormatException or OverflowException)
            {
                reason += " " + error.InnerException.Message;
            }

            throw new JsonException(
                $"{source ?? type.Name}, line {error.LineNumber + 1}, {error.Path}: {reason}",
                error.Path, error.LineNumber, error.BytePositionInLine, error);
        }
    }

    private static string NameOf(Type kind) => $"{kind.FullName}, {LibraryName}";

    private static JsonSerializerOptions Create(bool indented) => new()
    {
        WriteIndented = indented,
        DefaultIgnoreCondition = JsonIgnoreCondition.WhenWritingDefault,
        NumberHandling = JsonNumberHandling.AllowNamedFloatingPointLiterals,
        AllowOutOfOrderMetadataProperties = true,
        AllowDuplicateProperties = false,
        Converters = { new EnumConverterFactory() },
        TypeInfoResolver = new DefaultJsonTypeInfoResolver().WithAddedModifier(Shape),
    };

    private static void Shape(JsonTypeInfo info)
    {
        if (info.Kind != JsonTypeInfoKind.Object)
        {
            return;
        }

        var kinds = Kinds.Where(kind => kind != info.Type && kind.IsAssignableTo(info.Type)).ToArray();
        if (kinds.Length > 0 && info.Type != typeof(object))
        {
            info.PolymorphismOptions = new() { TypeDiscriminatorPropertyName = "$type" };
            foreach (var kind in kinds)
            {
                info.PolymorphismOptions.DerivedTypes.Add(new(kind, NameOf(kind)));
            }
        }

        // Plain reflection: the contract's own accessors are compiled at their first call, which would cost every start of the game.
        var fresh = info.CreateObject is null ? null : Activator.CreateInstance(info.Type);
        var filledByConstructor = new List<(JsonPropertyInfo Property, object? Empty)>();
        foreach (var property in info.Properties.ToArray())
        {
            if (property.Set is null)
            {
                // Derived values are worked out again, not stored.
                if (property.AttributeProvider?.IsDefined(typeof(JsonIncludeAttribute), false) != true)
                {
                    info.Properties.Remove(property);
                }

                continue;
            }

            var member = property.AttributeProvider as PropertyInfo;
            var ownDefault = member?.GetCustomAttribute<DefaultValueAttribute>()?.Value;
            if (ownDefault is not null)
            {
                property.ShouldSerialize = (_, value) => !ownDefault.Equals(value);
            }
            else if (fresh is not null && member?.GetValue(fresh) is { } value)
            {
                var empty = property.PropertyType.IsValueType ? Activator.CreateInstance(property.PropertyType) : null;
                if (!value.Equals(empty))
                {
                    filledByConstructor.Add((property, empty));
                }
            }
        }

        if (filledByConstructor.Count > 0)
        {
            info.OnDeserializing = record =>
            {
                foreach (var (property, empty) in filledByConstructor)
                {
                    property.Set!(record, empty);
                }
            };
        }
    }
}
