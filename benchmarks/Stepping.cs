/*
 * Measures what walking units cost: whether a crowd keeps up in real time, what it allocates in a
 * second, and how long a step takes against plain arrays. Crowd fills an engine with units of two
 * sides, and in each frame every Walker looks for its nearest opponent and moves as its Steering
 * says. Rows is an iterator, so an engine stays alive until the caller asks for the row after the
 * last one that uses it.
 */
using System.Numerics;

namespace Vellumbra.Benchmarks;

/// <summary>Units that only walk about: what every battle pays before the first blow.</summary>
internal static class Stepping
{
    public static IEnumerable<Row> Rows()
    {
        foreach (var (units, aim) in new[] { (60, 500.0), (200, 100.0) })
        {
            // Disposed when the loop goes on. Both rows share this engine, so the second one
            // starts from wherever the first has left the units.
            using var engine = Crowd(units);
            yield return Row.RealTime($"{units} units that walk and search", aim, engine, 60);
            yield return Row.Allocated($"memory for a second of {units} such units", () => engine.Run(1));
        }

        foreach (var units in new[] { 200, 1000 })
        {
            using var engine = Crowd(units);
            yield return Row.Against($"a step of {units:N0} such units, against plain arrays", 2, engine.Step, new PlainCrowd(units).Step);
        }
    }

    public static Vector2 RandomPlace() => new(Chance.Game.Range(0f, 19f), Chance.Game.Range(0f, 60f));

    private static Engine Crowd(int units)
    {
        var engine = new Engine();
        for (var i = 0; i < units; i++)
        {
            // Even numbers go to one side and odd ones to the other, in rows of 19 that lie 3
            // apart: unit 20 is a PlayerUnit at (1, 3).
            var unit = new SceneObject("unit") { Layer = i % 2 == 0 ? Layers.PlayerUnit : Layers.EnemyUnit, LocalPosition = new Vector2(i % 19, i / 19 * 3) };
            unit.Add<Collider>();
            unit.Add<Body>();
            unit.Add<Steering>();
            unit.Add<Walker>();
        }

        return engine;
    }

    [Runs(FrameOrder.Controllers)]
    private sealed class Walker : Component
    {
        private Steering steering = null!;

        public Collider? Opponent { get; private set; }

        protected override void Created()
        {
            // Crowd adds Steering ahead of Walker, so the lookup finds it.
            steering = Get<Steering>()!;
            (steering.Speed, steering.MaxSpeed) = (4, 7);
        }

        protected override void Frame()
        {
            var place = Object.Position;
            var side = Object.Layer == Layers.PlayerUnit ? Layers.EnemyUnit : Layers.PlayerUnit;
            // The shift turns the layer number into a bit mask. The filter gets the side as an
            // argument, so it can be static and allocates no closure in each frame.
            Opponent = Engine.Contacts.Nearest(place, 20, 1 << side, static (one, side) => one.Layer == side, side);
            // Compares squares, which spares a root. A unit closer than 1 to its target gets a new
            // one, so that the crowd keeps moving.
            if (Vector2.DistanceSquared(place, steering.Target) < 1)
            {
                steering.Target = RandomPlace();
            }

            Object.Position = place + steering.Movement(Engine.Delta);
        }
    }
}
