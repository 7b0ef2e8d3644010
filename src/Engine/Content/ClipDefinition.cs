using System.Numerics;

namespace Vellumbra.Content;

/// <summary>One movement: how each part turns, and what happens when.</summary>
public sealed record ClipDefinition
{
    public required string Name { get; init; }

    /// <summary>In seconds.</summary>
    public required float Length { get; init; }

    public required bool Loop { get; init; }

    /// <summary>In the order of time.</summary>
    public required IReadOnlyList<ClipEvent> Events { get; init; }

    /// <summary>By the name of the part. Parts without a track keep their resting pose.</summary>
    public required IReadOnlyDictionary<string, PoseTrack> Tracks { get; init; }
}

public sealed record ClipEvent(float Time, string Name);

/// <summary>How a part is turned, moved and stretched about its joint. The angle is in degrees, counter-clockwise, and may pass 360: the arm then goes over the top.</summary>
public readonly record struct Pose(float Angle, Vector2 Offset, Vector2 Scale)
{
    public static Pose Rest { get; } = new(0, Vector2.Zero, Vector2.One);

    public static Pose Lerp(Pose from, Pose to, float part) =>
        new(float.Lerp(from.Angle, to.Angle, part), Vector2.Lerp(from.Offset, to.Offset, part), Vector2.Lerp(from.Scale, to.Scale, part));
}

public readonly record struct PoseKey(float Time, PoseEase Ease, Pose Pose);

/// <summary>How a part gets to a key.</summary>
public enum PoseEase
{
    /// <summary>Starts and ends gently.</summary>
    InOut,

    /// <summary>Gathers speed: into a blow.</summary>
    In,

    /// <summary>Slows down.</summary>
    Out,

    /// <summary>At even speed, without a stop at the keys: steps of a run.</summary>
    Through,

    /// <summary>Stays, then jumps.</summary>
    Jump,
}

/// <summary>The keys of one part in one clip.</summary>
public sealed class PoseTrack(PoseKey[] keys, float length)
{
    /// <summary>The pose at a time between 0 and the clip's length.</summary>
    public Pose At(float time)
    {
        var next = 0;
        while (next < keys.Length && keys[next].Time <= time)
        {
            next++;
        }

        if (next == 0 || next == keys.Length)
        {
            return keys[Math.Max(0, next - 1)].Pose;
        }

        var (from, to) = (keys[next - 1], keys[next]);
        var part = (time - from.Time) / (to.Time - from.Time);
        return to.Ease switch
        {
            PoseEase.In => Pose.Lerp(from.Pose, to.Pose, part * part),
            PoseEase.Out => Pose.Lerp(from.Pose, to.Pose, part * (2 - part)),
            PoseEase.Through => Through(next, part),
            PoseEase.Jump => from.Pose,
            _ => Pose.Lerp(from.Pose, to.Pose, part * part * (3 - (2 * part))),
        };
    }

    /// <summary>A curve that keeps its speed at the keys; past the ends it goes on with the other end of the cycle.</summary>
    private Pose Through(int next, float part)
    {
        var (from, to) = (keys[next - 1], keys[next]);
        var before = next > 1 ? keys[next - 2] : Shifted(keys[^2], -length);
        var after = next < keys.Length - 1 ? keys[next + 1] : Shifted(keys[1], length);
        var span = to.Time - from.Time;
        float square = part * part, cube = square * part;
        float startWeight = (cube - (2 * square) + part) * span, endWeight = (cube - square) * span;
        var toWeight = (3 * square) - (2 * cube);
        float startSpan = to.Time - before.Time, endSpan = after.Time - from.Time;

        return new Pose(
            Curve(before.Pose.Angle, from.Pose.Angle, to.Pose.Angle, after.Pose.Angle),
            new Vector2(
                Curve(before.Pose.Offset.X, from.Pose.Offset.X, to.Pose.Offset.X, after.Pose.Offset.X),
                Curve(before.Pose.Offset.Y, from.Pose.Offset.Y, to.Pose.Offset.Y, after.Pose.Offset.Y)),
            Vector2.Lerp(from.Pose.Scale, to.Pose.Scale, toWeight));

        float Curve(float first, float start, float end, float last) =>
            float.Lerp(start, end, toWeight) + (startWeight * (end - first) / startSpan) + (endWeight * (last - start) / endSpan);

        static PoseKey Shifted(PoseKey key, float by) => key with { Time = key.Time + by };
    }
}
