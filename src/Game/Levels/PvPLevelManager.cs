using Vellumbra.Text;

namespace Vellumbra.Levels;

/// <summary>The player's formation against another player's, which fights by itself. Time can run out.</summary>
public sealed class PvPLevelManager : StageLevelManager<PvPLevelManager>, IManager
{
    private WinningPlayer winner;
    private double startTime;

    public override int CurrentLevel => 1;

    public PvPMode Mode { get; private set; }

    public PlayerInfo AttackerInfo { get; private set; }

    public HeroFormation AttackerFormation { get; private set; }

    public PlayerInfo DefenderInfo { get; private set; }

    public HeroFormation DefenderFormation { get; private set; }

    /// <summary>By position.</summary>
    public OrderedDictionary<int, BattleUnit> EnemyHeroes { get; private set; } = [];

    /// <summary>In seconds of the game.</summary>
    public double TimeLimit { get; set; } = 180;

    protected override bool CastsSpells => IsRanked(Mode);

    private double TimeLeft => TimeLimit - (Engine.Time - startTime);

    /// <summary>A fight in a league, whose result changes the player's rating.</summary>
    public static bool IsRanked(PvPMode mode) => PvpConstants.RankedLeagues.ContainsKey(mode);

    public void SetAttacker(PlayerInfo player, HeroFormation formation) => (AttackerInfo, AttackerFormation) = (player, formation);

    public void SetDefender(PlayerInfo player, HeroFormation formation) => (DefenderInfo, DefenderFormation) = (player, formation);

    /// <param name="onCompleted">Told who has won, as soon as that is decided.</param>
    public void StartPvpBattle(PvPMode mode, Action<WinningPlayer>? onCompleted)
    {
        (Mode, winner) = (mode, WinningPlayer.Defender);
        Begin((_, _) =>
        {
            onCompleted?.Invoke(winner);
            return () => StageManager.Instance.ReturnFromPvp(mode);
        });
    }

    protected override void SetUpBattle()
    {
        MapManager.Instance.ChangeToRandomMap();
        HeroManager.Instance.HeroMap.Clear();
        HeroManager.Instance.OpponentHeroMap.Clear();
        EnemyHeroes = SpawnTeam(DefenderInfo, DefenderFormation, UnitSide.Enemy, HeroManager.Instance.OpponentHeroMap);
        Enemies.AddRange(EnemyHeroes.Values);
        PlayerHeroes.Clear();
        foreach (var (position, hero) in SpawnTeam(AttackerInfo, AttackerFormation, UnitSide.Player, HeroManager.Instance.HeroMap))
        {
            PlayerHeroes.Add(position, hero);
        }

        if (IsRanked(Mode))
        {
            ShowOpponentInfo();
            Engine.One<SpellManager>()?.SetOpponentActiveSpells(DefenderInfo.PlayerId, DefenderFormation);
        }

        ShowHeroes();
        startTime = Engine.Time;
        Engine.One<UIUpdater>()?.UpdateTimeLimit(TimeLeft);
    }

    protected override Action? FindResult()
    {
        Engine.One<UIUpdater>()?.UpdateTimeLimit(TimeLeft);
        return AreAllEnemiesDead() ? ShowStageComplete : AreAllPlayerHeroesDead() ? ShowStageFailed : TimeLeft < 0 ? ShowDraw : null;
    }

    /// <summary>Here kills pay nothing.</summary>
    protected override double GetGoldForKill() => 0;

    protected override void ShowStageFailed() => StageCompletePopup.ShowPvpDefeat(DefenderInfo, () => Decide(WinningPlayer.Defender), Mode, WinningPlayer.Defender);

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

    private void ShowStageComplete() => StageCompletePopup.ShowPvpVictory(DefenderInfo, () => Decide(WinningPlayer.Attacker), Mode);

    private void ShowDraw() => StageCompletePopup.ShowPvpDefeat(DefenderInfo, () => Decide(WinningPlayer.Draw), Mode, WinningPlayer.Draw);

    private Action? Decide(WinningPlayer result)
    {
        winner = result;
        return Complete(winner == WinningPlayer.Attacker);
    }
}
