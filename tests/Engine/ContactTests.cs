/*
 * Tests how colliders find and touch each other, how contacts are reported, and how bodies and
 * walkers move. Searches go through Engine.Contacts, which fills the shared list found, and Names
 * turns that into text to compare. For contacts over time a Missile carries a Hits listener that
 * writes each reported name to Log while Steps lets the engine run. Order matters nearly
 * everywhere: colliders count in the order in which they were last switched on, so the sequence in
 * which a test creates them is part of what it expects.
 */
using System.Numerics;

namespace Vellumbra.Tests;

public sealed class ContactTests : EngineFixture
{
    /// <summary>
    /// Searches take a set of layers with one bit for each, so masks can be joined with a bitwise
    /// or.
    /// </summary>
    private const int EnemyUnits = 1 << Layers.EnemyUnit;
    private const int EnemyBuildings = 1 << Layers.EnemyBuilding;

    /// <summary>
    /// Used again for each search. A search has to replace the former results, since the tests
    /// compare the whole list without clearing it.
    /// </summary>
    private readonly List<Collider> found = [];

    [Fact]
    public void Circles_boxes_and_capsules_touch_where_they_are_drawn()
    {
        var circle = Unit("circle", new Vector2(0, 0));
        // Covers x from 8 to 12 and y from -1 to 1. At the corner (12, 1) the place (12.3, 1.3) is
        // 0.42 away and touches with radius 0.5, while (12.4, 1.4) is 0.57 away and doesn't.
        var box = Add("box", Layers.EnemyUnit, new Vector2(10, 0), c => (c.Shape, c.Size) = (ColliderShape.Box, new Vector2(4, 2)));
        // Reaches from x 17 to 23 with round ends of radius 1. The place (23.1, 1.1) is 1.56 from
        // the end's centre at (22, 0), more than 1 + 0.5, though a box of this size would be
        // touched there.
        var capsule = Add("capsule", Layers.EnemyUnit, new Vector2(20, 0), c => (c.Shape, c.Size) = (ColliderShape.Capsule, new Vector2(6, 2)));

        // Each circle of radius 0.5 lies just inside or just outside.
        foreach (var (place, radius, names) in new (Vector2, float, string)[]
        {
            (new(0.99f, 0), 0.5f, "circle"), (new(1.01f, 0), 0.5f, ""),
            (new(12.49f, 0), 0.5f, "box"), (new(12.51f, 0), 0.5f, ""), (new(12.3f, 1.3f), 0.5f, "box"), (new(12.4f, 1.4f), 0.5f, ""),
            (new(23.49f, 0), 0.5f, "capsule"), (new(23.1f, 1.1f), 0.5f, ""), (new(10, 0), 0.1f, "box"), (new(10, 0), 100, "circle,box,capsule"),
        })
        {
            Engine.Contacts.Circle(place, radius, EnemyUnits, found);
            Assert.Equal(names, Names());
        }

        // Turned, the box reaches only 1 to the side and 2 up. The probe of radius 0.5 misses at x
        // 12, a distance of 1, but touches at y 2.4, a distance of 0.4.
        box.Object.LocalRotation = 90;
        Assert.False(box.Touches(At(new Vector2(12, 0))));
        Assert.True(box.Touches(At(new Vector2(10, 2.4f))));
        // Three times as large, the turned box reaches 3 to the side and 6 up, so both probes are
        // 0.4 away from its edge.
        box.Object.LocalScale = new Vector2(3);
        Assert.True(box.Touches(At(new Vector2(13.4f, 0))));
        Assert.True(box.Touches(At(new Vector2(10, 6.4f))));

        capsule.Object.Position = box.Object.Position;
        Assert.True(capsule.Touches(box));
        circle.Object.Position = new Vector2(10, -50);
        Assert.False(circle.Touches(box));
    }

    [Fact]
    public void Results_come_in_the_order_of_appearance_over_all_layers_and_without_what_is_off()
    {
        var first = Unit("1", Vector2.Zero);
        Add("2", Layers.EnemyBuilding, Vector2.Zero);
        var third = Unit("3", Vector2.Zero);
        Add("4", Layers.PlayerUnit, Vector2.Zero);
        Add("5", Layers.EnemyBuilding, Vector2.Zero).IsOn = false;
        var mask = EnemyUnits | EnemyBuildings;

        Engine.Contacts.Circle(Vector2.Zero, 1, mask, found);
        Assert.Equal("1,2,3", Names());

        // Off and on again makes the first the youngest, hence 2 before 1. A mere change of layer
        // keeps the age: 3 still comes before 4 on its new layer.
        first.Object.Active = false;
        first.Object.Active = true;
        third.Object.Layer = Layers.PlayerUnit;
        Engine.Contacts.Circle(Vector2.Zero, 1, mask, found);
        Assert.Equal("2,1", Names());
        Engine.Contacts.Circle(Vector2.Zero, 1, 1 << Layers.PlayerUnit, found);
        Assert.Equal("3,4", Names());
    }

