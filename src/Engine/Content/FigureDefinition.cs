using System.Globalization;
using System.Numerics;
using System.Text.Json;

namespace Vellumbra.Content;

/// <summary>A body of jointed parts and the clips that move it, from "figures/NAME.json". Lengths are canvas units as on the battlefield, y up; the origin is the ground between the feet; the body faces right.</summary>
public sealed class FigureDefinition(string? pictures, IReadOnlyList<PartDefinition> parts, IReadOnlyDictionary<string, ClipDefinition> clips)
{
    /// <summary>What the undressed figure wears: the picture of a slot is this text and the slot's name ("creeps/ogre." and "Body"). Null if it has to be dressed.</summary>
    public string? Pictures => pictures;

    /// <summary>In paint order: the first lies at the back. A part may hang on one that is painted later.</summary>
    public IReadOnlyList<PartDefinition> Parts => parts;

    public IReadOnlyDictionary<string, ClipDefinition> Clips => clips;

    public static string EntryName(string figure) => $"figures/{figure}.json";

    /// <exception cref="ContentException">The figure is missing or wrong; the message names the place.</exception>
    public static FigureDefinition Read(ContentPack pack, string name)
    {
        var file = EntryName(name);
        try
        {
            using var json = JsonDocument.Parse(pack.Text(file), new JsonDocumentOptions { CommentHandling = JsonCommentHandling.Skip, AllowTrailingCommas = true });
            var root = json.RootElement;
            var parts = ReadParts(root);
            var clips = root.TryGetProperty("clipsOf", out var other)
                ? new Dictionary<string, ClipDefinition>(Read(pack, other.GetString()!).Clips)
                : [];
            if (root.TryGetProperty("clips", out var own))
            {
                foreach (var clip in own.EnumerateObject())
                {
                    clips[clip.Name] = ReadClip(clip, parts, clips);
                }
            }

            return new FigureDefinition(OptionalText(root, "pictures"), parts, clips);
        }
        catch (Exception e) when (e is JsonException or InvalidOperationException or FormatException or KeyNotFoundException or ArgumentException)
        {
            throw new ContentException($"{file}: {e.Message}", e);
        }
    }

    private static List<PartDefinition> ReadParts(JsonElement root)
    {
        var parts = new List<PartDefinition>();
        foreach (var entry in root.GetProperty("parts").EnumerateArray())
        {
            var name = entry.GetProperty("name").GetString()!;
            parts.Add(new PartDefinition
            {
                Name = name,
                Parent = OptionalText(entry, "parent"),
                Joint = ReadVector(entry.GetProperty("joint")),
                Slots = entry.TryGetProperty("slots", out var slots) ? [.. slots.EnumerateArray().Select(slot => slot.GetString()!)] : [name],
                With = OptionalText(entry, "with"),
                Prop = entry.TryGetProperty("prop", out var prop) && prop.GetBoolean(),
                Shade = OptionalText(entry, "shade") is { } shade ? Colour.Parse(shade) : Colour.White,
            });
        }

        foreach (var part in parts)
        {
            if (parts.Count(other => other.Name == part.Name) > 1)
            {
                throw new FormatException($"two parts are called {part.Name}");
            }

            var steps = 0;
            for (var up = part.Parent; up is not null; up = parts.Find(other => other.Name == up)!.Parent)
            {
                if (!parts.Exists(other => other.Name == up) || ++steps > parts.Count)
                {
                    throw new FormatException($"part {part.Name} hangs on {up}, which {(steps > parts.Count ? "hangs on itself" : "does not exist")}");
                }
            }
        }

        return parts;
    }

