using System.Numerics;

namespace Vellumbra.Drawing;

/// <summary>Looks at the battlefield. What stands in its place shows in the middle of the canvas.</summary>
public sealed class Camera(Engine engine)
{
    /// <summary>Canvas units that a unit of the battlefield is long; art for the battlefield is measured in canvas units too.</summary>
    public const float Zoom = 54;

    /// <summary>What is seen of the battlefield, from below to above.</summary>
    public const float ViewHeight = Widgets.Canvas.Height / Zoom;

    private const float ShakeSeconds = 0.25f;

    private static readonly Vector2 Middle = new(0, Widgets.Canvas.Height / 2);

    private double shakenAt = double.NegativeInfinity;

    /// <summary>The field is 19 wide, and only the height changes.</summary>
    public Vector2 Position { get; set; } = new(9.5f, 2);

    /// <summary>From the battlefield to the canvas, shaking included.</summary>
    public Matrix3x2 View => Matrix3x2.CreateTranslation(-Position - Shaking) * Matrix3x2.CreateScale(Zoom) * Matrix3x2.CreateTranslation(Middle);

    public Vector2 ToCanvas(Vector2 place) => ((place - Position) * Zoom) + Middle;

    public Vector2 ToField(Vector2 canvas) => ((canvas - Middle) / Zoom) + Position;

    /// <summary>Shakes what is seen, not the camera's place, for a moment of game time.</summary>
    public void Shake() => shakenAt = engine.Time;

    private Vector2 Shaking
    {
        get
        {
            var passed = (float)(engine.Time - shakenAt) / ShakeSeconds;
            if (!(passed < 1))
            {
                return Vector2.Zero;
            }

            // Ten jerks, each to another side.
            var jerk = MathF.Floor(passed * 10);
            var from = Direction(jerk - 1);
            return Vector2.Lerp(from, Direction(jerk), (passed * 10) - jerk) * (1 - passed);
        }
    }

    private static Vector2 Direction(float jerk) => jerk < 0 ? Vector2.Zero : new(MathF.Cos(jerk * 2.4f), MathF.Sin(jerk * 2.4f));
}