    [Fact]
    public void Searches_find_whom_one_finds_by_asking_everybody()
    {
        // Half of the places lie on a grid, so that some are equally near. Whoever is switched on anew is the youngest.
        var chance = new Random(1);
        // The probe's layer is not in the mask of the searches, so it never finds itself.
        var probe = At(Vector2.Zero);
        var all = new List<Collider>();
        // Compares the engine's search with a plain walk through all colliders while they are
        // added, moved and switched. The fixed seed makes a failure repeatable.
        for (var round = 0; round < 300; round++)
        {
            all.Add(Add($"{chance.Next(3)}", chance.Next(3) == 0 ? Layers.EnemyBuilding : Layers.EnemyUnit, Place(), one =>
                (one.Shape, one.Size, one.Radius) = ((ColliderShape)chance.Next(3), new Vector2(3, 1), chance.NextSingle())));
            all[chance.Next(all.Count)].Object.Position = Place();
            var switched = all[chance.Next(all.Count)];
            switched.IsOn = !switched.IsOn;
            // Keeps the list in the engine's order. One that was switched off moves too, which
            // does no harm: it is filtered out and moves again when it is switched on.
            all.Remove(switched);
            all.Add(switched);

            (probe.Object.Position, probe.Radius) = (Place(), chance.Next(12));
            var (centre, name) = (probe.Object.Position, $"{chance.Next(3)}");
            var touched = all.Where(one => one.IsOn && one.Touches(probe)).ToList();
            Engine.Contacts.Circle(centre, probe.Radius, EnemyUnits | EnemyBuildings, found);
            // Compares the order as well as the members.
            Assert.Equal(touched, found);
            // Nearness is measured to the object's position, not to the edge of its shape. MinBy
            // takes the first of equals, so the older one must win a tie, and null is expected if
            // nobody of that name is touched.
            Assert.Equal(
                touched.Where(one => one.Object.Name == name).MinBy(one => Vector2.Distance(centre, one.Object.Position)),
                Engine.Contacts.Nearest(centre, probe.Radius, EnemyUnits | EnemyBuildings, static (one, name) => one.Name == name, name));
        }

        Vector2 Place() => chance.Next(2) == 0 ? new(chance.Next(20), chance.Next(20)) : new(chance.NextSingle() * 20, chance.NextSingle() * 20);
    }

    [Fact]
    public void Each_new_contact_is_told_once_also_with_what_overlaps_already()
    {
        var near = Unit("near", Vector2.Zero);
        var far = Unit("far", new Vector2(9, 0));
        Add("friend", Layers.PlayerUnit, Vector2.Zero);
        var missile = Missile();

        // Two steps, but one entry: an overlap that lasts is not told again. The friend lies there
        // too, but its layer is none that the missile hits.
        Steps(2);
        Assert.Equal(["near"], Log);

        far.Object.Position = Vector2.Zero;
        near.Object.Position = new Vector2(9, 0);
        Steps(2);
        // Who left and comes back counts as new, while far, which stayed, is not repeated.
        near.Object.Position = Vector2.Zero;
        Steps(2);
        Assert.Equal(["near", "far", "near"], Log);

        // Switching the missile off forgets its contacts, so both are told again, in their order
        // of appearance.
        missile.Active = false;
        missile.Active = true;
        Steps(2);
        Assert.Equal(["near", "far", "near", "near", "far"], Log);
    }

    [Fact]
    public void A_pooled_collider_is_new_to_those_who_touched_it_before()
    {
        var template = new Template(new TemplateNode("unit") { Layer = Layers.EnemyUnit }.With<Collider>());
        var unit = Engine.Pools.Take(template);
        unit.Active = true;
        Missile();
        Steps(1);
        // No step runs between return and reuse, and the object is the same. Comparing overlaps
        // from step to step would therefore miss that this is a new unit.
        Engine.Pools.Return(unit);
        Assert.Same(unit, Engine.Pools.Take(template));
        unit.Active = true;
        Steps(1);
        Assert.Equal(["unit", "unit"], Log);
    }

    [Fact]
    public void A_missile_that_ends_with_its_first_hit_touches_nobody_else()
    {
        Unit("1", Vector2.Zero);
        Unit("2", Vector2.Zero);
        // The missile was created last and is thus the last root of the scene. It destroys itself
        // during the report of its first hit, while unit 2 overlaps it as well.
        Missile(touched => touched.Engine.Scene.Roots[^1].Destroy());
        Steps(2);
        Assert.Equal(["1"], Log);
    }

