namespace Vellumbra.Factories;

/// <summary>Makes heroes from their records, and new ones; keeps the jobs and their trees.</summary>
public partial class HeroFactory : Single<HeroFactory>, IKeepsRecords
{
    /// <summary>Waits until the player knows the first dungeon well.</summary>
    private const int DungeonJob = 28;

    private const int DungeonRank = 4;

    private Dictionary<int, JobViewModel> jobsById = [];

    public IReadOnlyList<JobTypeDefinition> JobDefinitions { get; private set; } = [];

    public IReadOnlyList<JobViewModel> JobDefinitionVMs { get; private set; } = [];

    RecordOrder IKeepsRecords.RecordOrder => RecordOrder.Jobs;

    void IKeepsRecords.LoadRecords(LoadedGameData data)
    {
        SetSkillTrees(data.MasteryTrees, data.SkillTrees);
        SetJobDefinitions(data.JobDefinitions);
    }

    public void SetJobDefinitions(IEnumerable<JobTypeDefinition> definitions)
    {
        var parts = PrefabFactory.Instance;
        var sound = SkillCheck.LeaveOutBroken(definitions, creep => UnitFactory.Instance.GetCreepModel(creep) != null);
        SetJobs(sound, job => new(job, parts.GetWeaponIconSprite(job.AvatarIconName), parts.GetGamePrefab(job.PrefabName)));
    }

    /// <summary>Without icons and bodies, for reading records only.</summary>
    public void SetJobDefinitionsWithoutAssets(IEnumerable<JobTypeDefinition> definitions) => SetJobs(definitions, job => new(job, null, null));

    public JobViewModel GetJob(int jobId) => jobsById[jobId];

    /// <summary>Whether the hero follows a job that the game knows.</summary>
    public bool CanBuild(JobBasedHeroModel model) => model.Jobs?.Exists(job => job.IsActive && Knows(job)) == true;

    public bool Knows(JobStats job) => jobsById.ContainsKey(job.JobDefinitionId);

    /// <summary>Who follows a job that the game doesn't know goes back to the one that he knows best, or begins with the first.</summary>
    public void TakeUpKnownJob(JobBasedHeroModel model)
    {
        if (CanBuild(model))
        {
            return;
        }

        var job = (model.Jobs ??= []).Where(Knows).MaxBy(job => job.JobLevel);
        if (job == null)
        {
            job = Build(GetJob(JobTypeDefinition.StartingJobId)).Stats;
            model.Jobs.Add(job);
        }

        job.IsActive = true;
    }

    /// <param name="model">The record; the hero writes its progress in its jobs into it.</param>
    /// <param name="playerId">Whose hero it is.</param>
    /// <param name="includeZoneBonuses">The bonuses of the zone that the player is in count as well.</param>
    /// <param name="deferStatCalc">The caller works out the numbers later, once the formation is known.</param>
    public JobBasedHeroViewModel Build(JobBasedHeroModel model, string playerId, bool includeZoneBonuses = false, bool deferStatCalc = false)
    {
        var jobs = new List<HeroJobViewModel>(model.Jobs.Count);
        foreach (var stats in model.Jobs)
        {
            if (jobsById.TryGetValue(stats.JobDefinitionId, out var job))
            {
                Limit(stats);
                jobs.Add(new(stats, job));
            }
        }

        return new(model, jobs, this, playerId, includeZoneBonuses, deferStatCalc);
    }

    /// <summary>A hero of the player's own.</summary>
    public JobBasedHeroViewModel Build(JobBasedHeroModel model) => Build(model, ServerManager.GetPlayerId());

    /// <summary>A first step in a job that a hero takes up.</summary>
    public HeroJobViewModel Build(JobViewModel job) => new(new() { JobDefinitionId = job.Id, JobLevel = 1, SkillTreeNodeLevels = [], AssignedSkillIds = [-1, -1, -1] }, job);

    public double GetPowerRating(JobBasedHeroModel model, string playerId, bool includeZoneBonuses) =>
        Build(model, playerId, includeZoneBonuses, deferStatCalc: false).PowerRating;

    public JobBasedHeroViewModel GetNewHero(int id, TalentLevel talent, string playerId)
    {
        List<int> closed = [.. JobDefinitions.Select(job => job.Id).Where(job => !IsReleased(job))];
        var background = RandomGenerator.Random<HeroBackground>();
        return Build(GetNewHeroModel(id, talent, background, closed), playerId);
    }

