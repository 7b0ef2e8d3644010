namespace Vellumbra.UI;

/// <summary>A number that is chosen with a slider, or typed after a tap on it.</summary>
public sealed class HowManyScript : Component
{
    public void TypeNumber()
    {
        var slider = Object.GetBelow<Slider>()!;
        InputDialogScript.Instance
            .Show($"{slider.Step}", text => slider.Step = int.TryParse(text, out var number) ? number : slider.Step)
            .SetIntegerInput();
    }
}
