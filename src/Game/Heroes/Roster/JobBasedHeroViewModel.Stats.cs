namespace Vellumbra.Heroes.Roster;

public sealed partial class JobBasedHeroViewModel
{
    /// <summary>Works out all numbers from job, levels, items, orbs, runes, nodes and formation.</summary>
    public void RecalculateStats(bool atLevelOne = false) => throw new NotImplementedException();
}
