namespace Vellumbra.Arena;

/// <summary>Heroes as far as players have usually brought them at a level.</summary>
internal static class Training
{
    private const int LevelOfFirstSkill = 5;
    private const int LevelsPerMastery = 150;
    private const int HighestMastery = 6;
    private const int SkillSlots = 3;

    /// <summary>More heroes fight together the further a player has come.</summary>
    public static List<JobBasedHeroModel> Team(int level) => Team(level, Math.Min(Formations.Positions, 1 + (level / 15)));

    /// <summary>Heroes of any job who have their places in the formation.</summary>
    public static List<JobBasedHeroModel> Team(int level, int count)
    {
        List<JobBasedHeroModel> team = [.. Enumerable.Range(0, count)
            .Select(_ => Raise(RandomGenerator.Random(HeroFactory.Instance.JobDefinitions).Id, level, TalentLevel.Talented, RandomGenerator.Random<HeroBackground>()))];
        foreach (var (i, hero) in team.Index())
        {
            (hero.Id, hero.FormationPosition, hero.IsActive) = (i, i, true);
        }

        return team;
    }

    /// <summary>A hero of the job who has learnt what the level allows, and uses it.</summary>
    public static JobBasedHeroModel Raise(int jobId, int level, TalentLevel talent, HeroBackground background)
    {
        var hero = HeroFactory.Instance.CreateLeveledHeroModel(jobId, talent, background, level, Math.Min(1 + (level / 50), 10));
        Teach(hero, level);
        return hero;
    }

    /// <summary>Gives the hero's job the skills and masteries of the level, in place of what it had.</summary>
    public static void Teach(JobBasedHeroModel hero, int level)
    {
        var job = hero.Jobs[0];
        job.SkillTreeNodeLevels = [];
        if (level < LevelOfFirstSkill)
        {
            (job.AssignedSkillIds, job.MasteryTreeNodeLevelsByMasteryLevel) = ([-1, -1, -1], []);
            return;
        }

        SkillTreeHelper.DebugRandomiseSkillTree(hero, Math.Min(level / LevelsPerMastery, HighestMastery), job.JobLevel);
        var nodes = HeroFactory.Instance.GetSkillTree(job.JobDefinitionId).SkillNodes;
        foreach (var node in nodes.Values.Where(node => job.SkillTreeNodeLevels.ContainsKey(node.Id)))
        {
            // Of two that exclude each other, one was chosen.
            var others = (node.MutuallyExclusiveNodeIds ?? []).Where(job.SkillTreeNodeLevels.ContainsKey).ToList();
            if (others.Count > 0)
            {
                job.SkillTreeNodeLevels.Remove(Chance.Game.Value < 0.5f ? node.Id : others[0]);
            }
        }

        List<ActiveSkillTreeNode> learnt = [.. nodes.Values.OfType<ActiveSkillTreeNode>().Where(node => job.SkillTreeNodeLevels.ContainsKey(node.Id))];
        learnt.RemoveAll(node => learnt.OfType<ActiveSkillReplaceNode>().Any(newer => newer.ActiveSkillNodeIdToReplace == node.Id));
        job.AssignedSkillIds = [.. RandomGenerator.Random(learnt, SkillSlots, false, null).Select(node => node.Id)];
    }
}
