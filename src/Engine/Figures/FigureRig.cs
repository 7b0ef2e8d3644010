using System.Collections.Concurrent;
using System.Numerics;
using System.Runtime.CompilerServices;
using Vellumbra.Content;

namespace Vellumbra.Figures;

/// <summary>A figure's definition with its names looked up, shared by all bodies of the kind.</summary>
internal sealed class FigureRig
{
    private static readonly ConditionalWeakTable<ContentPack, ConcurrentDictionary<string, FigureRig>> Known = [];

    private readonly Dictionary<string, FigureClip> clips;

    private FigureRig(FigureDefinition definition)
    {
        Pictures = definition.Pictures;
        Slots = [.. definition.Parts.SelectMany(part => part.Slots).Distinct()];
        Parts = [.. definition.Parts.Select(part => ReadPart(definition, part))];
        clips = definition.Clips.ToDictionary(clip => clip.Key, clip => new FigureClip(
            clip.Value, [.. definition.Parts.Select(part => clip.Value.Tracks.GetValueOrDefault(part.Name))]));

        var order = new List<int>();
        for (var i = 0; i < Parts.Length; i++)
        {
            Place(i);
        }

        FromRoot = [.. order];

        void Place(int part)
        {
            if (!order.Contains(part))
            {
                if (Parts[part].Parent >= 0)
                {
                    Place(Parts[part].Parent);
                }

                order.Add(part);
            }
        }
    }

    /// <summary>What an undressed slot's picture begins with, if the figure can go undressed.</summary>
    public string? Pictures { get; }

    /// <summary>In paint order.</summary>
    public FigurePart[] Parts { get; }

    /// <summary>The parts so that each comes after the one it hangs on.</summary>
    public int[] FromRoot { get; }

    public string[] Slots { get; }

    public static FigureRig Find(ContentPack pack, string name) =>
        Known.GetOrCreateValue(pack).GetOrAdd(name, static (name, pack) => new FigureRig(FigureDefinition.Read(pack, name)), pack);

    /// <summary>The clip, if there is one in the form for the weapon held.</summary>
    public FigureClip? FindClip(string name, string weapon)
    {
        // Fighters change their stance all the time: no new text for each change.
        Span<char> both = stackalloc char[64];
        return weapon.Length > 0 && both.TryWrite($"{name}{weapon}", out var length)
            && clips.GetAlternateLookup<ReadOnlySpan<char>>().TryGetValue(both[..length], out var special) ? special : clips.GetValueOrDefault(name);
    }

    private FigurePart ReadPart(FigureDefinition definition, PartDefinition part)
    {
        // The part, and all that it hangs on.
        List<PartDefinition> chain = [part];
        while (definition.Parts.FirstOrDefault(one => one.Name == chain[^1].Parent) is { } above)
        {
            chain.Add(above);
        }

        var parent = definition.Parts.ToList().FindIndex(one => one.Name == part.Parent);
        return new FigurePart(
            part.Name,
            parent,
            part.Joint,
            [.. part.Slots.Select(slot => Array.IndexOf(Slots, slot))],
            part.With == null ? -1 : Array.IndexOf(Slots, part.With),
            part.Prop,
            chain.Exists(one => one is { Name: "Torso" or "Body", Parent: not null }),
            chain.Exists(one => one.Name == "Head"),
            part.Shade);
    }
}

/// <param name="Parent">-1 for a root.</param>
/// <param name="With">The slot without whose picture the part doesn't show, or -1.</param>
/// <param name="IsProp">Shows only in clips that move it.</param>
/// <param name="IsUpper">Belongs to the half that can strike while the legs run.</param>
/// <param name="IsHead">The head, or something on it.</param>
internal sealed record FigurePart(string Name, int Parent, Vector2 Joint, int[] Slots, int With, bool IsProp, bool IsUpper, bool IsHead, Colour Shade);

/// <param name="Tracks">One for each part, or none where the clip leaves it at rest.</param>
internal sealed record FigureClip(ClipDefinition Definition, PoseTrack?[] Tracks);
