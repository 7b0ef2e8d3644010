/*
 * Draws a ranked list of units from a table and a total that are fetched anew through two
 * delegates on each pass. Set stores these sources, Enabled starts the routine, and the routine
 * calls Refresh and then waits out the interval. Refresh sorts the units by value and has the grid
 * fill a StatDisplay row for each.
 */
using Vellumbra.Text;

namespace Vellumbra.Levels;

/// <summary>A list of who did how much of one thing, the largest first. It keeps itself up to date while it is seen.</summary>
public sealed class StatDisplayGrid : Component
{
    private Func<StatTable>? tableProvider;
    private Func<double>? totalProvider;
    private float refreshInterval = 1;

    public Label HeaderLabel { get; set; }

    public Grid DisplayGrid { get; set; }

    public Template StatDisplayPrefab { get; set; }

    public List<StatDisplay> Displays => DisplayGrid.Object.GetAllBelow<StatDisplay>(true);

    public void Set(string header, Func<StatTable> table, Func<double> total, float interval)
    {
        HeaderLabel.Text = header;
        (tableProvider, totalProvider, refreshInterval) = (table, total, interval);
    }

    protected override void Enabled() => StartRoutine(nameof(UpdateDisplay), UpdateDisplay());

    private IEnumerator<Wait> UpdateDisplay()
    {
        while (true)
        {
            // Until Set has supplied both sources a pass draws nothing, but the routine goes on
            // waiting and picks them up on a later pass.
            if (tableProvider != null && totalProvider != null)
            {
                Refresh(tableProvider(), totalProvider());
            }

            yield return Wait.Seconds(refreshInterval);
        }
    }

    private void Refresh(StatTable table, double total) =>
        DisplayGrid.Fill(table.Keys.OrderByDescending(unit => table[unit]), StatDisplayPrefab, (StatDisplay row, ICombatant unit) =>
        {
            // Must come before UpdateValues, which reads the unit's name for the row's text.
            row.Unit = unit;
            // A value of 50 in a total of 200 gives 0.25; a total of 0 gives 0 instead of dividing
            // by it.
            row.UpdateValues(table[unit], total == 0 ? 0 : table[unit] / total);
        });
}

/// <summary>One unit's line: share, name and amount.</summary>
public sealed class StatDisplay : Component
{
    public Label Text { get; set; }

    /// <summary>0.25 is a quarter of all.</summary>
    public double Percentage { get; private set; }

    public double Value { get; private set; }

    public ICombatant Unit { get; set; }

    public void UpdateValues(double value, double share)
    {
        (Value, Percentage) = (value, share);
        Text.Text = $"{share:P2} {Markup.Literal(Unit.Name)} {UiUtils.AbbreviateNumber(value, 2)}";
    }
}
