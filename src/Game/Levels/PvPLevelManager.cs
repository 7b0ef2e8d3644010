using Vellumbra.Text;

namespace Vellumbra.Levels;

/// <summary>The player's formation against another player's, which fights by itself. Time can run out.</summary>
public sealed class PvPLevelManager : Single<PvPLevelManager>, IManager
{
    private const string Loop = "BattleLoop";
    private const double CheckSeconds = 1;

    private readonly RoundChange change = new();
    private Action<WinningPlayer> completed = _ => { };
    private double startTime;
    private double lastFall;
    private bool isDecided;

    public bool IsRunning { get; private set; }

    public PvPMode Mode { get; private set; }

    public PlayerInfo AttackerInfo { get; private set; }

    public HeroFormation AttackerFormation { get; private set; }

    public PlayerInfo DefenderInfo { get; private set; }

    public HeroFormation DefenderFormation { get; private set; }

    /// <summary>By position.</summary>
    public OrderedDictionary<int, BattleUnit> PlayerHeroes { get; private set; } = [];

    public OrderedDictionary<int, BattleUnit> EnemyHeroes { get; private set; } = [];

    /// <summary>In seconds of the game.</summary>
    public double TimeLimit { get; set; } = 180;

    /// <summary>A fight in a league, whose result changes the player's rating.</summary>
    public static bool IsRanked(PvPMode mode) => mode is PvPMode.ELO_5v5 or PvPMode.ELO_9v9;

    public void SetAttacker(PlayerInfo player, HeroFormation formation) => (AttackerInfo, AttackerFormation) = (player, formation);

    public void SetDefender(PlayerInfo player, HeroFormation formation) => (DefenderInfo, DefenderFormation) = (player, formation);

    /// <param name="onCompleted">Told who has won when the player has seen it.</param>
    public void StartPvpBattle(PvPMode mode, Action<WinningPlayer> onCompleted)
    {
        SceneObjectUtils.CleanUpBattlefield(true);
        (Mode, completed, IsRunning, isDecided) = (mode, onCompleted, true, false);
        change.Begin(SetUpBattlefield, GiveUp);
        if (Engine.One<SpellManager>() is { } spells)
        {
            spells.AutoCast = IsRanked(Mode);
            spells.ShowSpells();
        }

        if (Engine.One<UIUpdater>() is { } bars)
        {
            bars.SetQuorrelStruggleOverlayVisibility(false);
            bars.SetSurrenderButtonActive(true);
        }
    }

    /// <summary>Ends the battle without a result.</summary>
    public void StopBattle()
    {
        if (!IsRunning)
        {
            return;
        }

        IsRunning = false;
        change.CallOff();
        StopRoutine(Loop);
        SceneObjectUtils.CleanUpBattlefield(true);
        if (Engine.One<SpellManager>() is { } spells)
        {
            spells.ClearOpponentSpells();
            spells.AutoCast = false;
        }

        StageManager.Instance.DropSurrenderQuestion();
        if (Engine.One<UIUpdater>() is { } bars)
        {
            bars.SetSurrenderButtonActive(false);
            bars.UpdateTimeLimit(null);
        }
    }

    public void Surrender()
    {
        if (IsRunning && !isDecided)
        {
            StopBattle();
            ShowStageFailed();
        }
    }

    public void OnCreepDeath(SceneObject killed, SceneObject? killer)
    {
        lastFall = Engine.Time;
        HeroManager.Instance.RemoveHeroObject(killed);
    }

    public bool AreAllPlayerHeroesDead() => PlayerHeroes.Values.All(hero => hero.IsGone);

    public bool AreAllEnemiesDead() => EnemyHeroes.Values.All(hero => hero.IsGone);

    private void GiveUp()
    {
        StopBattle();
        StageManager.Instance.ReturnFromPvp(Mode);
    }

