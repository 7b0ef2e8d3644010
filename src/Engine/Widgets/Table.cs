using System.Numerics;

namespace Vellumbra.Widgets;

/// <summary>
/// Lays out children of different sizes, line by line from the upper left; hidden ones take no room. A column is as wide as
/// its widest child, a line as high as its highest.
/// </summary>
public sealed class Table : ListWidget
{
    private Vector2 used;

    public int Columns { get; set; } = 1;

    public Vector2 Gap { get; set; }

    /// <summary>Puts the whole in the middle of the table's size, as an icon and a caption on a button.</summary>
    public bool Centred { get; set; }

    public override (Vector2 Corner, Vector2 Size) Extent => Centred ? (-used / 2, used) : (new Vector2(-Size.X / 2, (Size.Y / 2) - used.Y), used);

    public override void Reposition()
    {
        for (var i = 0; IsFilled && i < Count; i++)
        {
            if (!Rows.ContainsKey(i))
            {
                AddRow(i);
            }
        }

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
                var child = children[(line * Columns) + column];
                child.LocalPosition = new Vector2(x + (widths[column] / 2), y - (heights[line] / 2)) - MiddleOf(child);
                x += widths[column] + Gap.X;
            }

            y -= heights[line] + Gap.Y;
        }
    }

    protected override void Enabled() => Reposition();

    protected override (Vector2 Middle, Vector2 Size) PlaceOf(int index) => (Rows[index].LocalPosition + MiddleOf(Rows[index]), Measure(Rows[index]));

    private static Vector2 Measure(SceneObject child) => child.Get<Widget>() switch
    {
        IContent content and Widget { Size: { X: 0 } or { Y: 0 } } => content.Extent.Size,
        Sprite { Size: { X: 0, Y: 0 }, Picture: { } picture } => picture.Size,
        { } widget => widget.Size,
        null => Vector2.Zero,
    };

    /// <summary>A child that is laid out downwards from its place, or sideways, hangs by that corner.</summary>
    private static Vector2 MiddleOf(SceneObject child) =>
        child.Get<Widget>() is IContent content and Widget { Size: { X: 0 } or { Y: 0 } } ? content.Extent.Corner + (content.Extent.Size / 2) : Vector2.Zero;
}
