namespace Vellumbra.Levels;

/// <summary>
/// Survival: wave after wave, until all heroes have fallen or the player has had enough. Either way the waves pay. The run is
/// saved with each wave and each hero that falls, and goes on where it was left.
/// </summary>
public sealed class ZorvaneLevelManager : WaveLevelManager<ZorvaneLevelManager>, IManager
{
    private const double BaseHealthPerLevel = 150;

    /// <summary>What the creeps' level begins at.</summary>
    public int BaseLevel { get; private set; }

    public ZorvaneStage Stage { get; private set; }

    /// <summary>Shared with the stage manager, which saves it.</summary>
    public ZoneProgressionData ZoneProgress { get; private set; }

    public override bool IsBossLevel => IsEvery(GameStats.Configuration.SurvivalWavesPerBossWave);

    protected override BattleStageBase BattleStage => Stage;

    /// <summary>There is always another wave, and nobody loses: the run is over with the last hero.</summary>
    protected override bool IsWon => AreAllPlayerHeroesDead();

    protected override bool HasAdChest => IsEvery(GameStats.Configuration.SurvivalAdChestLevelsPerReset);

    private int CreepLevel => (int)(Math.Pow(CurrentLevel, GameStats.Configuration.SurvivalCreepLevelPower) + BaseLevel);

    /// <inheritdoc cref="StageLevelManager{T}.Begin"/>
    public void StartStage(int baseLevel, ZorvaneStage stage, ZoneProgressionData zone, Action<BattleResult> onCompleted)
    {
        (BaseLevel, Stage, ZoneProgress) = (baseLevel, stage, zone);
        Begin(zone.CurrentTileWave ?? 1, onCompleted);
    }

    public override void OnCreepDeath(SceneObject killed, SceneObject? killer)
    {
        base.OnCreepDeath(killed, killer);
        if (killed.Layer == Layers.PlayerUnit && killed.Tag == "Hero")
        {
            SaveProgress();
        }
        else if (killed.Layer == Layers.EnemyUnit)
        {
            // Not only at the end: the run may go on in another game.
            GameStats.IncrementStatistic(PlayerStatistic.CreepsKilled, 1);
        }
    }

    protected override WinningPlayer? FindWinner()
    {
        if (IsLevelCleared)
        {
            EnterNextLevel();
            return null;
        }

        return base.FindWinner();
    }

    protected override BattleResult GetResult(WinningPlayer winner) => BattleResult.OfSurvival(Stage, CurrentLevel);

    /// <summary>The formation that began the run goes on with it: those who still live, as they were.</summary>
    protected override void SpawnHeroes()
    {
        var key = ZoneProgress.HeroFormation ??= HeroManager.Instance.GetActiveFormationKey(FormationKey.PVE_1);
        FormationManager.Instance.ActivateFormation(key);
        var saved = ZoneProgress.HeroHealthById;
        var heroes = FormationManager.Instance.GetFormationHeroes(ServerManager.GetPlayerId()).Where(hero => saved?.ContainsKey(hero.Value.Id) != false);
        SpawnFormation(heroes, PlaceInFormation, WaypointManager.Instance.GetTopBasePosition().Y);
        foreach (var hero in PlayerHeroes.Values.Select(hero => hero.Ai.Value!))
        {
            if (saved?.TryGetValue(((JobBasedHeroViewModel)hero.Combatant!).Id, out var health) == true)
            {
                hero.SetCurrentHealth(health);
                hero.SetupOverlay();
            }
        }
    }

    protected override List<UnitViewModel> GetWave() =>
        [.. RandomGenerator.GetRandomEntries(Stage.UnitTable, GameStats.Configuration.MaxCreepsPerLevel)
            .Select(id => UnitFactory.Instance.BuildScaledCreep(CreepLevel, CreepLevel, id, Stage.UnitHealthMultiplier, Stage.UnitDamageMultiplier))];

    protected override List<UnitViewModel> GetBosses() =>
        UnitFactory.Instance.BuildRandomBossCreeps(CreepLevel, [RandomGenerator.Random(Stage.UnitTable.Keys)], Stage.UnitHealthMultiplier, Stage.UnitDamageMultiplier, 1);

    protected override double GetEnemyBaseHealth() => BaseHealthPerLevel * BaseLevel;

    protected override double GetGoldForKill() =>
        2 * (BaseLevel * CurrentLevel * Chance.Game.Range(100, 150) / GameStats.Configuration.MaxCreepsPerLevel);

    protected override void SaveProgress()
    {
        ZoneProgress.CurrentTileWave = CurrentLevel;
        ZoneProgress.HeroHealthById = PlayerHeroes.Values
            .Select(hero => hero.Ai.Value)
            .OfType<AIInterface>()
            .ToDictionary(hero => ((JobBasedHeroViewModel)hero.Combatant!).Id, hero => hero.CurrentHealth);
        SaveTimer.Ask();
        ServerManager.Instance.SyncSaveStateToServerIfDue();
    }

    private bool IsEvery(int waves) => waves > 0 && CurrentLevel % waves == 0;
}
