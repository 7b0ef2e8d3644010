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

    /// <summary>The ways from the player's end to the enemies'. Only for the eye, like all below.</summary>
    public Road? Road { get; init; }

    /// <summary>Names of pictures that stand close together along both sides.</summary>
    public string[] Scenery { get; init; } = [];

    /// <summary>The least and the most from one to the next; columns stand at equal distances.</summary>
    public Vector2 Spacing { get; init; } = new(1.5f, 2.8f);

    /// <summary>What lies here and there before them.</summary>
    public string[] Wayside { get; init; } = [];

    /// <summary>What stands at the sides now and then and sheds light.</summary>
    public string[] Lamps { get; init; } = [];

    /// <summary>Colour of the dusk at the rim.</summary>
    public string Shade { get; init; } = "1E1840";

    /// <summary>Colour of what glimmers in the air; nothing does if nothing is said.</summary>
    public string? Motes { get; init; }

    /// <summary>Templates of the weathers that it may have; chance picks one for each battle.</summary>
    public string[] Weather { get; init; } = ["ClearSky"];

    /// <summary>The player's end.</summary>
    public required Vector2 BottomBase { get; init; }

    /// <summary>The enemies' end.</summary>
    public required Vector2 TopBase { get; init; }

    /// <summary>By which points the lanes lead from one end to the other.</summary>
    public Dictionary<Lane, Vector2[]> Waypoints { get; init; } = [];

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

/// <param name="Picture">Name of a picture of a way lying on its side, whose ends fit together. One with "-edge" after the name lies below all ways.</param>
/// <param name="Lanes">How far each runs from the middle; at the enemies' end they meet.</param>
/// <param name="Winding">How far they wander.</param>
public sealed record Road(string Picture, float[] Lanes, float Winding);
