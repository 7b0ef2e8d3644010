/*
 * Builds the look of a battlefield from its map and a seed, then keeps it in step with the camera.
 * Lay comes first: it computes the ways as ribbons of points, then plants trees, lamps and wayside
 * pieces as scene objects grouped by stretch. Draw paints the ribbons and the dusk itself, while
 * the planted pieces are sprites of their own. LateFrame moves motes and weather with the camera,
 * switches stretches on and off, and fades tall pieces that stand before fighters. One Chance
 * feeds the whole layout, so the order of its draws is part of the result.
 */
using Vellumbra.Drawing;

namespace Vellumbra.World;

/// <summary>
/// What makes a field a place: ways across it, trees and lamps at its sides, dusk at its rim. The same map and seed always
/// look the same, and nothing of it touches the battle.
/// </summary>
public sealed class FieldScenery : Component, IDrawn
{
    /// <summary>The field as the camera shows it.</summary>
    private const float Left = -0.5f, Right = 19.5f;

    /// <summary>Pieces that a picture of a way is cut into, and the share of it that repeats at each end.</summary>
    private const int PiecesInRound = 10;
    /// <summary>
    /// Left out at both ends of the picture when it is cut. For a picture 864 pixels long that is
    /// 12 at each end, which leaves 840, or 84 for a piece.
    /// </summary>
    private const float Overlap = 12f / 864;

    /// <summary>Ways begin to part so far before the enemies' end.</summary>
    private const float Fork = 16;

    /// <summary>Scenery is switched on by stretches of the field.</summary>
    private const float Stretch = 10;

    /// <summary>What is taller than bushes and stones stays near the rim, and fades while it hides a fighter.</summary>
    private const float Tall = 2;
    /// <summary>
    /// How far a tall piece may reach in from the rim. Stand enforces it, and FadeWhatHides relies
    /// on it to pass over fighters in the middle.
    /// </summary>
    private const float TallReach = 2.8f;
    private const float Faded = 0.4f;
    /// <summary>
    /// Change of alpha in one LateFrame: from 1 down to Faded takes about 15 of them.
    /// </summary>
    private const float FadeStep = 0.04f;

    /// <summary>Half as wide as a hero's body.</summary>
    private const float Shoulder = 0.6f;

    private const string LampLight = "FFD98A";

    private static readonly string[] FighterTags = ["Hero", "Creep", "Boss"];

    /// <summary>
    /// Pairs of rim points, one pair for each cut across a way. Low and High are the two sides of
    /// the way, not a lower and an upper end.
    /// </summary>
    private readonly List<(Vector2 Low, Vector2 High)[]> ways = [];
    private readonly List<SceneObject> stretches = [];
    /// <summary>
    /// Bounds are world positions taken once in Stand, so they hold only while the pieces stay
    /// where they were planted.
    /// </summary>
    private readonly List<(SpriteView View, Vector2 Low, Vector2 High)> tall = [];
    /// <summary>
    /// Filled anew in each FadeWhatHides, and kept as a field so that no list is allocated per
    /// frame.
    /// </summary>
    private readonly List<Vector2> besides = [];
    private BattleMap? map;
    private Picture? way;
    private Picture? edge;
    private Picture? shade;
    private Colour tint;

    public Particles Motes { get; set; }

    public WeatherEffect Weather { get; set; }

    public int Depth => FieldDepth.Ground;

    /// <summary>Does nothing in a game that nobody sees.</summary>
    public void Lay(BattleMap newMap, int seed)
    {
        // Leaves the map unset, so that Draw has nothing to do either.
        if (!Engine.IsShown)
        {
            return;
        }

        (map, tint) = (newMap, Colour.Parse(newMap.Tint));
        // May be missing; Draw then leaves out the dusk.
        shade = Engine.Content!.FindPicture("battlefield/shade");
        // Shared by the ways, then the left side, then the right. One draw more or less, or
        // another order, changes what comes after it for the same seed.
        var chance = new Chance(seed);
        LayWays(chance);
        // The views in tall hang below these stretches, so both lists are emptied together before
        // anything new is planted.
        stretches.ForEach(one => one.Destroy());
        stretches.Clear();
        tall.Clear();
        // Stretches must stand before Plant runs, as Stand picks its parent from them. A field 35
        // high gets four, the last reaching past the top.
        for (var y = map.Origin.Y; y < Top; y += Stretch)
        {
            stretches.Add(new SceneObject("Stretch", Object) { LocalPosition = new Vector2(0, y) });
        }

        Plant(chance, -1);
        Plant(chance, 1);
        Motes.Clear();
        if (map.Motes != null)
        {
            Motes.Colour = Colour.Parse(map.Motes);
            Motes.Play();
        }

        Weather.Object.Active = false;
        Weather.WeatherPrefabs = [.. map.Weather.Select(Engine.Templates.Find)];
        Weather.Object.Active = true;
    }

