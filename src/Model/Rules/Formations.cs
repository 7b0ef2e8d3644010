namespace Vellumbra.Rules;

/// <summary>Who stands beside whom: positions 0 to 8 in three rows of three, -1 for nobody's place.</summary>
public static class Formations
{
    public const int Positions = 9;

    /// <summary>The two runes that reach a position: that of its row, 0 to 2, and that of its column, 3 to 5.</summary>
    public static (int Row, int Column) RuneSlots(int position) => (position / 3, (position % 3) + 3);

    /// <summary>Whether an orb with this reach, held at one position, raises the hero at the other. Who stands nowhere is in no row.</summary>
    public static bool Reaches(FormationPositionOffset reach, int holder, int target) => target >= 0 && reach switch
    {
        FormationPositionOffset.RowInfront => target / 3 == (holder / 3) - 1,
        FormationPositionOffset.RowBehind => target / 3 == (holder / 3) + 1,
        FormationPositionOffset.ColumnToTheLeft => target % 3 == (holder % 3) - 1,
        FormationPositionOffset.ColumnToTheRight => target % 3 == (holder % 3) + 1,
        _ => false,
    };

    /// <summary>Adds what one hero's orbs do for the hero at the position.</summary>
    public static void AddOrbBonuses(Dictionary<StatType, double> target, IEnumerable<MasteryOrbBase> orbs, int holder, int position)
    {
        foreach (var orb in orbs)
        {
            var multipliers = orb switch
            {
                PartyStatMultiplierOrb party => party.StatMultipliers,
                FormationStatMultiplierOrb formation when Reaches(formation.FormationPositionOffset, holder, position) => formation.StatMultipliers,
                _ => null,
            };
            foreach (var (stat, part) in multipliers ?? [])
            {
                target[stat] = target.GetValueOrDefault(stat) + part;
            }
        }
    }
}
