/*
 * Converts int-backed enumerations for the JSON serializer, which asks the factory whether it
 * handles a type and then uses the converter built for it. Values may arrive as numbers or names
 * and keys as text; all of them end in Defined, so one without a member fails as a JsonException.
 */
using System.Runtime.CompilerServices;
using System.Text.Json;
using System.Text.Json.Serialization;

namespace Vellumbra.Model;

/// <summary>Enumerations are written as numbers, as keys by name; both are read everywhere, and only values that exist.</summary>
internal sealed class EnumConverterFactory : JsonConverterFactory
{
    /// <summary>
    /// The bit casts below need an enumeration exactly as wide as int.
    /// </summary>
    public override bool CanConvert(Type type) => type.IsEnum && Enum.GetUnderlyingType(type) == typeof(int);

    public override JsonConverter CreateConverter(Type type, JsonSerializerOptions options) =>
        (JsonConverter)Activator.CreateInstance(typeof(EnumConverter<>).MakeGenericType(type))!;

    private sealed class EnumConverter<T> : JsonConverter<T> where T : struct, Enum
    {
        /// <summary>
        /// Anything but an int or a string goes to Parse as its token's name, so 1.5 is looked up
        /// as "Number".
        /// </summary>
        public override T Read(ref Utf8JsonReader reader, Type type, JsonSerializerOptions options) =>
            reader.TokenType == JsonTokenType.Number && reader.TryGetInt32(out var number)
                ? Defined(Unsafe.BitCast<int, T>(number))
                : Parse(reader.TokenType == JsonTokenType.String ? reader.GetString()! : reader.TokenType.ToString());

        public override T ReadAsPropertyName(ref Utf8JsonReader reader, Type type, JsonSerializerOptions options) => Parse(reader.GetString()!);

        public override void Write(Utf8JsonWriter writer, T value, JsonSerializerOptions options) =>
            writer.WriteNumberValue(Unsafe.BitCast<T, int>(value));

        public override void WriteAsPropertyName(Utf8JsonWriter writer, T value, JsonSerializerOptions options) =>
            writer.WritePropertyName(value.ToString());

        /// <summary>
        /// TryParse minds case but also takes digits, so "7" parses for any enumeration and needs
        /// the check in Defined.
        /// </summary>
        private static T Parse(string text) => Enum.TryParse<T>(text, out var value) ? Defined(value) : throw Unknown(text);

        private static T Defined(T value) => Enum.IsDefined(value) ? value : throw Unknown(value.ToString());

        private static JsonException Unknown(string text) => new($"'{text}' is not a value of {typeof(T).Name}.");
    }
}
