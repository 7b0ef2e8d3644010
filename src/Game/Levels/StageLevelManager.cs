namespace Vellumbra.Levels;

/// <summary>A battle that the player has chosen: the formation fights, and there is a result.</summary>
public abstract class StageLevelManager<T> : BattleLevelManager<T> where T : StageLevelManager<T>
{
    private const double CheckSeconds = 1;
    private const int Chests = 3;

    private Action<bool, int> completed = (_, _) => { };
    private double lastFall;

    public bool IsRunning { get; private set; }

    public override void OnCreepDeath(SceneObject killed, SceneObject? killer)
    {
        lastFall = Engine.Time;
        base.OnCreepDeath(killed, killer);
    }

    public override void Stop()
    {
        IsRunning = false;
        if (IsCurrent)
        {
            Engine.One<UIUpdater>()?.SetSurrenderButtonActive(false);
            StageManager.Instance.DropSurrenderQuestion();
        }

        base.Stop();
    }

    /// <summary>Begins the present level anew.</summary>
    public override void Resume()
    {
        if (IsCurrent)
        {
            Enter();
        }
    }

    /// <summary>The question whether to give up may be answered when the battle is over.</summary>
    public override void Surrender()
    {
        if (IsRunning)
        {
            Stop();
            ShowStageFailed();
        }
    }

    /// <param name="onCompleted">Told whether the battle was won, and the level reached.</param>
    protected void Begin(Action<bool, int> onCompleted)
    {
        completed = onCompleted;
        Enter();
    }

    /// <summary>Sets up the present level for heroes who come fresh onto the field.</summary>
    protected abstract void SetUpBattle();

    /// <summary>Looks whether the battle is over.</summary>
    /// <returns>Shows the result; nothing while the battle goes on.</returns>
    protected abstract Action? FindResult();

    protected abstract void ShowStageFailed();

    protected void Complete(bool won) => completed(won, CurrentLevel);

    protected void ChangeLevel(Action setUp) => ChangeRound(setUp, Watch);

    protected override void GiveUp()
    {
        Stop();
        Complete(false);
    }

    /// <summary>Clears away the enemies and lays out the present level.</summary>
    /// <param name="hasAdChest">One of the chests may offer more for watching an ad.</param>
    protected void LayField(string map, int placeId, bool hasBossBars, bool hasAdChest)
    {
        ScrollManager.Instance.BeginRound(hasBossBars);
        ClearBattlefield(false);
        MapManager.Instance.ChangeMap(map, placeId ^ (CurrentLevel + 137));
        PickUpsManager.Instance.SpawnPickUps(Chests, 1, false, hasAdChest);
    }

    /// <summary>Sends the heroes of the formation in force, and shows their faces and spells.</summary>
    protected void SpawnFormation(IEnumerable<KeyValuePair<int, JobBasedHeroViewModel>> heroes, Func<int, Vector2> placeOf, float goalY)
    {
        SpawnHeroes(heroes, placeOf, goalY);
        Engine.One<UIUpdater>()?.CreateHeroPortaits(PlayerHeroes.ToDictionary(hero => hero.Key, hero => hero.Value.Body!));
        Engine.One<SpellManager>()?.ResetSpellButtons();
    }

    protected void PlayBossCall()
    {
        if (Engine.One<UIUpdater>() is { } bars && SFXCollection.Instance.BossClips is { Count: > 0 } clips)
        {
            SceneObjectUtils.PlaySound(bars.Object, Chance.Show.Pick(clips));
        }
    }

    private void Enter()
    {
        ClearBattlefield(true);
        IsRunning = true;
        Engine.One<SpellManager>()?.ShowSpells();
        if (Engine.One<UIUpdater>() is { } bars)
        {
            bars.SetSurrenderButtonActive(true);
            bars.SetQuorrelStruggleOverlayVisibility(false);
        }

        ChangeLevel(SetUpBattle);
    }

    private IEnumerator<Wait> Watch()
    {
        while (true)
        {
            yield return Wait.Seconds(CheckSeconds);
            if (!IsCurrent)
            {
                yield break;
            }

            if (FindResult() is { } showResult)
            {
                // From now on it can't be given up any more.
                IsRunning = false;
                foreach (var hero in PlayerHeroes.Values)
                {
                    hero.Celebrate();
                }

                yield return Wait.Seconds(lastFall + FallenBody.SeenSeconds - Engine.Time);
                Stop();
                showResult();
                yield break;
            }
        }
    }
}