    public JobBasedHeroViewModel GetNewHero(int id, bool premium) =>
        GetNewHero(id, premium ? RandomGenerator.GetRandomPremiumTalentLevel() : RandomGenerator.GetRandomTalentLevel(), ServerManager.GetPlayerId());

    /// <summary>The first has a drawn talent, the others a plain one.</summary>
    public List<JobBasedHeroViewModel> GetNewHeroes(int count, bool premium)
    {
        var id = HeroManager.Instance.NextHeroId;
        var talent = premium ? TalentLevel.Mediocre : TalentLevel.Poor;
        return [GetNewHero(id, premium), .. Enumerable.Range(id + 1, count - 1).Select(next => GetNewHero(next, talent, ServerManager.GetPlayerId()))];
    }

    /// <summary>Of a random job; without a list, job 28 is left out.</summary>
    public JobBasedHeroModel GetNewHeroModel(int id, TalentLevel talent, HeroBackground background, List<int>? excludedJobIds)
    {
        var excluded = excludedJobIds ?? [DungeonJob];
        var job = RandomGenerator.Random(JobDefinitions.Where(one => !excluded.Contains(one.Id)));
        return GetNewHeroModel(id, talent, background, job.Id);
    }

    public JobBasedHeroModel GetNewHeroModel(int id, TalentLevel talent, HeroBackground background, int jobId)
    {
        var hero = CreateLeveledHeroModel(jobId, talent, background, 1, 1);
        hero.Id = id;
        return hero;
    }

    /// <summary>A hero that has come this far, with the breakthroughs that it takes.</summary>
    public JobBasedHeroModel CreateLeveledHeroModel(int jobId, TalentLevel talent, HeroBackground background, int characterLevel, int jobLevel) => new()
    {
        Name = NameHelper.GetRandomName(),
        CharacterLevel = characterLevel,
        FormationPosition = -1,
        Equipment = [],
        Jobs = [new() { JobDefinitionId = jobId, JobLevel = jobLevel, IsActive = true }],
        Statistics = new() { [JobBasedHeroViewModel.ReincarnationCountKey] = Math.Min(39, characterLevel / JobBasedHeroViewModel.LevelsPerReincarnation) },
        BodyParts = RandomGenerator.GetRandomBodyParts(),
        HeroBackground = background,
        TalentLevel = talent,
    };

    /// <summary>The jobs that a hero with these could still take up. Having held a required job is enough, at any level.</summary>
    public List<JobViewModel> GetPossibleJobs(List<HeroJobViewModel> heroJobs)
    {
        HashSet<int> held = [.. heroJobs.Select(entry => entry.Job.Id)];
        return [.. JobDefinitionVMs.Where(job => !held.Contains(job.Id) && (job.JobUnlockRequirements ?? []).Keys.All(held.Contains))];
    }

    /// <summary>Whether the job is open to the player's heroes. A few wait for an item that the player must hold, or for a dungeon.</summary>
    public bool IsReleased(int jobId) =>
        (jobsById[jobId].JobUnlockItemId is not { } key || ItemManager.Instance.HasItemStack(key, 1))
        && (jobId != DungeonJob || StageManager.Instance.DungeonProgressById.GetValueOrDefault(1)?.Rank >= DungeonRank);

    private void SetJobs(IEnumerable<JobTypeDefinition> definitions, Func<JobTypeDefinition, JobViewModel> view)
    {
        JobDefinitions = [.. definitions];
        JobDefinitionVMs = [.. JobDefinitions.Select(view)];
        jobsById = JobDefinitionVMs.ToDictionary(job => job.Id);
    }

    /// <summary>Records of opponents come from their own games: what no hero can reach is cut back.</summary>
    private void Limit(JobStats stats)
    {
        stats.JobLevel = Math.Clamp(stats.JobLevel, 1, JobBasedHeroViewModel.HighestJobLevel);
        stats.MasteryLevel = Math.Clamp(stats.MasteryLevel, 0, SkillTreeHelper.HighestMasteryLevel);
        foreach (var (id, level) in (stats.SkillTreeNodeLevels ?? []).ToList())
        {
            if (SkillTrees.GetValueOrDefault(stats.JobDefinitionId)?.SkillNodes.GetValueOrDefault(id) is { } node && level > node.NumberOfLevels)
            {
                stats.SkillTreeNodeLevels![id] = node.NumberOfLevels;
            }
        }
    }
}
