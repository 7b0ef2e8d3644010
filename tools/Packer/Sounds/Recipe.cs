using System.Globalization;
using System.Text.Json;
using System.Text.Json.Serialization;

namespace Vellumbra.Packer.Sounds;

/// <summary>A noise is made of tones; a piece of music is written as phrases that instruments play. Times are seconds.</summary>
public sealed record Recipe
{
    /// <summary>How loud the loudest moment is, from 0 to 1.</summary>
    public float Volume { get; init; } = 0.7f;

    /// <summary>How much of the sound comes back from the walls, from 0 to 1.</summary>
    public float Room { get; init; }

    public IReadOnlyList<Tone> Tones { get; init; } = [];

    /// <summary>Beats a minute.</summary>
    public float Tempo { get; init; } = 90;

    /// <summary>Steps a beat: each word of a phrase takes one.</summary>
    public int Steps { get; init; } = 2;

    public IReadOnlyDictionary<string, Tone[]> Instruments { get; init; } = new Dictionary<string, Tone[]>();

    /// <summary>Words are notes ("F#4", "D3+A3" together), "-" holds the last one, "." rests.</summary>
    public IReadOnlyDictionary<string, string> Phrases { get; init; } = new Dictionary<string, string>();

    public IReadOnlyList<Track> Tracks { get; init; } = [];

    /// <exception cref="JsonException">The recipe is wrong; the message says where.</exception>
    public static Recipe Read(string json) => JsonSerializer.Deserialize<Recipe>(json, Options)!;

    private static readonly JsonSerializerOptions Options = new(JsonSerializerDefaults.Web)
    {
        AllowTrailingCommas = true,
        ReadCommentHandling = JsonCommentHandling.Skip,
        UnmappedMemberHandling = JsonUnmappedMemberHandling.Disallow,
        Converters = { new JsonStringEnumConverter() },
    };
}

/// <summary>One voice of a piece: phrase names, parted by spaces, played in turn.</summary>
public sealed record Track(string Instrument, string Plays, float Volume = 1);

public enum Wave
{
    Sine,
    Triangle,
    Square,
    Saw,

    /// <summary>A soft, hollow pipe.</summary>
    Flute,

    /// <summary>A plucked string.</summary>
    String,
    Noise,
}

public enum Filter
{
    None,
    Low,
    High,
    Band,
}

/// <summary>A wave with its course. Frequencies are in Hz or written as notes: "A4".</summary>
public sealed record Tone
{
    public Wave Wave { get; init; }

    /// <summary>In an instrument the played note counts, times <see cref="Ratio"/>.</summary>
    [JsonConverter(typeof(FrequencyConverter))]
    public float Pitch { get; init; } = 440;

    /// <summary>Where the pitch has got to at the end.</summary>
    [JsonConverter(typeof(FrequencyConverter))]
    public float Glide { get; init; }

    public float Ratio { get; init; } = 1;

    /// <summary>Steps between up to this many half tones above and below, <see cref="Tremble"/> times a second.</summary>
    public float Vibrato { get; init; }

    public float Tremble { get; init; } = 5;

    public float At { get; init; }

    public float Length { get; init; } = 0.2f;

    public float Volume { get; init; } = 1;

    public float Attack { get; init; } = 0.004f;

    /// <summary>How long it takes to sink to <see cref="Sustain"/>.</summary>
    public float Decay { get; init; } = 0.2f;

    public float Sustain { get; init; }

    /// <summary>How long it sounds on after its length.</summary>
    public float Release { get; init; } = 0.03f;

    public Filter Filter { get; init; }

    /// <summary>The filter's edge at the start and, if there are two, at the end.</summary>
    public float[] Edge { get; init; } = [2000];

    /// <summary>How sharply the filter rings at its edge, from 0.5.</summary>
    public float Ring { get; init; } = 0.7f;
}

internal sealed class FrequencyConverter : JsonConverter<float>
{
    private const string Names = "C D EF G A B";

    public static float Parse(string note)
    {
        var half = note.Length > 1 ? Names.IndexOf(note[0]) : -1;
        var octave = note.Length > 1 ? note[^1] - '0' : -1;
        if (note[0] == ' ' || half < 0 || octave is < 0 or > 9 || (note.Length == 3 && note[1] is not ('#' or 'b')) || note.Length > 3)
        {
            throw new FormatException($"\"{note}\" is no note; notes look like C4, F#3 or Bb5");
        }

        half += note.Length < 3 ? 0 : note[1] == '#' ? 1 : -1;
        return 440 * MathF.Pow(2, octave - 4 + ((half - 9) / 12f));
    }

    public override float Read(ref Utf8JsonReader reader, Type type, JsonSerializerOptions options)
    {
        try
        {
            return reader.TokenType == JsonTokenType.Number ? reader.GetSingle() : Parse(reader.GetString()!);
        }
        catch (FormatException e)
        {
            throw new JsonException(e.Message);
        }
    }

    public override void Write(Utf8JsonWriter writer, float value, JsonSerializerOptions options) => writer.WriteStringValue(value.ToString(CultureInfo.InvariantCulture));
}
