/*
 * Draws skill nodes, point allocations, skill choices and item numbers at random. A stat node
 * takes its stat from what the job gains most per level, and its size from the tier. Allocations
 * and skill assignments read the job's tree from HeroFactory.Instance, so the skill trees must be
 * set first. An allocation also has to come before an assignment, which picks only among active
 * skills that hold a point.
 */
using static ZorvaneServer.Model.Model.Item.ItemProperties;

namespace Vellumbra.Factories;

/// <summary>Proposals for those who design jobs and items; the game itself asks for none.</summary>
public static partial class RandomGenerator
{
    /// <summary>
    /// These arrays are shared by all calls, so copy one before taking entries out of it.
    /// </summary>
    private static readonly string[] AllRelative = [STATBONUS_ARMOR_REL, STATBONUS_DAMAGE_REL, STATBONUS_HEALTH_REL];
    private static readonly string[] Fighting = [STATBONUS_BLOCKRATE_ABS, STATBONUS_DODGERATE_ABS, STATBONUS_CRITRATE_ABS];
    private static readonly string[] Jewellery = [STATBONUS_VAMP_ABS, STATBONUS_DODGERATE_ABS, STATBONUS_CRITRATE_ABS];
    private static readonly string[] Resistances =
        [RESIST_ARCANE_ABS, RESIST_CHAOS_ABS, RESIST_FIRE_ABS, RESIST_ICE_ABS, RESIST_LIGHT_ABS, RESIST_NEUTRAL_ABS];

    /// <summary>A node that raises a stat; higher tiers raise it more.</summary>
    public static StatSkillTreeNode GetRandomStatSkillTreeNode(int id, int tier, int numberOfLevels, JobTypeDefinition job)
    {
        var stat = GetRandomStatType(job);
        var isRate = stat is StatType.AttackSpeed or StatType.CritRate or StatType.BlockRate or StatType.DodgeRate or StatType.Vampirism;
        // Rates grow a third as fast with the tier: at tier 3 a rate has a growth of 1, other
        // stats 3. CritDamage does not count as a rate, and its increments are tripled below.
        var growth = isRate ? tier / 3f : tier;
        // Drawn once for the whole node, so its five increments keep their proportions apart from
        // the rounding up to thousandths. With a chance of 1, a Health node of tier 3 with 5
        // levels runs from about 0.03 to about 0.15. More levels make each increment smaller, but
        // there are five entries whatever numberOfLevels says.
        var chance = Chance.Game.Range(0.75f, 1.25f);
        return new()
        {
            Id = id,
            NodeTier = tier,
            NumberOfLevels = numberOfLevels,
            RequiredNodeIds = [],
            SpriteIconName = GetStatIconName(stat),
            StatType = stat,
            IncrementsByLevel = [.. Enumerable.Range(1, 5)
                .Select(level => level * 0.01f * (stat == StatType.CritDamage ? 3 : 1))
                .Select(increment => MathF.Ceiling(chance * (growth * (increment * 5)) * 1000 / numberOfLevels) / 1000)],
        };
    }

    /// <summary>A node that improves the basic attack.</summary>
    public static AutoAttackSkillTreeNode GetRandomAutoAttackSkillTreeNode(int id, int tier, int numberOfLevels, JobTypeDefinition job)
    {
        // One kind is drawn for the whole node. Its values run from 0.1 to 0.5 and depend on
        // neither the tier nor the number of levels.
        var what = Random([SkillNodeType.IncreaseTargetCount, SkillNodeType.IncreaseStunRate, SkillNodeType.IncreaseStunDuration]);
        return new()
        {
            Id = id,
            NodeTier = tier,
            NumberOfLevels = numberOfLevels,
            RequiredNodeIds = [],
            SpriteIconName = One([.. Parts.SkillIconSpriteNames]),
            IncrementsByLevel = [.. Enumerable.Range(1, 5).Select(level => new Dictionary<SkillNodeType, float> { [what] = 0.1f * level })],
        };
    }

