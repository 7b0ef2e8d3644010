namespace Vellumbra.Levels;

/// <summary>
/// What all battles share: who is on the field, how a round begins behind a black screen, and the loop that looks now and then
/// whether it is over. Battles with a result derive from <see cref="StageLevelManager{T}"/>.
/// </summary>
public abstract class BattleLevelManager<T> : Single<T>, ILevelManager where T : BattleLevelManager<T>
{
    private const string Loop = "BattleLoop";
    private const float FadeSeconds = 0.5f;

    /// <summary>The newest change of rounds; none once the battle has ended.</summary>
    private object? change;

    public abstract int CurrentLevel { get; }

    /// <summary>By position.</summary>
    public OrderedDictionary<int, BattleUnit> PlayerHeroes { get; protected set; } = [];

    public List<BattleUnit> Enemies { get; } = [];

    /// <summary>The enemies' bars take room at the top of the field.</summary>
    protected virtual bool HasBossBars => false;

    protected bool IsCurrent => StageManager.Instance.CurrentLevelManager == this;

    /// <summary>One at 0 health may still call others with its last breath, so each counts until it is gone.</summary>
    public bool AreAllPlayerHeroesDead() => PlayerHeroes.Values.All(hero => hero.IsGone);

    public bool AreAllEnemiesDead() => Enemies.TrueForAll(enemy => enemy.IsGone);

    public virtual void OnCreepDeath(SceneObject killed, SceneObject? killer)
    {
        if (killed.Tag == "Hero")
        {
            HeroManager.Instance.RemoveHeroObject(killed);
        }
        else if (killed.Layer == Layers.EnemyUnit && GetGoldForKill() is > 0 and var gold)
        {
            PayForKill(killed.Position, gold * (1 + ResearchManager.GetBonus(ResearchType.GoldDropAmount)));
        }
    }

    public virtual void AddNewCreep(SceneObject creep) => Enemies.Add(new(creep.Get<AIInterface>()));

    public virtual void Stop()
    {
        change = null;
        StopRoutine(Loop);
        if (IsCurrent)
        {
            ClearBattlefield(true);
        }
    }

    public abstract void Resume();

    public abstract void Surrender();

    protected abstract double GetGoldForKill();

    /// <summary>Looks after the round that has been set up, until another begins or the battle ends.</summary>
    protected abstract IEnumerator<Wait> RunRound();

    /// <summary>Sets up another round as soon as the screen is black, unless the battle ends or a newer one begins meanwhile.</summary>
    /// <param name="darkness">How dark the screen is at first.</param>
    protected void ChangeRound(Action setUp, bool heroesStay, float darkness = 0)
    {
        StopRoutine(Loop);
        BorderScript.Instance.HideBorders();
        var mine = change = new object();
        var screen = ScreenTransitionScript.Instance;
        screen.FadeIn(FadeSeconds, () =>
        {
            if (change == mine)
            {
                try
                {
                    ScrollManager.Instance.BeginRound(HasBossBars);
                    ClearBattlefield(!heroesStay);
                    setUp();
                    StartRoutine(Loop, RunRound());
                }
                catch (Exception e)
                {
                    // Better no battle than a screen that stays black.
                    Engine.Report(e);
                    GiveUp();
                    Engine.One<OkayDialog>()?.Show("This battle could not be prepared.");
                }
            }

            screen.FadeOut(FadeSeconds, FadeSeconds);
        }, darkness);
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

    /// <summary>Brings creeps or bosses onto the field, so far behind its upper end. Creeps who strike from afar start farther back.</summary>
    protected void SpawnAtTop(List<UnitViewModel> units, float behind, float goalY, bool isBoss)
    {
        foreach (var unit in units)
        {
            var place = WaypointManager.Instance.GetTopBasePosition() + new Vector2(0, isBoss ? behind : behind + unit.MainAttack!.BaseRange);
            Enemies.Add(BattleUnit.SpawnEnemy(unit, place, goalY, isBoss));
        }
    }

    /// <summary>Where the player's hero of this position comes onto the field.</summary>
    protected static Vector2 PlaceInFormation(int position) => WaypointManager.Instance.GetBottomSpawnPosition() + BattleUnit.PlaceInFormation(position);

    private void PayForKill(Vector2 place, double gold)
    {
        if (Engine.IsShown && Engine.One<UIUpdater>()?.IsFieldHidden != true)
        {
            var parts = PrefabFactory.Instance;
            SceneObjectUtils.SpawnCollectibles(Engine.Camera, place, parts.GetGamePrefab("coin_00000")!, CollectibleType.Gold, 1, 3);
            SceneObjectUtils.ShowGoldText(parts.GetUIPrefab("FloatingTextPrefab"), place, gold);
        }

        CurrencyManager.Instance.AddCurrency(CurrencyType.Gold, gold, countAsEarned: true);
    }
}
