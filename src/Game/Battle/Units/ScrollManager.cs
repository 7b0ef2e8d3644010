namespace Vellumbra.Battle.Units;

/// <summary>
/// Moves the view up the battlefield with the heroes. While following is switched off, the player can drag the field, and
/// after that following waits until it is switched on again.
/// </summary>
public sealed class ScrollManager : Single<ScrollManager>
{
    /// <summary>The view ends so far below the enemies' base.</summary>
    private const float RoomAbove = 15;

    /// <summary>Who stands so near belongs to the fight that is to be seen.</summary>
    private const float FightReach = 22;

    /// <summary>Places are those of the feet.</summary>
    private const float HeroHeight = 4.3f;

    /// <summary>How far the middle between the bars lies above that of the view, and how far below it when bosses have bars too.</summary>
    private const float BarsMiddle = 0.7f;
    private const float BossBarsMiddle = -2.2f;

    /// <summary>The view eases into its place, but never creeps.</summary>
    private const float EasedPart = 0.2f;
    private const float SlowestStep = 0.05f;

    /// <summary>So long after the last hero's fall the view stays with those who have beaten him. By then another round has begun behind black.</summary>
    private const double DefeatSeconds = 3.5;

    private static readonly string[] FighterTags = ["Creep", "Boss", "Hero", "MainBase"];

    private float dragStart;
    private bool isDragging;
    private bool isWayHidden;
    private double heroesSeen = double.NegativeInfinity;
    private float barsMiddle = BarsMiddle;

    public bool ScrollEnabled { get; set; } = true;

    /// <summary>Units in a step while following, and the factor of a drag: at 0.5 the field stays under the pointer.</summary>
    public float Speed { get; set; } = 0.5f;

    public float MinCameraY { get; set; } = 2;

    /// <summary>Changes while a page opens or closes over the field: nobody is to see the way there.</summary>
    public float FollowCamYOffset
    {
        get;
        set => (field, isWayHidden) = (value, true);
    }

    /// <summary>How far below the middle of the view the heroes walk while nobody fights them: enemies come from above.</summary>
    public float LookAhead { get; set; }

    public bool FollowCam { get; set; } = true;

    /// <summary>Don't go back when the heroes do.</summary>
    public bool NoReverse { get; set; } = true;

    public float MaxScrollY { get; private set; }

    public bool ShouldUseAverageForFollowCam { get; set; }

    /// <summary>The player has dragged since the last reset.</summary>
    public bool HasManualScrolled { get; private set; }

    private static float MaxCameraY => WaypointManager.Instance.GetTopBasePosition().Y - RoomAbove;

    private float CameraY
    {
        get => Engine.Camera.Position.Y;
        set => Engine.Camera.Position = Engine.Camera.Position with { Y = value };
    }

    /// <summary>The heroes are about to stand somewhere else: the next picture shows them there, and the view follows them again.</summary>
    public void BeginRound(bool hasBossBars = false)
    {
        ResetCamera();
        (ShouldUseAverageForFollowCam, NoReverse, isWayHidden, heroesSeen) = (true, false, true, double.NegativeInfinity);
        barsMiddle = hasBossBars ? BossBarsMiddle : BarsMiddle;
    }

    /// <summary>Goes back to the beginning of the field, and follows again.</summary>
    public void ResetCamera()
    {
        HasManualScrolled = false;
        MaxScrollY = MinCameraY;
        Engine.One<UIUpdater>()?.SetFollowCam(true);
        MoveTowards(MinCameraY);
    }

    public void ToggleFollowCam(bool state) => (FollowCam, HasManualScrolled) = (state, false);

    /// <summary>
    /// Shows the end of the field, or the enemies themselves where they have no base. The view stays there until the player lets
    /// it follow the heroes again.
    /// </summary>
    public void ShowEnemyBase()
    {
        Engine.One<UIUpdater>()?.SetFollowCam(false);
        var enemies = FighterTags.SelectMany(Engine.Scene.WithTag).Where(fighter => fighter.Layer is Layers.EnemyUnit or Layers.EnemyBuilding).ToList();
        CameraY = enemies.Count == 0 || enemies.Exists(enemy => enemy.Layer == Layers.EnemyBuilding)
            ? MaxCameraY
            : enemies.Average(enemy => enemy.Position.Y) + (HeroHeight / 2) - barsMiddle;
        ClampCamera();
    }

