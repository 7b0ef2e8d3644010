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
    /// and no two ways cross. A tree that is too wide for that moves closer together.
    /// </summary>
    public static Dictionary<int, float> InStrands(SkillTree tree)
    {
        for (var columns = Columns; ; columns++)
        {
            if (InStrands(tree, columns) is { } places)
            {
                return places.ToDictionary(node => node.Key, node => node.Value * Columns / columns);
            }
        }
    }

    /// <summary>Nothing if the tree has no room in so many columns.</summary>
    private static Dictionary<int, float>? InStrands(SkillTree tree, int columns)
    {
        var places = new Dictionary<int, float>();
        var taken = new HashSet<(int Tier, int Column)>();
        foreach (var strand in tree.SkillNodes.Values.GroupBy(Root))
        {
            var tiers = strand.GroupBy(node => node.NodeTier).ToList();
            var width = tiers.Max(tier => tier.Count());
            var first = Enumerable.Range(0, Math.Max(0, columns - width + 1))
                .OrderBy(start => Math.Abs((2 * start) + width - columns))
                .FirstOrDefault(start => !tiers.Exists(tier => Enumerable.Range(start, width).Any(column => taken.Contains((tier.Key, column)))), -1);
            if (first < 0)
            {
                return null;
            }

            foreach (var tier in tiers)
            {
                taken.UnionWith(Enumerable.Range(first, width).Select(column => (tier.Key, column)));
                foreach (var (i, node) in tier.Index())
                {
                    places[node.Id] = first + ((width - columns) / 2f) + Centred(i, tier.Count());
                }
            }
        }

        return places;

        int Root(ISkillTreeNode node) => node.RequiredNodeIds is [var required, ..] ? Root(tree.SkillNodes[required]) : node.Id;
    }

    private static float Centred(int index, int count) => index - ((count - 1) / 2f);
}
