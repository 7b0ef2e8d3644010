/*
 * Computes a unit's fighting numbers from its definition, its level and the shared balance
 * configuration. RecalculateStats stores health, armour and damage, and DamagePerSecond and
 * PowerRating are worked out from those on each read, so they are only as current as its last run.
 * Both need a main attack and throw without one.
 */
namespace Vellumbra.Battle.Units;

public partial class UnitViewModel
{
    public double DamagePerSecond => Damage * MainAttack!.DamagePercentagePerLevel * (1 / MainAttack.BaseCoolDown);

    /// <summary>How strong the unit is, in one number.</summary>
    public double PowerRating
    {
        get
        {
            var balance = GameStats.Configuration;
            var perSecond = DamagePerSecond;
            // The two damage terms average hits with and without a crit: at chance 0.2 and
            // CritDamage 0.5 they give 0.8 + 0.2 * 1.5 = 1.1 times the plain damage. A range of 3
            // adds nothing, a shorter one subtracts. Only this sum is rounded up, not the final
            // rating.
            var strength = Math.Ceiling(
                (Health * balance.StrengthCalculationHealthMultiplier)
                + (Armor * balance.StrengthCalculationArmorMultiplier)
                + ((1 - CritChance) * perSecond * balance.StrengthCalculationDamageMultiplier)
                + (CritChance * perSecond * (CritDamage + 1) * balance.StrengthCalculationDamageMultiplier)
                + (balance.StrengthCalculationRangeMultiplier * (MainAttack!.BaseRange - 3)));
            // Each element adds 1 even at zero resistance, so the factor grows with the number of
            // entries in ElementResists.
            var resist = ElementResists.Values.Sum(one => (balance.StrengthCalculationElementalResistMultiplier * one) + 1);
            return strength
                * ((Dodge * balance.StrengthCalculationDodgeMultiplier) + 1)
                * ((Block * balance.StrengthCalculationBlockMultiplier) + 1)
                * resist
                * ((Vampirism * balance.StrengthCalculationVampMultiplier) + 1)
                * balance.StrengthCreepFinalMultiplier;
        }
    }

    /// <summary>Derives health, armour and damage from the definition.</summary>
    public void RecalculateStats()
    {
        var balance = GameStats.Configuration;
        var level = Model.UpgradeLevel;
        Health = Model.BaseHealthPercent * level * balance.CreepHealthMultiplier * balance.CreepHealthBaseValue * StrengthMultiplier;
        // The cap comes after StrengthMultiplier, so a stronger unit can't exceed it.
        Armor = Math.Min(
            balance.CreepArmorMaxValue,
            Model.BaseArmorPercent * level * balance.CreepArmorMultiplier * balance.CreepArmorBaseValue * StrengthMultiplier);
        Damage = Model.BaseDamagePercent * level * balance.CreepDamageMultiplier * balance.CreepDamageBaseValue * StrengthMultiplier;
    }

    /// <summary>
    /// Replaces the whole list with newly built instances; a definition without triggered skills
    /// gives an empty one.
    /// </summary>
    public void RebuildTriggeredSkills() => TriggeredSkills = [.. (Model.TriggeredSkills ?? []).Select(UnitFactory.Build)];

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
