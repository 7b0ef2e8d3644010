namespace Vellumbra.Sound;

/// <summary>Where the game's sounds go. A game without one is silent and otherwise the same.</summary>
public interface ISoundOut
{
    /// <returns>Nothing if the clip stays unheard: too many like it sound already.</returns>
    IVoice? Begin(SoundClip clip, float volume);
}

/// <summary>A clip that sounds.</summary>
public interface IVoice
{
    /// <summary>From 0 to 1.</summary>
    float Volume { get; set; }

    void Stop();
}
