namespace Vellumbra.Battle.Units;

/// <summary>Where the lanes and the bases of the present battle map lie.</summary>
public sealed class WaypointManager : Single<WaypointManager>
{
    public IReadOnlyList<SceneObject> LeftWaypoints { get; private set; } = [];

    public IReadOnlyList<SceneObject> MidWaypoints { get; private set; } = [];

    public IReadOnlyList<SceneObject> RightWaypoints { get; private set; } = [];

    /// <summary>The enemies' end of the battlefield.</summary>
    public SceneObject? TopBaseWaypoint { get; private set; }

    /// <summary>The player's end.</summary>
    public SceneObject? BottomBaseWaypoint { get; private set; }

    public IReadOnlyList<SceneObject> TopBarracksWaypoints { get; set; } = [];

    public IReadOnlyList<SceneObject> BottomBarracksWaypoints { get; set; } = [];

    /// <summary>Each lane's points from the bottom up.</summary>
    public IReadOnlyDictionary<Lane, Vector2[]> WaypointsByLane { get; private set; } = new Dictionary<Lane, Vector2[]>();

    /// <summary>Takes over the marks of another map.</summary>
    public void UpdateWaypoints(
        IReadOnlyList<SceneObject> left, IReadOnlyList<SceneObject> middle, IReadOnlyList<SceneObject> right, SceneObject topBase, SceneObject bottomBase)
    {
        (LeftWaypoints, MidWaypoints, RightWaypoints, TopBaseWaypoint, BottomBaseWaypoint) = (left, middle, right, topBase, bottomBase);
        UpdateDictionary();
    }

    public void UpdateDictionary() => WaypointsByLane = new Dictionary<Lane, Vector2[]>
    {
        [Lane.Left] = FromBelow(LeftWaypoints),
        [Lane.Middle] = FromBelow(MidWaypoints),
        [Lane.Right] = FromBelow(RightWaypoints),
    };

    /// <summary>The points of the lane on the way up or down, and the base at its end.</summary>
    public List<Vector2> GetLanePath(Lane lane, bool up) =>
        up ? [.. WaypointsByLane[lane], GetTopBasePosition()] : [.. WaypointsByLane[lane].Reverse(), BottomBaseWaypoint!.Position];

    public Vector2 GetTopBasePosition() => TopBaseWaypoint!.Position;

    /// <summary>Where the player's heroes come onto the field.</summary>
    public Vector2 GetBottomSpawnPosition() => BottomBaseWaypoint!.Position + new Vector2(0, 10);

    public Vector2 GetBattlefieldCentre()
    {
        var bottom = BottomBaseWaypoint!.Position;
        return bottom with { Y = (bottom.Y + GetTopBasePosition().Y) / 2 };
    }

    public List<Vector2> GetBottomBarracksWaypoints() => [.. BottomBarracksWaypoints.Select(one => one.Position)];

    public List<Vector2> GetTopBarracksWaypoints() => [.. TopBarracksWaypoints.Select(one => one.Position)];

    private static Vector2[] FromBelow(IReadOnlyList<SceneObject> marks) => [.. marks.Select(one => one.Position).OrderBy(point => point.Y)];
}