    public void Draw(DrawList list)
    {
        if (map == null)
        {
            return;
        }

        // The edge goes first, so that the way covers its inner part.
        DrawWays(list, edge);
        DrawWays(list, way);
        if (shade != null)
        {
            var (y, height, dusk) = (Engine.Camera.Position.Y, Camera.ViewHeight + 2, Colour.Parse(map.Shade));
            var middle = (Left + Right) / 2;
            // The four calls turn one picture so that its left side faces the left, right, upper
            // and lower rim in turn: as it is, mirrored, and twice with its axes swapped. In the
            // swapped ones the size of 22 runs across the field, which is 20 wide.
            list.Picture(shade, Matrix3x2.CreateTranslation(Left + 2.5f, y), new Vector2(6, height), dusk.WithAlpha(0.5f));
            list.Picture(shade, new Matrix3x2(-1, 0, 0, 1, Right - 2.5f, y), new Vector2(6, height), dusk.WithAlpha(0.5f));
            list.Picture(shade, new Matrix3x2(0, -1, 1, 0, middle, y + (Camera.ViewHeight / 2) - 5), new Vector2(12, 22), dusk.WithAlpha(0.7f));
            list.Picture(shade, new Matrix3x2(0, 1, 1, 0, middle, y - (Camera.ViewHeight / 2) + 2.5f), new Vector2(7, 22), dusk.WithAlpha(0.35f));
        }
    }

    protected override void LateFrame()
    {
        var y = Engine.Camera.Position.Y;
        Motes.Object.Position = Weather.Object.Position = Engine.Camera.Position;
        // A stretch is active while it overlaps the view, widened by 1 above and 5 below. With a
        // view 20 high centred at 50, those starting at 30, 40, 50 and 60 are active.
        foreach (var one in stretches)
        {
            // What stands just below the view still reaches into it.
            one.Active = one.Position.Y < y + (Camera.ViewHeight / 2) + 1 && one.Position.Y + Stretch > y - (Camera.ViewHeight / 2) - 5;
        }

        // Runs after the switching, because it passes over views that are inactive.
        FadeWhatHides();
    }

    private void FadeWhatHides()
    {
        besides.Clear();
        foreach (var tag in FighterTags)
        {
            var fighters = Engine.Scene.Tagged(tag);
            for (var i = 0; i < fighters.Count; i++)
            {
                var place = fighters[i].Position;
                // Tall pieces end at 2.3 on the left and begin at 16.7 on the right. With the
                // shoulder added, a fighter between 2.9 and 16.1 cannot be hidden and is left out
                // of the inner loop.
                if (place.X < Left + TallReach + Shoulder || place.X > Right - TallReach - Shoulder)
                {
                    besides.Add(place);
                }
            }
        }

        foreach (var (view, low, high) in tall)
        {
            if (view.Object.IsActive)
            {
                var hides = false;
                foreach (var place in besides)
                {
                    // A fighter is hidden while it stands above the foot of the piece and more
                    // than 1 below its top. For a piece from 10 to 14, that is between 10 and 13.
                    hides |= place.Y > low.Y && place.Y < high.Y - 1 && place.X > low.X - Shoulder && place.X < high.X + Shoulder;
                }

                // Moves one step a frame in either direction, so a piece fades and returns
                // smoothly; the clamp stops it at Faded and at 1.
                view.Colour = view.Colour.WithAlpha(Math.Clamp(view.Colour.A + (hides ? -FadeStep : FadeStep), Faded, 1));
            }
        }
    }

    private float Top => map!.Origin.Y + (map.Size.Y * map.Cell);

