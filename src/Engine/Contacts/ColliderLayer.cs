using System.Numerics;

namespace Vellumbra;

/// <summary>
/// The living colliders of one layer in the order of their appearance, with the circle around each laid out for a quick
/// scan. Who moves reports once and is measured again at the next question.
/// </summary>
internal sealed class ColliderLayer
{
    private readonly List<Collider> moved = [];
    private Collider[] items = new Collider[16];
    private Vector3[] circles = new Vector3[16];
    private int count;

    public void Add(Collider collider)
    {
        if (count == items.Length)
        {
            Array.Resize(ref items, count * 2);
            Array.Resize(ref circles, count * 2);
        }

        var index = count++;
        for (; index > 0 && items[index - 1].Life > collider.Life; index--)
        {
            Set(index, items[index - 1], circles[index - 1]);
        }

        Set(index, collider, default);
        Move(collider);
    }

    public void Remove(Collider collider)
    {
        count--;
        for (var i = collider.Index; i < count; i++)
        {
            Set(i, items[i + 1], circles[i + 1]);
        }

        items[count] = null!;
        while (moved.Remove(collider))
        {
        }
    }

    /// <summary>To be called once for each time that the collider's place was read and then changed.</summary>
    public void Move(Collider collider) => moved.Add(collider);

    public void Find(in Hull hull, Collider? without, List<Collider> found)
    {
        for (var i = 0; i < moved.Count; i++)
        {
            circles[moved[i].Index] = moved[i].Hull.Around;
        }

        moved.Clear();
        var around = hull.Around;
        var span = circles.AsSpan(0, count);
        for (var i = 0; i < span.Length; i++)
        {
            ref readonly var circle = ref span[i];
            var (x, y, reach) = (circle.X - around.X, circle.Y - around.Y, circle.Z + around.Z);
            if ((x * x) + (y * y) <= reach * reach && items[i] != without && ((hull.IsCircle && items[i].Hull.IsCircle) || Hull.Touch(hull, items[i].Hull)))
            {
                found.Add(items[i]);
            }
        }
    }

    private void Set(int index, Collider collider, Vector3 circle)
    {
        (items[index], circles[index]) = (collider, circle);
        collider.Index = index;
    }
}
