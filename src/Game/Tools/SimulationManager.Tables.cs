/*
 * Builds heroes of the jobs at a chosen level, with their trees learnt in full where asked, and
 * writes what they become to files. BuildSimHero makes the model, sets its level, maxes it out if
 * wanted and only then builds the hero whose values are read. The tables go through
 * WriteOutputFile and so share the run's file prefix, whereas TweakSkillTrees saves its trees
 * through JsonFileStore. HeroFactory must have its job definitions and skill trees before heroes
 * are made here.
 */
namespace Vellumbra.Tools;

/// <summary>Tables of what the jobs become when a hero has learnt everything.</summary>
public sealed partial class SimulationManager
{
    /// <summary>The skills that a hero takes along when it knows them all: one of each pair.</summary>
    private static readonly (int One, int Other)[] SkillChoices = [(3, 4), (8, 9), (13, 14)];

    /// <summary>So much of each mastery the rebalanced trees keep.</summary>
    private static readonly Dictionary<StatType, float> Tweaks = new()
    {
        [StatType.CritDamage] = 0.75f,
        [StatType.DodgeRate] = 0.5f,
        [StatType.CritRate] = 0.5f,
        [StatType.AttackSpeed] = 0.5f,
    };

    /// <summary>
    /// No job is named to the factory, unlike in BuildSimHero, so the hero's name is looked up from
    /// the job that it turned out to have.
    /// </summary>
    public static JobBasedHeroModel CreateSimHero(int level, int position, TalentLevel talent, HeroBackground background)
    {
        var hero = HeroFactory.Instance.GetNewHeroModel(position, talent, background, []);
        hero.FormationPosition = position;
        SetLevel(hero, level);
        MaxOutHero(hero);
        hero.Name = GetJobName(hero);
        return hero;
    }

    /// <summary>Everything that the hero's job has to teach, at the highest rank.</summary>
    public static void MaxOutHero(JobBasedHeroModel hero)
    {
        // Only the first job is maxed out; further ones stay as they are.
        var (job, factory) = (hero.Jobs[0], HeroFactory.Instance);
        job.JobLevel = JobBasedHeroViewModel.HighestJobLevel;
        job.SkillTreeNodeLevels = SkillTreeHelper.GetFullLevels(factory.GetSkillTree(job.JobDefinitionId));
        (job.MasteryTreeSeed, job.MasteryLevel, job.MasteryOrbs) = (Chance.Game.Range(0, int.MaxValue), SkillTreeHelper.HighestMasteryLevel, []);
        // A toss for each pair, so two heroes of one job may differ: draws of 0.2, 0.7 and 0.4
        // give skills 3, 9 and 13.
        job.AssignedSkillIds = [.. SkillChoices.Select(pair => Chance.Game.Value < 0.5f ? pair.One : pair.Other)];
        // Level 0 counts too, hence one entry more than the highest level. Each level's tree grows
        // from the seed plus that level, so the seed must be set first; changed later, it would no
        // longer fit these node levels.
        job.MasteryTreeNodeLevelsByMasteryLevel = Enumerable.Range(0, SkillTreeHelper.HighestMasteryLevel + 1)
            .ToDictionary(level => level, level => SkillTreeHelper.GetFullLevels(factory.GetMasterySkillTree(job.JobDefinitionId, level, job.MasteryTreeSeed + level)));
    }

    /// <summary>A line for each job. Called again with the same name, it adds to the file.</summary>
    public void OutputJobStats(string name, bool maxTrees, int level, TalentLevel talent, HeroBackground background) => WriteOutputFile(
        name,
        Lines(HeroFactory.Instance.JobDefinitions.Select(job =>
        {
            var hero = BuildSimHero(job, maxTrees, level, talent, background);
            // The values stand in the order of the header below, so a new column needs its place
            // in both. The header is written again with each call.
            return string.Join(',', job.Name, hero.Level, hero.PowerRating, hero.Health, hero.Damage, hero.Armor, hero.DamagePerSecond, hero.BaseAttackCooldown, hero.Block, hero.CritDamage, hero.CritChance, hero.Dodge, hero.Vampirism);
        }).Prepend("Name,CharacterLevel,PowerRating,Health,Damage,Armor,DamagePerSecond,AttackSpeed,BlockChance,CritDamage,CritRate,DodgeChance,Vampirism")),
        append: true);

