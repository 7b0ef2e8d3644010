using System.Numerics;

namespace Vellumbra;

/// <summary>Who touches whom: queries and new contacts among the living colliders, in steps of fixed game time.</summary>
public sealed class Contacts(Engine engine)
{
    /// <summary>Waves and pushes move by the step, so its length is part of the balance.</summary>
    public const float StepSeconds = 0.02f;

    private readonly ColliderLayer[] layers = [.. Enumerable.Range(0, 32).Select(_ => new ColliderLayer())];
    private readonly RunList movers = new();
    private readonly RunList bodies = new();
    private readonly List<Watch?> watches = [];
    private readonly Stack<Watch> spareWatches = new();
    private readonly List<Collider> touched = [];
    private long lives;
    private float due;

    internal Crowd Crowd { get; } = new(engine);

    /// <summary>All living colliders on the layers of the mask that the circle touches, in the order of their appearance.</summary>
    /// <param name="found">The caller's own list; what it held before is gone.</param>
    public void Circle(Vector2 centre, float radius, int mask, List<Collider> found)
    {
        found.Clear();
        Find(Hull.Circle(centre, radius), mask, null, found);
    }

    /// <summary>
    /// Of those whom <see cref="Circle"/> finds, the accepted one whose middle is nearest to the centre, or none. Of equals the one
    /// that appeared first.
    /// </summary>
    /// <param name="accepts">Asked, with what is wanted, only about those who are nearer than the nearest so far.</param>
    public Collider? Nearest<T>(Vector2 centre, float radius, int mask, Func<SceneObject, T, bool> accepts, T wanted)
    {
        var hull = Hull.Circle(centre, radius);
        var nearest = (One: (Collider?)null, Distance: float.PositiveInfinity);
        for (; mask != 0; mask &= mask - 1)
        {
            nearest = layers[BitOperations.TrailingZeroCount(mask)].FindNearest(hull, accepts, wanted, nearest);
        }

        return nearest.One;
    }

    /// <summary>All living colliders that the collider touches, on the layers that meet its own, in the order of their appearance.</summary>
    /// <param name="found">The caller's own list; what it held before is gone.</param>
    public void Overlap(Collider collider, List<Collider> found)
    {
        found.Clear();
        Find(collider.Hull, Layers.ContactMask(collider.Object.Layer), collider, found);
    }

    /// <summary>Makes all who steer walk around an upright box, until <see cref="RemoveObstacle"/>.</summary>
    public void AddObstacle(Vector2 low, Vector2 high) => Crowd.AddObstacle(low, high);

    public void RemoveObstacle(Vector2 low, Vector2 high) => Crowd.RemoveObstacle(low, high);

    internal long NextLife() => ++lives;

    internal ColliderLayer Layer(int layer) => layers[layer];

    internal void SetRunning(Component component, bool runs)
    {
        if (component is IContactStep)
        {
            movers.Set(component, runs);
        }

        if (component is Body)
        {
            bodies.Set(component, runs);
        }

        if (component is IContactListener)
        {
            SetListening(component, runs);
        }
    }

    internal void Step(float seconds)
    {
        for (due += seconds; due >= StepSeconds; due -= StepSeconds)
        {
            movers.Run(static mover => ((IContactStep)mover).ContactStep());
            bodies.Run(static body => ((Body)body).Move());
            TellContacts();
        }
    }

    private void SetListening(Component component, bool listens)
    {
        if (listens)
        {
            var watch = spareWatches.Count > 0 ? spareWatches.Pop() : new Watch();
            watch.Listener = component;
            watches.Add(watch);
        }
        else
        {
            var index = watches.FindIndex(watch => watch?.Listener == component);
            watches[index]!.Listener = null;
            spareWatches.Push(watches[index]!);
            watches[index] = null;
        }
    }

    private void TellContacts()
    {
        var count = watches.Count;
        for (var i = 0; i < count; i++)
        {
            if (watches[i] is { } watch && watch.Listener!.Get<Collider>() is { IsEnabled: true } collider)
            {
                Tell(watch, collider);
            }
        }

        watches.RemoveAll(static watch => watch == null);
    }

    private void Tell(Watch watch, Collider collider)
    {
        var (listener, own) = (watch.Listener, new Living(collider));
        Overlap(collider, touched);
        watch.Turn(own, touched);
        var before = 0;
        for (var i = 0; i < watch.Now.Count && IsListening(); i++)
        {
            var other = watch.Now[i];
            while (before < watch.Before.Count && watch.Before[before].Life < other.Life)
            {
                before++;
            }

            try
            {
                // What an earlier call has put away, or used anew, is no longer the one that was touched.
                if (other.IsStill && (before == watch.Before.Count || watch.Before[before] != other))
                {
                    ((IContactListener)listener!).ContactBegan(other.Collider);
                }

                if (other.IsStill && IsListening())
                {
                    ((IContactListener)listener!).ContactLasts(other.Collider);
                }
            }
            catch (Exception e)
            {
                engine.Report(e);
            }
        }

        bool IsListening() => watch.Listener == listener && own.IsStill;
    }

    private void Find(in Hull hull, int mask, Collider? without, List<Collider> found)
    {
        for (; mask != 0; mask &= mask - 1)
        {
            var earlier = found.Count;
            layers[BitOperations.TrailingZeroCount(mask)].Find(hull, without, found);
            if (earlier > 0)
            {
                Merge(found, earlier);
            }
        }
    }

    /// <summary>Brings the results of one more layer into the common order.</summary>
    private static void Merge(List<Collider> found, int from)
    {
        for (var i = from; i < found.Count; i++)
        {
            var one = found[i];
            var place = i;
            for (; place > 0 && found[place - 1].Life > one.Life; place--)
            {
                found[place] = found[place - 1];
            }

            found[place] = one;
        }
    }

    /// <summary>A collider in its present life.</summary>
    private readonly record struct Living(Collider Collider, long Life)
    {
        public Living(Collider collider)
            : this(collider, collider.Life)
        {
        }

        /// <summary>It has been neither put away nor used anew.</summary>
        public bool IsStill => Collider.IsEnabled && Collider.Life == Life;
    }

    /// <summary>What a listener touched in the last step, and what it touches now.</summary>
    private sealed class Watch
    {
        private Living own;

        public Component? Listener { get; set; }

        public List<Living> Before { get; private set; } = [];

        public List<Living> Now { get; private set; } = [];

        /// <summary>Begins a new step; with another life of the listener's own collider every contact is new.</summary>
        public void Turn(Living own, List<Collider> touched)
        {
            (Before, Now) = (Now, Before);
            Now.Clear();
            foreach (var other in touched)
            {
                Now.Add(new Living(other));
            }

            if (own != this.own)
            {
                Before.Clear();
                this.own = own;
            }
        }
    }
}
