/*
 * Works out a hero's battle numbers and condenses them into one power rating. RecalculateStats
 * gathers the bonuses of runes, zone, mastery nodes, items and orbs, lets HeroStats.Calculate
 * combine them and copies the results onto the hero. It needs the active job and the skills that
 * SetJob has prepared, an order that Refresh keeps. DamagePerSecond and PowerRating read the
 * stored results, so they are only as current as the last calculation.
 */
namespace Vellumbra.Heroes.Roster;

public sealed partial class JobBasedHeroViewModel
{
    /// <summary>The range of a blow at close quarters; only what reaches further counts in the power.</summary>
    public const float MeleeRange = 3;

    /// <summary>As the skills were built with it: working out the numbers twice must not shorten it twice.</summary>
    private float builtAttackInterval;

    /// <summary>
    /// Counts the basic attack and its on-hit chain, not the other skills. Crits are left out here
    /// because PowerRating weighs them itself.
    /// </summary>
    public double DamagePerSecond => Damage * AttackFactor(MainAttack) * (1 / MainAttack.BaseCoolDown);

    /// <summary>How strong the hero is, in one number.</summary>
    public double PowerRating
    {
        get
        {
            var rules = GameStats.Configuration;
            var damage = DamagePerSecond;
            // Plain and critical blows are weighted by their chance. With 100 damage per second, a
            // crit chance of 0.2 and CritDamage of 0.5, they give 80 + 30 = 110 before the damage
            // multiplier.
            var strength = (Health * rules.StrengthCalculationHealthMultiplier)
                + (Armor * rules.StrengthCalculationArmorMultiplier)
                + ((1 - CritChance) * damage * rules.StrengthCalculationDamageMultiplier)
                + (CritChance * damage * (CritDamage + 1) * rules.StrengthCalculationDamageMultiplier)
                + (rules.StrengthCalculationRangeMultiplier * (MainAttack.BaseRange - MeleeRange));
            var resistances = 0.0;
            // Each element adds 1 plus its weighted resistance, so the factor grows with the
            // number of entries. Before the first calculation ElementResists is empty, which makes
            // the whole rating 0.
            foreach (var (_, resistance) in ElementResists)
            {
                resistances += (rules.StrengthCalculationElementalResistMultiplier * resistance) + 1;
            }

            return Math.Ceiling(
                strength
                * ((Dodge * rules.StrengthCalculationDodgeMultiplier) + 1)
                * ((Block * rules.StrengthCalculationBlockMultiplier) + 1)
                * resistances
                * ((Vampirism * rules.StrengthCalculationVampMultiplier) + 1)
                * JobPowerMultiplier);
        }
    }