    private void LayWays(Chance chance)
    {
        // Cleared before the check for a road: pictures of an earlier map may remain in the
        // fields, but without ribbons DrawWays paints none of them.
        ways.Clear();
        if (map!.Road is not { } road)
        {
            return;
        }

        way = Engine.Content!.FindPicture(road.Picture);
        edge = Engine.Content.FindPicture(road.Picture + "-edge");
        // Length of one piece in field units, so that ten pieces show the usable part of the
        // picture unstretched along a straight way.
        var step = way!.Size.X * (1 - (2 * Overlap)) / Camera.Zoom / PiecesInRound;
        // Two phases for each lane, drawn once before any point is computed, because the lanes and
        // the short cuts must see the same curves.
        var turns = road.Lanes.Select(_ => new Vector2(chance.Range(0, MathF.Tau), chance.Range(0, MathF.Tau))).ToList();
        for (var lane = 0; lane < road.Lanes.Length; lane++)
        {
            // One point more than there are whole steps. A height of 30 with a step of 0.8 gives
            // 38 points, the last at 29.6.
            var points = new Vector2[(int)((Top - map.Origin.Y) / step) + 1];
            for (var i = 0; i < points.Length; i++)
            {
                var y = map.Origin.Y + (i * step);
                points[i] = new Vector2(Across(lane, y), y);
            }

            ways.Add(Ribbon(points, 1));
        }

        // Short cuts from lane to lane.
        for (var lane = 1; lane < road.Lanes.Length && road.Winding > 1; lane++)
        {
            // A short cut climbs 4.5, and none starts less than 21 below the enemies' base, so it
            // ends before the lanes begin to merge.
            for (var y = map.Origin.Y + chance.Range(6f, 16f); y < map.TopBase.Y - Fork - 5; y += chance.Range(14f, 22f))
            {
                var (from, to) = chance.Value < 0.5f ? (lane - 1, lane) : (lane, lane - 1);
                var points = new Vector2[6];
                for (var i = 0; i < points.Length; i++)
                {
                    var t = i / (points.Length - 1f);
                    var height = y + (t * 4.5f);
                    // The weight eases in and out: 0 at the start, 0.104 at a fifth of the way,
                    // 0.896 at four fifths, 1 at the end. The short cut thus leaves one lane and
                    // joins the other without a kink.
                    points[i] = new Vector2(float.Lerp(Across(from, height), Across(to, height), t * t * (3 - (2 * t))), height);
                }

                ways.Add(Ribbon(points, 0.7f));
            }
        }

        float Across(int lane, float y)
        {
            // Rails and carpets run straight on.
            var parted = road.Winding < 1 ? 1 : Math.Clamp((map.TopBase.Y - y) / Fork, 0, 1);
            // Eases the merging. At 16 or more below the base the lanes keep their full distance,
            // at 8 below half of it, at 4 below about 0.16, and at the base they meet in one
            // point.
            parted *= parted * (3 - (2 * parted));
            var wander = MathF.Sin((y * 0.21f) + turns[lane].X) + (0.5f * MathF.Sin((y * 0.43f) + turns[lane].Y));
            return map.TopBase.X - 0.5f + ((road.Lanes[lane] + (wander * road.Winding)) * parted);
        }
    }

    /// <summary>
    /// Needs at least two points, and neighbours that differ, since a direction of length zero
    /// cannot be normalized.
    /// </summary>
    private (Vector2 Low, Vector2 High)[] Ribbon(Vector2[] points, float width)
    {
        var half = way!.Size.Y / Camera.Zoom / 2 * width;
        return [.. points.Select((point, i) =>
        {
            // The direction runs from the point before to the point after, which smooths the
            // bends; the first and last point make do with one neighbour.
            var along = Vector2.Normalize(points[Math.Min(i + 1, points.Length - 1)] - points[Math.Max(i - 1, 0)]);
            // A quarter turn to the left. For a way running straight up, High is therefore the
            // left rim and Low the right.
            var across = new Vector2(-along.Y, along.X) * half;
            return (point - across, point + across);
        })];
    }

    private void DrawWays(DrawList list, Picture? picture)
    {
        if (picture == null)
        {
            return;
        }

        var (low, high) = (Engine.Camera.Position.Y - (Camera.ViewHeight / 2) - 3, Engine.Camera.Position.Y + (Camera.ViewHeight / 2) + 3);
        foreach (var one in ways)
        {
            for (var i = 1; i < one.Length; i++)
            {
                // Tests one corner of the piece; the margin of 3 around the view covers the rest
                // of it.
                if (one[i].Low.Y > low && one[i].Low.Y < high)
                {
                    // Pieces count from 1 and repeat after ten: pieces 1 and 11 both show the
                    // picture from about 0.014 to 0.111.
                    var from = Overlap + ((i - 1) % PiecesInRound * (1 - (2 * Overlap)) / PiecesInRound);
                    list.Piece(picture, from, from + ((1 - (2 * Overlap)) / PiecesInRound), one[i - 1], one[i], tint, glows: false);
                }
            }
        }
    }

