/*
 * Runs a timed battle between two formations. SetAttacker and SetDefender must be called before
 * StartPvpBattle, because SetUpBattle spawns both teams from what they stored. Spawning also
 * refills the hero maps of HeroManager, which lead from a hero to its body. FindWinner then
 * updates the clock at each check and declares a draw when time runs out. Ranked modes add spells
 * and a panel about the opponent.
 */
using Vellumbra.Text;

namespace Vellumbra.Levels;

/// <summary>The player's formation against another player's, which fights by itself. Time can run out.</summary>
public sealed class PvPLevelManager : StageLevelManager<PvPLevelManager>, IManager
{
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

    /// <summary>
    /// Falls below zero once time is up: with a limit of 180, a start at 100 and the clock at 290,
    /// it is -10.
    /// </summary>
    private double TimeLeft => TimeLimit - (Engine.Time - startTime);

    /// <summary>A fight in a league, whose result changes the player's rating.</summary>
    public static bool IsRanked(PvPMode mode) => PvpConstants.RankedLeagues.ContainsKey(mode);

    public void SetAttacker(PlayerInfo player, HeroFormation formation) => (AttackerInfo, AttackerFormation) = (player, formation);

    public void SetDefender(PlayerInfo player, HeroFormation formation) => (DefenderInfo, DefenderFormation) = (player, formation);

    /// <inheritdoc cref="StageLevelManager{T}.Begin"/>
    public void StartPvpBattle(PvPMode mode, Action<BattleResult> onCompleted)
    {
        Mode = mode;
        Begin(onCompleted);
    }

    protected override void SetUpBattle()
    {
        MapManager.Instance.ChangeToRandomMap();
        // Both maps belong to HeroManager and outlive the battle, so old heroes would stay in them
        // beside the new.
        HeroManager.Instance.HeroMap.Clear();
        HeroManager.Instance.OpponentHeroMap.Clear();
        EnemyHeroes = SpawnTeam(DefenderInfo, DefenderFormation, UnitSide.Enemy, HeroManager.Instance.OpponentHeroMap);
        // The same units are kept twice: here as enemies to be beaten, and in EnemyHeroes by
        // position.
        Enemies.AddRange(EnemyHeroes.Values);
        PlayerHeroes = SpawnTeam(AttackerInfo, AttackerFormation, UnitSide.Player, HeroManager.Instance.HeroMap);
        if (IsRanked(Mode))
        {
            ShowOpponentInfo();
            Engine.One<SpellManager>()?.SetOpponentActiveSpells(DefenderInfo.PlayerId, DefenderFormation);
        }

        ShowHeroes();
        // Taken after both teams stand, so that setting up costs no battle time.
        startTime = Engine.Time;
        Engine.One<UIUpdater>()?.UpdateTimeLimit(TimeLeft);
    }

    protected override WinningPlayer? FindWinner()
    {
        Engine.One<UIUpdater>()?.UpdateTimeLimit(TimeLeft);
        // A real result goes first: a team that wins at the very check at which time runs out
        // still wins.
        return base.FindWinner() ?? (TimeLeft < 0 ? WinningPlayer.Draw : null);
    }

    protected override BattleResult GetResult(WinningPlayer winner) => BattleResult.OfFight(winner, DefenderInfo, Mode);

    /// <summary>Here kills pay nothing.</summary>
    protected override double GetGoldForKill() => 0;

    private static OrderedDictionary<int, BattleUnit> SpawnTeam(
        PlayerInfo player, HeroFormation formation, UnitSide side, Dictionary<JobBasedHeroViewModel, SceneObject> map)
    {
        // Both sides use this key, whatever the mode. It must be set before the spawn below, which
        // is told only the player and the side.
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
        // Relies on SpawnTeam having made the defender's formation the active one, so this can't
        // run before the teams are spawned.
        var heroes = FormationManager.Instance.GetFormationHeroes(DefenderInfo.PlayerId).Values
            .Select(hero => $"{Markup.Literal(hero.Name)} ( Lv {hero.Level} {hero.ActiveJob.Job.Name} )");
        // Without a ranked screen or an opponent's record this is null, and the parentheses below
        // stay empty.
        var rating = Engine.One<RankedPvPScript>()?.OpponentRecord?.Record.Rating;
        Engine.One<UIUpdater>()?.ShowLevelStart($"{Markup.Literal(DefenderInfo.Name)}\n( {rating} )", string.Join('\n', heroes), 0);
    }
}
