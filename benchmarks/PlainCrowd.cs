/*
 * Moves two equal sides of units about without an engine. In each step a unit searches the whole
 * other side for the nearest within sight, takes a new random target if it has come near its old
 * one, and walks a fixed way towards it. In the arrays of a side, one index stands for one unit.
 */
using System.Numerics;

namespace Vellumbra.Benchmarks;

/// <summary>The same crowd as one would write it for nothing else: arrays of places, and nobody gives way.</summary>
internal sealed class PlainCrowd(int units)
{
    private const float Sight = 20;
    private const float Way = 4 / 60f;

    private readonly Side below = new(units / 2);
    private readonly Side above = new(units / 2);

    public void Step()
    {
        // The order matters: above searches the places to which below has just moved.
        below.Step(above);
        above.Step(below);
    }

    private sealed class Side(int units)
    {
        /// <summary>
        /// Rows of 19, 6 apart: unit 40 starts at (2, 12).
        /// </summary>
        private readonly Vector2[] places = [.. Enumerable.Range(0, units).Select(i => new Vector2(i % 19, i / 19 * 6))];
        private readonly Vector2[] targets = new Vector2[units];
        private readonly int[] opponents = new int[units];

        public void Step(Side others)
        {
            for (var i = 0; i < places.Length; i++)
            {
                opponents[i] = others.FindNearest(places[i]);
                // A step of 4/60 can't leap over this circle of radius 1. Normalize would give NaN
                // for a unit exactly on its target.
                if (Vector2.DistanceSquared(places[i], targets[i]) < 1)
                {
                    targets[i] = Stepping.RandomPlace();
                }

                places[i] += Vector2.Normalize(targets[i] - places[i]) * Way;
            }
        }

        private int FindNearest(Vector2 place)
        {
            // Comparing squares spares the root. The result stays -1 if nobody is nearer than 20,
            // and of equally near ones the first wins.
            var (nearest, distance) = (-1, Sight * Sight);
            for (var i = 0; i < places.Length; i++)
            {
                var square = Vector2.DistanceSquared(place, places[i]);
                if (square < distance)
                {
                    (nearest, distance) = (i, square);
                }
            }

            return nearest;
        }
    }
}
