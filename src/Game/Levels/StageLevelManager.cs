namespace Vellumbra.Levels;

/// <summary>
/// A battle that the player has chosen, with a result. Each kind says who fights, when it is over and what it brings. How it
/// begins and how it ends is the same for all, so that nothing of one battle is left for the next. Whichever way it ends, the
/// result is the player's in the step that decides it: he may close the game while the winners cheer.
/// </summary>
public abstract class StageLevelManager<T> : BattleLevelManager<T> where T : StageLevelManager<T>
{
    private const double CheckSeconds = 1;
    private const int Chests = 3;

    /// <summary>A screen that is black already would count as behind its fade.</summary>
    private const float AlmostBlack = 0.99f;

    private Action<BattleResult> completed = _ => { };
    private double lastFall;

    /// <summary>False as soon as it is decided.</summary>
    public bool IsRunning { get; private set; }

    /// <summary>The heroes cast their spells by themselves.</summary>
    protected virtual bool CastsSpells => false;

    /// <summary>The last enemy has fallen, and nobody else can come.</summary>
    protected virtual bool IsWon => AreAllEnemiesDead();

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

        (IsRunning, lastFall) = (true, Engine.Time);
        StatTracker.Instance.ResetStats();
        Engine.TimeScale = AppliedBonusHelper.GetGameSpeed();
        if (Engine.One<SpellManager>() is { } spells)
        {
            spells.AutoCast = CastsSpells;
            spells.ShowSpells();
        }

        Engine.One<UIUpdater>()?.SetSurrenderButtonActive(true);

        // The page that led here has closed, and nobody is to see the empty field behind it.
        ClearBattlefield(true);
        ChangeRound(SetUpBattle, heroesStay: false, AlmostBlack);
    }

    /// <summary>The question whether to give up may be answered when the battle is over.</summary>
    public override void Surrender()
    {
        if (IsRunning)
        {
            var result = Decide(WinningPlayer.Defender, GetResult);
            if (result.Next is { IsAutomatic: true })
            {
                result.Next = null;
            }

            End(result);
        }
    }

    /// <param name="onCompleted">Told in the step that decides the battle. It keeps what must be kept, and says what the player is led to.</param>
    protected void Begin(Action<BattleResult> onCompleted)
    {
        completed = onCompleted;
        Resume();
    }

    /// <summary>Sets up the present level for heroes who come fresh onto the field.</summary>
    protected abstract void SetUpBattle();

    /// <summary>Looks whether the battle is over. Who still stands when the last enemy falls has won.</summary>
    protected virtual WinningPlayer? FindWinner() => IsWon ? WinningPlayer.Attacker : AreAllPlayerHeroesDead() ? WinningPlayer.Defender : null;

    /// <summary>Works out what the end of the battle brings.</summary>
    protected abstract BattleResult GetResult(WinningPlayer winner);

    protected sealed override void GiveUp()
    {
        var result = Decide(WinningPlayer.Defender, winner => new(winner));
        ComeHome(result);
        result.LeadOn?.Invoke();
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

    protected void PlayBossCall() => Engine.One<UIUpdater>()?.PlayOneOf(SFXCollection.Instance.BossClips);

    protected sealed override IEnumerator<Wait> RunRound()
    {
        WinningPlayer? winner;
        do
        {
            // A victory counts from the last blow on. For all else there is time: poison may fell an enemy after the last hero.
            var next = Engine.Time + CheckSeconds - 1e-6;
            do
            {
                yield return Wait.Frame;
            }
            while (!IsWon && Engine.Time < next);

            if (!IsCurrent)
            {
                yield break;
            }

            winner = FindWinner();
        }
        while (winner == null);

        var result = Decide(winner.Value, GetResult);
        if (AreAllEnemiesDead() || AreAllPlayerHeroesDead())
        {
            Enemies.Concat(PlayerHeroes.Values).ToList().ForEach(one => one.Celebrate());
        }

        yield return Wait.Seconds(lastFall + FallenBody.SeenSeconds - Engine.Time);
        End(result);
    }

    /// <summary>Gives the result and saves it, all in this step. From now on the battle can't be given up any more.</summary>
    private BattleResult Decide(WinningPlayer winner, Func<WinningPlayer, BattleResult> getResult)
    {
        IsRunning = false;
        BattleResult? result = null;
        Engine.Guard(() => (result = getResult(winner)).Give());
        result ??= new(winner);
        Engine.Guard(() => completed(result));
        ServerManager.Instance.SaveManagersState();
        return result;
    }

    /// <summary>Shows the player at home what he has already. Whatever fails there, he goes on.</summary>
    private void End(BattleResult result)
    {
        ComeHome(result);
        try
        {
            StageCompletePopup.Instance.Show(result);
        }
        catch (Exception e)
        {
            Engine.Report(e);
            StageCompletePopup.Instance.Close();
            result.LeadOn?.Invoke();
        }
    }

    private void ComeHome(BattleResult result)
    {
        StageManager.Instance.ResumeQuorrelStruggle();
        Engine.Guard(() => result.AtHome?.Invoke());
    }
}
