using System.Numerics;

namespace Vellumbra;

/// <summary>
/// The living colliders of one layer in the order of their appearance, with the circle around each laid out for a quick
/// scan. Who moves reports once and is measured again at the next question.
/// </summary>
internal sealed class ColliderLayer
{
    private readonly List<Collider> items = [];
    private readonly List<Collider> moved = [];
    private readonly Circles circles = new();
    private bool isRearranged;

    public void Add(Collider collider)
    {
        var index = items.Count;
        while (index > 0 && items[index - 1].Life > collider.Life)
        {
            index--;
        }

        items.Insert(index, collider);
        isRearranged = true;
    }

    public void Remove(Collider collider)
    {
        items.Remove(collider);
        isRearranged = true;
    }

    /// <summary>To be called once for each time that the collider's place was read and then changed.</summary>
    public void Move(Collider collider)
    {
        // Nobody asks for missiles: their layers are rearranged for good, and would remember every step.
        if (!isRearranged)
        {
            moved.Add(collider);
        }
    }

    public void Find(in Hull hull, Collider? without, List<Collider> found)
    {
        Measure();
        var around = hull.Around;
        for (var first = 0; first < items.Count; first += Circles.Together)
        {
            for (var touching = circles.Touching(first, around); touching != 0; touching &= touching - 1)
            {
                var one = items[first + BitOperations.TrailingZeroCount(touching)];
                if (one != without && AlsoTouch(hull, one.Hull))
                {
                    found.Add(one);
                }
            }
        }
    }

    /// <summary>Who is nearer to the middle of the hull than the nearest so far, or as near and older; else that one again.</summary>
    public (Collider? One, float Distance) FindNearest<T>(in Hull hull, Func<SceneObject, T, bool> accepts, T wanted, (Collider? One, float Distance) nearest)
    {
        Measure();
        var around = hull.Around;
        var (best, least) = nearest;
        for (var first = 0; first < items.Count; first += Circles.Together)
        {
            for (var touching = circles.Touching(first, around, least); touching != 0; touching &= touching - 1)
            {
                var index = first + BitOperations.TrailingZeroCount(touching);
                var (one, distance) = (items[index], circles.Distance(index, around));
                if ((distance < least || (distance == least && one.Life < best!.Life)) && AlsoTouch(hull, one.Hull) && accepts(one.Object, wanted))
                {
                    (best, least) = (one, distance);
                }
            }
        }

        return (best, least);
    }

    /// <summary>Do two touch whose circles do?</summary>
    private static bool AlsoTouch(in Hull one, in Hull other) => (one.IsCircle && other.IsCircle) || Hull.Touch(one, other);

    private void Measure()
    {
        if (isRearranged)
        {
            isRearranged = false;
            circles.Clear(items.Count);
            for (var i = 0; i < items.Count; i++)
            {
                items[i].Index = i;
                circles.Set(i, items[i].Hull.Around);
            }
        }
        else
        {
            foreach (var collider in moved)
            {
                circles.Set(collider.Index, collider.Hull.Around);
            }
        }

        moved.Clear();
    }
}
