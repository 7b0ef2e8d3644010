/*
 * Builds the skills a hero fights with from its active job, skill tree, right-hand weapon and
 * orbs, and answers which skills the hero has learnt, assigned or may swap in. SetJob chooses
 * ActiveJob, takes off what that job cannot use and then calls BuildSkills, which replaces
 * MainAttack, Skills and SkillChances. BuildSkills also leaves the attack interval in
 * builtAttackInterval, where RecalculateStats starts, so the numbers have to be worked out after
 * the skills. The questions about learnt skills go through Unlocked, which reads the node levels
 * of the active job.
 */
using Vellumbra.Battle.Skills.Status;

namespace Vellumbra.Heroes.Roster;

public sealed partial class JobBasedHeroViewModel
{
    /// <summary>Makes new runtime skills from job, skill tree, weapon and orbs. A hero who fights meanwhile goes on as if nothing had happened.</summary>
    public void BuildSkills()
    {
        // Kept so that running cooldowns can pass to the new skills at the end. MainAttack is
        // still null when the constructor calls SetJob, hence the empty array.
        SkillViewModel[] before = MainAttack == null ? [] : [MainAttack, .. Skills];
        // The tree's increments are written into this model, so it must be a copy. Otherwise each
        // build would add them again, and HeroStats.Calculate, which reads the job's own interval
        // from the same place, would see the shortened one.
        var attack = DeepCloneHelper.DeepClone(ActiveJob.Job.MainAttack);
        ApplyAutoAttackSkillTreeChanges(attack);
        builtAttackInterval = attack.BaseCoolDown;
        MainAttack = UnitFactory.Build(attack);
        if (MainAttack.OnHitSkill != null)
        {
            MainAttack.OnHitSkill.CoolDown = 0;
        }

        ApplyAutoAttackMasteryOrbChanges(MainAttack);
        Skills = [];
        SkillChances = [];
        // A clone leaves with the tree's increments and the orb effects on its basic attack, but
        // without weapon element, chained skill, further skills or a former cooldown.
        if (IsClone)
        {
            return;
        }

        if (EquippedItems.TryGetValue(EquipmentSlot.RightHand, out var weapon) && ItemHelper.GetItem<EquipmentItem>(weapon) is { } held)
        {
            MainAttack.ElementType = held.ElementType;
            MainAttack.IsMainAttack = true;
            if (held.ElementalSkill != null)
            {
                MainAttack.ChainedSkill = UnitFactory.Build(held.ElementalSkill);
                MainAttack.ChainedSkillChance = held.ElementalSkillChance;
            }
        }

        Skills = [.. GetAssignedActiveSkillNodes().Select(node => UnitFactory.Build(SkillTreeHelper.GetActiveSkillModel(this, node)))];
        ApplyDotAugmentSkillMasteryOrbChanges(Skills);
        ApplyClassSkillMasteryOrbChanges(Skills);
        foreach (var item in EquippedItems.Values)
        {
            // The elemental skill of these items goes into SkillChances with its own chance, while
            // that of the right-hand weapon was chained to the basic attack above.
            if (ItemHelper.GetItem<EquipmentItem>(item) is
                { ElementalSkill: { } skill, EquipmentType: EquipmentType.Neck or EquipmentType.Accessory or EquipmentType.Shield } worn)
            {
                SkillChances.Add(UnitFactory.Build(skill), worn.ElementalSkillChance);
            }
        }

        foreach (var skill in Skills.Prepend(MainAttack))
        {
            // The new objects share nothing with the old ones, so name and main-attack flag
            // together tell which former skill is meant. A newly assigned skill finds no match and
            // keeps the cooldown it was built with.
            if (Array.Find(before, one => one.Name == skill.Name && one.IsMainAttack == skill.IsMainAttack) is { } former)
            {
                skill.TakeOverCooldown(former);
            }
        }
    }

    /// <summary>Lets every skill wait as at the start of a battle.</summary>
    public void ResetCooldowns()
    {
        MainAttack.ResetCooldown();
        Skills.ForEach(skill => skill.ResetCooldown());
    }

    public SkillTree GetSkillTree() => factory.GetSkillTree(ActiveJob.Job.Id);