    /// <summary>What suits the job: mostly what it is best at.</summary>
    public static StatType GetRandomStatType(JobTypeDefinition job)
    {
        var (damage, health, armour) = (job.PerLevelDamagePercent, job.PerLevelHealthPercent, job.PerLevelArmorPercent);
        // Choose compares this one draw with both limits: below 0.2 is rare, from there to 0.5 the
        // main stat, and the rest common. The common pair holds the main stat too, so if Random
        // picks evenly, a damage job gets Damage in 30% + 25% = 55% of cases.
        var draw = Chance.Game.Value;
        StatType[] others = [StatType.AttackSpeed, StatType.CritRate, StatType.CritDamage];
        if (damage > health && damage > armour)
        {
            return Choose([StatType.Health, .. others, StatType.DodgeRate], StatType.Damage, [StatType.Damage, StatType.Health]);
        }

        if (health > damage && health > armour)
        {
            return Choose([StatType.Damage, .. others, StatType.Vampirism], StatType.Health, [StatType.Health, StatType.Armor]);
        }

        // A tie for the highest value satisfies none of the three tests and ends at CritDamage:
        // damage 5, health 5 and armour 3, for example.
        return armour > damage && armour > health
            ? Choose([StatType.Damage, .. others, StatType.BlockRate], StatType.Armor, [StatType.Health, StatType.Armor])
            : StatType.CritDamage;

        StatType Choose(StatType[] rare, StatType main, StatType[] common) => draw < 0.2f ? Random(rare) : draw < 0.5f ? main : Random(common);
    }

    /// <summary>
    /// A stat without an icon here gives an empty name, not an exception.
    /// </summary>
    public static string GetStatIconName(StatType stat) => stat switch
    {
        StatType.Health => "Heart",
        StatType.Damage => "Damage",
        StatType.Armor => "Armor",
        StatType.AttackSpeed => "y_02",
        StatType.CritRate => "s_143",
        StatType.CritDamage => "s_105",
        StatType.BlockRate => "J_01",
        StatType.DodgeRate => "s_099",
        StatType.Vampirism => "s_108",
        _ => "",
    };

    /// <summary>Five points a level over the job's skill tree: tier by tier, then anywhere.</summary>
    public static Dictionary<int, int> GetRandomSkillTreeAllocations(JobTypeDefinition job, int level)
    {
        var nodes = HeroFactory.Instance.GetSkillTree(job.Id).SkillNodes.Values;
        var top = nodes.Max(node => node.NodeTier);
        var allocations = new Dictionary<int, int>();
        for (var point = 0; point < level * 5; point++)
        {
            // Points 0 to 4 go to tier 1, points 5 to 9 to tier 2, and so on; once the tier passes
            // the top one, any node with a free level will do. Each tier therefore needs room for
            // five points, or the filter leaves Random nothing to choose from.
            var tier = (point / 5) + 1;
            var node = Random(nodes.Where(one => (tier > top || one.NodeTier == tier) && allocations.GetValueOrDefault(one.Id) < one.NumberOfLevels));
            // A node gets its key with its first point, which is why GetRandomSkillAssignment can
            // take a key in this dictionary as a sign that the skill is learnt.
            allocations[node.Id] = allocations.GetValueOrDefault(node.Id) + 1;
        }

        return allocations;
    }

    /// <summary>One active skill, and one more for each five levels.</summary>
    public static List<int> GetRandomSkillAssignment(JobTypeDefinition job, Dictionary<int, int> skillTreeAllocations, int level)
    {
        var learnt = HeroFactory.Instance.GetSkillTree(job.Id).SkillNodes.Values.OfType<ActiveSkillTreeNode>().Where(node => skillTreeAllocations.ContainsKey(node.Id));
        // The division drops the remainder: level 4 asks for one skill, level 5 for two, level 12
        // for three.
        return [.. Random(learnt, (level / 5) + 1, allowDuplicates: false, null).Select(node => node.Id)];
    }