    private void SetUpBattlefield()
    {
        ScrollManager.Instance.ResetCamera();
        ScrollManager.Instance.BeginRound();
        SceneObjectUtils.CleanUpBattlefield(true);
        MapManager.Instance.ChangeToRandomMap();
        SpawnHeroes();
        startTime = Engine.Time;
        StartRoutine(Loop, Watch());
    }

    private void SpawnHeroes()
    {
        var heroes = HeroManager.Instance;
        heroes.HeroMap.Clear();
        heroes.OpponentHeroMap.Clear();
        EnemyHeroes = SpawnTeam(DefenderInfo, DefenderFormation, UnitSide.Enemy, heroes.OpponentHeroMap);
        PlayerHeroes = SpawnTeam(AttackerInfo, AttackerFormation, UnitSide.Player, heroes.HeroMap);
        Engine.One<UIUpdater>()?.CreateHeroPortaits(PlayerHeroes.ToDictionary(hero => hero.Key, hero => hero.Value.Body!));
        if (IsRanked(Mode))
        {
            ShowOpponentInfo();
            Engine.One<SpellManager>()?.SetOpponentActiveSpells(DefenderInfo.PlayerId, DefenderFormation);
        }

        Engine.One<SpellManager>()?.ResetSpellButtons();
    }

    private static OrderedDictionary<int, BattleUnit> SpawnTeam(
        PlayerInfo player, HeroFormation formation, UnitSide side, Dictionary<JobBasedHeroViewModel, SceneObject> map)
    {
        FormationManager.Instance.SetActiveFormation(player.PlayerId, FormationKey.CLASSIC_PVP_DEFENCE, formation);
        var team = BattleUnit.SpawnTeam(player.PlayerId, side);
        foreach (var hero in team.Values)
        {
            map[(JobBasedHeroViewModel)hero.Ai.Value!.Combatant!] = hero.Body!;
        }

        return team;
    }

    private void ShowOpponentInfo()
    {
        var heroes = FormationManager.Instance.GetFormationHeroes(DefenderInfo.PlayerId).Values
            .Select(hero => $"{Markup.Literal(hero.Name)} ( Lv {hero.Level} {hero.ActiveJob.Job.Name} )");
        var rating = Engine.One<RankedPvPScript>()?.OpponentRecord?.Record.Rating;
        Engine.One<UIUpdater>()?.ShowLevelStart($"{Markup.Literal(DefenderInfo.Name)}\n( {rating} )", string.Join('\n', heroes), 0);
    }

    private IEnumerator<Wait> Watch()
    {
        while (true)
        {
            var left = TimeLimit - (Engine.Time - startTime);
            Engine.One<UIUpdater>()?.UpdateTimeLimit(left);
            Action? showResult = AreAllEnemiesDead() ? ShowStageComplete : AreAllPlayerHeroesDead() ? ShowStageFailed : left < 0 ? ShowDraw : null;
            if (showResult != null)
            {
                isDecided = true;
                if (showResult != ShowDraw)
                {
                    foreach (var winner in PlayerHeroes.Values.Concat(EnemyHeroes.Values))
                    {
                        winner.Celebrate();
                    }
                }

                yield return Wait.Seconds(lastFall + FallenBody.SeenSeconds - Engine.Time);
                StopBattle();
                showResult();
                yield break;
            }

            yield return Wait.Seconds(CheckSeconds);
        }
    }

    private void ShowStageComplete() => StageCompletePopup.ShowPvpVictory(DefenderInfo, () => completed(WinningPlayer.Attacker), Mode);

    private void ShowStageFailed() => StageCompletePopup.ShowPvpDefeat(DefenderInfo, () => completed(WinningPlayer.Defender), Mode, WinningPlayer.Defender);

    private void ShowDraw() => StageCompletePopup.ShowPvpDefeat(DefenderInfo, () => completed(WinningPlayer.Draw), Mode, WinningPlayer.Draw);
}
