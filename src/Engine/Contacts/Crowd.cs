using System.Numerics;
using System.Runtime.InteropServices;

namespace Vellumbra;

/// <summary>All who steer, sorted by height once a step, so that each looks only at its near neighbours.</summary>
internal sealed class Crowd(Engine engine)
{
    private readonly List<Steering> members = [];
    private readonly List<(Vector2 Place, float Radius)> places = [];
    private readonly List<(Vector2 Low, Vector2 High)> obstacles = [];
    private float widest;
    private long sorted = -1;

    public void Add(Steering one)
    {
        members.Add(one);
        sorted = -1;
    }

    public void Remove(Steering one)
    {
        members.Remove(one);
        sorted = -1;
    }

    public void AddObstacle(Vector2 low, Vector2 high) => obstacles.Add((low, high));

    public void RemoveObstacle(Vector2 low, Vector2 high) => obstacles.Remove((low, high));

    /// <summary>Where to turn, as a share of one's speed, to keep clear of the others on the way ahead.</summary>
    public Vector2 GiveWay(Steering one, Vector2 ahead)
    {
        Sort();
        var turn = Vector2.Zero;
        var (place, radius) = (one.Place, one.Radius);
        var others = CollectionsMarshal.AsSpan(places);
        for (var step = -1; step <= 1; step += 2)
        {
            for (var i = one.Rank + step; i >= 0 && i < others.Length; i += step)
            {
                var other = others[i];
                var (apart, room) = (place - other.Place, radius + other.Radius);
                if (Math.Abs(apart.Y) > radius + widest)
                {
                    break;
                }

                // Nobody gives way to the one that it is making for.
                if (apart.LengthSquared() < room * room && Vector2.DistanceSquared(other.Place, one.Target) >= 0.25f)
                {
                    // Two on the very same spot part sideways, the one behind in the list to the right.
                    turn += Turn(apart == Vector2.Zero ? new Vector2(0.01f * -step, 0) : apart, room, ahead);
                }
            }
        }

        foreach (var (low, high) in obstacles)
        {
            turn += Turn(place - Vector2.Clamp(place, low, high), radius, ahead);
        }

        return turn;
    }

    private static Vector2 Turn(Vector2 apart, float room, Vector2 ahead)
    {
        var distance = apart.Length();
        if (distance >= room || distance == 0)
        {
            return Vector2.Zero;
        }

        // Straight back from the other, and past it on the side that is nearer to the way.
        var away = apart / distance;
        var press = 1 - (distance / room);
        var inTheWay = Math.Max(0, -Vector2.Dot(away, ahead));
        var past = new Vector2(-away.Y, away.X);
        if (Vector2.Dot(past, ahead) < 0)
        {
            past = -past;
        }

        return ((away * 4) + (past * (3 * inTheWay))) * press;
    }

    private void Sort()
    {
        if (sorted == engine.StepCount)
        {
            return;
        }

        sorted = engine.StepCount;
        for (var i = 0; i < members.Count; i++)
        {
            var one = members[i];
            one.Place = one.Object.Position;
            var rank = i;
            for (; rank > 0 && members[rank - 1].Place.Y > one.Place.Y; rank--)
            {
                members[rank] = members[rank - 1];
            }

            members[rank] = one;
        }

        widest = 0;
        places.Clear();
        foreach (var one in members)
        {
            one.Rank = places.Count;
            places.Add((one.Place, one.Radius));
            widest = Math.Max(widest, one.Radius);
        }
    }
}
