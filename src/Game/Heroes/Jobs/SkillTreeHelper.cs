namespace Vellumbra.Heroes.Jobs;

/// <summary>The rules of a hero's skill tree and mastery trees.</summary>
public static class SkillTreeHelper
{
    /// <summary>Mastery levels count from 0, and each has a tree of its own.</summary>
    public const int HighestMasteryLevel = 6;

    private const int PointsThatUnlock = 5;

    /// <summary>Node levels that complete each tier of a mastery tree.</summary>
    public static IReadOnlyDictionary<int, int> PointsRequiredPerTier { get; } = new Dictionary<int, int>
    {
        [1] = 10,
        [2] = 5,
        [3] = 5,
        [4] = 5,
        [5] = 10,
        [6] = 5,
        [7] = 5,
        [8] = 5,
        [9] = 5,
        [10] = 10,
    };

    /// <summary>Node levels of a full mastery tree.</summary>
    public static int PointsRequired { get; } = PointsRequiredPerTier.Values.Sum();

    /// <summary>Skill books for the node's next level. The mastery level counts for the nodes of a mastery tree only.</summary>
    public static double GetNodeUpgradeCost(ISkillTreeNode node, int currentLevel, int masteryLevel)
    {
        var rules = GameStats.Configuration;
        return node is StatSkillTreeNode
            ? (rules.HeroMasteryUpgradeCostMultiplier * masteryLevel * masteryLevel) + GetMasteryNodeBaseCost(node, currentLevel)
            : rules.HeroSkillUpgradeCostMultiplier * Math.Pow(node.NodeTier, 3);
    }

    /// <summary>The part of a mastery node's price that follows from the node itself: the fewer levels it has, the dearer they are.</summary>
    public static int GetMasteryNodeBaseCost(ISkillTreeNode node, int currentLevel) =>
        (6 - node.NumberOfLevels) * node.NodeTier * (node.NodeTier + currentLevel + 1);

    public static bool IsSkillNodeLearnt(HeroJobViewModel job, int nodeId) => job.SkillTreeNodeLevels.GetValueOrDefault(nodeId) > 0;

    /// <summary>A node of the skill tree opens with the mastery level, once all that leads to it is learnt.</summary>
    public static bool IsSkillNodeOpen(HeroJobViewModel job, ISkillTreeNode node) =>
        node.NodeTier <= job.MasteryLevel + 1 && (node.RequiredNodeIds ?? []).All(id => IsSkillNodeLearnt(job, id));

    /// <summary>The tier of a mastery tree in which the hero learns: the first that lacks points. Beyond the last when all are full.</summary>
    public static int GetCurrentTier(JobBasedHeroViewModel hero, int masteryLevel)
    {
        var points = GetPointsByTier(hero.GetMasteryTree(masteryLevel), hero, masteryLevel);
        var tier = 1;
        while (PointsRequiredPerTier.TryGetValue(tier, out var required) && points.GetValueOrDefault(tier) >= required)
        {
            tier++;
        }

        return tier;
    }

    /// <summary>Whether the hero may look into each tier of a mastery tree: a few points in one show him the next.</summary>
    public static Dictionary<int, bool> GetUnlockedTiers(SkillTree tree, JobBasedHeroViewModel hero, int masteryLevel)
    {
        var points = GetPointsByTier(tree, hero, masteryLevel);
        return Enumerable.Range(1, points.Keys.Max()).ToDictionary(tier => tier, tier => tier == 1 || points.GetValueOrDefault(tier - 1) >= PointsThatUnlock);
    }

    /// <summary>What all mastery trees of this seed give a hero of this job who has learnt everything, for every stat.</summary>
    public static Dictionary<StatType, double> GetMaxMasteryStats(JobBasedHeroViewModel hero, int seed)
    {
        var stats = new Dictionary<StatType, double>();
        stats.PopulateWithEmptyValues();
        for (var level = 0; level <= HighestMasteryLevel; level++)
        {
            foreach (var node in HeroFactory.Instance.DrawMasterySkillTree(hero.ActiveJob.Job.Id, level, seed + level).SkillNodes.Values.OfType<StatSkillTreeNode>())
            {
                stats[node.StatType] += node.IncrementsByLevel[node.NumberOfLevels - 1];
            }
        }

        return stats;
    }

