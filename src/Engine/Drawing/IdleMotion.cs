using Vellumbra.Widgets;

namespace Vellumbra.Drawing;

/// <summary>Keeps a widget in quiet motion while it is seen: rays turn, stars twinkle.</summary>
public sealed class IdleMotion : Component
{
    private double phase;

    /// <summary>Degrees a second, counter-clockwise.</summary>
    public float Spin { get; set; }

    /// <summary>The part of its opacity that comes and goes.</summary>
    public float Twinkle { get; set; }

    /// <summary>Real seconds from one twinkle to the next.</summary>
    public float Seconds { get; set; } = 3;

    protected override void Enabled() => phase = Chance.Show.Range(0, MathF.Tau);

    protected override void Frame()
    {
        if (Spin != 0)
        {
            Object.LocalRotation = (float)(Engine.RealTime * Spin % 360);
        }

        if (Twinkle > 0)
        {
            Get<Widget>()!.Alpha = 1 - (Twinkle * (0.5f + (0.5f * (float)Math.Sin((Engine.RealTime * Math.Tau / Seconds) + phase))));
        }
    }
}
