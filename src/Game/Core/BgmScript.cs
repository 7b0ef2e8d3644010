using Vellumbra.Sound;

namespace Vellumbra.Core;

/// <summary>The music: one piece of "sounds/music" after another, each drawn from all. Looks every few seconds whether the last has ended.</summary>
public class BgmScript : Single<BgmScript>, IManager
{
    private const double SecondsBetweenLooks = 5;
    private const float Volume = 0.8f;

    public IReadOnlyList<string> MusicClipNames { get; private set; } = [];

    public void Initialise()
    {
        MusicClipNames = Engine.ClipNames(SoundClip.MusicFolder);
        Look();
    }

    /// <summary>Looks at once: the player has just switched the music on or off.</summary>
    public void Look() => StartRoutine("music", Play(Object.GetOrAdd<SoundSource>()));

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
                var name = Chance.Show.Pick(MusicClipNames);
                Log.Info($"Now playing {name}");
                SoundClip? clip = null;
                yield return Wait.For(() => clip = SoundClip.Find(Engine.Content!, name));
                source.Play(clip!, Volume);

                // A routine keeps its variables while it waits, and a piece is large.
                clip = null;
            }

            yield return Wait.Seconds(SecondsBetweenLooks);
        }
    }
}