    /// <summary>Numbers for an item: the higher its main value, the less is left for relative bonuses.</summary>
    public static Dictionary<string, double> GetRandomItemProperties(EquipmentType type, EquipmentCategory category)
    {
        (var Main, var Low, var High, var Budget, var Relative, var Rates, var Resists) = type switch
        {
            EquipmentType.Head => (STATBONUS_ARMOR_ABS, 1, 3, 0.05f, AllRelative, Fighting, []),
            EquipmentType.Neck => (STATBONUS_HEALTH_ABS, 750, 1000, 0.05f, AllRelative, Jewellery, []),
            EquipmentType.Hands or EquipmentType.Feet => (STATBONUS_ARMOR_ABS, 1, 3, 0.03f, AllRelative, Fighting, Resistances),
            EquipmentType.Chest => (STATBONUS_ARMOR_ABS, 2, 4, 0.05f, AllRelative, Fighting, Resistances),
            EquipmentType.Back => (STATBONUS_ARMOR_ABS, 1, 3, 0.03f, AllRelative, Jewellery, []),
            EquipmentType.Accessory => (STATBONUS_HEALTH_ABS, 500, 750, 0.03f, AllRelative, Jewellery, []),
            EquipmentType.WeaponMelee1H or EquipmentType.WeaponThrowing => (STATBONUS_DAMAGE_ABS, 6, 10, 0.05f, AllRelative, Fighting, []),
            EquipmentType.WeaponMelee2H or EquipmentType.WeaponBow =>
                (STATBONUS_DAMAGE_ABS, 12, 20, 0.1f, AllRelative, new[] { STATBONUS_DODGERATE_ABS, STATBONUS_CRITRATE_ABS }, Array.Empty<string>()),
            EquipmentType.Shield =>
                (STATBONUS_ARMOR_ABS, 3, 5, 0.05f, new[] { STATBONUS_ARMOR_REL, STATBONUS_HEALTH_REL }, new[] { STATBONUS_BLOCKRATE_ABS, STATBONUS_DODGERATE_ABS }, Resistances),
            _ => throw new NotSupportedException($"There are no items of the type {type}."),
        };

        // The place of the main value between Low and High. It also sets what is left for relative
        // bonuses: the full Budget at 0, half of it at 1. A Head item with a share of 0.5 gets 2
        // armour and keeps 0.0375 of its 0.05.
        var share = Chance.Game.Value;
        var properties = new Dictionary<string, double> { [Main] = Math.Round(Low + ((High - Low) * share)) };
        var left = MathF.Round((Budget * 0.5f) + (Budget * ((1 - share) * 0.5f)), 4);
        List<string> candidates = [.. Relative];
        // One or two picks. The pick at which the counter stands at 1 takes all that is left. With
        // 0.08 left on a two-handed weapon, the first of two takes 0.05 to 0.08; if it takes
        // everything, the loop ends early.
        for (var picks = Chance.Game.Range(1, 3); picks > 0 && left > 0; picks--)
        {
            var property = Random(candidates);
            var bonus = MathF.Round(picks == 1 ? left : Chance.Game.Range(1, left / 0.05f) * 0.05f, 4);
            properties[property] = bonus;
            // Without this a second pick could hit the same property and overwrite the first
            // bonus.
            candidates.Remove(property);
            left -= bonus;
        }

        // One rate and one resistance at a flat 0.01 each, outside the budget. Types with an empty
        // list, such as Head for resistances, go without.
        foreach (var small in (string[][])[Rates, Resists])
        {
            if (small.Length > 0)
            {
                properties[Random(small)] = 0.01;
            }
        }

        string[] favourites = category switch
        {
            EquipmentCategory.Basic or EquipmentCategory.MeatSack => [STATBONUS_HEALTH_REL],
            EquipmentCategory.Armored => [STATBONUS_ARMOR_REL],
            EquipmentCategory.Tank => [STATBONUS_HEALTH_REL, STATBONUS_ARMOR_REL],
            EquipmentCategory.Comfort => [STATBONUS_HEALTH_REL, STATBONUS_DAMAGE_REL],
            EquipmentCategory.Nuker or EquipmentCategory.Trickster or EquipmentCategory.Assasinator or EquipmentCategory.Mystic => [STATBONUS_DAMAGE_REL],
            _ => [],
        };
        if (favourites.Length > 0)
        {
            var favourite = Random(favourites);
            // Added on top of the budget: 0.03 becomes 0.13, and a property that the item lacks
            // starts at 0.1. It need not be one of the type's own relative bonuses, so a Nuker
            // shield gains damage.
            properties[favourite] = properties.GetValueOrDefault(favourite) + 0.1;
        }

        return properties;
    }
}
