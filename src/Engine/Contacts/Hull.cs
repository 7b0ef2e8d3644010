/*
 * Turns a circle, capsule or box into one, two or four points with a radius around them, so that
 * one test serves all pairs of shapes. The factories place the points in the scene; Capsule and
 * Box finish with Measured, which fills in the enclosing circle, while Circle sets it directly.
 * Touch compares those circles first and only then looks for a direction that separates the two.
 */
using System.Numerics;
using System.Runtime.CompilerServices;

namespace Vellumbra;

/// <summary>The place that a collider takes up: a point, a line or a box in the scene, and all that lies within a radius of it.</summary>
internal struct Hull
{
    private Points points;
    private int count;
    private float radius;
    private Vector2 centre;
    private float reach;

    public readonly bool IsCircle => count == 1;

    /// <summary>The middle and the radius of a circle that holds all of it.</summary>
    public readonly Vector3 Around => new(centre, reach);

    public readonly (Vector2 Low, Vector2 High) Bounds
    {
        get
        {
            var (low, high) = (points[0], points[0]);
            for (var i = 1; i < count; i++)
            {
                (low, high) = (Vector2.Min(low, points[i]), Vector2.Max(high, points[i]));
            }

            return (low - new Vector2(radius), high + new Vector2(radius));
        }
    }

    public static Hull Circle(Vector2 centre, float radius)
    {
        var hull = new Hull { count = 1, radius = radius, centre = centre, reach = radius };
        hull.points[0] = centre;
        return hull;
    }

    /// <summary>A line with round ends, along the longer side of the size.</summary>
    public static Hull Capsule(in Matrix3x2 place, Vector2 offset, Vector2 size, float scale)
    {
        // Only the longer side keeps a positive half: a size of (4, 1) gives (1.5, 0), and with
        // the radius of 0.5 at each end the length is 4 again. Equal sides put both points on one
        // spot.
        var half = Vector2.Max(Vector2.Zero, (size - new Vector2(size.Y, size.X)) / 2);
        var hull = new Hull { count = 2, radius = Math.Min(size.X, size.Y) / 2 * scale };
        hull.points[0] = Vector2.Transform(offset - half, place);
        hull.points[1] = Vector2.Transform(offset + half, place);
        return hull.Measured();
    }

    public static Hull Box(in Matrix3x2 place, Vector2 offset, Vector2 size)
    {
        var (right, up) = (new Vector2(size.X / 2, 0), new Vector2(0, size.Y / 2));
        var hull = new Hull { count = 4 };
        hull.points[0] = Vector2.Transform(offset - right - up, place);
        hull.points[1] = Vector2.Transform(offset + right - up, place);
        hull.points[2] = Vector2.Transform(offset + right + up, place);
        hull.points[3] = Vector2.Transform(offset - right + up, place);
        return hull.Measured();
    }

    public static bool Touch(in Hull a, in Hull b)
    {
        var reach = a.reach + b.reach;
        if (Vector2.DistanceSquared(a.centre, b.centre) > reach * reach)
        {
            return false;
        }

        // For two circles the test above is already exact. Others touch unless an edge normal or a
        // line between two points shows a gap; the latter catches a round end near a corner.
        return (a.count == 1 && b.count == 1) || !(HasGapAcrossEdges(a, b) || HasGapAcrossEdges(b, a) || HasGapBetweenPoints(a, b));
    }

    private Hull Measured()
    {
        // Half the count leads to the other end of a line, or to the opposite corner of a box.
        centre = (points[0] + points[count / 2]) / 2;
        reach = Vector2.Distance(centre, points[0]) + radius;
        if (count == 4)
        {
            // In a skewed box the diagonals differ in length, so the other one must count too.
            reach = Math.Max(reach, Vector2.Distance(centre, points[1]));
        }

        return this;
    }

    private static bool HasGapAcrossEdges(in Hull a, in Hull b)
    {
        for (var i = 0; i < a.count; i++)
        {
            // A single point gives an edge of zero length, which HasGap passes over.
            var edge = a.points[(i + 1) % a.count] - a.points[i];
            if (HasGap(a, b, new Vector2(-edge.Y, edge.X)))
            {
                return true;
            }
        }

        return false;
    }

    private static bool HasGapBetweenPoints(in Hull a, in Hull b)
    {
        for (var i = 0; i < a.count; i++)
        {
            for (var j = 0; j < b.count; j++)
            {
                if (HasGap(a, b, b.points[j] - a.points[i]))
                {
                    return true;
                }
            }
        }

        return false;
    }

    /// <summary>Two convex bodies are apart exactly if there is a gap when both are looked at along some direction.</summary>
    private static bool HasGap(in Hull a, in Hull b, Vector2 direction)
    {
        var length = direction.Length();
        // Too short to give a direction, so it proves no gap.
        if (length < 1e-6f)
        {
            return false;
        }

        direction /= length;
        var (lowA, highA) = a.Along(direction);
        var (lowB, highB) = b.Along(direction);
        // Spans 0 to 2 and 3 to 5 leave a gap of 1: with radii of 0.9 together they are apart,
        // with 1 they touch. This needs a direction of length one.
        return Math.Max(lowB - highA, lowA - highB) > a.radius + b.radius;
    }

    private readonly (float Low, float High) Along(Vector2 direction)
    {
        var (low, high) = (float.MaxValue, float.MinValue);
        for (var i = 0; i < count; i++)
        {
            var at = Vector2.Dot(points[i], direction);
            low = Math.Min(low, at);
            high = Math.Max(high, at);
        }

        return (low, high);
    }

    /// <summary>
    /// Four slots inside the struct itself; loops stop at count, since the slots after it hold no
    /// corner.
    /// </summary>
    [InlineArray(4)]
    private struct Points
    {
        private Vector2 first;
    }
}
