namespace Vellumbra.Heroes.Roster;

public sealed partial class JobBasedHeroViewModel
{
    /// <summary>Makes new runtime skills from job, skill tree, weapon and orbs.</summary>
    public void BuildSkills() => throw new NotImplementedException();

    public SkillTree GetSkillTree() => throw new NotImplementedException();

    /// <summary>The hero's own mastery tree of that level.</summary>
    public SkillTree GetMasteryTree(int masteryLevel) => throw new NotImplementedException();

    public ActiveSkillTreeNode? GetActiveSkillNode(int nodeId) => throw new NotImplementedException();

    /// <summary>In the order of the tree.</summary>
    public IEnumerable<ActiveSkillTreeNode> GetActiveSkillNodes(IReadOnlyCollection<int> nodeIds) => throw new NotImplementedException();

    /// <summary>The skills learnt, without those that another learnt one replaces.</summary>
    public List<ActiveSkillTreeNode> GetUnlockedActiveSkillNodes() => throw new NotImplementedException();

    public IEnumerable<ActiveSkillTreeNode> GetAssignedActiveSkillNodes() => throw new NotImplementedException();

    public bool IsSkillAssigned(ActiveSkillTreeNode node) => throw new NotImplementedException();

    public bool IsSkillTreeNodeUnlocked(KeyValuePair<int, ISkillTreeNode> entry) => throw new NotImplementedException();

    public IEnumerable<ActiveSkillUpdateNode> GetUnlockedActiveSkillUpdateNodes() => throw new NotImplementedException();

    /// <summary>What the slot that holds this node may change to.</summary>
    public List<ActiveSkillTreeNode> GetUnlockedUnassignedAnyUsableActiveSkillNodes(int nodeId) => throw new NotImplementedException();
}
