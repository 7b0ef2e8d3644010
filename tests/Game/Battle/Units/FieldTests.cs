/*
 * Checks what surrounds a fight: lane paths, the camera that follows the heroes or a dragging
 * pointer, and the borders beyond the bases. The constructor sets out a map with its bases at
 * heights 0 and 80, and tests add a ScrollManager or a BorderScript. Time runs in parts, so that a
 * test can see what must not have moved yet as well as where things come to rest.
 */
using Vellumbra.Tests.Battle.Skills;

namespace Vellumbra.Tests.Battle.Units;

public sealed class FieldTests : BattleFixture
{
    private readonly WaypointManager waypoints;

    public FieldTests()
    {
        Game.IsShown = true;
        waypoints = new SceneObject("Map").Add<WaypointManager>();
        waypoints.UpdateWaypoints([Mark(3, 40), Mark(3, 10), Mark(4, 10)], [], [Mark(16, 20)], Mark(9.5f, 80), Mark(9.5f, 0));
    }

    [Fact]
    public void Lanes_lead_from_base_to_base()
    {
        // The left lane was handed over out of order. Going up it is sorted by height, the two
        // marks at height 10 keeping their given order, and going down it is the exact reverse.
        // The base a path starts from is left out.
        Assert.Equal([new(3, 10), new(4, 10), new(3, 40), new(9.5f, 80)], waypoints.GetLanePath(Lane.Left, up: true));
        Assert.Equal([new(3, 40), new(4, 10), new(3, 10), new(9.5f, 0)], waypoints.GetLanePath(Lane.Left, up: false));
        Assert.Equal([new(9.5f, 80)], waypoints.GetLanePath(Lane.Middle, up: true));
        // Units spawn 10 above the bottom base, and the centre is halfway between the bases.
        Assert.Equal((new Vector2(9.5f, 10), new Vector2(9.5f, 40)), (waypoints.GetBottomSpawnPosition(), waypoints.GetBattlefieldCentre()));
    }

    [Fact]
    public void The_view_goes_up_with_the_heroes_and_back_only_when_none_is_left()
    {
        var view = new SceneObject("View").Add<ScrollManager>();
        view.Speed = 1;
        var (first, second) = (Hero(5, 30), Hero(6, 10));
        Game.Run(1);
        Assert.Equal(30, Game.Camera.Position.Y);

        first.Object.Position = new Vector2(5, 20);
        Game.Run(0.5);
        // The leading hero fell back to 20, but the view holds its height until NoReverse is off.
        Assert.Equal(30, Game.Camera.Position.Y);
        view.NoReverse = false;
        Game.Run(0.5);
        Assert.Equal(20, Game.Camera.Position.Y);
        view.ShouldUseAverageForFollowCam = true;
        Game.Run(0.5);
        Assert.Equal(15, Game.Camera.Position.Y);
        first.Object.Position = second.Object.Position = new Vector2(5, 79);
        Game.Run(2);
        // The view stops at 65, which is 15 below the top base, though the heroes stand at 79.
        Assert.Equal(65, Game.Camera.Position.Y);

        first.Object.Active = second.Object.Active = false;
        Game.Run(3);
        // With no active hero the view first waits: 3 seconds are not enough to send it back, 5
        // are.
        Assert.Equal(65, Game.Camera.Position.Y);
        Game.Run(2);
        Assert.Equal((view.MinCameraY, view.MinCameraY), (Game.Camera.Position.Y, view.MaxScrollY));
    }

    [Fact]
    public void The_view_shows_the_middle_between_heroes_and_enemies_who_are_near_and_jumps_when_nobody_sees_it()
    {
        var view = new SceneObject("View").Add<ScrollManager>();
        Hero(5, 30);
        var foe = Unit(UnitSide.Enemy, 5, 40, "Creep");
        view.BeginRound();
        Game.Step();
        // The middle between 30 and 40 is 35, and the view rests 1.45 above it. It is there after
        // a single step, so it jumped.
        Assert.Equal(36.45f, Game.Camera.Position.Y, 3);

        // The enemies' base comes into reach, but not into the fight.
        _ = new SceneObject("Tower") { Tag = "MainBase", Layer = Layers.EnemyBuilding, LocalPosition = new Vector2(5, 50) };
        Game.Run(1);
        Assert.Equal(36.45f, Game.Camera.Position.Y, 3);
        foe.Object.Position = new Vector2(5, 60);
        Game.Run(1);
        // A foe 30 ahead is no longer near, so the view goes back to the hero alone.
        Assert.Equal(30, Game.Camera.Position.Y);

        // A page opens and closes.
        foreach (var offset in (float[])[-10, 0])
        {
            view.FollowCamYOffset = offset;
            Game.Step();
            Assert.Equal(30 + offset, Game.Camera.Position.Y);
        }
    }

    [Fact]
    public void The_field_stays_under_the_pointer_that_drags_it()
    {
        var view = new SceneObject("View").Add<ScrollManager>();
        // With following off, the pointer alone moves the camera.
        view.ToggleFollowCam(false);
        Game.Camera.Position = new Vector2(9.5f, 30);
        var grabbed = new Vector2(0, 1000);
        var place = Game.Camera.ToField(grabbed);
        Game.Input.PointerDown(grabbed);
        Game.Step();
        for (var y = 1000; y >= 500; y -= 50)
        {
            Game.Input.PointerMove(new Vector2(0, y));
            Game.Step();
        }

        Game.Run(0.2);
        // The pointer has moved by 500 on the canvas, and the same place on the field must still
        // lie under it.
        Assert.Equal(place.Y, Game.Camera.ToField(new Vector2(0, 500)).Y, 2);
        Game.Input.PointerUp(new Vector2(0, 500));
        Game.Run(0.5);
        Assert.Equal((39.26f, true), (MathF.Round(Game.Camera.Position.Y, 2), view.HasManualScrolled));
    }

    [Fact]
    public void Borders_come_a_while_after_the_map_and_press_everybody_back()
    {
        var borders = new SceneObject("Borders").Add<BorderScript>();
        (borders.TopBorder, borders.BottomBorder) = (Border("Top"), Border("Bottom"));
        borders.UpdateWaypoints(waypoints.TopBaseWaypoint!, waypoints.BottomBaseWaypoint!);
        var hero = Hero(9.5f, -4.5f);
        Game.Run(5);
        Assert.Equal((-4.5f, false), (hero.Object.Position.Y, borders.TopBorder.Active));
        Game.Run(3);
        // After 8 seconds the borders stand 10 above the top base and 5 below the bottom one. The
        // hero at -4.5 was within the lower box, which is 2 high, and must have been pushed up.
        Assert.Equal((90, -5), (borders.TopBorder.Position.Y, borders.BottomBorder.Position.Y));
        Assert.True(hero.Object.Position.Y > -4.2f);
    }

    private static SceneObject Mark(float x, float y) => new("Mark") { LocalPosition = new Vector2(x, y) };

    private static SceneObject Border(string name)
    {
        var border = new SceneObject(name) { Layer = Layers.Borders };
        var collider = border.Add<Collider>();
        (collider.Shape, collider.Size) = (ColliderShape.Box, new Vector2(30, 2));
        border.Add<LocalAvoidanceScript>().IsBorder = true;
        return border;
    }
}
