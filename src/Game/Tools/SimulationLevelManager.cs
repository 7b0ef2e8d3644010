namespace Vellumbra.Tools;

/// <summary>
/// A battle between the active formations of two players, without waves, rewards or a stage: for the simulator, tests,
/// measurements and pictures.
/// </summary>
public sealed class SimulationLevelManager : Single<SimulationLevelManager>
{
    /// <summary>Shows the time that is left, if there is somebody to look.</summary>
    public Label? TimeLimitLabel { get; set; }

    public List<BattleUnit> PlayerHeroes { get; } = [];

    public List<BattleUnit> EnemyHeroes { get; } = [];

    /// <summary>Fights from below.</summary>
    public string Player1Id { get; set; } = "";

    /// <summary>Fights from above.</summary>
    public string Player2Id { get; set; } = "";

    public Action<WinningPlayer>? BattleEndCallback { get; set; }

    public double BattleStartTime { get; private set; }

    public double TimeLimitSeconds { get; set; } = 180;

    /// <summary>The end of the battle takes everybody off the field.</summary>
    public bool CleanUpOnEnd { get; set; }

    public static void PrepareMap() => MapManager.Instance.ChangeToRandomMap();

    public void StartBattle()
    {
        SceneObjectUtils.CleanUpBattlefield(full: true);
        SpawnHeroes();
        BattleStartTime = Engine.Time;
        StartRoutine(nameof(CountDownTimeLimit), CountDownTimeLimit());
    }

    public void StopBattle()
    {
        StopRoutine(nameof(CountDownTimeLimit));
        if (CleanUpOnEnd)
        {
            SceneObjectUtils.CleanUpBattlefield(full: true);
        }
    }

    public bool AreAllPlayerHeroesDead() => PlayerHeroes.TrueForAll(hero => hero.IsDead);

    public bool AreAllEnemiesDead() => EnemyHeroes.TrueForAll(hero => hero.IsDead);

    private void SpawnHeroes()
    {
        PlayerHeroes.Clear();
        EnemyHeroes.Clear();
        PlayerHeroes.AddRange(BattleUnit.SpawnTeam(Player1Id, UnitSide.Player).Values);
        EnemyHeroes.AddRange(BattleUnit.SpawnTeam(Player2Id, UnitSide.Enemy).Values);
    }

    private IEnumerator<Wait> CountDownTimeLimit()
    {
        WinningPlayer? winner = null;
        while (true)
        {
            var left = TimeLimitSeconds - (Engine.Time - BattleStartTime);
            TimeLimitLabel?.Text = UiUtils.FormatDuration(TimeSpan.FromSeconds(left), 2);
            winner = AreAllEnemiesDead() ? WinningPlayer.Attacker
                : AreAllPlayerHeroesDead() ? WinningPlayer.Defender
                : left < 0 ? WinningPlayer.Draw
                : null;
            if (winner != null)
            {
                break;
            }

            yield return Wait.Seconds(1);
        }

        TimeLimitLabel?.Text = "";
        StopBattle();

        // The next battle may begin in there. It must not begin inside this one's last step, or two that end at once would never stop.
        Engine.Post(() => BattleEndCallback?.Invoke(winner.Value));
    }
}
