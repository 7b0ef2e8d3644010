using System.Text;
using System.Text.Json;

namespace Vellumbra.LocalServer.Storage;

/// <summary>
/// Records are kept as the texts that the game sent: passing them through objects would fill in what was left out, and that
/// has a meaning. Only the keys are the server's own.
/// </summary>
internal static class RecordText
{
    private static readonly string[] Keys = [nameof(DbEntry.PK), nameof(DbEntry.SK), nameof(DbEntry.LOOKUP), nameof(DbEntry.GSIBucket)];

    /// <summary>The members of an object, each with the bytes of its value.</summary>
    /// <exception cref="JsonException">The text is no object, or names a kind of record that does not exist.</exception>
    public static Dictionary<string, ReadOnlyMemory<byte>> Members(ReadOnlyMemory<byte> text)
    {
        var members = new Dictionary<string, ReadOnlyMemory<byte>>();
        var reader = new Utf8JsonReader(text.Span);
        if (!reader.Read() || reader.TokenType != JsonTokenType.StartObject)
        {
            throw new JsonException("This is no record.");
        }

        while (reader.Read() && reader.TokenType == JsonTokenType.PropertyName)
        {
            var name = reader.GetString()!;
            reader.Read();
            var start = (int)reader.TokenStartIndex;
            var depth = reader.CurrentDepth;
            while (reader.TokenType is JsonTokenType.StartObject or JsonTokenType.StartArray or JsonTokenType.PropertyName || reader.CurrentDepth > depth)
            {
                if (reader.TokenType == JsonTokenType.PropertyName && reader.ValueTextEquals("$type"u8))
                {
                    reader.Read();
                    if (reader.TokenType != JsonTokenType.String || !ModelJson.IsKind(reader.GetString()!))
                    {
                        throw new JsonException("There is no such kind of record.");
                    }
                }

                reader.Read();
            }

            if (!members.TryAdd(name, text[start..(int)reader.BytesConsumed]))
            {
                throw new JsonException($"{name} stands there twice.");
            }
        }

        return members;
    }

    /// <summary>The record without keys, whoever sent some.</summary>
    public static byte[] WithoutKeys(ReadOnlyMemory<byte> record, Dictionary<string, ReadOnlyMemory<byte>> members)
    {
        if (!Keys.Any(members.ContainsKey))
        {
            return record.ToArray();
        }

        var text = new MemoryStream(record.Length);
        foreach (var (name, value) in members.Where(member => !Keys.Contains(member.Key)))
        {
            text.Write(text.Length == 0 ? "{"u8 : ","u8);
            text.Write(JsonSerializer.SerializeToUtf8Bytes(name));
            text.Write(":"u8);
            text.Write(value.Span);
        }

        text.Write(text.Length == 0 ? "{}"u8 : "}"u8);
        return text.ToArray();
    }

    /// <summary>The record as it goes out: a reader knows by its key that it is a stored one.</summary>
    public static byte[] WithKeys(byte[] record, string player, string kind)
    {
        var rest = record.AsSpan(record.AsSpan().IndexOf((byte)'{') + 1);
        var keys = Encoding.UTF8.GetBytes($"{{\"PK\":\"PLAYER_{player}\",\"SK\":\"{kind}\"{(rest.TrimStart(" \r\n\t"u8).StartsWith("}"u8) ? "" : ",")}");
        return [.. keys, .. rest];
    }
}
