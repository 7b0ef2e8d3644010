namespace Vellumbra.Heroes.Roster;

/// <summary>What heroes learn, and forget again. Who raises nodes calls <see cref="NotifyHeroesChanged"/> when the player has done.</summary>
public partial class HeroManager
{
    /// <summary>One level of a node, of either tree, for skill books. False when it is full or the player has too few.</summary>
    public bool LevelUpNode(ISkillTreeNode node, JobBasedHeroViewModel hero, int masteryLevel) =>
        node is StatSkillTreeNode ? LevelUpMasteryTreeNode(node, hero, masteryLevel) : LevelUpSkillTreeNode(node, hero);

    public bool LevelUpSkillTreeNode(ISkillTreeNode node, JobBasedHeroViewModel hero)
    {
        var job = hero.ActiveJob;
        if (!BuyLevel(node, job.SkillTreeNodeLevels, 1))
        {
            return false;
        }

        // A skill takes the slot of the one that it replaces.
        if (node is ActiveSkillReplaceNode better && job.AssignedSkillIds.IndexOf(better.ActiveSkillNodeIdToReplace) is >= 0 and var slot)
        {
            job.AssignedSkillIds[slot] = node.Id;
        }

        return true;
    }

    public bool LevelUpMasteryTreeNode(ISkillTreeNode node, JobBasedHeroViewModel hero, int masteryLevel) =>
        BuyLevel(node, hero.ActiveJob.MasteryTreeNodeLevelsByMasteryLevel.GetOrAdd(masteryLevel, () => []), masteryLevel);

    /// <summary>The hero forgets its job's skills and gets a part of the books back.</summary>
    public void ResetHeroSkillTree(JobBasedHeroViewModel hero)
    {
        if (!PayReset())
        {
            return;
        }

        var refund = GameDefinitions.GetItemsSpentOnSkills(hero, GameStats.Configuration.HeroSkillResetRecoveryRate);
        hero.ActiveJob.SkillTreeNodeLevels.Clear();
        hero.ActiveJob.AssignedSkillIds.Clear();
        hero.Refresh();
        NotifyHeroesChanged();
        LootRewardPopup.Give(refund, "Skill Resets", "90% of items used have been returned.");
    }

    /// <summary>Offers other mastery trees. The offer itself costs an item; only who accepts loses what was learnt.</summary>
    public void ResetHeroMasteryTrees(JobBasedHeroViewModel hero, Action? resetCallback, Action? declineCallback)
    {
        if (!PayReset())
        {
            return;
        }

        var job = hero.ActiveJob;
        var seed = Chance.Game.Range(0, int.MaxValue);
        var proposed = SkillTreeHelper.GetMaxMasteryStats(hero, seed);
        var lines = SkillTreeHelper.GetMaxMasteryStats(hero, job.MasteryTreeSeed)
            .Where(stat => stat.Value > 0)
            .Select(stat => $"{UiUtils.SplitCamelCase($"{stat.Key}")}: {stat.Value:P2} -> {proposed[stat.Key]:P2}");
        YesNoDialog.Instance.Show($"Accept new tree?\n\n{string.Join('\n', lines)}", Accept, () => declineCallback?.Invoke());

        void Accept()
        {
            var refund = GameDefinitions.GetItemsSpentOnMastery(hero, GameStats.Configuration.HeroMasteryResetRecoveryRate);
            (job.MasteryLevel, job.MasteryTreeSeed) = (0, seed);
            job.MasteryOrbs.Clear();
            foreach (var levels in job.MasteryTreeNodeLevelsByMasteryLevel.Values)
            {
                levels.Clear();
            }

            RefreshParty();
            resetCallback?.Invoke();
            LootRewardPopup.Give(refund, "Mastery Rerolled", "90% of items used have been returned.");
        }
    }

    /// <summary>Heroes from the time before there were mastery trees begin their job anew, and what they had learnt is paid back.</summary>
    private static void ForgetOldSkillTrees(List<JobBasedHeroModel> heroes)
    {
        var (books, certificates) = (0.0, 0.0);
        foreach (var model in heroes)
        {
            if (model.Jobs.Find(job => job.MasteryTreeNodeLevelsByMasteryLevel == null) is { } old)
            {
                // Building a hero cuts its levels back to what the trees of today have, and gives its jobs their mastery trees.
                var active = model.Jobs.Find(job => job.IsActive)!;
                var learnt = new Dictionary<int, int>(active.SkillTreeNodeLevels ?? []);
                var hero = HeroFactory.Instance.Build(model);
                active.SkillTreeNodeLevels = learnt;
                books += GameDefinitions.GetLegacyBooksSpentOnSkills(hero);
                certificates += GameDefinitions.GetLegacySkillPointRefund(hero);
                (old.JobLevel, old.SkillTreeNodeLevels, old.AssignedSkillIds) = (1, [], []);
                old.MasteryTreeNodeLevelsByMasteryLevel ??= [];
            }
        }

        if (books > 0)
        {
            List<ClientItemStack> refund = [ItemHelper.CreateItemStack(ItemHelper.SKILL_BOOK_ITEM_ID, books)];
            if (certificates > 0)
            {
                refund.Add(ItemHelper.CreateItemStack(ItemHelper.CERTIFICATE_ITEM_ID, certificates));
            }

            LootRewardPopup.Give(refund, "Hero Skill Reset", "All items used on hero skills have been returned to you.");
        }
    }

    private static bool BuyLevel(ISkillTreeNode node, Dictionary<int, int> levels, int masteryLevel)
    {
        var level = levels.GetValueOrDefault(node.Id);
        if (level >= node.NumberOfLevels)
        {
            return false;
        }

        if (!ItemManager.Instance.TrySpend(ItemHelper.SKILL_BOOK_ITEM_ID, SkillTreeHelper.GetNodeUpgradeCost(node, level, masteryLevel)))
        {
            UiUtils.OfferShop("Skill Books");
            return false;
        }

        levels[node.Id] = level + 1;
        return true;
    }

    private static bool PayReset() => UiUtils.TryPay([ItemHelper.CreateItemStack(ItemHelper.SKILL_RESET_ITEM_ID, 1)]);
}
