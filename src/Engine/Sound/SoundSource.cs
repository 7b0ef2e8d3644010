namespace Vellumbra.Sound;

/// <summary>Lets its object be heard, as long as that is active.</summary>
public sealed class SoundSource : Component
{
    private const float FadeSeconds = 0.5f;
    private const float GiveWaySeconds = 0.15f;

    /// <summary>What is at least so long is a fanfare: each ends the one before it, or quick players would pile them up.</summary>
    private const double FanfareSeconds = 1.3;

    private readonly List<(IVoice? Voice, double End, string Occasion)> playing = [];

    /// <summary>True until everything that was started here would have ended, even if no one hears it.</summary>
    public bool IsPlaying => playing.Exists(one => one.End > Engine.RealTime);

    /// <summary>Plays the clip once, over what already sounds.</summary>
    public void Play(string name, float volume = 1)
    {
        if (IsEnabled && Engine.Content is { } content)
        {
            Play(SoundClip.Find(content, name) ?? throw new ArgumentException($"There is no sound '{name}'.", nameof(name)), volume);
        }
    }

    public void Play(SoundClip clip, float volume)
    {
        if (!IsEnabled)
        {
            return;
        }

        var voice = Engine.SoundOut?.Begin(clip, volume);
        playing.RemoveAll(one => one.End <= Engine.RealTime);
        if (voice != null && clip.Seconds >= FanfareSeconds)
        {
            playing.FindAll(one => one.Occasion == clip.Occasion).ForEach(one => FadeOut(one.Voice, GiveWaySeconds));
        }

        playing.Add((voice, Engine.RealTime + clip.Seconds, clip.Occasion));
    }

    /// <summary>Fades out what sounds.</summary>
    public void Stop()
    {
        playing.ForEach(one => FadeOut(one.Voice, FadeSeconds));
        playing.Clear();
    }

    protected override void Disabled() => Stop();

    private void FadeOut(IVoice? voice, float seconds)
    {
        if (voice != null)
        {
            Engine.Tweens.StopAll(voice);
            Tween.Value(voice, voice.Volume, 0, seconds, now => voice.Volume = now).Eased(Ease.Linear).Real().Then(voice.Stop);
        }
    }
}
