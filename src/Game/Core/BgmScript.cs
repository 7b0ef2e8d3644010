using Vellumbra.Sound;

namespace Vellumbra.Core;

/// <summary>
/// The music: one piece of "sounds/music" after another. Pages have one of their own, and so have dungeons and castles, where it
/// doesn't wait for the end of the last piece. Looks every few seconds whether it still fits.
/// </summary>
public class BgmScript : Single<BgmScript>, IManager
{
    private const double SecondsBetweenLooks = 5;
    private const float Volume = 0.8f;
    private const string PageClip = "music/evening-fields";
    private const string DangerClip = "music/below-the-stairs";

    private string? last;
    private bool wasInDanger;

    public IReadOnlyList<string> MusicClipNames { get; private set; } = [];

    public void Initialise()
    {
        MusicClipNames = Engine.ClipNames("music/");
        Look();
    }

    /// <summary>Looks at once: the player has just switched the music on or off.</summary>
    public void Look() => StartRoutine("music", Play(Object.GetOrAdd<SoundSource>()));

    private IEnumerator<Wait> Play(SoundSource source)
    {
        while (true)
        {
            var isInDanger = IsInDanger();
            if (!GameSettings.Instance.MusicEnabled || isInDanger != wasInDanger)
            {
                source.Stop();
            }

            wasInDanger = isInDanger;
            if (GameSettings.Instance.MusicEnabled && !source.IsPlaying && MusicClipNames.Count > 0)
            {
                // Never the same twice, so pages take turns with the others.
                var clip = isInDanger ? DangerClip
                    : last != PageClip && Engine.One<UIUpdater>() is { TabsContainer.Active: true } ? PageClip
                    : Chance.Show.Pick([.. MusicClipNames.Where(name => name is not (PageClip or DangerClip) && name != last)]);
                last = clip;
                Log.Info($"Now playing {clip}");
                yield return Wait.For(() => SoundClip.Find(Engine.Content!, clip));
                source.Play(clip, Volume);
            }

            yield return Wait.Seconds(SecondsBetweenLooks);
        }
    }

    private bool IsInDanger() =>
        Engine.One<StageManager>() is { IsStageRunning: true } stages && stages is { CurrentLevelManager: DungeonLevelManager } or { CurrentStage.TileType: TileType.Final };
}