    /// <summary>The node's skill as the hero has it.</summary>
    public static ActiveSkillModelBase GetActiveSkillModel(JobBasedHeroViewModel hero, ActiveSkillTreeNode node)
    {
        if (!hero.ActiveJob.SkillTreeNodeLevels.TryGetValue(node.Id, out var level))
        {
            throw new ArgumentOutOfRangeException(nameof(node), $"{hero.Name} has not learnt the skill of node {node.Id}.");
        }

        return GetUpgradedSkillModel(node, hero.GetUnlockedActiveSkillUpdateNodes().Where(update => update.ActiveSkillNodeId == node.Id), level);
    }

    /// <summary>A copy of the node's skill at a level, improved by the nodes given; a later one overrides an earlier one.</summary>
    public static ActiveSkillModelBase GetUpgradedSkillModel(ActiveSkillTreeNode node, IEnumerable<ActiveSkillUpdateNode> updates, int level)
    {
        var model = DeepCloneHelper.DeepClone(node.ActiveSkillModel);
        if (node.DescriptionByLevel?.TryGetValue(level, out var description) == true)
        {
            model.Description = description;
        }

        if (node.IncrementsByLevel != null)
        {
            Apply(node.IncrementsByLevel, level, model);
        }

        foreach (var update in updates)
        {
            if (update.IncrementsByLevel == null || !Apply(update.IncrementsByLevel, level, model))
            {
                Log.Warning($"{update.Id} has an invalid level of {level}");
            }
            else if (update.DescriptionByLevel?.TryGetValue(level, out var addition) == true)
            {
                model.Description += addition;
            }
        }

        return model;
    }

    /// <summary>Lets two nodes of a tree change places. What they require stays with them.</summary>
    public static void SwapNodes(SkillTree tree, int firstId, int secondId)
    {
        var (first, second) = ((SkillTreeNode)tree.SkillNodes[firstId], (SkillTreeNode)tree.SkillNodes[secondId]);
        (first.Id, second.Id) = (secondId, firstId);
        (first.NodeTier, second.NodeTier) = (second.NodeTier, first.NodeTier);
        (tree.SkillNodes[firstId], tree.SkillNodes[secondId]) = ((ISkillTreeNode)second, (ISkillTreeNode)first);
    }

    /// <summary>Changes the value of the skill that a node improves.</summary>
    public static void Change(ActiveSkillModelBase skill, SkillNodeType what, Func<float, float> change)
    {
        switch (what)
        {
            case SkillNodeType.IncreaseDamage:
                skill.DamagePercentagePerLevel = change(skill.DamagePercentagePerLevel);
                break;
            case SkillNodeType.IncreaseHealing:
                skill.HealingPercentagePerLevel = change(skill.HealingPercentagePerLevel);
                break;
            case SkillNodeType.ReduceCooldown:
                skill.BaseCoolDown = change(skill.BaseCoolDown);
                break;
            case SkillNodeType.IncreaseTargetCount:
                skill.BaseNumberOfTargets = (int)change(skill.BaseNumberOfTargets);
                break;
            case SkillNodeType.IncreaseRange:
                skill.BaseRange = change(skill.BaseRange);
                break;
            case SkillNodeType.IncreaseStunRate:
                skill.StunChance = change(skill.StunChance);
                break;
            case SkillNodeType.IncreaseStunDuration:
                skill.StunDuration = change(skill.StunDuration);
                break;
            case SkillNodeType.IncreaseVampRate:
                skill.Vampirism = change(skill.Vampirism);
                break;
        }
    }

