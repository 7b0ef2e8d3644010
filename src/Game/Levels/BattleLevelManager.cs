namespace Vellumbra.Levels;

/// <summary>
/// What all level managers share: who is on the field, the change to a new round behind a black screen, and the loop that
/// looks now and then whether the round is over.
/// </summary>
public abstract class BattleLevelManager<T> : Single<T>, ILevelManager where T : BattleLevelManager<T>
{
    private const float FadeSeconds = 0.5f;

    private const string Loop = "BattleLoop";

    /// <summary>The newest change; it is void once the manager has been stopped.</summary>
    private object? change;

    public abstract int CurrentLevel { get; }

    /// <summary>By position.</summary>
    public Dictionary<int, BattleUnit> PlayerHeroes { get; } = [];

    public List<BattleUnit> Enemies { get; } = [];

    protected bool IsCurrent => StageManager.Instance.CurrentLevelManager == this;

    public bool AreAllPlayerHeroesDead() => PlayerHeroes.Values.All(hero => hero.IsDead);

    public bool AreAllEnemiesDead() => Enemies.TrueForAll(enemy => enemy.IsDead);

    public virtual void OnCreepDeath(SceneObject killed, SceneObject? killer)
    {
        Enemies.RemoveAll(enemy => enemy.Body == killed);
        if (killed.Layer == Layers.EnemyUnit)
        {
            PayForKill(killed.Position, GetGoldForKill());
        }
        else if (killed.Layer == Layers.PlayerUnit && killed.Tag == "Hero")
        {
            HeroManager.Instance.RemoveHeroObject(killed);
        }
    }

    public void AddNewCreep(SceneObject creep) => Enemies.Add(new(creep.Get<AIInterface>()));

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

    /// <summary>Sets up a round as soon as the screen is black, unless the manager is stopped or another round asked for meanwhile.</summary>
    protected void ChangeRound(Action setUp, Func<IEnumerator<Wait>> loop)
    {
        BorderScript.Instance.HideBorders();
        StopRoutine(Loop);
        var mine = change = new object();
        var screen = ScreenTransitionScript.Instance;
        screen.FadeIn(FadeSeconds, () =>
        {
            if (change == mine && IsCurrent)
            {
                try
                {
                    setUp();
                    StartRoutine(Loop, loop());
                }
                catch (Exception e)
                {
                    // Better an empty field than a screen that stays black.
                    Engine.Report(e);
                    Stop();
                    Engine.One<OkayDialog>()?.Show("This battle could not be prepared.");
                }
            }

            screen.FadeOut(FadeSeconds, FadeSeconds);
        });
    }

    /// <param name="all">The heroes as well.</param>
    protected void ClearBattlefield(bool all)
    {
        Enemies.Clear();
        SceneObjectUtils.CleanUpBattlefield(all);
    }

    /// <summary>The place of a position in the formation: rows of three, the first in front.</summary>
    protected static Vector2 PlaceInFormation(int position)
    {
        var (row, column) = Math.DivRem(position, 3);
        return WaypointManager.Instance.GetBottomSpawnPosition() + new Vector2((5 * column) - 5, -4 * row);
    }

    private void PayForKill(Vector2 place, double gold)
    {
        if (Engine.IsShown)
        {
            var parts = PrefabFactory.Instance;
            SceneObjectUtils.SpawnCollectibles(Engine.Camera, place, parts.GetGamePrefab("coin_00000")!, CollectibleType.Gold, 1, 3);
            SceneObjectUtils.ShowGoldText(parts.GetUIPrefab("FloatingTextPrefab"), place, gold);
        }

        CurrencyManager.Instance.AddCurrency(CurrencyType.Gold, gold, true);
    }
}