    /// <summary>The hero's own mastery tree of that level.</summary>
    public SkillTree GetMasteryTree(int masteryLevel) =>
        factory.GetMasterySkillTree(ActiveJob.Job.Id, masteryLevel, masteryLevel + ActiveJob.MasteryTreeSeed);

    /// <summary>
    /// Null both for an id that the tree lacks and for a node that is not an active skill.
    /// </summary>
    public ActiveSkillTreeNode? GetActiveSkillNode(int nodeId) => GetSkillTree().SkillNodes.GetValueOrDefault(nodeId) as ActiveSkillTreeNode;

    /// <summary>In the order of the tree.</summary>
    public IEnumerable<ActiveSkillTreeNode> GetActiveSkillNodes(IReadOnlyCollection<int> nodeIds) =>
        GetSkillTree().SkillNodes.Values.OfType<ActiveSkillTreeNode>().Where(node => nodeIds.Contains(node.Id));

    /// <summary>The skills learnt, without those that another learnt one replaces.</summary>
    public List<ActiveSkillTreeNode> GetUnlockedActiveSkillNodes()
    {
        List<ActiveSkillTreeNode> learnt = [.. Unlocked().OfType<ActiveSkillTreeNode>()];
        // The ids are gathered before anything is removed, so chains work: if 9 replaces 5 and 12
        // replaces 9, and all three are learnt, only 12 stays.
        int[] replaced = [.. learnt.OfType<ActiveSkillReplaceNode>().Select(node => node.ActiveSkillNodeIdToReplace)];
        learnt.RemoveAll(node => replaced.Contains(node.Id));
        return learnt;
    }

    /// <summary>
    /// An assigned id yields nothing here while its node is not learnt or is replaced by a learnt
    /// one. The result follows the order of the tree, not that of the slots.
    /// </summary>
    public IEnumerable<ActiveSkillTreeNode> GetAssignedActiveSkillNodes() => GetUnlockedActiveSkillNodes().Where(IsSkillAssigned);

    public bool IsSkillAssigned(ActiveSkillTreeNode node) => ActiveJob.AssignedSkillIds.Contains(node.Id);

    /// <summary>
    /// A node without an entry counts as level 0 and so as not learnt.
    /// </summary>
    public bool IsSkillTreeNodeUnlocked(KeyValuePair<int, ISkillTreeNode> entry) => ActiveJob.SkillTreeNodeLevels.GetValueOrDefault(entry.Key) > 0;

    public IEnumerable<ActiveSkillUpdateNode> GetUnlockedActiveSkillUpdateNodes() => Unlocked().OfType<ActiveSkillUpdateNode>();

    /// <summary>What the slot that holds this node may change to.</summary>
    public List<ActiveSkillTreeNode> GetUnlockedUnassignedAnyUsableActiveSkillNodes(int nodeId)
    {
        // The slot's present node is left out, so it stays a candidate itself. With 4 and 7
        // assigned and 4 asked for, only 7 and whatever 7 excludes are ruled out.
        List<ActiveSkillTreeNode> others = [.. GetActiveSkillNodes(ActiveJob.AssignedSkillIds).Where(node => node.Id != nodeId)];
        var candidates = GetUnlockedActiveSkillNodes();
        candidates.RemoveAll(node => others.Exists(other => other.Id == node.Id || other.MutuallyExclusiveNodeIds?.Contains(node.Id) == true));
        return candidates;
    }

    /// <summary>The skill's effects over time, its own and those of the skill that its hits set off.</summary>
    public static List<DotSkillViewModel> GetDotSkills(SkillViewModel skill)
    {
        var found = new List<DotSkillViewModel>();
        // Follows OnHitSkill alone until it is null; effects in OnHitSkillChances, where orbs put
        // theirs, are not visited.
        for (SkillViewModel? one = skill; one != null; one = one.OnHitSkill)
        {
            if (one is DotSkillViewModel dot)
            {
                found.Add(dot);
            }
        }

        return found;
    }

