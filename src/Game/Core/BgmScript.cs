using Vellumbra.Sound;

namespace Vellumbra.Core;

/// <summary>The music: one piece of "sounds/music" after another, in no order. Looks every few seconds whether it is still wanted.</summary>
public class BgmScript : Single<BgmScript>, IManager
{
    private const double SecondsBetweenLooks = 5;
    private const float Volume = 0.8f;

    public IReadOnlyList<string> MusicClipNames { get; private set; } = [];

    public void Initialise()
    {
        MusicClipNames = Engine.ClipNames("music/");
        StartRoutine("music", Play(Object.GetOrAdd<SoundSource>()));
    }

    private IEnumerator<Wait> Play(SoundSource source)
    {
        while (true)
        {
            if (!GameSettings.Instance.MusicEnabled)
            {
                source.Stop();
            }
            else if (!source.IsPlaying && MusicClipNames.Count > 0)
            {
                var clip = Chance.Show.Pick(MusicClipNames);
                Log.Info($"Now playing {clip}");
                yield return Wait.For(() => SoundClip.Find(Engine.Content!, clip));
                source.Play(clip, Volume);
            }

            yield return Wait.Seconds(SecondsBetweenLooks);
        }
    }
}
