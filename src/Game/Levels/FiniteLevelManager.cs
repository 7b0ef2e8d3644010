/*
 * Runs the battle for a map tile, either level by level or as one horde. StartStage builds the
 * TileEnemies from which waves, bosses and mode are read, and begins at the saved wave. In most
 * modes the base class places the units, and FindWinner moves on when a level is cleared. In Horde
 * mode the waves are gathered into two waiting lists, and FindWinner lets them in as places become
 * free. SetTileSeed has to be called before StartStage, which is where the seed is used.
 */
namespace Vellumbra.Levels;

/// <summary>Fights for a tile of the map, from its first level to victory or defeat.</summary>
public sealed class FiniteLevelManager : WaveLevelManager<FiniteLevelManager>, IManager
{
    /// <summary>A horde comes from both sides, so far from the heroes in the middle.</summary>
    private const float HordeDistance = 12;

    /// <summary>
    /// Replaced by each StartStage. Stage, CreepLevel, ZoneMode and IsBossLevel read it, so they
    /// have no meaning before the first one.
    /// </summary>
    private TileEnemies enemies;
    private int tileSeed;

    public FiniteStage Stage => enemies.Stage;

    public int CreepLevel => enemies.CreepLevel;

    public ZoneMode ZoneMode => enemies.Mode;

    public override bool IsBossLevel => CurrentLevel >= enemies.LevelCount;

    /// <summary>
    /// The waiting lists count too, or a horde could be won in a moment when the field is empty but
    /// more are to come. In other modes PlaceUnits leaves both lists empty.
    /// </summary>
    protected override bool IsWon => IsBossLevel && base.IsWon && PendingHordeCreeps.Count + PendingHordeBosses.Count == 0;

    /// <summary>Those of a horde who wait until there is room on the field.</summary>
    public List<UnitViewModel> PendingHordeCreeps { get; } = [];

    /// <summary>They come after the last creep.</summary>
    public List<UnitViewModel> PendingHordeBosses { get; } = [];

    protected override BattleStageBase BattleStage => Stage;

    public FiniteLevelManager SetTileSeed(int seed)
    {
        tileSeed = seed;
        return this;
    }

    /// <inheritdoc cref="StageLevelManager{T}.Begin"/>
    public void StartStage(int creepLevel, FiniteStage stage, ZoneProgressionData zone, Action<BattleResult> onCompleted)
    {
        enemies = new(stage, creepLevel, tileSeed, zone.ZoneMode);
        Begin(zone.CurrentTileWave ?? 1, onCompleted);
    }

    protected override void PlaceUnits(bool isStart)
    {
        // Cleared in every mode: leftovers of an earlier horde would otherwise hold back the
        // victory.
        PendingHordeCreeps.Clear();
        PendingHordeBosses.Clear();
        if (ZoneMode != ZoneMode.Horde)
        {
            base.PlaceUnits(isStart);
            return;
        }

        SpawnEnemiesHordeMode();
        var middle = WaypointManager.Instance.GetBattlefieldCentre();
        // Three to a row, two units apart: position 0 stands at (-2, 4) from the middle, position
        // 4 at (0, 2) and position 8 at (2, 0).
        SpawnFormation(GetHeroes(), position => middle + new Vector2((position % 3 * 2) - 2, 4 - (position / 3 * 2)), middle.Y);
    }

    protected override WinningPlayer? FindWinner()
    {
        if (ZoneMode == ZoneMode.Horde)
        {
            // Refilled before the winner is sought, so that the places of the fallen go to those
            // who wait.
            SpawnHordeBatch();
        }
        else if (IsLevelCleared && !IsBossLevel)
        {
            EnterNextLevel();
            // No winner yet: the battle goes on with the next level.
            return null;
        }

        // Whoever falls together with the last of a horde has lost.
        return ZoneMode == ZoneMode.Horde && AreAllPlayerHeroesDead() ? WinningPlayer.Defender : base.FindWinner();
    }

    protected override BattleResult GetResult(WinningPlayer winner) => BattleResult.OfTile(winner, Stage, CreepLevel, ZoneMode);

    protected override void SpawnHeroes() => SpawnFormation(GetHeroes(), PlaceInFormation, WaypointManager.Instance.GetTopBasePosition().Y);

    protected override List<UnitViewModel> GetWave() => enemies.GetWave(CurrentLevel);

    protected override List<UnitViewModel> GetBosses() => enemies.GetBosses();

    /// <summary>
    /// Grows by 5 with each creep level: level 20 gives 100.
    /// </summary>
    protected override double GetEnemyBaseHealth() => CreepLevel * 5.0;

    protected override double GetGoldForKill() =>
        GameStats.Configuration.FiniteCreepKillGoldMultiplier * CreepLevel * CurrencyManager.Instance.GetGoldDropMultiplier();

    protected override void SaveProgress() => SaveTimer.Ask();

    private static OrderedDictionary<int, JobBasedHeroViewModel> GetHeroes()
    {
        FormationManager.Instance.ActivateFormation(HeroManager.Instance.GetActiveFormationKey(FormationKey.PVE_1));
        return FormationManager.Instance.GetActiveFormationHeroes(true);
    }

    private void SpawnEnemiesHordeMode()
    {
        PendingHordeBosses.AddRange(enemies.GetBosses());
        // Stops before the last level, whose place the bosses take: with 5 levels and a start at
        // 1, waves 1 to 4 are gathered. A later start leaves out the earlier waves.
        for (var wave = CurrentLevel; wave < Stage.NumberOfLevels; wave++)
        {
            PendingHordeCreeps.AddRange(enemies.GetWave(wave));
        }

        Announce($"Level {CurrentLevel}", [.. PendingHordeCreeps, .. PendingHordeBosses]);
        SpawnHordeBatch();
    }

    /// <summary>Lets in as many as there is room for.</summary>
    private void SpawnHordeBatch()
    {
        // With a limit of 40 and 33 still on the field, 7 may enter. The result can fall below
        // zero when the field is overfull, hence the Math.Max below.
        var room = GameStats.Configuration.MaxCreepsPerLevel - Enemies.Count(enemy => !enemy.IsGone);
        foreach (var creep in RandomGenerator.Random(PendingHordeCreeps, Math.Max(0, room), allowDuplicates: false, null))
        {
            room--;
            PendingHordeCreeps.Remove(creep);
            SpawnInMiddle(creep, creep.MainAttack!.BaseRange, isBoss: false);
        }

        // Bosses wait until no creep is left in the list and at least one place is free, then
        // enter all together, however many they are. If the last creeps fill the field exactly,
        // the bosses wait for a later check.
        if (room > 0 && PendingHordeCreeps.Count == 0 && PendingHordeBosses.Count > 0)
        {
            PendingHordeBosses.ForEach(boss => SpawnInMiddle(boss, 0, isBoss: true));
            PendingHordeBosses.Clear();
            PlayBossCall();
        }
    }

    private void SpawnInMiddle(UnitViewModel unit, float fartherBack, bool isBoss)
    {
        var middle = WaypointManager.Instance.GetBattlefieldCentre();
        // Drawn for each unit separately, so one batch is split between both sides.
        var side = Chance.Game.Value > 0.5f ? HordeDistance : -HordeDistance;
        Enemies.Add(BattleUnit.SpawnEnemy(unit, middle + new Vector2(0, side + fartherBack), middle.Y, isBoss));
    }
}
