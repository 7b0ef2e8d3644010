namespace Vellumbra.Unreached;

/// <summary>Lets the slider of its object settle on the nearest of a few places, once it has been left alone.</summary>
public sealed class UISliderSnap : Component
{
    public float[] SnapPoints { get; set; } = [0, 0.5f, 1];

    /// <summary>Seconds.</summary>
    public float NoChangeSnapDelay { get; set; } = 0.2f;

    protected override void Enabled() => StartRoutine(nameof(CheckAndDoSnap), CheckAndDoSnap());

    private IEnumerator<Wait> CheckAndDoSnap()
    {
        var slider = Get<Slider>()!;
        var (last, changed) = (0f, 0.0);
        while (true)
        {
            if (slider.Value != last)
            {
                (last, changed) = (slider.Value, Engine.Time);
            }
            else if (Engine.Time - changed >= NoChangeSnapDelay)
            {
                slider.Value = SnapPoints.MinBy(point => Math.Abs(point - last));
            }

            yield return Wait.Seconds(NoChangeSnapDelay / 2);
        }
    }
}
