namespace Vellumbra.Battle.Skills;

/// <summary>
/// Finds the skill definitions that could not be cast, so that they are left out when the tables are read instead of failing
/// in the middle of a battle. What is left out is told in the log.
/// </summary>
public static class SkillCheck
{
    private const int MostSummons = 20;
    private const int MostTargets = 100;
    private const int DeepestChain = 8;

    /// <summary>The units that can fight, without the skills that they could not cast.</summary>
    /// <param name="units">Shared by all games: one that loses a skill is a copy in the result.</param>
    /// <param name="isCreep">Is there a creep of this id to be called?</param>
    public static List<T> LeaveOutBroken<T>(IEnumerable<T> units, Predicate<int> isCreep) where T : BasicUnitModel
    {
        var sound = new List<T>();
        foreach (var unit in units)
        {
            if (!IsSound(unit.MainAttack, $"the main attack of {unit.Name}", isCreep))
            {
                continue;
            }

            var skills = unit.ActiveSkills?.FindAll(skill => IsSound(skill, unit.Name, isCreep));
            var triggered = unit.TriggeredSkills?.FindAll(one => IsSound(one, unit.Name, isCreep));
            if (skills?.Count == unit.ActiveSkills?.Count && triggered?.Count == unit.TriggeredSkills?.Count)
            {
                sound.Add(unit);
                continue;
            }

            var copy = DeepCloneHelper.DeepClone(unit);
            (copy.ActiveSkills, copy.TriggeredSkills) = (skills, triggered);
            sound.Add(copy);
        }

        return sound;
    }

    /// <summary>The jobs that heroes can fight in, without the skills that they could not cast.</summary>
    /// <param name="jobs">Shared by all games: one that loses a skill is a copy in the result.</param>
    /// <param name="isCreep">Is there a creep of this id to be called?</param>
    public static List<JobTypeDefinition> LeaveOutBroken(IEnumerable<JobTypeDefinition> jobs, Predicate<int> isCreep)
    {
        var sound = new List<JobTypeDefinition>();
        foreach (var job in jobs)
        {
            if (!IsSound(job.MainAttack, $"the main attack of {job.Name}", isCreep) || !IsSound(job.SpellSkill, $"the spell of {job.Name}", isCreep))
            {
                continue;
            }

            List<int> broken =
                [.. (job.JobSkills ?? []).Where(unlock => unlock.Value is ActiveSkillModelBase skill && !IsSound(skill, job.Name, isCreep)).Select(unlock => unlock.Key)];
            var usable = broken.Count == 0 ? job : DeepCloneHelper.DeepClone(job);
            broken.ForEach(level => usable.JobSkills!.Remove(level));
            sound.Add(usable);
        }

        return sound;
    }

    /// <summary>True for a skill that can be cast; else the log says what is wrong.</summary>
    /// <param name="skill">With all that it sets off.</param>
    /// <param name="owner">Whose it is, for the log.</param>
    /// <param name="isCreep">Is there a creep of this id to be called?</param>
    public static bool IsSound(ActiveSkillModelBase? skill, string owner, Predicate<int> isCreep)
    {
        if (Find(skill, isCreep, DeepestChain) is not { } problem)
        {
            return true;
        }

        Log.Error($"The skill '{skill?.Name}' ({owner}) was left out: {problem}");
        return false;
    }

    private static bool IsSound(ITriggeredSkill triggered, string owner, Predicate<int> isCreep)
    {
        if (triggered is TimeTriggeredSkill or HealthTriggeredSkill)
        {
            return IsSound(triggered.TriggeredSkill, owner, isCreep);
        }

        Log.Error($"A triggered skill of {owner} was left out: it is set off neither by time nor by health.");
        return false;
    }

    private static string? Find(ActiveSkillModelBase? skill, Predicate<int> isCreep, int depth)
    {
        if (skill == null)
        {
            return "there is no definition.";
        }

        if (depth == 0)
        {
            return "it sets itself off.";
        }

        if (skill.BaseNumberOfTargets > MostTargets)
        {
            return $"{skill.BaseNumberOfTargets} targets are too many.";
        }

        return FindOwn(skill, isCreep, depth) ?? FindNested(skill.OnHitEffect, isCreep, depth);
    }

    private static string? FindNested(ActiveSkillModelBase? effect, Predicate<int> isCreep, int depth) =>
        effect == null ? null : Find(effect, isCreep, depth - 1);

    private static string? FindOwn(ActiveSkillModelBase skill, Predicate<int> isCreep, int depth) => skill switch
    {
        SpawnUnitActiveSkillModel m => FindInSummon(m, isCreep),
        IllusionActiveSkillModel { CloneCount: > MostSummons } m => $"{m.CloneCount} clones are too many.",
        IllusionActiveSkillModel { TimeToLive: <= 0 } => "clones need a lifetime.",
        BounceRangedActiveSkillModel { TotalBounces: > MostTargets } m => $"{m.TotalBounces} bounces are too many.",
        BounceRangedActiveSkillModel m => Need<BounceProjectile>(m.ProjectilePrefabName),
        AoeRangedActiveSkillModel m => Need<AoeProjectile>(m.ProjectilePrefabName),
        BasicRangedActiveSkillModel m => Need<BasicProjectile>(m.ProjectilePrefabName),
        AoeMeleeActiveSkillModel m => Need<SelfAoe>(m.AoePrefabName),
        AoeZoneActiveSkillModel m => Need<ZoneAoe>(m.AoePrefabName),
        WaveRangedActiveSkillModel m => Need<WaveProjectile>(m.ProjectilePrefabName),
        MeleeSweepActiveSkillModel m => Need<MeleeSweepAttack>(m.PrefabName),
        ChargeActiveSkillModel m => Need<Charge>(m.ChargePrefabName),
        JumpActiveSkillModel m => Need<Charge>(m.LeapPrefabName),
        RetreatActiveSkillModel m => Need<MoveTo>(m.RetreatPrefabName),
        TriggeredSkillBuffActiveSkillModel { TriggeredSkill: not (TimeTriggeredSkill or HealthTriggeredSkill) } => "it lends a skill that neither time nor health sets off.",
        TriggeredSkillBuffActiveSkillModel m => Find(m.TriggeredSkill.TriggeredSkill, isCreep, depth - 1),
        DotActiveSkillModel m => FindNested(m.OnTickEffect, isCreep, depth) ?? FindNested(m.OnEndEffect, isCreep, depth),
        _ => null,
    };

    private static string? FindInSummon(SpawnUnitActiveSkillModel skill, Predicate<int> isCreep)
    {
        if (skill.CreepDefinitionIds is not { Length: <= MostSummons } ids)
        {
            return $"it has to call up to {MostSummons} creeps.";
        }

        if (!Enum.IsDefined(skill.SpawnPosition))
        {
            return $"{skill.SpawnPosition} is no place to appear.";
        }

        var unknown = Array.FindIndex(ids, id => !isCreep(id));
        return unknown < 0 ? null : $"there is no creep {ids[unknown]}.";
    }

    /// <summary>An area missile brings its burst with it.</summary>
    private static string? Need<T>(string? name) where T : Component
    {
        if (PrefabFactory.Instance.GetGamePrefab(name) is not { } template)
        {
            return $"there is no effect '{name}'.";
        }

        return template.Root.Parts.Exists(part => part.Type.IsAssignableTo(typeof(T))) ? null : $"the effect '{name}' has no {typeof(T).Name}.";
    }
}
