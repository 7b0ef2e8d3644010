using Vellumbra.Drawing;

namespace Vellumbra.Battle.Skills.Effects;

/// <summary>Lets the picture on its object turn, swell and fade, for the eye alone. Two numbers are the beginning and the end.</summary>
[Runs(FrameOrder.Movers)]
public sealed class Motion : Component
{
    /// <summary>How long a picture takes to fade when its effect is over.</summary>
    public const float LeaveSeconds = 0.3f;

    private SpriteView? sprite;
    private Vector2 place;
    private Vector2 scale;
    private Colour colour;
    private double startTime;
    private double leaveTime;

    /// <summary>Seconds from the beginning to the end.</summary>
    public float Seconds { get; set; } = 1;

    /// <summary>Begins again at each end; back and forth if <see cref="Sways"/>.</summary>
    public bool Loops { get; set; }

    public bool Sways { get; set; }

    /// <summary>Of the size that the template gives.</summary>
    public Vector2 Swell { get; set; } = Vector2.One;

    /// <summary>Of the opacity that the template gives.</summary>
    public Vector2 Fade { get; set; } = Vector2.One;

    /// <summary>Degrees a second, counter-clockwise.</summary>
    public float Spin { get; set; }

    /// <summary>The object circles around the place that the template gives, once in the seconds, as far to the side and up as this.</summary>
    public Vector2 Circle { get; set; }

    /// <summary>Seconds before it begins; until then nothing is seen.</summary>
    public float Delay { get; set; }

    /// <summary>Fades out from now on.</summary>
    public void Leave() => leaveTime = Math.Min(leaveTime, Engine.Time);

    protected override void Created()
    {
        sprite = Get<SpriteView>();
        place = Object.LocalPosition;
        scale = Object.LocalScale;
        colour = sprite?.Colour ?? Colour.White;
    }

    protected override void Enabled()
    {
        startTime = Engine.Time + Delay;
        leaveTime = double.PositiveInfinity;
        Show();
    }

    protected override void LateFrame()
    {
        if (Engine.IsShown)
        {
            Object.LocalRotation += Spin * Engine.Delta;
            Show();
        }
    }

    private void Show()
    {
        var passed = (float)(Engine.Time - startTime) / Seconds;
        var t = Loops ? passed % (Sways ? 2 : 1) : Math.Min(passed, 1);
        t = t > 1 ? 2 - t : t;

        // A flash swells suddenly and fades late; back and forth it swings evenly.
        var (swelling, fading) = Sways ? (t * t * (3 - (2 * t)), t) : (t * (2 - t), t * t);
        var left = 1 - (float)Math.Clamp((Engine.Time - leaveTime) / LeaveSeconds, 0, 1);
        if (Circle != Vector2.Zero)
        {
            var angle = passed * MathF.Tau;
            Object.LocalPosition = place + (Circle * new Vector2(MathF.Cos(angle), MathF.Sin(angle)));
        }

        Object.LocalScale = scale * float.Lerp(Swell.X, Swell.Y, swelling);
        sprite?.Colour = colour.WithAlpha(passed < 0 ? 0 : colour.A * float.Lerp(Fade.X, Fade.Y, fading) * left);
    }
}
