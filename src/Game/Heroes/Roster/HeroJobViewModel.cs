namespace Vellumbra.Heroes.Roster;

/// <summary>One hero's progress in one job. It writes straight into the stored record.</summary>
public sealed class HeroJobViewModel
{
    private const int Seeds = 1_000_000;

    public HeroJobViewModel(JobStats stats, JobViewModel job)
    {
        (Stats, Job) = (stats, job);
        stats.SkillTreeNodeLevels ??= [];
        stats.MasteryTreeNodeLevelsByMasteryLevel ??= new() { [0] = [] };
        if (stats.MasteryTreeSeed == 0)
        {
            stats.MasteryTreeSeed = Chance.Game.Range(0, Seeds);
        }

        stats.MasteryOrbs ??= [];
    }

    public JobStats Stats { get; }

    public JobViewModel Job { get; }

    public int JobLevel
    {
        get => Stats.JobLevel;
        set => Stats.JobLevel = value;
    }

    public int MasteryLevel
    {
        get => Stats.MasteryLevel;
        set => Stats.MasteryLevel = value;
    }

    /// <summary>From which the job's mastery trees are laid out for this hero.</summary>
    public int MasteryTreeSeed
    {
        get => Stats.MasteryTreeSeed;
        set => Stats.MasteryTreeSeed = value;
    }

    /// <summary>True for the one job that the hero follows now.</summary>
    public bool IsActive
    {
        get => Stats.IsActive;
        set => Stats.IsActive = value;
    }

    public Dictionary<int, int> SkillTreeNodeLevels => Stats.SkillTreeNodeLevels!;

    public Dictionary<int, Dictionary<int, int>> MasteryTreeNodeLevelsByMasteryLevel => Stats.MasteryTreeNodeLevelsByMasteryLevel!;

    /// <summary>Slot to the id of the owned orb.</summary>
    public Dictionary<int, int> MasteryOrbs => Stats.MasteryOrbs!;

    /// <summary>The nodes in the hero's skill slots; -1 marks an empty one.</summary>
    public List<int> AssignedSkillIds => Stats.AssignedSkillIds!;

    /// <summary>Levels bought in all mastery trees together.</summary>
    public int AllocatedSkillPoints => MasteryTreeNodeLevelsByMasteryLevel.Values.Sum(tree => tree.Values.Sum());

    /// <summary>Levels bought in the mastery tree of one mastery level.</summary>
    public int GetMasteryPoints(int masteryLevel) => MasteryTreeNodeLevelsByMasteryLevel.GetValueOrDefault(masteryLevel)?.Values.Sum() ?? 0;

    /// <summary>How far a node has been learnt. The mastery level says in which tree a node of mastery stands.</summary>
    public int GetNodeLevel(ISkillTreeNode node, int masteryLevel) =>
        (node is StatSkillTreeNode ? MasteryTreeNodeLevelsByMasteryLevel.GetValueOrDefault(masteryLevel) : SkillTreeNodeLevels)?.GetValueOrDefault(node.Id) ?? 0;
}
