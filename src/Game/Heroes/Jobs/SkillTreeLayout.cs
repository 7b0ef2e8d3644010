namespace Vellumbra.Heroes.Jobs;

/// <summary>Where the nodes of a tree stand in their tiers: node to columns right of the middle.</summary>
public static class SkillTreeLayout
{
    /// <summary>The columns in which nodes have room side by side.</summary>
    public const int Columns = 6;

    /// <summary>Spreads each tier evenly.</summary>
    public static Dictionary<int, float> InRows(SkillTree tree) => tree.SkillNodes.Values
        .GroupBy(node => node.NodeTier)
        .SelectMany(tier => tier.Select((node, i) => (node.Id, Column: Centred(i, tier.Count()) * Columns / Math.Max(4, tier.Count()))))
        .ToDictionary(node => node.Id, node => node.Column);

    /// <summary>
    /// Each skill stands above all that builds on it, as near to the middle as the others leave room: one sees where a way leads,
    /// and no two ways cross.
    /// </summary>
    public static Dictionary<int, float> InStrands(SkillTree tree)
    {
        var columns = new Dictionary<int, float>();
        var taken = new HashSet<(int Tier, int Column)>();
        foreach (var strand in tree.SkillNodes.Values.GroupBy(Root))
        {
            var tiers = strand.GroupBy(node => node.NodeTier).ToList();
            var width = tiers.Max(tier => tier.Count());
            var first = Enumerable.Range(0, Columns - width + 1)
                .OrderBy(start => Math.Abs((2 * start) + width - Columns))
                .First(start => !tiers.Exists(tier => Enumerable.Range(start, width).Any(column => taken.Contains((tier.Key, column)))));
            foreach (var tier in tiers)
            {
                taken.UnionWith(Enumerable.Range(first, width).Select(column => (tier.Key, column)));
                foreach (var (i, node) in tier.Index())
                {
                    columns[node.Id] = first + ((width - Columns) / 2f) + Centred(i, tier.Count());
                }
            }
        }

        return columns;

        int Root(ISkillTreeNode node) => node.RequiredNodeIds is [var required, ..] ? Root(tree.SkillNodes[required]) : node.Id;
    }

    private static float Centred(int index, int count) => index - ((count - 1) / 2f);
}
