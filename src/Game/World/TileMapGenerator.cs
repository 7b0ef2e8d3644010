using Vellumbra.Drawing;

namespace Vellumbra.World;

/// <summary>The ground of the battlefield. The same map and seed always give the same layout.</summary>
public sealed class TileMapGenerator : Component, IDrawn
{
    /// <summary>Neighbouring cells overlap by this much, or the background shines through between them.</summary>
    private const float Seam = 0.03f;

    private BattleMap? map;
    private IReadOnlyList<Picture> pictures = [];
    private Colour tint;

    /// <summary>Column by column, each from below.</summary>
    public IReadOnlyList<GroundCell> Cells { get; private set; } = [];

    public int Depth => FieldDepth.Ground - 1;

    public void Generate(BattleMap newMap, int seed)
    {
        (map, tint) = (newMap, Colour.Parse(newMap.Tint));
        pictures = Engine.Content!.Pictures(map.Sheet);
        var (columns, rows) = ((int)map.Size.X, (int)map.Size.Y);

        // A generator of its own: what the game draws by chance must not follow the seeds of its maps.
        var chance = new Chance(seed);
        var cells = new GroundCell[columns * rows];
        for (var i = 0; i < cells.Length; i++)
        {
            var ground = chance.Pick(map.Filler);
            cells[i] = new(Place(i, rows), ground, (Orientation)chance.Range(0, 4), null);
        }

        if (map.Doodads.Length > 0)
        {
            for (var i = 0; i < cells.Length; i++)
            {
                if (chance.Value <= map.DoodadProbability)
                {
                    cells[i] = cells[i] with { Doodad = chance.Pick(map.Doodads) };
                }
            }
        }

        Cells = cells;
    }

    public void Draw(DrawList list)
    {
        var size = new Vector2(map!.Cell + Seam);
        var rows = (int)map.Size.Y;
        var first = Math.Clamp((int)((Engine.Camera.Position.Y - (Camera.ViewHeight / 2) - 1 - map.Origin.Y) / map.Cell), 0, rows);
        var last = Math.Clamp((int)((Engine.Camera.Position.Y + (Camera.ViewHeight / 2) + 1 - map.Origin.Y) / map.Cell) + 1, 0, rows);
        for (var layer = 0; layer < 2; layer++)
        {
            for (var column = 0; column < Cells.Count; column += rows)
            {
                for (var i = column + first; i < column + last; i++)
                {
                    var cell = Cells[i];
                    if (layer == 0)
                    {
                        list.Picture(pictures[cell.Ground], Turned(cell.Orientation) * Matrix3x2.CreateTranslation(cell.Place), size, tint);
                    }
                    else if (cell.Doodad is { } doodad)
                    {
                        list.Picture(pictures[doodad], Matrix3x2.CreateTranslation(cell.Place + Stray(i)), new Vector2(map.Cell), tint);
                    }
                }
            }
        }
    }

    /// <summary>Nothing grows in rows: what lies in a cell lies somewhat off its middle.</summary>
    private static Vector2 Stray(int cell) => new Vector2((cell * 37 % 11) - 5, (cell * 53 % 13) - 6) * 0.12f;

    private static Matrix3x2 Turned(Orientation orientation) => orientation switch
    {
        Orientation.MirroredSideways => new(-1, 0, 0, 1, 0, 0),
        Orientation.MirroredUpright => new(1, 0, 0, -1, 0, 0),
        Orientation.Turned => new(0, 1, -1, 0, 0, 0),
        _ => Matrix3x2.Identity,
    };

    private Vector2 Place(int cell, int rows) => map!.Origin + ((new Vector2(cell / rows, cell % rows) + new Vector2(0.5f)) * map.Cell);
}

/// <summary>A square of the battlefield.</summary>
/// <param name="Place">Its middle.</param>
/// <param name="Ground">Which picture of the map's sheet.</param>
/// <param name="Orientation">How that picture lies.</param>
/// <param name="Doodad">The picture of what grows or lies there, always upright.</param>
public readonly record struct GroundCell(Vector2 Place, int Ground, Orientation Orientation, int? Doodad);

/// <summary>In the order in which they are drawn by chance.</summary>
public enum Orientation
{
    MirroredSideways,
    MirroredUpright,
    AsDrawn,
    Turned,
}
