namespace Vellumbra.Battle.Skills.Effects;

/// <summary>
/// The way of a missile or of a unit that is carried: straight, or in an arc that bends differently each time. It takes as
/// long as the straight way was at the start, however its end moves.
/// </summary>
internal struct FlightPath
{
    private const float SlowestSpeed = 0.1f;

    private Vector2 start;
    private Vector2 control;
    private double startTime;
    private float length;

    public Vector2 End { get; set; }

    public static FlightPath Begin(Vector2 from, Vector2 to, double now)
    {
        var rise = to.Y - from.Y;
        var bend = rise * 0.125f;
        return new FlightPath
        {
            start = from,
            End = to,
            startTime = now,
            length = Vector2.Distance(from, to),
            control = from + new Vector2(
                Chance.Game.Range(-4 * bend, 4 * bend),
                Chance.Game.Range((rise / 2) + bend, (rise / 2) + (2 * bend))),
        };
    }

    /// <summary>From 0 to 1, which is the arrival.</summary>
    public readonly float Progress(double now, float speed) =>
        length <= 0 ? 1 : (float)((now - startTime) * Math.Max(speed, SlowestSpeed) / length);

    public readonly Vector2 At(float t, bool curved)
    {
        t = Math.Clamp(t, 0, 1);
        if (!curved)
        {
            return Vector2.Lerp(start, End, t);
        }

        var u = 1 - t;
        return (start * (u * u * u)) + (control * (3 * u * t * (u + t))) + (End * (t * t * t));
    }
}
