/*
 * Checks that a slider with UISliderSnap moves to 0, 0.5 or 1 once it has been left alone.
 */
using Vellumbra.Templates;

namespace Vellumbra.Tests.Unreached;

public class SliderSnapTests
{
    /// <summary>
    /// 0.25 lies halfway and goes down to 0.
    /// </summary>
    [Theory]
    [InlineData(0.3f, 0.5f)]
    [InlineData(0.2f, 0)]
    [InlineData(0.25f, 0)]
    [InlineData(0.8f, 1)]
    public void A_slider_left_alone_settles_on_the_nearest_place(float left, float settled)
    {
        using var engine = new Engine();
        var slider = new TemplateLibrary([("ui.xml", """<Slider name="S" size="400,72"><UISliderSnap/></Slider>""")]).Find("S").Build().Get<Slider>()!;
        slider.Value = 1;
        engine.Run(0.15);
        slider.Value = left;
        // Now 0.3 s have passed since the first change but only 0.15 s since the last, which
        // starts the wait anew.
        engine.Run(0.15);
        Assert.Equal(left, slider.Value);
        engine.Run(0.4);
        Assert.Equal(settled, slider.Value);
    }
}
