using System.Numerics;
using Vellumbra.Drawing;

namespace Vellumbra.Widgets;

/// <summary>What a scroll view needs to know about its content.</summary>
public interface IContent
{
    /// <summary>The room that the content takes, around its object's place.</summary>
    (Vector2 Corner, Vector2 Size) Extent { get; }
}

/// <summary>
/// Lays its children out in equal cells, line by line from the upper left. <see cref="Reposition"/> does so at once; what
/// changes among the children is not followed by itself.
/// </summary>
public class Grid : Widget, IContent
{
    private readonly Dictionary<int, SceneObject> rows = [];
    private Func<int, SceneObject>? makeRow;
    private int count;

    /// <summary>Size of a cell.</summary>
    public Vector2 Cell { get; set; }

    /// <summary>Between the cells.</summary>
    public Vector2 Gap { get; set; }

    /// <summary>Cells in a line; 0 for as many as have room in the grid's width.</summary>
    public int Columns { get; set; }

    /// <summary>Centres each line within the grid's width.</summary>
    public bool Centred { get; set; }

    /// <summary>Makes the grid as high as its lines.</summary>
    public bool Grows { get; set; }

    /// <summary>Inactive children keep a cell.</summary>
    public bool KeepsHidden { get; set; }

    /// <summary>Sorts the children before they are laid out; equal ones keep their order.</summary>
    public Comparison<SceneObject>? Sort { get; set; }

    public (Vector2 Corner, Vector2 Size) Extent
    {
        get
        {
            var lines = (count + PerLine - 1) / PerLine;
            var height = lines == 0 ? 0 : (lines * (Cell.Y + Gap.Y)) - Gap.Y;
            var width = Math.Max(Size.X, (Math.Min(count, PerLine) * (Cell.X + Gap.X)) - Gap.X);
            return (new Vector2(-Size.X / 2, (Size.Y / 2) - height), new Vector2(width, height));
        }
    }

    private int PerLine => Columns > 0 ? Columns : Math.Max(1, (int)((Size.X + Gap.X + 0.01f) / (Cell.X + Gap.X)));

    public override void Draw(DrawList list)
    {
    }

    /// <summary>The children that take a cell, in their order.</summary>
    public List<SceneObject> GetChildList()
    {
        var children = Object.Children.Where(child => child.Active || KeepsHidden);
        return [.. Sort == null ? children : children.Order(Comparer<SceneObject>.Create(Sort))];
    }

    public void Reposition()
    {
        if (makeRow != null)
        {
            ShowRows();
            return;
        }

        var children = GetChildList();
        count = children.Count;
        if (Grows)
        {
            Size = Size with { Y = Extent.Size.Y };
            Reanchor();
        }

        for (var i = 0; i < count; i++)
        {
            children[i].LocalPosition = CellMiddle(i);
        }
    }

    /// <summary>
    /// Fills the grid with a row for each entry. In a scroll view only the rows in sight are made; <see cref="Show{T}"/>
    /// finds any other. Until <see cref="Clear"/> the grid's children are its own business.
    /// </summary>
    /// <param name="set">Puts the entry's values on its row.</param>
    public void Fill<T>(IReadOnlyList<T> list, Template row, Action<SceneObject, T> set)
    {
        Clear();
        count = list.Count;
        makeRow = index =>
        {
            var one = Engine.Pools.Take(row, Object);
            one.Active = true;
            set(one, list[index]);
            return one;
        };
        ShowRows();
    }

    /// <summary>Gives all rows back.</summary>
    public void Clear()
    {
        makeRow = null;
        rows.Clear();
        count = 0;
        while (Object.Children.Count > 0)
        {
            Engine.Pools.Return(Object.Children[^1]);
        }
    }

    /// <summary>Scrolls to an entry of the filled grid and returns its row.</summary>
    public SceneObject? Show(int index)
    {
        if (makeRow == null || index < 0 || index >= count)
        {
            return null;
        }

        View?.Reveal(Object.LocalPosition + CellMiddle(index), Cell);
        ShowRows();
        return rows.GetValueOrDefault(index);
    }

    /// <summary>Scrolls to the first entry that fits and returns its row.</summary>
    public SceneObject? Show<T>(IReadOnlyList<T> list, Predicate<T> fits) => Show(list.ToList().FindIndex(fits));

    protected override void LateFrame()
    {
        if (makeRow != null && View != null)
        {
            ShowRows();
        }
    }

    protected override void Reset()
    {
        makeRow = null;
        rows.Clear();
        count = 0;
    }

    private ScrollView? View => Object.Parent?.Get<ScrollView>();

