/*
 * Checks the skill trees and mastery trees in the tables and turns what is wrong into Problems.
 * Run first matches trees to jobs through Missing, then sends both kinds of tree through
 * TreeFaults, which tests each node and its references to other nodes, and then applies the rules
 * that hold for one kind alone. TreeFaults and MasteryFaults give plain texts, to which Faults of
 * the base class adds the file and place of the row. No state is kept between calls.
 */
using Vellumbra.Content;

namespace Vellumbra.Checks;

/// <summary>Every job has both its trees, and what their nodes ask for and improve is there.</summary>
public sealed class SkillTreeCheck : TableCheck
{
    /// <summary>From the seventh level on, a mastery node would cost less than nothing.</summary>
    private const int MasteryLevels = 6;

    /// <summary>
    /// MasteryFaults asks for at least this many different stats in a mastery tree.
    /// </summary>
    private const int TierNodes = 3;
    /// <summary>
    /// The total of levels must be above this, so exactly 10 is still a fault.
    /// </summary>
    private const int TierLevels = 10;

    /// <summary>
    /// As soon as one tree of either kind exists, both calls of Missing run, so each job then needs
    /// a tree of both kinds.
    /// </summary>
    protected override IEnumerable<Problem> Run(Tables tables, ContentPack pack) =>
        tables.SkillTrees.Count + tables.MasteryTrees.Count == 0 ? [] :
        [
            .. Missing(tables, tables.SkillTrees, "SkillTree"),
            .. Missing(tables, tables.MasteryTrees, "MasteryTree"),
            .. Faults(tables.SkillTrees.Concat(tables.MasteryTrees), TreeFaults),
            .. tables.SkillTrees.Where(row => row.Value.JobDefinitionId == JobTypeDefinition.StartingJobId && !Nodes(row.Value).Any(node => node is ActiveSkillTreeNode { NodeTier: 1 }))
                .Select(row => row.Problem("the tutorial needs an active skill in the first row")),
            .. tables.SkillTrees.SelectMany(row => Nodes(row.Value).OfType<StatSkillTreeNode>().Select(node => row.Problem($"node {node.Id}: only a mastery raises stats"))),
            .. Faults(tables.MasteryTrees, MasteryFaults),
        ];

    /// <summary>
    /// A tree without a node table counts as one without nodes, so callers need no null test.
    /// </summary>
    private static IEnumerable<ISkillTreeNode> Nodes(SkillTree tree) => (tree.SkillNodes ?? []).Values;

    /// <summary>
    /// Accepts exactly one tree for a job: two are reported just like none. The problem carries the
    /// place of the job, as there may be no tree to point at.
    /// </summary>
    private static IEnumerable<Problem> Missing(Tables tables, IReadOnlyList<Row<SkillTree>> trees, string ending) =>
        tables.Jobs.Where(job => trees.Count(tree => tree.Value.JobDefinitionId == job.Value.Id) != 1)
            .Select(job => new Problem("tables/job_skill_definitions", job.Place, $"there must be one {ending} for job {job.Value.Id}"));

    private static IEnumerable<string> TreeFaults(SkillTree tree)
    {
        if (tree.SkillNodes is not { Count: > 0 })
        {
            yield return "it has no nodes";
        }

        foreach (var (id, node) in tree.SkillNodes ?? [])
        {
            // Both kinds of reference share one test: they must name another node of the same
            // tree.
            int[] others = [.. node.RequiredNodeIds ?? [], .. node.MutuallyExclusiveNodeIds ?? []];
            // An active skill without increments gets int.MaxValue and passes the comparisons
            // below. For the other three kinds a missing array counts as 0 and fails, since
            // NumberOfLevels is known to be at least 1 by then.
            var increments = node switch
            {
                ActiveSkillTreeNode { IncrementsByLevel: { } levels } => levels.Length,
                ActiveSkillUpdateNode update => update.IncrementsByLevel?.Length ?? 0,
                AutoAttackSkillTreeNode attack => attack.IncrementsByLevel?.Length ?? 0,
                StatSkillTreeNode stat => stat.IncrementsByLevel?.Length ?? 0,
                _ => int.MaxValue,
            };
            // Only the first fault of a node is told, and the order matters: later tests index
            // SkillNodes directly, which works because earlier ones have shown that the ids exist.
            var fault =
                node.Id != id ? $"its Id is {node.Id}"
                : node.NodeTier < 1 || node.NumberOfLevels < 1 ? "it needs a NodeTier and a NumberOfLevels"
                : others.Any(other => other == id || !tree.SkillNodes!.ContainsKey(other)) ? "it asks for or excludes a node that does not exist"
                : IsAboveItself(node) ? "what it requires leads back to it"
                : node is ActiveSkillTreeNode { ActiveSkillModel: null } ? "it has no skill"
                : node is ActiveSkillReplaceNode replace && !IsSkill(replace.ActiveSkillNodeIdToReplace) ? "the skill it replaces does not exist"
                : node is ActiveSkillUpdateNode improve && !IsSkill(improve.ActiveSkillNodeId) ? "the skill it improves does not exist"
                : increments < node.NumberOfLevels ? "it has fewer increments than levels"
                : node is ActiveSkillUpdateNode { ActiveSkillNodeId: var improved } && increments < tree.SkillNodes![improved].NumberOfLevels ? "it has fewer increments than the skill it improves has levels"
                : node.MutuallyExclusiveNodeIds?.Any(other => tree.SkillNodes![other].MutuallyExclusiveNodeIds?.Contains(id) != true) == true ? "a node that it excludes does not exclude it"
                : node is ActiveSkillTreeNode && node.MutuallyExclusiveNodeIds?.All(IsSkill) == false ? "a skill excludes only skills"
                : null;
            if (fault is not null)
            {
                yield return $"node {id}: {fault}";
            }
        }

        bool IsAboveItself(ISkillTreeNode node)
        {
            // The list grows while the loop walks it, until it holds all direct and indirect
            // requirements.
            List<int> above = [.. node.RequiredNodeIds ?? []];
            for (var i = 0; i < above.Count; i++)
            {
                // Except lets no id in twice, so the loop ends even on a circle. If 1 requires 2
                // and 2 requires 1, node 1 starts with [2], gets [2, 1], adds nothing more and
                // finds itself.
                above.AddRange((tree.SkillNodes!.GetValueOrDefault(above[i])?.RequiredNodeIds ?? []).Except(above));
            }

            return above.Contains(node.Id);
        }

        bool IsSkill(int id) => tree.SkillNodes!.GetValueOrDefault(id) is ActiveSkillTreeNode;
    }

    private static IEnumerable<string?> MasteryFaults(SkillTree tree)
    {
        // Each stat counts with its smallest node, the worst case if several nodes raise it.
        // Smallest nodes of 3, 3 and 4 levels make 10 and fail; 3, 4 and 4 make 11 and pass.
        List<int> levels = [.. Nodes(tree).OfType<StatSkillTreeNode>().GroupBy(node => node.StatType).Select(stat => stat.Min(node => node.NumberOfLevels))];
        return
        [
            .. Nodes(tree).Where(node => node is not StatSkillTreeNode || node.NumberOfLevels > MasteryLevels)
                .Select(node => $"node {node.Id}: a mastery raises a stat, in at most {MasteryLevels} levels"),
            levels.Count < TierNodes || levels.Sum() <= TierLevels ? $"a tier draws {TierNodes} different stats, and more until they have more than {TierLevels} levels" : null,
        ];
    }
}