    /// <param name="side">-1 for the left, 1 for the right.</param>
    private void Plant(Chance chance, int side)
    {
        var rim = side < 0 ? Left : Right;
        var (near, far) = (map!.Spacing.X, map.Spacing.Y);
        // The spacing must be above zero, or the loop would not reach the top.
        for (var y = map.Origin.Y; map.Scenery.Length > 0 && y < Top; y += chance.Range(near, far))
        {
            var (picture, size) = (chance.Pick(map.Scenery), chance.Range(1f, 1.35f));
            // Unequal spacings give a loose growth, from 0.7 inside the rim to 0.9 outside. Equal
            // ones give a straight row, 0.7 inside and all of size 1.2.
            Stand(picture, near < far ? new Vector2(rim + (side * chance.Range(-0.7f, 0.9f)), y) : new Vector2(rim - (side * 0.7f), y), near < far ? size : 1.2f, side);
        }

        var lampAt = map.Origin.Y + chance.Range(2f, 12f);
        for (var y = map.Origin.Y; y < Top; y += chance.Range(2f, 6f))
        {
            // The first spot beyond lampAt gets a lamp in place of a wayside piece, and the next
            // lamp is due 8 to 13 further on.
            if (map.Lamps.Length > 0 && y > lampAt)
            {
                lampAt = y + chance.Range(8f, 13f);
                Light(Stand(chance.Pick(map.Lamps), new Vector2(rim - (side * 2.3f), y), 1, side), side);
            }
            else if (map.Wayside.Length > 0)
            {
                Stand(chance.Pick(map.Wayside), new Vector2(rim - (side * chance.Range(1.2f, 2.6f)), y), chance.Range(0.85f, 1.1f), side);
            }
        }
    }

    private SceneObject Stand(string name, Vector2 place, float size, int side)
    {
        var picture = Engine.Content!.FindPicture(name)!;
        var isTall = picture.Size.Y * size > Tall * Camera.Zoom;
        // The wider side of the picture from its pivot, so the bounds still hold when Light
        // mirrors the piece.
        var reach = Math.Max(picture.Pivot.X, picture.Size.X - picture.Pivot.X) * size / Camera.Zoom;
        if (isTall)
        {
            // Pushes a tall piece outwards until its inner side keeps within TallReach. With a
            // reach of 1.5, x is at most 0.8 on the left and at least 18.2 on the right.
            place.X = side < 0 ? Math.Min(place.X, Left + TallReach - reach) : Math.Max(place.X, Right - TallReach + reach);
        }

        // The stretch by height above the origin: 27 above it gives index 2. The clamp keeps the
        // index inside the list.
        var home = stretches[Math.Clamp((int)((place.Y - map!.Origin.Y) / Stretch), 0, stretches.Count - 1)];
        var one = new SceneObject("Scenery", home) { Position = place, LocalScale = new Vector2(size) };
        // A picture of the same name with this ending is optional, and adds a flickering shine in
        // the same place.
        if (Engine.Content.FindPicture(name + "-light") is { } light)
        {
            var shine = one.Add<SpriteView>();
            (shine.Picture, shine.Colour, shine.Flickers) = (light, tint, true);
        }

        var view = one.Add<SpriteView>();
        (view.Picture, view.Colour) = (picture, tint);
        if (isTall)
        {
            tall.Add((view, place - new Vector2(reach, 0), place + new Vector2(reach, picture.Size.Y * size / Camera.Zoom)));
        }

        return one;
    }

    /// <summary>Turns the lamp to the field, and lights the ground below in the colour of what glimmers in the air.</summary>
    private void Light(SceneObject lamp, int side)
    {
        // Replaces the scale set in Stand, which is why lamps are planted at size 1.
        lamp.LocalScale = new Vector2(-side, 1);
        var view = new SceneObject("Light", lamp).Add<SpriteView>();
        (view.Picture, view.Colour, view.Depth, view.Flickers) = (Engine.Content!.FindPicture("battlefield/lamplight"), Colour.Parse(map!.Motes ?? LampLight), FieldDepth.Ground + 1, true);
    }
}
