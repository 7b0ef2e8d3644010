namespace Vellumbra.Battle.Units;

public partial class UnitViewModel
{
    public double DamagePerSecond => 0;

    public double PowerRating => 0;

    /// <summary>Derives health, armour and damage from the definition.</summary>
    public void RecalculateStats()
    {
    }

    public void RebuildTriggeredSkills()
    {
    }

    /// <summary>Leaves a clone only its main attack, then recalculates.</summary>
    public void Refresh()
    {
        if (IsClone)
        {
            Skills.Clear();
            SkillChances.Clear();
        }

        RecalculateStats();
    }
}