    /// <summary>The orbs of one kind that are set into the active job.</summary>
    public IEnumerable<T> GetOrbs<T>() where T : MasteryOrbBase =>
        ActiveJob.MasteryOrbs.Values
            .Select(id => ItemManager.Instance.GetItem(id, PlayerId))
            .OfType<OwnedItem>()
            .Select(orb => ItemManager.Instance.ItemIndex.GetValueOrDefault(orb.ItemId))
            .OfType<T>();

    private IEnumerable<ISkillTreeNode> Unlocked() => GetSkillTree().SkillNodes.Where(IsSkillTreeNodeUnlocked).Select(entry => entry.Value);

    /// <summary>Only the values of a node's present level count, not those of the levels below.</summary>
    private void ApplyAutoAttackSkillTreeChanges(ActiveSkillModelBase attack)
    {
        var nodes = GetSkillTree().SkillNodes;
        foreach (var (id, level) in ActiveJob.SkillTreeNodeLevels)
        {
            // The levels may name nodes of other kinds, which are passed over silently because
            // they do not alter the basic attack.
            if (level <= 0 || !nodes.TryGetValue(id, out var known) || known is not AutoAttackSkillTreeNode node)
            {
                continue;
            }

            // A missing table counts as length 0, so every level that gets past this check has an
            // entry. A level beyond the table gives nothing at all, unlike in ApplySkillTreeStats,
            // where the last entry counts.
            if (level > (node.IncrementsByLevel?.Length ?? 0))
            {
                Log.Warning($"{id} has an invalid level of {level}");
                continue;
            }

            // Levels count from 1 and the table from 0: level 2 reads entry 1.
            foreach (var (what, value) in node.IncrementsByLevel![level - 1])
            {
                // Cooldown reductions are stored as positive amounts and therefore subtracted.
                // Target counts grow by whole numbers only, so 1.9 adds 1.
                SkillTreeHelper.Change(attack, what, before => what switch
                {
                    SkillNodeType.ReduceCooldown => before - value,
                    SkillNodeType.IncreaseTargetCount => before + MathF.Truncate(value),
                    _ => before + value,
                });
            }
        }
    }

    private void ApplyAutoAttackMasteryOrbChanges(SkillViewModel attack)
    {
        foreach (var orb in GetOrbs<AutoAttackAugmentOrb>())
        {
            attack.OnHitSkillChances.Add(UnitFactory.Build(orb.OnHitEffect), orb.OnHitEffectChance);
        }
    }

    /// <summary>Each damaging skill gets its own copy of each orb's effect. A shield has a percentage too, but friends are under it.</summary>
    private void ApplyClassSkillMasteryOrbChanges(List<SkillViewModel> skills)
    {
        foreach (var skill in skills.Where(skill => skill.DamagePercentagePerLevel > 0 && skill is not ShieldSkillViewModel))
        {
            foreach (var orb in GetOrbs<SkillAugmentOrb>())
            {
                skill.OnHitSkillChances.Add(UnitFactory.Build(orb.OnHitEffect), orb.OnHitEffectChance);
            }
        }
    }

    private void ApplyDotAugmentSkillMasteryOrbChanges(List<SkillViewModel> skills)
    {
        // Covers the assigned skills and their on-hit chains; the basic attack is not in this
        // list.
        List<DotSkillViewModel> dots = [.. skills.SelectMany(GetDotSkills)];
        if (dots.Count == 0)
        {
            return;
        }

        List<DotAugmentOrb> orbs = [.. GetOrbs<DotAugmentOrb>()];
        // Bonuses of several orbs are added before they multiply: two orbs of 0.25 give a factor
        // of 1.5, not 1.5625. Without orbs both factors are 1.
        var (time, strength) = (1 + orbs.Sum(orb => orb.ExtraTimePercent), 1 + orbs.Sum(orb => orb.ExtraPerTickDamagePercent));
        foreach (var dot in dots)
        {
            // Multiplies in place, so this may run only once on each freshly built skill.
            dot.TotalTime = (float)(dot.TotalTime * time);
            dot.DamagePercentagePerTick = (float)(dot.DamagePercentagePerTick * strength);
            dot.HealingPercentagePerTick = (float)(dot.HealingPercentagePerTick * strength);
        }
    }
}