    [Fact]
    public void One_who_is_put_away_by_the_first_hit_is_not_hit_any_more()
    {
        Unit("1", Vector2.Zero);
        var second = Unit("2", Vector2.Zero);
        // Here the missile stays and the second target goes, so the target's state has to count at
        // the moment of its report, not at the start of the step.
        Missile(_ => second.Object.Active = false);
        Steps(2);
        Assert.Equal(["1"], Log);
    }

    [Fact]
    public void A_push_slides_and_comes_to_rest()
    {
        var body = new SceneObject("body").Add<Body>();
        body.Push(new Vector2(6, 0));
        Engine.Run(0.1);
        // Without slowing down, a speed of 6 would cover 0.6 in 0.1 seconds. Altogether the push
        // carries the body about 1.
        Assert.InRange(body.Object.Position.X, 0.3f, 0.6f);
        Engine.Run(3);
        Assert.InRange(body.Object.Position.X, 0.9f, 1.1f);
        Assert.Equal(Vector2.Zero, body.Velocity);

        // A push while the body is off must be lost, not kept until it is switched on: the place
        // stays the same.
        body.IsOn = false;
        body.Push(new Vector2(6, 0));
        body.IsOn = true;
        Engine.Run(1);
        Assert.InRange(body.Object.Position.X, 0.9f, 1.1f);
    }

    [Fact]
    public void Walkers_reach_their_points_and_keep_apart_on_the_way()
    {
        // Two rows walk through each other, and two that start on the very same spot part.
        var walkers = new List<Steering>();
        for (var i = 0; i < 10; i++)
        {
            var up = i % 2 == 0;
            // Whole-number division puts two walkers in each of the columns 0 to 4, one going up
            // and one down, so that they meet head-on.
            walkers.Add(Walker(new Vector2(i / 2, up ? 0 : 12), new Vector2(i / 2, up ? 12 : 0)));
        }

        walkers.Add(Walker(new Vector2(20, 0), new Vector2(20, 10)));
        walkers.Add(Walker(new Vector2(20, 0), new Vector2(22, 10)));

        var closest = float.MaxValue;
        for (var step = 0; step < 600; step++)
        {
            Engine.Step();
            foreach (var one in walkers)
            {
                // Steering only computes the movement. Whoever owns the walker has to add it to
                // the position.
                one.Object.Position += one.Movement(Engine.Delta);
            }

            // The last two start at distance 0 and need time to part, so the first 31 steps are
            // not measured.
            if (step > 30)
            {
                closest = Math.Min(closest, walkers.Min(a => walkers.Where(b => b != a).Min(b => Vector2.Distance(a.Object.Position, b.Object.Position))));
            }
        }

        Assert.True(closest > 0.4f, $"Two came as close as {closest}.");
        Assert.All(walkers, one => Assert.True(Vector2.Distance(one.Object.Position, one.Target) < 0.5f, $"One stands at {one.Object.Position}, not at {one.Target}."));
    }

    private static Steering Walker(Vector2 from, Vector2 to)
    {
        var one = new SceneObject("walker") { LocalPosition = from }.Add<Steering>();
        (one.Target, one.Speed, one.MaxSpeed, one.Radius) = (to, 4, 7, 0.5f);
        return one;
    }

    private static Collider Add(string name, int layer, Vector2 place, Action<Collider>? values = null)
    {
        // The values are set after the collider is attached, so searches must heed later changes
        // of shape, size and radius.
        var collider = new SceneObject(name) { Layer = layer, LocalPosition = place }.Add<Collider>();
        values?.Invoke(collider);
        return collider;
    }

    private static Collider Unit(string name, Vector2 place) => Add(name, Layers.EnemyUnit, place);

    private static Collider At(Vector2 place) => Add("probe", Layers.Default, place);

    private SceneObject Missile(Action<Collider>? hit = null)
    {
        var missile = Add("missile", Layers.PlayerProjectiles, Vector2.Zero).Object;
        // The listener sits on the same object as the collider whose contacts it hears, and writes
        // to the log that the test reads.
        missile.Add(new Hits { Log = Log, Hit = hit });
        return missile;
    }

    /// <summary>
    /// Counts in steps of the contact check, not of the engine, by running for as many seconds as
    /// they take.
    /// </summary>
    private void Steps(int count) => Engine.Run(count * (double)Contacts.StepSeconds);

    private string Names() => string.Join(",", found.Select(collider => collider.Object.Name));

    private sealed class Hits : Component, IContactListener
    {
        public required List<string> Log { get; init; }

        public Action<Collider>? Hit { get; init; }

        public void ContactBegan(Collider other)
        {
            // Logged before the action runs, since that may destroy the missile or put others
            // away.
            Log.Add(other.Object.Name);
            Hit?.Invoke(other);
        }
    }
}