    /// <summary>What each job can do, in words.</summary>
    public void OutputJobInfo() => WriteOutputFile(
        "JobInfo",
        Lines(HeroFactory.Instance.JobDefinitions.SelectMany(job =>
        {
            var hero = BuildSimHero(job, maxTrees: true, 650, TalentLevel.Mediocre, HeroBackground.Farmer);
            var spell = UnitFactory.Build(hero.ActiveJob.Job.SpellSkill);
            // The cast gives the bracketed list a type, which it lacks by itself. Its last, empty
            // entry separates one job from the next.
            return (IEnumerable<string>)
            [
                job.Name, job.Description ?? "", .. hero.Skills.Select(skill => $"{skill.GetDescription()} - {skill.BaseCoolDown}s cooldown"),
                $"Spell - {spell.GetDescription()} - {spell.BaseCoolDown}s cooldown", "",
            ];
        })),
        append: false);

    /// <summary>The armour of the best armoured job on its way to the highest level.</summary>
    public void OutputMaxArmorStats()
    {
        // Nine steps lead from job level 1 to 10, the highest that the loop below reaches.
        var job = HeroFactory.Instance.JobDefinitionVMs.MaxBy(one => one.BaseArmorPercent + (9 * one.PerLevelArmorPercent))!;
        var model = HeroFactory.Instance.CreateLeveledHeroModel(job.Id, TalentLevel.Genius, HeroBackground.Blacksmith, 1, 1);
        // Calculating the stats is put off, since the trees are filled only afterwards and the
        // loop recalculates at each level.
        var hero = HeroFactory.Instance.Build(model, "", deferStatCalc: true);
        SkillTreeHelper.MaxOutSkillTrees(hero);
        // The job level rises every 222 levels: 221 still gives 1, 222 gives 2, and 1998 to 2000
        // give 10.
        WriteOutputFile(
            "MaxArmorStats",
            Lines(Enumerable.Range(1, 2000).Select(level =>
            {
                (hero.ActiveJob.JobLevel, hero.Level) = ((level / 222) + 1, level);
                // One hero serves all the rows; without this, a row would show the armour of an
                // earlier level.
                hero.RecalculateStats();
                // Armour is scaled by level / 40, as a float so that no fraction is lost: 1.5
                // times at level 60, 50 times at 2000.
                return $"{level},{hero.ActiveJob.JobLevel},{level / 40f * hero.Armor}";
            }).Prepend("CharacterLevel,PromotionLevel,Armor")),
            append: true);
    }

    /// <summary>Writes the trees with weaker masteries, one file a job. The game's own stay as they are.</summary>
    public static void TweakSkillTrees(IReadOnlyList<JobTypeDefinition> jobs, IEnumerable<SkillTree> trees)
    {
        foreach (var tree in trees.Select(DeepCloneHelper.DeepClone))
        {
            foreach (var node in tree.SkillNodes.Values.OfType<StatSkillTreeNode>())
            {
                // Statistics without an entry in Tweaks keep their full increments; a CritDamage
                // increment of 4 becomes 3.
                node.IncrementsByLevel = [.. node.IncrementsByLevel.Select(increment => increment * Tweaks.GetValueOrDefault(node.StatType, 1))];
            }

            // Throws unless exactly one job has the tree's id; trees saved before that stay
            // written.
            var job = jobs.Single(one => one.Id == tree.JobDefinitionId);
            JsonFileStore.Save(tree, $"{job.Id}_{job.Name}");
        }
    }

    private static string GetJobName(JobBasedHeroModel hero) => HeroFactory.Instance.JobDefinitions.Single(job => job.Id == hero.Jobs[0].JobDefinitionId).Name;

    private static JobBasedHeroViewModel BuildSimHero(JobTypeDefinition job, bool maxTrees, int level, TalentLevel talent, HeroBackground background)
    {
        var hero = HeroFactory.Instance.GetNewHeroModel(0, talent, background, job.Id);
        SetLevel(hero, level);
        if (maxTrees)
        {
            MaxOutHero(hero);
        }

        // The model must be finished by now, as its level and trees go into the built hero.
        return HeroFactory.Instance.Build(hero, PLAYER_ID);
    }

    /// <summary>With the breakthroughs that it takes.</summary>
    private static void SetLevel(JobBasedHeroModel hero, int level)
    {
        hero.CharacterLevel = level;
        // The first LevelsPerReincarnation levels need no breakthrough: a level of exactly that
        // many gives 0, twice as many gives 1.
        hero.Statistics![JobBasedHeroViewModel.ReincarnationCountKey] = (level - JobBasedHeroViewModel.LevelsPerReincarnation) / JobBasedHeroViewModel.LevelsPerReincarnation;
    }
}
