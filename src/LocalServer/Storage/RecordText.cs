using System.Text;
using System.Text.Json;

namespace Vellumbra.LocalServer.Storage;

/// <summary>
/// Records are kept as the texts that the game sent: passing them through objects would fill in what was left out, and that
/// has a meaning. Only the keys are the server's own.
/// </summary>
/// <param name="Text">The record's JSON.</param>
/// <param name="Owner">Its player, or nothing.</param>
/// <param name="HasKeys">It brings keys of its own, because it was once read from a server.</param>
internal readonly record struct RecordText(ReadOnlyMemory<byte> Text, string? Owner, bool HasKeys)
{
    /// <exception cref="JsonException">The text is no record.</exception>
    public static RecordText Read(ReadOnlyMemory<byte> text)
    {
        var reader = new Utf8JsonReader(text.Span);
        reader.Read();
        return Read(text, ref reader);
    }

    /// <summary>The records that are the members of one object.</summary>
    /// <exception cref="JsonException">The text is no object of records, or one stands there twice.</exception>
    public static Dictionary<string, RecordText> ReadAll(ReadOnlyMemory<byte> text)
    {
        var records = new Dictionary<string, RecordText>();
        var reader = new Utf8JsonReader(text.Span);
        if (!reader.Read() || reader.TokenType != JsonTokenType.StartObject)
        {
            throw new JsonException("These are no records.");
        }

        while (reader.Read() && reader.TokenType == JsonTokenType.PropertyName)
        {
            var name = Encoding.UTF8.GetString(reader.ValueSpan);
            reader.Read();
            if (!records.TryAdd(name, Read(text, ref reader)))
            {
                throw new JsonException($"{name} stands there twice.");
            }
        }

        return records;
    }

    /// <summary>The text without keys.</summary>
    public byte[] ToStore()
    {
        if (!HasKeys)
        {
            return Text.ToArray();
        }

        using var record = JsonDocument.Parse(Text);
        var text = new MemoryStream(Text.Length);
        using (var writer = new Utf8JsonWriter(text))
        {
            writer.WriteStartObject();
            foreach (var member in record.RootElement.EnumerateObject().Where(member => !IsKey(member.Name)))
            {
                member.WriteTo(writer);
            }

            writer.WriteEndObject();
        }

        return text.ToArray();
    }

    /// <summary>A stored record as it goes out: a reader knows by its key that it is one.</summary>
    public static byte[] WithKeys(byte[] record, string player, string kind)
    {
        var rest = record.AsSpan(record.AsSpan().IndexOf((byte)'{') + 1);
        var keys = Encoding.UTF8.GetBytes($"{{\"PK\":\"PLAYER_{player}\",\"SK\":\"{kind}\"{(rest.TrimStart(" \r\n\t"u8).StartsWith("}"u8) ? "" : ",")}");
        return [.. keys, .. rest];
    }

    private static bool IsKey(string name) => name is nameof(DbEntry.PK) or nameof(DbEntry.SK) or nameof(DbEntry.LOOKUP) or nameof(DbEntry.GSIBucket);

    /// <summary>They can stand in a text that was read, but in none that is to be written.</summary>
    private static void RefuseHalfCharacters(in Utf8JsonReader reader)
    {
        if (reader.ValueIsEscaped)
        {
            try
            {
                reader.GetString();
            }
            catch (InvalidOperationException e)
            {
                throw new JsonException("This is no text.", e);
            }
        }
    }

    /// <summary>Looks through the record once, up to its end.</summary>
    private static RecordText Read(ReadOnlyMemory<byte> text, ref Utf8JsonReader reader)
    {
        if (reader.TokenType != JsonTokenType.StartObject)
        {
            throw new JsonException("This is no record.");
        }

        var (start, depth) = ((int)reader.TokenStartIndex, reader.CurrentDepth);
        string? owner = null;
        var hasKeys = false;
        while (reader.Read() && reader.CurrentDepth > depth)
        {
            RefuseHalfCharacters(reader);
            if (reader.TokenType != JsonTokenType.PropertyName)
            {
                continue;
            }

            if (reader.ValueTextEquals("$type"u8))
            {
                reader.Read();
                if (reader.TokenType != JsonTokenType.String || !ModelJson.IsKind(Encoding.UTF8.GetString(reader.ValueSpan)))
                {
                    throw new JsonException("There is no such kind of record.");
                }
            }
            else if (reader.CurrentDepth == depth + 1)
            {
                if (reader.ValueTextEquals(nameof(StateBase.PlayerId)))
                {
                    reader.Read();
                    owner = Encoding.UTF8.GetString(reader.ValueSpan);
                }
                else
                {
                    hasKeys |= IsKey(Encoding.UTF8.GetString(reader.ValueSpan));
                }
            }
        }

        return new RecordText(text[start..(int)reader.BytesConsumed], owner, hasKeys);
    }
}
