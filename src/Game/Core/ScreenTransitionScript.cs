namespace Vellumbra.Core;

/// <summary>Hides the change from one battle to the next behind a black screen.</summary>
public class ScreenTransitionScript : Single<ScreenTransitionScript>
{
    public Widget BlackSprite { get; set; }

    /// <summary>To black; at once when it is black already.</summary>
    /// <param name="from">How dark it is from the first moment on.</param>
    public void FadeIn(float duration, Action? completed, float from = 0)
    {
        if (BlackSprite.Alpha == 1)
        {
            completed?.Invoke();
            return;
        }

        Fade(from, 1, duration).Then(() => completed?.Invoke());
    }

    /// <summary>From black to what lies behind it.</summary>
    public void FadeOut(float duration, float delay)
    {
        if (BlackSprite.Alpha != 0)
        {
            Fade(1, 0, duration).Delay(delay);
        }
    }

    private Tween Fade(float from, float to, float duration)
    {
        Engine.Tweens.StopAll(BlackSprite);
        BlackSprite.Alpha = from;
        return Tween.Value(BlackSprite, from, to, duration, alpha => BlackSprite.Alpha = alpha).Eased(Ease.Linear);
    }
}
