using System.Collections;
using System.Numerics;

namespace Vellumbra.Widgets;

/// <summary>
/// Lays its children out. <see cref="Fill"/> gives it a row for each entry of a list. What a template or code has hung into it
/// instead is laid out by <see cref="Reposition"/>, which does so at once and follows no later change by itself.
/// </summary>
public abstract class ListWidget : Widget, IContent
{
    private IList? entries;
    private Template? template;
    private Action<SceneObject, int>? set;

    /// <summary>How many entries the list has, in sight or not; of a widget that was not filled, how many children it has laid out.</summary>
    public int Count { get; protected set; }

    public abstract (Vector2 Corner, Vector2 Size) Extent { get; }

    protected bool IsFilled => entries != null;

    /// <summary>The rows that are made, by the number of their entry.</summary>
    protected Dictionary<int, SceneObject> Rows { get; } = [];

    public abstract void Reposition();

    /// <summary>
    /// Shows a row for each entry, in their order, in place of all that it showed before. The view around it stays where it was
    /// scrolled to, and a row whose entry has kept its place stays under the player's finger.
    /// </summary>
    /// <param name="set">Puts the entry's values on its row, whose properties are as its template says.</param>
    public void Fill<TRow, TEntry>(IEnumerable<TEntry> list, Template row, Action<TRow, TEntry> set) where TRow : Component
    {
        List<TEntry> now = [.. list];
        var (same, isShorter) = (0, now.Count < Count);
        if (entries is List<TEntry> before && template == row)
        {
            same = before.Zip(now).TakeWhile(pair => Equals(pair.First, pair.Second)).Count();
        }
        else
        {
            Clear();
        }

        (entries, template, Count) = (now, row, now.Count);
        this.set = (one, index) => set(
            one.Get<TRow>() ?? throw new InvalidOperationException($"The template {row.Name} has no {typeof(TRow).Name} on its first node."), now[index]);
        foreach (var (index, one) in Rows.ToList())
        {
            if (index < same && Engine.Pools.Renew(one))
            {
                Set(one, index);
            }
            else
            {
                RemoveRow(index);
            }
        }

        Reposition();
        if (isShorter)
        {
            Object.Parent?.Get<ScrollView>()?.Settle();
            Reposition();
        }
    }

    /// <summary>Gives all rows back.</summary>
    public void Clear()
    {
        Forget();
        while (Object.Children.Count > 0)
        {
            Engine.Pools.Return(Object.Children[^1]);
        }

        Reposition();
    }

    /// <summary>Scrolls to the first entry that fits and returns its row, or nothing if there is none.</summary>
    public SceneObject? Show<TEntry>(Predicate<TEntry> fits)
    {
        for (var i = 0; i < entries?.Count; i++)
        {
            if (entries[i] is TEntry entry && fits(entry))
            {
                var (middle, size) = PlaceOf(i);
                if (Object.GetAbove<ScrollView>() is { } view)
                {
                    view.Reveal(view.Object.ToLocal(Vector2.Transform(middle, Object.World)), size);
                }

                Reposition();
                return Rows[i];
            }
        }

        return null;
    }

    protected override void Reset() => Forget();

    /// <summary>Where the entry's row lies, around the widget's own middle.</summary>
    protected abstract (Vector2 Middle, Vector2 Size) PlaceOf(int index);

    protected SceneObject AddRow(int index)
    {
        var row = Rows[index] = Engine.Pools.Take(template!, Object);
        Set(row, index);
        return row;
    }

    protected void RemoveRow(int index)
    {
        // It may have been dragged to another place, where it now belongs.
        if (Rows.Remove(index, out var row) && row.Parent == Object)
        {
            Engine.Pools.Return(row);
        }
    }

    private void Set(SceneObject row, int index)
    {
        row.Active = true;
        set!(row, index);
    }

    private void Forget()
    {
        (entries, template, set, Count) = (null, null, null, 0);
        Rows.Clear();
    }
}