    /// <summary>Works out all numbers from job, levels, items, orbs, runes, nodes and formation.</summary>
    public void RecalculateStats(bool atLevelOne = false)
    {
        // Runes and formation orbs both depend on this place, which is why ReturnToPveFormation
        // activates the formation before it recalculates.
        var position = FormationManager.Instance.GetFormationPosition(this);
        var bonuses = GameStats.GetRuneBonuses(position, PlayerId, null);
        // Zone bonuses belong to the local player, so heroes of anybody else go without them even
        // when the flag is set.
        if (IncludeZoneBonuses && PlayerId == ServerManager.GetPlayerId())
        {
            foreach (var (stat, bonus) in GameStats.GetZoneBonuses())
            {
                bonuses[stat] = bonuses.GetValueOrDefault(stat) + bonus;
            }
        }

        // Has to come before the calculation, since it adds to the same dictionary that is handed
        // over as OtherBonuses.
        ApplySkillTreeStats(bonuses);
        // With atLevelOne only the level is replaced; breakthroughs, job rank and items still
        // count. The results overwrite the hero's numbers either way and stay until the next call.
        var stats = HeroStats.Calculate(new()
        {
            Configuration = GameStats.Configuration,
            Job = ActiveJob.Job,
            JobLevel = ActiveJob.JobLevel,
            Level = atLevelOne ? 1 : Level,
            Reincarnations = ReincarnationCount,
            Talent = TalentLevel,
            Background = HeroBackground,
            AttackInterval = builtAttackInterval,
            BaseFactors = GameStats.GetBaseStatMultiplierOrbBonuses(this),
            ItemAmounts = GameStats.GetEquipmentBonuses(this),
            ItemBonuses = GameStats.GetRelativeEquipmentBonuses(this),
            SetBonuses = GameStats.GetItemSetBonuses(this),
            OtherBonuses = bonuses,
            FormationBonuses = GameStats.GetRelativeOrbBonuses(this, position),
            Strength = StrengthMultiplier,
        });
        // Started afresh each time, so an item that was taken off leaves no resistance behind.
        var resistances = new Dictionary<ElementType, float>();
        resistances.PopulateWithEmptyValues();
        foreach (var item in EquippedItems.Values)
        {
            GameStats.AddElementalResistances(resistances, item);
        }

        (Stats, StatBonuses, ElementResists) = (stats.Base, stats.Bonuses, resistances);
        (Health, Armor, Damage, BaseAttackCooldown) = (stats.Health, stats.Armor, stats.Damage, stats.AttackInterval);
        (CritChance, CritDamage, Dodge, Block, Vampirism) = (stats.CritRate, stats.CritDamage, stats.Dodge, stats.Block, stats.Vampirism);
        (Toughness, Accuracy, StunResist) = (stats.Toughness, stats.Accuracy, stats.StunResist);
        (CritRateCap, DodgeCap, BlockCap, AttackSpeedCap) = (stats.CritRateCap, stats.DodgeCap, stats.BlockCap, GameStats.Configuration.BaseAttackSpeedCap);
    }

    /// <summary>Adds what the bought mastery nodes give at their present levels. Trees in which nothing was bought are not even drawn.</summary>
    private void ApplySkillTreeStats(Dictionary<StatType, double> bonuses)
    {
        foreach (var (masteryLevel, nodes) in ActiveJob.MasteryTreeNodeLevelsByMasteryLevel)
        {
            // Points in trees above the hero's mastery level stay recorded but give nothing.
            if (masteryLevel < 0 || masteryLevel > Math.Min(ActiveJob.MasteryLevel, SkillTreeHelper.HighestMasteryLevel) || !nodes.Values.Any(level => level > 0))
            {
                continue;
            }

            var tree = GetMasteryTree(masteryLevel);
            foreach (var (id, level) in nodes.Where(node => node.Value > 0))
            {
                if (!tree.SkillNodes.TryGetValue(id, out var node))
                {
                    Log.Warning($"{Id} has skill point assigned to missing skill node with id {id}");
                }
                else if (node is StatSkillTreeNode { IncrementsByLevel: { Length: > 0 } increments } stat)
                {
                    // A level beyond the table takes its last entry: level 5 with three increments
                    // reads index 2. Several nodes for one stat add up.
                    bonuses[stat.StatType] = bonuses.GetValueOrDefault(stat.StatType) + increments[Math.Min(level, increments.Length) - 1];
                }
            }
        }
    }

    private static float AttackFactor(SkillViewModel skill)
    {
        // Targets and range below 1 count as 1, so neither can wipe out the damage. With 2
        // targets, no area and a percentage of 1, plus a single-target on-hit skill of 0.5 at a
        // chance of 0.4, the factor is 2 + 2 * 0.5 * 0.4 = 2.4.
        var reach = Math.Max(skill.BaseNumberOfTargets, 1) * Math.Max(skill.AoeRange, 1);
        return (reach * skill.DamagePercentagePerLevel)
            + (skill.OnHitSkill == null ? 0 : reach * AttackFactor(skill.OnHitSkill) * skill.Model.OnHitEffectChance);
    }
}