    private static ClipDefinition ReadClip(JsonProperty clip, List<PartDefinition> parts, Dictionary<string, ClipDefinition> others)
    {
        var tracks = new Dictionary<string, List<PoseKey>>();
        var like = OptionalText(clip.Value, "like") is { } other ? others[other] : null;
        var length = like?.Length ?? clip.Value.GetProperty("length").GetSingle();
        float last = 0;
        foreach (var key in clip.Value.GetProperty("keys").EnumerateArray())
        {
            var time = key.GetProperty("time").GetSingle();
            if (time < last || time > length)
            {
                throw new FormatException(string.Create(CultureInfo.InvariantCulture, $"clip {clip.Name}: the key at {time} s is out of order or after the clip's end"));
            }

            last = time;
            var ease = OptionalText(key, "ease") is { } text ? Enum.Parse<PoseEase>(text) : PoseEase.InOut;
            foreach (var pose in key.EnumerateObject().Where(member => member.Name is not ("time" or "ease")))
            {
                if (!parts.Exists(part => part.Name == pose.Name))
                {
                    throw new FormatException($"clip {clip.Name} moves {pose.Name}, which is no part of the figure");
                }

                if (!tracks.TryGetValue(pose.Name, out var track))
                {
                    tracks[pose.Name] = track = [];
                }

                track.Add(new PoseKey(time, ease, ReadPose(pose.Value)));
            }
        }

        var moved = tracks.ToDictionary(track => track.Key, track => new PoseTrack([.. track.Value], length));
        if (like != null)
        {
            return like with { Name = clip.Name, Tracks = moved.UnionBy(like.Tracks, track => track.Key).ToDictionary() };
        }

        var events = new List<ClipEvent>();
        if (clip.Value.TryGetProperty("events", out var named))
        {
            events.AddRange(named.EnumerateObject().Select(entry => new ClipEvent(entry.Value.GetSingle(), entry.Name)));
            if (events.Find(entry => entry.Time < 0 || entry.Time > length) is { } outside)
            {
                throw new FormatException($"clip {clip.Name}: the event {outside.Name} lies outside the clip");
            }
        }

        return new ClipDefinition
        {
            Name = clip.Name,
            Length = length,
            Loop = clip.Value.TryGetProperty("loop", out var loop) && loop.GetBoolean(),
            Events = [.. events.OrderBy(entry => entry.Time)],
            Tracks = moved,
        };
    }

    /// <summary>An angle, or [angle, x, y], or [angle, x, y, scale x, scale y].</summary>
    private static Pose ReadPose(JsonElement pose)
    {
        if (pose.ValueKind == JsonValueKind.Number)
        {
            return new Pose(pose.GetSingle(), Vector2.Zero, Vector2.One);
        }

        float[] numbers = [.. pose.EnumerateArray().Select(number => number.GetSingle())];
        return numbers.Length switch
        {
            3 => new Pose(numbers[0], new Vector2(numbers[1], numbers[2]), Vector2.One),
            5 => new Pose(numbers[0], new Vector2(numbers[1], numbers[2]), new Vector2(numbers[3], numbers[4])),
            _ => throw new FormatException("a pose is an angle, [angle, x, y] or [angle, x, y, scale x, scale y]"),
        };
    }

    private static string? OptionalText(JsonElement element, string name) => element.TryGetProperty(name, out var value) ? value.GetString() : null;

    private static Vector2 ReadVector(JsonElement pair) => new(pair[0].GetSingle(), pair[1].GetSingle());
}

/// <summary>A part of a figure: a joint, and the slots whose pictures hang on it.</summary>
public sealed record PartDefinition
{
    public required string Name { get; init; }

    public string? Parent { get; init; }

    /// <summary>Where the part is fixed to its parent and turns, in the figure's own units, with every limb hanging straight down. The pivot of a picture comes to lie here.</summary>
    public required Vector2 Joint { get; init; }

    /// <summary>The slots drawn here, one upon the other: the skin, then the armour. Empty for a mere joint.</summary>
    public required IReadOnlyList<string> Slots { get; init; }

    /// <summary>The part shows only while this slot has a picture: the hand that is drawn again in front of a bow.</summary>
    public string? With { get; init; }

    /// <summary>The part shows only in clips that move it: an arrow, while the bow is drawn.</summary>
    public bool Prop { get; init; }

    /// <summary>Multiplied with the picture: limbs on the far side are darker.</summary>
    public required Colour Shade { get; init; }
}