    public void ToggleScrolling()
    {
        ScrollEnabled = !ScrollEnabled;
        FollowCam |= ScrollEnabled;
    }

    protected override void Started() => MaxScrollY = MinCameraY;

    protected override void LateFrame()
    {
        if (!ScrollEnabled || !Engine.IsShown || Engine.One<WaypointManager>()?.TopBaseWaypoint == null)
        {
            return;
        }

        if (FollowCam && !HasManualScrolled)
        {
            DoFollowCam();
        }

        isWayHidden = false;
        if (Engine.Input.IsHeld && Engine.One<UIUpdater>()?.FollowCameraToggle is not { Value: true } && Engine.Input.Pointer is { } pointer)
        {
            ManualScroll(Engine.Camera.ToField(pointer));
        }
        else
        {
            isDragging = false;
        }
    }

    private void DoFollowCam()
    {
        var (highest, sum, count) = (float.MinValue, 0f, 0);
        var heroes = Engine.Scene.Tagged("Hero");
        for (var i = 0; i < heroes.Count; i++)
        {
            var hero = heroes[i];
            if (hero.Layer == Layers.PlayerUnit)
            {
                (highest, sum, count) = (Math.Max(highest, hero.Position.Y), sum + hero.Position.Y, count + 1);
            }
        }

        if (count == 0)
        {
            if (Engine.Time > heroesSeen + DefeatSeconds)
            {
                ResetCamera();
            }

            return;
        }

        heroesSeen = Engine.Time;
        var followed = ShouldUseAverageForFollowCam ? sum / count : highest;
        MaxScrollY = Math.Max(MaxScrollY, followed);
        MoveTowards((NoReverse ? MaxScrollY : followed) + GetWayToFight(followed) + FollowCamYOffset);
        ClampCamera();
    }

    /// <summary>From the heroes' height to the middle of all who fight. The enemies' base doesn't: it comes into sight on the way there.</summary>
    private float GetWayToFight(float heroes)
    {
        var (lowest, highest, hasEnemies) = (0f, 0f, false);
        foreach (var tag in FighterTags)
        {
            var tagged = Engine.Scene.Tagged(tag);
            for (var i = 0; i < tagged.Count; i++)
            {
                var way = tagged[i].Position.Y - heroes;
                if (tagged[i].Layer != Layers.EnemyBuilding && Math.Abs(way) < FightReach)
                {
                    (lowest, highest) = (Math.Min(lowest, way), Math.Max(highest, way));
                    hasEnemies |= tagged[i].Layer == Layers.EnemyUnit;
                }
            }
        }

        return hasEnemies ? ((lowest + highest + HeroHeight) / 2) - barsMiddle : LookAhead;
    }

    private void ManualScroll(Vector2 pointer)
    {
        if (isDragging)
        {
            CameraY += (pointer.Y - dragStart) * Speed * -2;
            ClampCamera();
        }
        else if (!Engine.Input.IsOnInterface && !Engine.Scene.WithTag("PickUpItem").Any(chest => chest.Get<Collider>()!.Contains(pointer)))
        {
            Engine.One<UIUpdater>()?.SetFollowCam(false);
            (dragStart, HasManualScrolled, isDragging) = (pointer.Y, true, true);
        }
    }

    private void MoveTowards(float y)
    {
        var way = y - CameraY;
        var step = isWayHidden ? Math.Abs(way) : Math.Min(Speed, Math.Max(SlowestStep, EasedPart * Math.Abs(way)));
        CameraY += Math.Clamp(way, -step, step);
    }

    private void ClampCamera() => CameraY = Math.Clamp(CameraY, MinCameraY, Math.Max(MinCameraY, MaxCameraY));
}
