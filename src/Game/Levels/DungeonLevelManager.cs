/*
 * Runs a dungeon battle of one level. StartStage stores the dungeon and rank before Begin, because
 * the set-up and the result are built from them. SetUpBattle lays the field, spawns the enemies of
 * that rank as bosses, and then brings in the player's active formation. Each enemy's level is
 * derived from its desired power, which GetPowerScale can stretch to the player's own.
 */
namespace Vellumbra.Levels;

/// <summary>A single fight in a dungeon, against bosses only. The chosen rank says against whom.</summary>
public sealed class DungeonLevelManager : StageLevelManager<DungeonLevelManager>, IManager
{
    public DungeonDefinition Dungeon { get; private set; }

    public int DungeonRank { get; private set; }

    public override int CurrentLevel => 1;

    protected override bool HasBossBars => true;

    /// <inheritdoc cref="StageLevelManager{T}.Begin"/>
    public void StartStage(DungeonDefinition dungeon, int rank, Action<BattleResult> onCompleted)
    {
        (Dungeon, DungeonRank) = (dungeon, rank);
        Begin(onCompleted);
    }

    public override void AddNewCreep(SceneObject creep)
    {
        base.AddNewCreep(creep);
        // Drawn again so that the newcomer gets a portrait; the dead drop out at the same time.
        ShowPortraits();
    }

    protected override void SetUpBattle()
    {
        LayField(Dungeon.MapName, Dungeon.Id, hasAdChest: true);
        Engine.One<UIUpdater>()?.WaveCountObject.Text = Dungeon.Name;
        // CurrentLevel is 1 here, so the seed depends on the dungeon and not on the rank: dungeon
        // 3 is seeded with 4 at every rank. The heroes are spawned outside the seeded part.
        using (Chance.Game.Seeded(Dungeon.Id + CurrentLevel))
        {
            SpawnEnemies();
        }

        // Must come before the next line, which asks for heroes by player and names no formation.
        FormationManager.Instance.ActivateFormation(HeroManager.Instance.GetActiveFormationKey(FormationKey.PVE_1));
        var heroes = FormationManager.Instance.GetFormationHeroes(ServerManager.GetPlayerId());
        SpawnFormation(heroes, PlaceInFormation, WaypointManager.Instance.GetBattlefieldCentre().Y);
        PlayBossCall();
    }

    protected override BattleResult GetResult(WinningPlayer winner) => BattleResult.OfDungeon(winner, Dungeon, DungeonRank);

    protected override double GetGoldForKill() => GameStats.Configuration.FiniteCreepKillGoldMultiplier * CurrencyManager.Instance.GetGoldDropMultiplier();

    private void SpawnEnemies()
    {
        var middle = WaypointManager.Instance.GetBattlefieldCentre();
        var stacks = Dungeon.CreepStacksByLevel[DungeonRank];
        // One scale for all stacks keeps their proportions. With player power 1000, an offset of
        // 1.5 and desired powers of 200 and 100, it is 1000 * 1.5 / 200 = 7.5, which gives 1500
        // and 750.
        var scale = GetPowerScale(stacks);
        foreach (var stack in stacks)
        {
            var level = GameDefinitions.GetCreepLevelForPower(stack.CreepId, scale * stack.DesiredCreepPower, 1, 1, 1);
            for (var i = 0; i < stack.Count; i++)
            {
                var boss = UnitFactory.Instance.BuildScaledCreep(level, level, stack.CreepId, stack.HealthMultiplier, stack.DamageMultiplier);
                // Names are matched by place within the stack; a missing or too short list leaves
                // the boss its own name.
                boss.Name = stack.CreepNameOverrides?.ElementAtOrDefault(i) ?? boss.Name;
                boss.SpriteScale *= 1.25f;
                Enemies.Add(BattleUnit.SpawnEnemy(boss, middle, middle.Y, isBoss: true));
            }
        }

        Enemies.ForEach(enemy => enemy.Ai.Value!.SetOverlayVisible(false));
        ShowPortraits();
    }

    /// <summary>Some dungeons grow with the player: their strongest enemy is measured against the player's power.</summary>
    private double GetPowerScale(List<CreepStack> stacks) => Dungeon.UsePowerOffsets
        ? HeroManager.Instance.GetPlayerPowerIncludingInactive(false) * Dungeon.DungeonLevelPowerOffetsByRank[DungeonRank] / stacks.Max(stack => stack.DesiredCreepPower)
        : 1;

    private void ShowPortraits() => Engine.One<UIUpdater>()?.CreateBossPortaits(Enemies.Where(enemy => !enemy.IsDead).Select(enemy => enemy.Body!));
}
