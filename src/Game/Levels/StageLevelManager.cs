namespace Vellumbra.Levels;

/// <summary>
/// A battle that the player has chosen, with a result. Each kind says who fights, when it is over and what it brings. How it
/// begins and how it ends is the same for all, so that nothing of one battle is left for the next: whichever way it ends, what
/// was decided is kept at once, and the player is home again. The result's buttons only lead on.
/// </summary>
public abstract class StageLevelManager<T> : BattleLevelManager<T> where T : StageLevelManager<T>
{
    private const double CheckSeconds = 1;
    private const int Chests = 3;

    private Func<bool, int, Action?> completed = (_, _) => null;
    private double lastFall;

    /// <summary>False as soon as it is decided.</summary>
    public bool IsRunning { get; private set; }

    /// <summary>The player has not waited for the end.</summary>
    public bool HasGivenUp { get; private set; }

    /// <summary>The heroes cast their spells by themselves.</summary>
    protected virtual bool CastsSpells => false;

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
            StageManager.Instance.DropSurrenderQuestion();
            if (Engine.One<SpellManager>() is { } spells)
            {
                spells.HideSpells();
                spells.ClearOpponentSpells();
                spells.AutoCast = false;
            }

            if (Engine.One<UIUpdater>() is { } bars)
            {
                bars.SetSurrenderButtonActive(false);
                bars.HideBossPortraits();
                bars.UpdateTimeLimit(null);
            }
        }

        base.Stop();
    }

    /// <summary>Begins the present level anew.</summary>
    public override void Resume()
    {
        if (!IsCurrent)
        {
            return;
        }

        (IsRunning, HasGivenUp) = (true, false);
        StatTracker.Instance.ResetStats();
        Engine.TimeScale = AppliedBonusHelper.GetGameSpeed();
        if (Engine.One<SpellManager>() is { } spells)
        {
            spells.AutoCast = CastsSpells;
            spells.ShowSpells();
        }

        Engine.One<UIUpdater>()?.SetSurrenderButtonActive(true);
        BeginRounds(SetUpBattle);
    }

    /// <summary>The question whether to give up may be answered when the battle is over.</summary>
    public override void Surrender()
    {
        if (IsRunning)
        {
            HasGivenUp = true;
            End(ShowStageFailed);
        }
    }

    /// <param name="onCompleted">
    /// Told whether the battle was won, and the level reached, as soon as that is decided. It keeps what must be kept, and says
    /// what the player is led to when he has seen the result.
    /// </param>
    protected void Begin(Func<bool, int, Action?> onCompleted)
    {
        completed = onCompleted;
        Resume();
    }

    /// <summary>Sets up the present level for heroes who come fresh onto the field.</summary>
    protected abstract void SetUpBattle();

    /// <summary>Looks whether the battle is over.</summary>
    /// <returns>Shows the result; nothing while the battle goes on.</returns>
    protected abstract Action? FindResult();

    protected abstract void ShowStageFailed();

    /// <returns>What the result's button leads to.</returns>
    protected Action? Complete(bool won) => completed(won, CurrentLevel);

    protected sealed override void GiveUp()
    {
        Action? leadOn = null;
        End(() => leadOn = Complete(false));
        leadOn?.Invoke();
    }

    /// <summary>Lays out the present level.</summary>
    /// <param name="hasAdChest">One of the chests may offer more for watching an ad.</param>
    protected void LayField(string map, int placeId, bool hasAdChest)
    {
        MapManager.Instance.ChangeMap(map, placeId ^ (CurrentLevel + 137));
        PickUpsManager.Instance.SpawnPickUps(Chests, 1, noCrystals: false, hasAdChest);
    }

    /// <summary>Sends the heroes of the formation in force, and shows their faces and spells.</summary>
    protected void SpawnFormation(IEnumerable<KeyValuePair<int, JobBasedHeroViewModel>> heroes, Func<int, Vector2> placeOf, float goalY)
    {
        SpawnHeroes(heroes, placeOf, goalY);
        ShowHeroes();
    }

    /// <summary>Shows the faces and spells of those who have come onto the field.</summary>
    protected void ShowHeroes()
    {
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

    protected sealed override IEnumerator<Wait> RunRound()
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
                if (AreAllEnemiesDead() || AreAllPlayerHeroesDead())
                {
                    Enemies.Concat(PlayerHeroes.Values).ToList().ForEach(winner => winner.Celebrate());
                }

                yield return Wait.Seconds(lastFall + FallenBody.SeenSeconds - Engine.Time);
                End(showResult);
                yield break;
            }
        }
    }

    /// <summary>The only end of a battle that no other has cut short.</summary>
    private void End(Action showResult)
    {
        Stop();
        Engine.Guard(showResult);
        if (IsCurrent)
        {
            StageManager.Instance.ResumeQuorrelStruggle();
        }

        ServerManager.Instance.SaveManagersState();
    }
}