    /// <summary>Teaches a hero everything in its present job. Its skill slots are empty then.</summary>
    public static void MaxOutSkillTrees(JobBasedHeroViewModel hero)
    {
        var job = hero.ActiveJob.Stats;
        (job.MasteryLevel, job.AssignedSkillIds, job.SkillTreeNodeLevels) = (HighestMasteryLevel, [], GetFullLevels(hero.GetSkillTree()));
        job.MasteryTreeNodeLevelsByMasteryLevel = Enumerable.Range(0, HighestMasteryLevel + 1).ToDictionary(level => level, level => GetFullLevels(hero.GetMasteryTree(level)));
    }

    /// <summary>Every node at its last level.</summary>
    public static Dictionary<int, int> GetFullLevels(SkillTree tree) => tree.SkillNodes.Values.ToDictionary(node => node.Id, node => node.NumberOfLevels);

    /// <summary>Gives a hero that the game makes some progress in its first job. A mastery level of -1 is drawn.</summary>
    public static void DebugRandomiseSkillTree(JobBasedHeroModel hero, int masteryLevel, int jobLevel)
    {
        var job = hero.Jobs[0];
        var factory = HeroFactory.Instance;
        job.JobLevel = jobLevel;
        job.MasteryLevel = masteryLevel == -1 ? Chance.Game.Range(0, HighestMasteryLevel + 1) : masteryLevel;
        job.MasteryTreeSeed = Chance.Game.Range(0, int.MaxValue);
        job.MasteryOrbs = [];
        job.AssignedSkillIds = [-1, -1, -1];
        job.SkillTreeNodeLevels = factory.GetSkillTree(job.JobDefinitionId).SkillNodes.Values
            .Where(node => node.NodeTier >= 1 && node.NodeTier <= job.MasteryLevel + 1)
            .ToDictionary(node => node.Id, node => node.NumberOfLevels);
        job.MasteryTreeNodeLevelsByMasteryLevel = [];
        for (var level = 0; level <= job.MasteryLevel; level++)
        {
            var tree = factory.GetMasterySkillTree(job.JobDefinitionId, level, level + job.MasteryTreeSeed);
            job.MasteryTreeNodeLevelsByMasteryLevel[level] = Spread(tree, level < job.MasteryLevel ? PointsRequired : Chance.Game.Range(0, PointsRequired));
        }
    }

    private static Dictionary<int, int> GetPointsByTier(SkillTree tree, JobBasedHeroViewModel hero, int masteryLevel)
    {
        var levels = hero.ActiveJob.MasteryTreeNodeLevelsByMasteryLevel.GetValueOrDefault(masteryLevel) ?? [];
        return tree.SkillNodes.Values.GroupBy(node => node.NodeTier, node => levels.GetValueOrDefault(node.Id)).ToDictionary(tier => tier.Key, tier => tier.Sum());
    }

    /// <summary>Fills tier after tier, node after node, while points are left.</summary>
    private static Dictionary<int, int> Spread(SkillTree tree, int points)
    {
        var levels = new Dictionary<int, int>();
        foreach (var tier in tree.SkillNodes.Values.GroupBy(node => node.NodeTier))
        {
            var share = Math.Min(points, PointsRequiredPerTier[tier.Key]);
            points -= share;
            foreach (var node in tier.TakeWhile(_ => share >= 1))
            {
                levels[node.Id] = Math.Min(share, node.NumberOfLevels);
                share -= levels[node.Id];
            }
        }

        return levels;
    }

    /// <summary>Puts the values of a level into the skill; false when the table ends before it.</summary>
    private static bool Apply(Dictionary<SkillNodeType, float>[] valuesByLevel, int level, ActiveSkillModelBase model)
    {
        if (level < 1 || level > valuesByLevel.Length)
        {
            return false;
        }

        foreach (var (what, value) in valuesByLevel[level - 1])
        {
            Change(model, what, _ => value);
        }

        return true;
    }
}
