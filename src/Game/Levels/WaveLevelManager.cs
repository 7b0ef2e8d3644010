namespace Vellumbra.Levels;

/// <summary>A battle that goes on from level to level: the enemies' base must fall, or their bosses.</summary>
public abstract class WaveLevelManager<T> : StageLevelManager<T> where T : WaveLevelManager<T>
{
    private const float BannerDelay = 1;

    /// <summary>The base stands so far before the field's end that it is seen below the bars.</summary>
    private const float RoomBehindBase = 6;

    private int level = 1;
    private BattleUnit enemyMainBase;

    public sealed override int CurrentLevel => level;

    /// <summary>This level has bosses in place of a base.</summary>
    public abstract bool IsBossLevel { get; }

    public bool IsEnemyBaseDestroyed => enemyMainBase.IsDead;

    protected abstract BattleStageBase BattleStage { get; }

    protected virtual bool HasAdChest => true;

    protected bool IsLevelCleared => IsBossLevel ? AreAllEnemiesDead() : IsEnemyBaseDestroyed;

    /// <summary>How far the enemies come as long as they see no hero.</summary>
    private static float FirstWaypoint => WaypointManager.Instance.GetLanePath(Lane.Middle, up: false)[0].Y;

    /// <inheritdoc cref="StageLevelManager{T}.Begin"/>
    protected void Begin(int firstLevel, Action<BattleResult> onCompleted)
    {
        level = firstLevel;
        Begin(onCompleted);
    }

    protected sealed override void SetUpBattle() => SetUpLevel(isStart: true);

    /// <summary>On to the next level, with the heroes as they are.</summary>
    protected void EnterNextLevel() => ChangeRound(
        () =>
        {
            level++;
            SetUpLevel(isStart: false);
        },
        heroesStay: true);

    /// <param name="isStart">The heroes come fresh onto the field; else they go on.</param>
    protected virtual void PlaceUnits(bool isStart)
    {
        if (isStart)
        {
            SpawnHeroes();
        }
        else
        {
            ResetHeroPositions();
            ResetPlayerCreepPositions();
        }

        if (IsBossLevel)
        {
            SpawnBosses();
        }
        else
        {
            SpawnEnemyBase();
            SpawnWave();
        }
    }

    protected abstract void SpawnHeroes();

    protected abstract List<UnitViewModel> GetWave();

    protected abstract List<UnitViewModel> GetBosses();

    protected abstract double GetEnemyBaseHealth();

    protected abstract void SaveProgress();

    /// <summary>Tells who comes: how many of a kind, how strong, and what they strike with.</summary>
    protected void Announce(string title, IEnumerable<UnitViewModel> units)
    {
        var lines = units
            .GroupBy(unit => $"{unit.Name} ({UiUtils.AbbreviateNumber(unit.PowerRating, 1)})")
            .Select(kind => $"{kind.Count()} x {kind.Key} ({UiUtils.ColoredName(kind.First().MainAttack!.ElementType)})");
        Engine.One<UIUpdater>()?.ShowLevelStart($"{BattleStage.Name}\n{title}", string.Join('\n', lines), BannerDelay);
    }

    private void SetUpLevel(bool isStart)
    {
        LayField(RandomGenerator.Random(BattleStage.UsableMaps), BattleStage.Id, HasAdChest);
        Engine.One<UIUpdater>()?.UpdateLevel(level);
        PlaceUnits(isStart);
        SaveProgress();
    }

    private void SpawnEnemyBase()
    {
        var tower = SceneObjectUtils.Spawn(PrefabFactory.Instance.GetGamePrefab("PlayerMainBase")!, WaypointManager.Instance.GetTopBasePosition() - new Vector2(0, RoomBehindBase));
        tower.Layer = Layers.EnemyBuilding;
        tower.Active = true;
        var ai = tower.Get<AIInterface>()!;
        ai.SetMaxHealth(GetEnemyBaseHealth());
        ai.SetupOverlay();
        enemyMainBase = new(ai);
    }

    private void SpawnWave()
    {
        var wave = GetWave();
        SpawnAtTop(wave, 0, FirstWaypoint, isBoss: false);
        Announce($"Level {level}", wave);
    }

    private void SpawnBosses()
    {
        var bosses = GetBosses();
        SpawnAtTop(bosses, 0, FirstWaypoint, isBoss: true);
        Announce(" Boss Wave!", bosses);
        After(BannerDelay, PlayBossCall);
    }

    private void ResetHeroPositions()
    {
        var goal = WaypointManager.Instance.GetTopBasePosition().Y;
        foreach (var (position, hero) in PlayerHeroes)
        {
            var place = PlaceInFormation(position);
            hero.MoveTo(place, place with { Y = goal });
        }
    }

    private static void ResetPlayerCreepPositions()
    {
        var waypoints = WaypointManager.Instance;
        foreach (var creep in Engine.Current.Scene.WithTag("Creep").Where(one => one.Layer == Layers.PlayerUnit))
        {
            new BattleUnit(creep.Get<AIInterface>()).MoveTo(waypoints.GetBottomSpawnPosition(), waypoints.GetTopBasePosition());
        }
    }
}
