namespace Vellumbra.Levels;

/// <summary>What all level managers share: who is on the field, and the loop that looks now and then whether the round is over.</summary>
public abstract class BattleLevelManager<T> : Single<T>, ILevelManager where T : BattleLevelManager<T>
{
    private const string Loop = "BattleLoop";

    private readonly RoundChange change = new();

    public abstract int CurrentLevel { get; }

    /// <summary>By position.</summary>
    public Dictionary<int, BattleUnit> PlayerHeroes { get; } = [];

    public List<BattleUnit> Enemies { get; } = [];

    protected bool IsCurrent => StageManager.Instance.CurrentLevelManager == this;

    public bool AreAllPlayerHeroesDead() => PlayerHeroes.Values.All(hero => hero.IsDead);

    /// <summary>One at 0 health may still call others with its last breath, so it counts until it is gone.</summary>
    public bool AreAllEnemiesDead() => Enemies.TrueForAll(enemy => enemy.IsGone);

    public virtual void OnCreepDeath(SceneObject killed, SceneObject? killer)
    {
        if (killed.Layer == Layers.EnemyUnit)
        {
            PayForKill(killed.Position, GetGoldForKill());
        }
        else if (killed.Layer == Layers.PlayerUnit && killed.Tag == "Hero")
        {
            HeroManager.Instance.RemoveHeroObject(killed);
        }
    }

    public virtual void AddNewCreep(SceneObject creep) => Enemies.Add(new(creep.Get<AIInterface>()));

    public virtual void Stop()
    {
        change.CallOff();
        StopRoutine(Loop);
        if (IsCurrent)
        {
            ClearBattlefield(true);
        }
    }

    public abstract void Resume();

    public abstract void Surrender();

    protected abstract double GetGoldForKill();

    /// <summary>Sets up a round behind a black screen, then runs its loop.</summary>
    protected void ChangeRound(Action setUp, Func<IEnumerator<Wait>> loop)
    {
        StopRoutine(Loop);
        change.Begin(
            () =>
            {
                setUp();
                StartRoutine(Loop, loop());
            },
            GiveUp);
    }

    /// <summary>The battle could not be set up.</summary>
    protected virtual void GiveUp() => Stop();

    /// <param name="all">The heroes as well.</param>
    protected void ClearBattlefield(bool all)
    {
        Enemies.Clear();
        SceneObjectUtils.CleanUpBattlefield(all);
    }

    protected void SpawnHeroes(IEnumerable<KeyValuePair<int, JobBasedHeroViewModel>> heroes, Func<int, Vector2> placeOf, float goalY)
    {
        PlayerHeroes.Clear();
        HeroManager.Instance.HeroMap.Clear();
        foreach (var (position, hero) in heroes)
        {
            var place = placeOf(position);
            PlayerHeroes[position] = BattleUnit.Spawn(hero, UnitSide.Player, place, place with { Y = goalY });
            HeroManager.Instance.HeroMap[hero] = PlayerHeroes[position].Body!;
        }
    }

    /// <summary>Where the player's hero of this position comes onto the field.</summary>
    protected static Vector2 PlaceInFormation(int position) => WaypointManager.Instance.GetBottomSpawnPosition() + BattleUnit.PlaceInFormation(position);

    private void PayForKill(Vector2 place, double gold)
    {
        if (Engine.IsShown && Engine.One<UIUpdater>()?.IsFieldCovered != true)
        {
            var parts = PrefabFactory.Instance;
            SceneObjectUtils.SpawnCollectibles(Engine.Camera, place, parts.GetGamePrefab("coin_00000")!, CollectibleType.Gold, 1, 3);
            SceneObjectUtils.ShowGoldText(parts.GetUIPrefab("FloatingTextPrefab"), place, gold);
        }

        CurrencyManager.Instance.AddCurrency(CurrencyType.Gold, gold, true);
    }
}
