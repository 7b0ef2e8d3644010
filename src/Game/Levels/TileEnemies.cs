namespace Vellumbra.Levels;

/// <summary>Who awaits the player on a tile. The tile's seed decides, so that a preview names those whom the battle brings.</summary>
/// <param name="Seed">Of the tile, see <see cref="RandomGenerator.GetTileSeed"/>.</param>
public sealed record TileEnemies(FiniteStage Stage, int CreepLevel, int Seed, ZoneMode Mode)
{
    /// <summary>How many levels the battle has; the last is the bosses'.</summary>
    public int LevelCount => GameDefinitions.GetStageLevelCount(Stage, Mode);

    /// <summary>The creeps of a level before the last. Those of one kind stand together.</summary>
    public List<UnitViewModel> GetWave(int level)
    {
        using var seeded = Seeded(level);
        var creepLevel = CreepLevel + (Mode == ZoneMode.Endurance ? level : 0);
        return [.. RandomGenerator.GetRandomEntries(Stage.UnitTable, GameDefinitions.GetCreepsPerLevel(CreepLevel))
            .Select(id => UnitFactory.Instance.BuildScaledCreep(creepLevel, creepLevel + 3, id, Stage.UnitHealthMultiplier, Stage.UnitDamageMultiplier))];
    }

    public List<UnitViewModel> GetBosses()
    {
        using var seeded = Seeded(LevelCount);
        return [.. Stage.BossTable.SelectMany(boss =>
            UnitFactory.Instance.BuildRandomBossCreeps(CreepLevel, [boss.Key], Stage.UnitHealthMultiplier, Stage.UnitDamageMultiplier, boss.Value))];
    }

    private Chance.Scope Seeded(int level) => Chance.Game.Seeded(unchecked(Stage.Id + level + CreepLevel + Seed));
}
