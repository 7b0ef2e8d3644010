namespace Vellumbra.Factories;

/// <summary>Makes heroes from their records, and new ones; keeps the jobs and their trees.</summary>
public partial class HeroFactory : Single<HeroFactory>
{
    public IReadOnlyList<JobTypeDefinition> JobDefinitions { get; private set; } = [];

    public IReadOnlyList<JobViewModel> JobDefinitionVMs { get; private set; } = [];

    public void SetJobDefinitions(IEnumerable<JobTypeDefinition> definitions) => throw new NotImplementedException();

    /// <summary>Without icons and bodies, for reading records only.</summary>
    public void SetJobDefinitionsWithoutAssets(IEnumerable<JobTypeDefinition> definitions) => throw new NotImplementedException();

    public void SetSkillTrees(IEnumerable<SkillTree> masteryTrees, IEnumerable<SkillTree> skillTrees) => throw new NotImplementedException();

    public SkillTree GetSkillTree(int jobId) => throw new NotImplementedException();

    /// <summary>The pool from which the job's mastery trees are drawn.</summary>
    public SkillTree GetMasteryTreeTemplate(int jobId) => throw new NotImplementedException();

    /// <summary>The same arguments always give the same tree. It is shared: do not change it.</summary>
    public SkillTree GetMasterySkillTree(int jobId, int masteryLevel, int seed) => throw new NotImplementedException();

    public JobBasedHeroViewModel Build(JobBasedHeroModel model, string playerId, bool includeZoneBonuses, bool deferStatCalc) =>
        throw new NotImplementedException();

    /// <summary>A hero of the player's own.</summary>
    public JobBasedHeroViewModel Build(JobBasedHeroModel model) => throw new NotImplementedException();

    /// <summary>A first step in a job that a hero takes up.</summary>
    public HeroJobViewModel Build(JobViewModel job) => throw new NotImplementedException();

    public double GetPowerRating(JobBasedHeroModel model, string playerId, bool includeZoneBonuses) => throw new NotImplementedException();

    public JobBasedHeroViewModel GetNewHero(int id, TalentLevel talent, string playerId) => throw new NotImplementedException();

    public JobBasedHeroViewModel GetNewHero(int id, bool premium) => throw new NotImplementedException();

    public List<JobBasedHeroViewModel> GetNewHeroes(int count, bool premium) => throw new NotImplementedException();

    /// <summary>Of a random job; without a list, job 28 is left out.</summary>
    public JobBasedHeroModel GetNewHeroModel(int id, TalentLevel talent, HeroBackground background, List<int>? excludedJobIds) =>
        throw new NotImplementedException();

    public JobBasedHeroModel GetNewHeroModel(int id, TalentLevel talent, HeroBackground background, int jobId) => throw new NotImplementedException();

    public JobBasedHeroModel CreateLeveledHeroModel(int jobId, TalentLevel talent, HeroBackground background, int characterLevel, int jobLevel) =>
        throw new NotImplementedException();

    /// <summary>The hero's body for battle: place it, then activate it.</summary>
    public static SceneObject BuildHeroBody(JobBasedHeroViewModel hero, string sortingLayer) => throw new NotImplementedException();

    /// <summary>The hero as a picture on a screen.</summary>
    public static SceneObject BuildHeroFigure(
        JobBasedHeroViewModel hero, int depth, bool isPortrait, CharBodyParts? overrideParts, bool hideHelmet, bool applyEquippedItems) =>
        throw new NotImplementedException();
}
