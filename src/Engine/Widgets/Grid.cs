using System.Numerics;

namespace Vellumbra.Widgets;

/// <summary>
/// Lays its children out in equal cells, line by line from the upper left. Filled, and directly in a scroll view, it makes only
/// the rows in sight.
/// </summary>
public class Grid : ListWidget
{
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

    public override (Vector2 Corner, Vector2 Size) Extent
    {
        get
        {
            var lines = (Count + PerLine - 1) / PerLine;
            var height = lines == 0 ? 0 : (lines * (Cell.Y + Gap.Y)) - Gap.Y;
            var width = Math.Max(Size.X, (Math.Min(Count, PerLine) * (Cell.X + Gap.X)) - Gap.X);
            return (new Vector2(-Size.X / 2, (Size.Y / 2) - height), new Vector2(width, height));
        }
    }

    private int PerLine => Columns > 0 ? Columns : Math.Max(1, (int)((Size.X + Gap.X + 0.01f) / (Cell.X + Gap.X)));

    private ScrollView? View => Object.Parent?.Get<ScrollView>();

    public override void Reposition()
    {
        var children = IsFilled ? [] : Object.Children.Where(child => child.Active).ToList();
        if (!IsFilled)
        {
            Count = children.Count;
        }

        if (Grows)
        {
            Size = Size with { Y = Extent.Size.Y };
            Reanchor();
        }

        for (var i = 0; i < children.Count; i++)
        {
            children[i].LocalPosition = CellMiddle(i);
        }

        if (IsFilled)
        {
            ShowRows();
            foreach (var (index, row) in Rows)
            {
                row.LocalPosition = CellMiddle(index);
            }
        }
    }

    protected override void LateFrame()
    {
        if (IsFilled && View != null)
        {
            ShowRows();
        }
    }

    protected override (Vector2 Middle, Vector2 Size) PlaceOf(int index) => (CellMiddle(index), Cell);

    private Vector2 CellMiddle(int index)
    {
        var perLine = PerLine;
        var inLine = Math.Min(perLine, Count - (index / perLine * perLine));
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
        var (first, last) = (0, Count - 1);
        if (View is { } view)
        {
            // A line more on each side, so that none is missing while the list moves.
            var line = Cell.Y + Gap.Y;
            var above = Object.LocalPosition.Y + (Size.Y / 2) - (view.Size.Y / 2);
            first = Math.Max(0, ((int)MathF.Floor(above / line) - 1) * PerLine);
            last = Math.Min(last, (((int)MathF.Ceiling((above + view.Size.Y) / line) + 1) * PerLine) - 1);
        }

        // As in most frames, nothing has moved.
        if (Rows.Count == last - first + 1 && Rows.ContainsKey(first) && Rows.ContainsKey(last))
        {
            return;
        }

        foreach (var index in Rows.Keys.Where(index => index < first || index > last).ToList())
        {
            RemoveRow(index);
        }

        for (var index = first; index <= last; index++)
        {
            if (!Rows.ContainsKey(index))
            {
                AddRow(index).LocalPosition = CellMiddle(index);
            }
        }
    }
}
