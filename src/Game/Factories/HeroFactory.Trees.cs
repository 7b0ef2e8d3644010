namespace Vellumbra.Factories;

public partial class HeroFactory
{
    private const int MasteryTiers = 10;

    private readonly Dictionary<string, SkillTree> generatedMasteryTrees = [];

    private Dictionary<int, SkillTree> MasteryTreeTemplates { get; set; } = [];

    private Dictionary<int, SkillTree> SkillTrees { get; set; } = [];

    public void SetSkillTrees(IEnumerable<SkillTree> masteryTrees, IEnumerable<SkillTree> skillTrees) =>
        (MasteryTreeTemplates, SkillTrees) = (masteryTrees.ToDictionary(tree => tree.JobDefinitionId), skillTrees.ToDictionary(tree => tree.JobDefinitionId));

    public SkillTree GetSkillTree(int jobId) => SkillTrees[jobId];

    /// <summary>The pool from which the job's mastery trees are drawn.</summary>
    public SkillTree GetMasteryTreeTemplate(int jobId) => MasteryTreeTemplates[jobId];

    public static string GetMasteryTreeKey(int jobId, int masteryLevel, int seed) => $"{jobId}_{masteryLevel}_{seed}";

    /// <summary>
    /// The same arguments always give the same tree. It is shared: do not change it. Heroes store what they bought by node id,
    /// so neither the order of the draws nor that of the nodes in the job's pool may ever change.
    /// </summary>
    public SkillTree GetMasterySkillTree(int jobId, int masteryLevel, int seed) =>
        generatedMasteryTrees.GetOrAdd(GetMasteryTreeKey(jobId, masteryLevel, seed), () => DrawMasterySkillTree(jobId, masteryLevel, seed));

    /// <summary>The same tree, drawn anew and kept by nobody, for seeds that are only looked at.</summary>
    public SkillTree DrawMasterySkillTree(int jobId, int masteryLevel, int seed)
    {
        var template = MasteryTreeTemplates[jobId];
        var tree = new SkillTree { JobDefinitionId = jobId, SkillNodes = [] };
        using (Chance.Game.Seeded(seed))
        {
            for (var tier = 1; tier <= MasteryTiers; tier++)
            {
                FillTier(masteryLevel, template, tree, tier);
            }
        }

        return tree;
    }

    /// <summary>Adds a node for a stat that the tier does not have yet; false when the job's pool offers none.</summary>
    public static bool AddNewRandomNode(int masteryLevel, SkillTree template, SkillTree tree, int nodeId, int tier, List<StatSkillTreeNode> tierNodes)
    {
        List<StatSkillTreeNode> candidates =
            [.. template.SkillNodes.Values.OfType<StatSkillTreeNode>().Where(node => node.NumberOfLevels > 0 && !tierNodes.Exists(other => other.StatType == node.StatType))];
        if (candidates.Count == 0)
        {
            return false;
        }

        var pooled = RandomGenerator.Random(candidates);
        var node = DeepCloneHelper.DeepClone(pooled);
        node.IncrementsByLevel = [.. pooled.IncrementsByLevel.Select(increment => increment / pooled.NodeTier * (masteryLevel + 1))];
        node.NodeTier = tier;
        node.Id = nodeId;
        tierNodes.Add(node);
        tree.SkillNodes.Add(nodeId, node);
        return true;
    }

    /// <summary>
    /// A proposal for those who design jobs: each active skill of the job's pool in four steps that replace one another, with
    /// a choice of two at the last.
    /// </summary>
    public SkillTree GenerateChainedSkillTree(int jobId)
    {
        var nodes = new OrderedDictionary<int, ISkillTreeNode>();
        var firstTier = 1;
        foreach (var pooled in MasteryTreeTemplates[jobId].SkillNodes.Values.OfType<ActiveSkillTreeNode>())
        {
            var first = DeepCloneHelper.DeepClone(pooled);
            (first.Id, first.NodeTier, first.NumberOfLevels) = (nodes.Count, firstTier++, 1);
            first.ActiveSkillModel.Name = $"{pooled.ActiveSkillModel.Name} {UiUtils.ToRoman(1)}";
            first.ActiveSkillModel.Description = pooled.DescriptionByLevel![5];
            (first.IncrementsByLevel, first.DescriptionByLevel) = (null, null);
            nodes.Add(first.Id, first);

            for (var step = 2; step <= 4; step++)
            {
                var before = nodes.Count - 1;
                var next = Add(step, before);
                if (step == 4)
                {
                    var other = Add(step, before);
                    (next.MutuallyExclusiveNodeIds, other.MutuallyExclusiveNodeIds) = ([other.Id], [next.Id]);
                }
            }

            ActiveSkillReplaceNode Add(int step, int required)
            {
                var node = new ActiveSkillReplaceNode
                {
                    Id = nodes.Count,
                    NodeTier = first.NodeTier + step - 1,
                    NumberOfLevels = 1,
                    RequiredNodeIds = [required],
                    ActiveSkillNodeIdToReplace = first.Id,
                    ActiveSkillModel = DeepCloneHelper.DeepClone(first.ActiveSkillModel),
                };
                node.ActiveSkillModel.Name = $"{pooled.ActiveSkillModel.Name} {UiUtils.ToRoman(step)}";
                nodes.Add(node.Id, node);
                return node;
            }
        }

        return new() { JobDefinitionId = jobId, SkillNodes = nodes };
    }

    /// <summary>Two or three nodes, and more until they hold more levels than the tier asks for.</summary>
    private static void FillTier(int masteryLevel, SkillTree template, SkillTree tree, int tier)
    {
        var nodes = new List<StatSkillTreeNode>();
        while (nodes.Count < Chance.Game.Range(2, 4) && Add())
        {
        }

        while (nodes.Sum(node => node.NumberOfLevels) <= SkillTreeHelper.PointsRequiredPerTier[tier] && Add())
        {
        }

        bool Add()
        {
            if (AddNewRandomNode(masteryLevel, template, tree, tree.SkillNodes.Count, tier, nodes))
            {
                return true;
            }

            Log.Error($"The mastery tree of job {tree.JobDefinitionId} has too few stats to fill tier {tier}.");
            return false;
        }
    }
}
