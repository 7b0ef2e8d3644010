using System.Numerics;
using System.Runtime.Intrinsics;

namespace Vellumbra;

/// <summary>Circles by number. Each measure has an array of its own, so that the processor compares eight circles at once.</summary>
internal sealed class Circles
{
    /// <summary>How many are compared at once.</summary>
    public const int Together = 8;

    private float[] x = new float[Together];
    private float[] y = new float[Together];
    private float[] radius = new float[Together];

    /// <summary>Makes room for so many; none touches anything until it is set.</summary>
    public void Clear(int count)
    {
        if (count > x.Length)
        {
            var length = (int)BitOperations.RoundUpToPowerOf2((uint)count);
            (x, y, radius) = (new float[length], new float[length], new float[length]);
        }

        Array.Fill(radius, float.NaN);
    }

    /// <param name="circle">The middle, and as third number the radius.</param>
    public void Set(int index, Vector3 circle) => (x[index], y[index], radius[index]) = (circle.X, circle.Y, circle.Z);

    /// <summary>From the middle of one of the circles to the middle of another circle.</summary>
    public float Distance(int index, Vector3 circle) => Vector2.Distance(new Vector2(x[index], y[index]), new Vector2(circle.X, circle.Y));

    /// <summary>
    /// Which of the eight from this number on touch the circle and have their middle within the distance of its own: one bit
    /// for each, the lowest for the first.
    /// </summary>
    public uint Touching(int first, Vector3 circle, float distance = float.PositiveInfinity)
    {
        var aside = Vector256.Create(x.AsSpan(first)) - Vector256.Create(circle.X);
        var above = Vector256.Create(y.AsSpan(first)) - Vector256.Create(circle.Y);
        var reach = Vector256.Create(radius.AsSpan(first)) + Vector256.Create(circle.Z);
        var square = (aside * aside) + (above * above);

        // The distance is a rounded root: its own square could leave out who is just as near.
        var limit = MathF.BitIncrement(distance);
        return (Vector256.LessThanOrEqual(square, reach * reach) & Vector256.LessThanOrEqual(square, Vector256.Create(limit * limit))).ExtractMostSignificantBits();
    }
}
