using System.Collections.Concurrent;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using Vellumbra.Content;

namespace Vellumbra.Sound;

/// <summary>A noise or a piece of music, from "sounds/NAME" in the content: one channel of 16 bits, low byte first.</summary>
public sealed class SoundClip
{
    public const int SamplesPerSecond = 22_050;

    /// <summary>Where the pieces of music lie. All of them are one occasion.</summary>
    public const string MusicFolder = "music/";

    private static readonly ConditionalWeakTable<ContentPack, ConcurrentDictionary<string, SoundClip?>> Known = [];

    private SoundClip(string name, byte[] samples) => (Name, Occasion, Samples) = (name, OccasionOf(name), samples);

    public string Name { get; }

    /// <summary>"hit-1" and "hit-2" are one noise to the ear.</summary>
    public string Occasion { get; }

    /// <summary>A piece is long, and another follows it: nobody keeps it.</summary>
    public bool IsMusic => Occasion == MusicFolder;

    public byte[] Samples { get; }

    public double Seconds => Samples.Length / 2.0 / SamplesPerSecond;

    public static string EntryName(string clip) => $"sounds/{clip}";

    /// <summary>A clip's name without its number.</summary>
    public static string OccasionOf(string clip)
    {
        if (clip.StartsWith(MusicFolder, StringComparison.Ordinal))
        {
            return MusicFolder;
        }

        var bare = clip.AsSpan().TrimEnd("0123456789");
        return bare.Length < clip.Length && bare.EndsWith("-") ? bare[..^1].ToString() : clip;
    }

    /// <summary>
    /// Sound goes on much as it went before. How much it bends from one sample to the next is a small number, and when the
    /// high bytes, nearly all 0, stand before the low ones, half the room is enough for it.
    /// </summary>
    public static byte[] Pack(ReadOnlySpan<short> samples)
    {
        var packed = new byte[samples.Length * 2];
        short last = 0, step = 0;
        for (var i = 0; i < samples.Length; i++)
        {
            var bend = (short)(samples[i] - last - step);
            step += bend;
            last = samples[i];

            // The sign goes to the lowest bit, or small negative numbers would have a high byte of 255.
            var folded = (bend << 1) ^ (bend >> 15);
            packed[i] = (byte)(folded >> 8);
            packed[samples.Length + i] = (byte)folded;
        }

        return packed;
    }

    public static SoundClip? Find(ContentPack content, string name) =>
        OccasionOf(name) == MusicFolder ? Read(name, content) : Known.GetOrCreateValue(content).GetOrAdd(name, Read, content);

    private static SoundClip? Read(string name, ContentPack content) =>
        content.Has(EntryName(name)) ? new SoundClip(name, Unpack(content.Bytes(EntryName(name)))) : null;

    private static byte[] Unpack(byte[] packed)
    {
        var bytes = new byte[packed.Length];
        var samples = MemoryMarshal.Cast<byte, short>(bytes.AsSpan());
        short last = 0, step = 0;
        for (var i = 0; i < samples.Length; i++)
        {
            var folded = (packed[i] << 8) | packed[samples.Length + i];
            step += (short)((folded >> 1) ^ -(folded & 1));
            samples[i] = last += step;
        }

        return bytes;
    }
}
