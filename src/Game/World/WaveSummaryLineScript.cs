/*
 * Fills one line of a wave preview through a single call to Set, which writes the title and the
 * combined strength, shows either the unit grid or the boss grid, and gives the shown one at most
 * four figures.
 */
namespace Vellumbra.World;

/// <summary>One wave of a battle to come: its creeps, or its bosses with their names, and how strong they are together.</summary>
public sealed class WaveSummaryLineScript : Component
{
    private const int MostFigures = 4;

    public Template UnitInfoDisplayPrefab { get; set; }

    public Template BossInfoDisplayPrefab { get; set; }

    public Label Title { get; set; }

    public Grid UnitGrid { get; set; }

    public Grid BossGrid { get; set; }

    public Label WaveStrengthLabel { get; set; }

    /// <summary>The figures stand in front of it.</summary>
    public Widget Background { get; set; }

    public SceneObject BossBackground { get; set; }

    public void Set(int waveNumber, IReadOnlyCollection<UnitViewModel> units, bool isBossWave)
    {
        Title.Text = isBossWave ? "[FF8A66]Boss Wave[-]" : $"Wave {waveNumber}";
        // The sum runs over the whole wave, including duplicates and units past the fourth, so it
        // can exceed what the figures add up to.
        WaveStrengthLabel.Text = UiUtils.AbbreviateNumber(units.Sum(unit => unit.PowerRating), 1);
        (UnitGrid.Object.Active, BossGrid.Object.Active, BossBackground.Active) = (!isBossWave, isBossWave, isBossWave);
        if (isBossWave)
        {
            BossGrid.Fill(units.Take(MostFigures), BossInfoDisplayPrefab, (UnitInfoDisplayScript figure, UnitViewModel unit) => figure.Set(unit, Background).Name.Object.Active = true);
        }
        else
        {
            // Creeps of one name share a figure, so ten wolves and two bears give two; bosses
            // above are not merged.
            UnitGrid.Fill(units.DistinctBy(unit => unit.Name).Take(MostFigures), UnitInfoDisplayPrefab, (UnitInfoDisplayScript figure, UnitViewModel unit) => figure.Set(unit, Background));
        }
    }
}
