using Vellumbra.Sound;

namespace Vellumbra.Core;

internal static class ContentNames
{
    /// <summary>The sounds of the game's content that lie in a folder, as they are played.</summary>
    public static List<string> ClipNames(this Engine engine, string folder) =>
        [.. (engine.Content?.Names(SoundClip.EntryName(folder)) ?? []).Select(name => name[SoundClip.EntryName("").Length..])];
}