    private Vector2 CellMiddle(int index)
    {
        var perLine = PerLine;
        var inLine = Math.Min(perLine, count - (index / perLine * perLine));
        var start = -Size.X / 2;
        if (Centred)
        {
            start = -((inLine * (Cell.X + Gap.X)) - Gap.X) / 2;
        }

        return new Vector2(
            start + (index % perLine * (Cell.X + Gap.X)) + (Cell.X / 2),
            (Size.Y / 2) - (index / perLine * (Cell.Y + Gap.Y)) - (Cell.Y / 2));
    }

    /// <summary>Makes the rows that have come into sight and gives back those that have left it.</summary>
    private void ShowRows()
    {
        var (first, last) = (0, count - 1);
        if (View is { } view)
        {
            // A line more on each side, so that none is missing while the list moves.
            var line = Cell.Y + Gap.Y;
            var above = Object.LocalPosition.Y + (Size.Y / 2) - (view.Size.Y / 2);
            first = Math.Max(0, ((int)MathF.Floor(above / line) - 1) * PerLine);
            last = Math.Min(last, (((int)MathF.Ceiling((above + view.Size.Y) / line) + 1) * PerLine) - 1);
        }

        // As in most frames, nothing has moved.
        if (rows.Count == last - first + 1 && rows.ContainsKey(first) && rows.ContainsKey(last))
        {
            return;
        }

        foreach (var index in rows.Keys.Where(index => index < first || index > last).ToList())
        {
            Engine.Pools.Return(rows[index]);
            rows.Remove(index);
        }

        for (var index = first; index <= last; index++)
        {
            if (!rows.ContainsKey(index))
            {
                rows[index] = makeRow!(index);
                rows[index].LocalPosition = CellMiddle(index);
            }
        }
    }
}

/// <summary>
/// Lays out children of different sizes, line by line from the upper left; hidden ones take no room. A column is as wide as
/// its widest child, a line as high as its highest.
/// </summary>
public sealed class Table : Widget, IContent
{
    private Vector2 used;

    public int Columns { get; set; } = 1;

    public Vector2 Gap { get; set; }

    /// <summary>Puts the whole in the middle of the table's size, as an icon and a caption on a button.</summary>
    public bool Centred { get; set; }

    public (Vector2 Corner, Vector2 Size) Extent => Centred ? (-used / 2, used) : (new Vector2(-Size.X / 2, (Size.Y / 2) - used.Y), used);

    public override void Draw(DrawList list)
    {
    }

    public void Reposition()
    {
        var children = Object.Children.Where(child => child.Active).ToList();
        var sizes = children.ConvertAll(Measure);
        var widths = new float[Columns];
        var heights = new float[(children.Count + Columns - 1) / Columns];
        for (var i = 0; i < children.Count; i++)
        {
            widths[i % Columns] = Math.Max(widths[i % Columns], sizes[i].X);
            heights[i / Columns] = Math.Max(heights[i / Columns], sizes[i].Y);
        }

        used = new Vector2(
            widths.Sum() + (Gap.X * Math.Max(0, Math.Min(Columns, children.Count) - 1)),
            heights.Sum() + (Gap.Y * Math.Max(0, heights.Length - 1)));
        var (corner, size) = Extent;
        var y = corner.Y + size.Y;
        for (var line = 0; line < heights.Length; line++)
        {
            var x = corner.X;
            for (var column = 0; column < Columns && (line * Columns) + column < children.Count; column++)
            {
                var index = (line * Columns) + column;
                children[index].LocalPosition = PlaceFor(children[index], new Vector2(x + (widths[column] / 2), y - (heights[line] / 2)), sizes[index]);
                x += widths[column] + Gap.X;
            }

            y -= heights[line] + Gap.Y;
        }
    }

    protected override void Enabled() => Reposition();

    private static Vector2 Measure(SceneObject child) => child.Get<Widget>() switch
    {
        Label { Size: { X: 0 } or { Y: 0 } } label => new Vector2(label.Size.X > 0 ? label.Size.X : label.TextSize.X, label.TextSize.Y),
        Sprite { Size: { X: 0, Y: 0 }, Picture: { } picture } => picture.Size,
        IContent content and Widget { Size.Y: 0 } => content.Extent.Size,
        { } widget => widget.Size,
        null => Vector2.Zero,
    };

    /// <summary>A child that is laid out downwards from its place, or sideways, hangs by that corner.</summary>
    private static Vector2 PlaceFor(SceneObject child, Vector2 middle, Vector2 size) => child.Get<Widget>() switch
    {
        Label { Size.X: 0, Align: Text.TextAlign.Left } => middle - new Vector2(size.X / 2, 0),
        Label { Size.X: 0, Align: Text.TextAlign.Right } => middle + new Vector2(size.X / 2, 0),
        IContent and Widget { Size.Y: 0 } => middle + new Vector2(0, size.Y / 2),
        _ => middle,
    };
}
