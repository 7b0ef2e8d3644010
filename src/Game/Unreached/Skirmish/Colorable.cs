using Vellumbra.Figures;

namespace Vellumbra.Unreached.Skirmish;

/// <summary>Blinks green when its character has been chosen and red when it is to be attacked.</summary>
public sealed class Colorable : Component, ISkirmishListener
{
    private const float Strength = 0.7f;

    private float progress = 1;
    private bool isRed;

    /// <summary>Blinks a second, of two pulses each.</summary>
    public float BlinkSpeed { get; set; } = 1;

    void ISkirmishListener.OnSelected() => (progress, isRed) = (0, false);

    void ISkirmishListener.OnTargeted() => (progress, isRed) = (0, true);

    public void SetColor(Colour colour) => Object.GetAllBelow<Figure>().ForEach(figure => figure.Colour = colour);

    protected override void Frame()
    {
        if (progress >= 1)
        {
            return;
        }

        progress += Engine.Delta * BlinkSpeed;
        var pulse = progress < 1 ? Strength * (1 - MathF.Cos(progress * MathF.Tau * 2)) / 2 : 0;
        SetColor(isRed ? new Colour(1, 1 - pulse, 1 - pulse) : new Colour(1 - pulse, 1, 1 - pulse));
    }
}
