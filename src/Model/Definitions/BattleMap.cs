using System.Numerics;
using System.Text.Json;
using System.Text.Json.Serialization;

namespace Vellumbra.Model;

/// <summary>A battlefield, from "maps/NAME.json". Lengths are units of the battlefield, which is 20 wide.</summary>
public sealed class BattleMap
{
    private static readonly JsonSerializerOptions Options = new(JsonSerializerDefaults.Web)
    {
        UnmappedMemberHandling = JsonUnmappedMemberHandling.Disallow,
        RespectRequiredConstructorParameters = true,
        AllowDuplicateProperties = false,
        Converters = { new VectorConverter() },
    };

    public required string Name { get; init; }

    /// <summary>What the names of its pictures begin with; the lists below count them in the order of their names.</summary>
    public required string Sheet { get; init; }

    /// <summary>Colour multiplied with the pictures.</summary>
    public string Tint { get; init; } = "FFFFFF";

    /// <summary>Columns and rows.</summary>
    public required Vector2 Size { get; init; }

    /// <summary>The length of a cell's side.</summary>
    public float Cell { get; init; } = 2;

    /// <summary>The lower left corner of the first cell.</summary>
    public required Vector2 Origin { get; init; }

    /// <summary>Pictures of the ground. They are mirrored and turned at random.</summary>
    public required int[] Filler { get; init; }

    /// <summary>Pictures that lie on the ground here and there.</summary>
    public int[] Doodads { get; init; } = [];

    /// <summary>How often a cell gets one.</summary>
    public float DoodadProbability { get; init; } = 0.1f;

    /// <summary>Names of pictures that stand along both sides.</summary>
    public string[] Scenery { get; init; } = [];

    /// <summary>The player's end.</summary>
    public required Vector2 BottomBase { get; init; }

    /// <summary>The enemies' end.</summary>
    public required Vector2 TopBase { get; init; }

    public static string EntryName(string map) => $"maps/{map}.json";

    /// <exception cref="JsonException">The text is no battle map; the message says where.</exception>
    public static BattleMap Read(string json) => JsonSerializer.Deserialize<BattleMap>(json, Options) ?? throw new JsonException("There is nothing in it.");

    /// <summary>Reads "[10, 60]".</summary>
    private sealed class VectorConverter : JsonConverter<Vector2>
    {
        public override Vector2 Read(ref Utf8JsonReader reader, Type type, JsonSerializerOptions options) =>
            JsonSerializer.Deserialize<float[]>(ref reader, options) is [var x, var y] ? new Vector2(x, y) : throw new JsonException("Two numbers are needed here.");

        public override void Write(Utf8JsonWriter writer, Vector2 value, JsonSerializerOptions options) => throw new NotSupportedException();
    }
}
