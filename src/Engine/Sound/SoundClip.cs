using System.Collections.Concurrent;
using System.Runtime.CompilerServices;
using Vellumbra.Content;

namespace Vellumbra.Sound;

/// <summary>A noise or a piece of music, from "sounds/NAME" in the content: one channel of 16 bits, low byte first.</summary>
public sealed class SoundClip
{
    public const int SamplesPerSecond = 22_050;

    private static readonly ConditionalWeakTable<ContentPack, ConcurrentDictionary<string, SoundClip?>> Known = [];

    private SoundClip(string name, byte[] samples) => (Name, Samples) = (name, samples);

    public string Name { get; }

    public byte[] Samples { get; }

    public double Seconds => Samples.Length / 2.0 / SamplesPerSecond;

    public static string EntryName(string clip) => $"sounds/{clip}";

    /// <summary>The clip of that name, or null.</summary>
    public static SoundClip? Find(ContentPack content, string name) => Known.GetOrCreateValue(content).GetOrAdd(
        name, static (name, pack) => pack.Has(EntryName(name)) ? new SoundClip(name, pack.Bytes(EntryName(name))) : null, content);
}
