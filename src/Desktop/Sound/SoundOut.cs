/*
 * Turns a clip into a playing voice, or into null when the sound is left out. Begin looks up the
 * clip's Occasion, whose HasRoom clears away ended voices and decides whether another may start;
 * only then is an effect fetched or made and played. Effects are shared between voices through a
 * cache, except for music, whose effect is disposed with its voice.
 */
using Microsoft.Xna.Framework.Audio;
using Vellumbra.Sound;

namespace Vellumbra.Desktop.Sound;

/// <summary>Plays the game's sounds on the machine's device. Of each occasion only a few are heard at a time.</summary>
internal sealed class SoundOut(TimeProvider clock) : ISoundOut, IDisposable
{
    private const int MostAlike = 4;

    // Closer together they are no longer blows or coins, but a clatter.
    private static readonly TimeSpan LeastGap = TimeSpan.FromMilliseconds(100);
    private static readonly TimeSpan CrowdedGap = TimeSpan.FromMilliseconds(250);

    private readonly Dictionary<SoundClip, SoundEffect> effects = [];
    private readonly Dictionary<string, Occasion> occasions = [];
    /// <summary>
    /// Set when the device turns out to be missing and never reset, so later calls return at once
    /// and the error is logged once.
    /// </summary>
    private bool isSilent;

    /// <summary>Nobody hears a game that is minimised. Everything plays on, and is back in its place.</summary>
    public static void Mute(bool isMuted) => SoundEffect.MasterVolume = isMuted ? 0 : 1;

    public IVoice? Begin(SoundClip clip, float volume)
    {
        if (isSilent)
        {
            return null;
        }

        try
        {
            if (!occasions.TryGetValue(clip.Occasion, out var occasion))
            {
                occasions[clip.Occasion] = occasion = new Occasion(clock);
            }

            // Asked before the effect is made, so a refused music clip leaves no effect behind
            // that nobody would dispose.
            if (!occasion.HasRoom())
            {
                return null;
            }

            if (!effects.TryGetValue(clip, out var effect))
            {
                effect = new SoundEffect(clip.Samples, SoundClip.SamplesPerSecond, AudioChannels.Mono);
                if (!clip.IsMusic)
                {
                    effects[clip] = effect;
                }
            }

            return occasion.Begin(effect, volume, clip.IsMusic);
        }
        catch (NoAudioHardwareException e)
        {
            isSilent = true;
            Log.Error($"The game is silent, because there is no sound device ({e.Message}).");
            return null;
        }
        catch (InstancePlayLimitException)
        {
            return null;
        }
    }

    public void Dispose()
    {
        // Voices go before the shared effects, because they play from the effects' buffers.
        foreach (var occasion in occasions.Values)
        {
            occasion.Dispose();
        }

        foreach (var effect in effects.Values)
        {
            effect.Dispose();
        }

        occasions.Clear();
        effects.Clear();
    }

    private sealed class Occasion(TimeProvider clock) : IDisposable
    {
        private readonly List<(SoundEffectInstance Voice, SoundEffect? Only)> voices = [];
        /// <summary>
        /// When a voice was last begun, null before the first. Refused requests don't move it.
        /// </summary>
        private long? last;
        private bool isCrowded;

        public bool HasRoom()
        {
            // FindAll returns a new list, so removing from voices inside the loop is allowed.
            foreach (var ended in voices.FindAll(one => one.Voice.State == SoundState.Stopped))
            {
                End(ended);
                voices.Remove(ended);
            }

            // Where more is asked than can be told apart, what is heard keeps a calmer pace.
            var isEarly = last is { } before && clock.GetElapsedTime(before) < (isCrowded ? CrowdedGap : LeastGap);
            // After a start at 0 ms, a request at 60 is refused and widens the gap to 250, so one
            // at 200 is refused too; one at 260 passes if fewer than four voices remain, and the
            // gap is 100 again.
            isCrowded = isEarly || voices.Count >= MostAlike;
            return !isCrowded;
        }

        /// <param name="isOnly">The effect goes with this voice.</param>
        public IVoice Begin(SoundEffect effect, float volume, bool isOnly)
        {
            last = clock.GetTimestamp();
            var voice = effect.CreateInstance();
            voice.Volume = Math.Clamp(volume, 0, 1);
            voice.Play();
            // A shared effect is stored as null, so that End leaves it to the other voices.
            voices.Add((voice, isOnly ? effect : null));
            return new Voice(voice);
        }

        public void Dispose() => voices.ForEach(End);

        private static void End((SoundEffectInstance Voice, SoundEffect? Only) one)
        {
            one.Voice.Dispose();
            one.Only?.Dispose();
        }
    }

    private sealed class Voice(SoundEffectInstance instance) : IVoice
    {
        public float Volume
        {
            // The caller may still hold a voice that HasRoom has disposed; it then reads as 0 and
            // ignores changes.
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
                // Only stops it; the occasion's next HasRoom or Dispose frees it.
                instance.Stop();
            }
        }
    }
}
