using System.Numerics;

namespace Vellumbra;

/// <summary>
/// A generator whose whole state can be read, set and seeded for a scope. Its numbers are part of the saved game: skill
/// trees and maps are drawn again from stored seeds, so neither the algorithm nor the way ranges are cut may change.
/// </summary>
public sealed class Chance(int seed)
{
    /// <summary>The present game's generator for everything that matters.</summary>
    public static Chance Game => Engine.Current.GameChance;

    /// <summary>The present game's generator for looks and sounds.</summary>
    public static Chance Show => Engine.Current.ShowChance;

    /// <summary>All that the next numbers depend on.</summary>
    public ulong State { get; set; } = Spread(seed);

    /// <summary>At least 0, always below 1.</summary>
    public float Value => (Next() >> 40) * (1f / (1 << 24));

    /// <summary>The same with 53 bits.</summary>
    public double DoubleValue => (Next() >> 11) * (1.0 / (1L << 53));

    /// <summary>A whole number from the first up to, but without, the second; the first when there is none between.</summary>
    public int Range(int from, int below) =>
        below <= from ? from : (int)(from + (long)(((UInt128)Next() * (ulong)((long)below - from)) >> 64));

    /// <summary>Between the two, whichever is the larger.</summary>
    public float Range(float from, float to) => from + ((to - from) * Value);

    /// <summary>A point within 1 of the origin, evenly spread.</summary>
    public Vector2 InCircle()
    {
        var angle = Range(0f, MathF.Tau);
        return new Vector2(MathF.Cos(angle), MathF.Sin(angle)) * MathF.Sqrt(Value);
    }

    public T Pick<T>(IReadOnlyList<T> from) => from[Range(0, from.Count)];

    /// <summary>Draws from the seed until the scope ends, then goes on as if nothing had happened.</summary>
    public Scope Seeded(int seed)
    {
        var scope = new Scope(this, State);
        State = Spread(seed);
        return scope;
    }

    private static ulong Spread(int seed) => ((ulong)(uint)seed * 0x9E3779B97F4A7C15) + 0x2545F4914F6CDD1D;

    private ulong Next()
    {
        State += 0x9E3779B97F4A7C15;
        var z = State;
        z = (z ^ (z >> 30)) * 0xBF58476D1CE4E5B9;
        z = (z ^ (z >> 27)) * 0x94D049BB133111EB;
        return z ^ (z >> 31);
    }

    public readonly struct Scope(Chance chance, ulong before) : IDisposable
    {
        public void Dispose() => chance.State = before;
    }
}
