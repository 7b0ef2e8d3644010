using Vellumbra.Sound;

namespace Vellumbra.Core;

internal static class ContentNames
{
    /// <summary>The sounds of the game's content that lie in just this folder ("" or "music/"), by the names they are played by.</summary>
    public static List<string> ClipNames(this Engine engine, string folder) =>
    [
        .. (engine.Content?.Names(SoundClip.EntryName(folder)) ?? [])
            .Select(name => name[SoundClip.EntryName("").Length..])
            .Where(name => name.LastIndexOf('/') < folder.Length),
    ];
}
