namespace Vellumbra.World;

/// <summary>Who awaits the player on a tile: a line for each wave, and the last ones for the bosses.</summary>
public sealed class StageDefinitionDisplayScript : Component
{
    /// <summary>With their names no more have room in a line.</summary>
    private const int BossesInLine = 2;

    public Template WaveSummaryLinePrefab { get; set; }

    public Grid WavesGrid { get; set; }

    public ScrollView WavesScrollView { get; set; }

    /// <summary>In a horde, only the bosses have a line.</summary>
    public SceneObject HordeLabel { get; set; }

    /// <param name="seed">Of the tile, see <see cref="RandomGenerator.GetTileSeed"/>.</param>
    public StageDefinitionDisplayScript Set(FiniteStage stage, int baseLevel, int seed, ZoneMode mode)
    {
        var enemies = new TileEnemies(stage, baseLevel, seed, mode);
        HordeLabel.Active = mode == ZoneMode.Horde && stage.NumberOfLevels > 1;
        WavesScrollView.ResetPosition();
        var bosses = enemies.GetBosses().Chunk(BossesInLine).ToList();
        WavesGrid.Fill(Enumerable.Range(1, enemies.LevelCount - 1 + bosses.Count), WaveSummaryLinePrefab, (WaveSummaryLineScript line, int number) =>
        {
            var bossLine = number - enemies.LevelCount;
            line.Set(number, bossLine < 0 ? enemies.GetWave(number) : bosses[bossLine], bossLine >= 0);
            if (bossLine > 0)
            {
                line.Title.Text = "";
            }
        });
        return this;
    }
}
