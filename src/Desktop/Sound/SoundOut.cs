using Microsoft.Xna.Framework.Audio;
using Vellumbra.Sound;

namespace Vellumbra.Desktop.Sound;

/// <summary>Plays the game's sounds on the machine's device. Of each clip only a few are heard at a time.</summary>
internal sealed class SoundOut(TimeProvider clock) : ISoundOut, IDisposable
{
    private const int MostAlike = 4;

    // Two of the same in one moment are only louder.
    private static readonly TimeSpan LeastGap = TimeSpan.FromMilliseconds(40);

    private readonly Dictionary<SoundClip, Playing> clips = [];
    private bool isSilent;

    public IVoice? Begin(SoundClip clip, float volume, bool loops)
    {
        if (isSilent)
        {
            return null;
        }

        try
        {
            if (!clips.TryGetValue(clip, out var playing))
            {
                clips[clip] = playing = new Playing(new SoundEffect(clip.Samples, SoundClip.SamplesPerSecond, AudioChannels.Mono), clock);
            }

            return playing.Begin(volume, loops);
        }
        catch (NoAudioHardwareException e)
        {
            isSilent = true;
            Console.Error.WriteLine($"The game is silent, because there is no sound device ({e.Message}).");
            return null;
        }
        catch (InstancePlayLimitException)
        {
            return null;
        }
    }

    public void Dispose()
    {
        foreach (var clip in clips.Values)
        {
            clip.Dispose();
        }

        clips.Clear();
    }

    private sealed class Playing(SoundEffect effect, TimeProvider clock) : IDisposable
    {
        private readonly List<SoundEffectInstance> voices = [];
        private long last;

        public IVoice? Begin(float volume, bool loops)
        {
            foreach (var ended in voices.FindAll(voice => voice.State == SoundState.Stopped))
            {
                ended.Dispose();
                voices.Remove(ended);
            }

            if (voices.Count >= MostAlike || (voices.Count > 0 && clock.GetElapsedTime(last) < LeastGap))
            {
                return null;
            }

            last = clock.GetTimestamp();
            var voice = effect.CreateInstance();
            voice.Volume = Math.Clamp(volume, 0, 1);
            voice.IsLooped = loops;
            voice.Play();
            voices.Add(voice);
            return new Voice(voice);
        }

        public void Dispose()
        {
            voices.ForEach(voice => voice.Dispose());
            effect.Dispose();
        }
    }

    private sealed class Voice(SoundEffectInstance instance) : IVoice
    {
        public float Volume
        {
            get => instance.IsDisposed ? 0 : instance.Volume;
            set
            {
                if (!instance.IsDisposed)
                {
                    instance.Volume = Math.Clamp(value, 0, 1);
                }
            }
        }

        public void Stop()
        {
            if (!instance.IsDisposed)
            {
                instance.Stop();
            }
        }
    }
}
