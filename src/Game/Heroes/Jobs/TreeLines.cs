namespace Vellumbra.Heroes.Jobs;

/// <summary>Joins the tiles of a tree with those that they require. Where the hero has gone, the way shines.</summary>
public sealed class TreeLines : Component
{
    private static readonly Colour Gone = Colour.Parse("EFA21B");
    private static readonly Colour Open = Colour.Parse("5D5590");

    private const float Faint = 0.25f;

    private Widget? pointedAt;

    public Template LinePrefab { get; set; }

    /// <summary>Where many lines cross: those that the hero hasn't gone are faint, until the pointer lies on a tile at their end.</summary>
    public bool FollowsPointer { get; set; }

    /// <param name="tiles">All tiles of the tree.</param>
    /// <param name="requires">What the tile's own entry requires.</param>
    /// <param name="hasGone">Whether the hero has reached the entry.</param>
    public void Join(IReadOnlyDictionary<int, Widget> tiles, Func<int, IEnumerable<int>?> requires, Predicate<int> hasGone)
    {
        SceneObjectUtils.ClearChildren(Object);
        foreach (var (id, tile) in tiles)
        {
            foreach (var required in requires(id) ?? [])
            {
                var line = SceneObjectUtils.AddChild(Object, LinePrefab).Get<Line>()!;
                (line.From, line.To, line.Colour) = (tile, tiles[required], hasGone(id) ? Gone : Open);
                line.Alpha = GetAlpha(line);
            }
        }
    }

    protected override void Frame()
    {
        if (!FollowsPointer || Engine.Input.Hovered == pointedAt)
        {
            return;
        }

        pointedAt = Engine.Input.Hovered;
        foreach (var line in Object.GetAllBelow<Line>())
        {
            line.Alpha = GetAlpha(line);
        }
    }

    private float GetAlpha(Line line) =>
        !FollowsPointer || line.Colour == Gone || (pointedAt != null && (pointedAt == line.From || pointedAt == line.To)) ? 1 : Faint;
}
