namespace ZorvaneServer.Model.Model.SkillTree;

/// <summary>The skill tree or the mastery tree of a job; what a hero has bought in it is kept in its <see cref="JobStats"/>.</summary>
public class SkillTree
{
    public int JobDefinitionId { get; set; }
    public OrderedDictionary<int, ISkillTreeNode> SkillNodes { get; set; }
}

public interface ISkillTreeNode
{
    int Id { get; }

    /// <summary>The row of the tree, counted from 1.</summary>
    int NodeTier { get; }

    int NumberOfLevels { get; }

    /// <summary>Nodes that must be taken first.</summary>
    int[]? RequiredNodeIds { get; }

    int[]? MutuallyExclusiveNodeIds { get; }
    string? SpriteIconName { get; }
}

/// <summary>What nodes of all kinds have.</summary>
public abstract class SkillTreeNode
{
    public int Id { get; set; }
    public int NodeTier { get; set; }
    public int NumberOfLevels { get; set; }
    public int[]? RequiredNodeIds { get; set; }
    public int[]? MutuallyExclusiveNodeIds { get; set; }
}

/// <summary>Grants a skill. Entry 0 of <see cref="IncrementsByLevel"/> belongs to the node's level 1.</summary>
public class ActiveSkillTreeNode : SkillTreeNode, ISkillTreeNode
{
    public ActiveSkillModelBase ActiveSkillModel { get; set; }

    /// <summary>The skill's values at each level, by what they replace.</summary>
    public Dictionary<SkillNodeType, float>[]? IncrementsByLevel { get; set; }

    public Dictionary<int, string>? DescriptionByLevel { get; set; }

    public string? SpriteIconName => ActiveSkillModel?.IconSpriteName;
}

/// <summary>Puts its skill in the place of another node's.</summary>
public class ActiveSkillReplaceNode : ActiveSkillTreeNode
{
    public int ActiveSkillNodeIdToReplace { get; set; }
}

/// <summary>Improves the skill of another node.</summary>
public class ActiveSkillUpdateNode : SkillTreeNode, ISkillTreeNode
{
    public string? SpriteIconName { get; set; }
    public int ActiveSkillNodeId { get; set; }

    /// <summary>The skill's values at each level, by what they replace.</summary>
    public Dictionary<SkillNodeType, float>[]? IncrementsByLevel { get; set; }

    /// <summary>Added to the improved skill's own description.</summary>
    public Dictionary<int, string>? DescriptionByLevel { get; set; }
}

/// <summary>Adds to the hero's basic attack.</summary>
public class AutoAttackSkillTreeNode : SkillTreeNode, ISkillTreeNode
{
    public string? SpriteIconName { get; set; }
    public Dictionary<SkillNodeType, float>[]? IncrementsByLevel { get; set; }
}

/// <summary>Raises one stat.</summary>
public class StatSkillTreeNode : SkillTreeNode, ISkillTreeNode
{
    public string? SpriteIconName { get; set; }
    public StatType StatType { get; set; }
    public float[] IncrementsByLevel { get; set; }
}
