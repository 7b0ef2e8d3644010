namespace Vellumbra.World;

/// <summary>Who awaits the player on a tile: a line for each wave, the last for the bosses.</summary>
public sealed class StageDefinitionDisplayScript : Component
{
    public Template WaveSummaryLinePrefab { get; set; }

    public Grid WavesGrid { get; set; }

    public ScrollView WavesScrollView { get; set; }

    /// <param name="seed">Of the tile, see <see cref="RandomGenerator.GetTileSeed"/>.</param>
    public StageDefinitionDisplayScript Set(FiniteStage stage, int baseLevel, int seed, ZoneMode mode)
    {
        var enemies = new TileEnemies(stage, baseLevel, seed, mode);
        WavesScrollView.ResetPosition();
        WavesGrid.Fill(Enumerable.Range(1, enemies.LevelCount), WaveSummaryLinePrefab, (WaveSummaryLineScript line, int wave) =>
        {
            var isLast = wave == enemies.LevelCount;
            line.Set(wave, isLast ? enemies.GetBosses() : enemies.GetWave(wave), isLast);
        });
        return this;
    }
}
