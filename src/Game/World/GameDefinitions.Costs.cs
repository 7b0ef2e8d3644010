namespace Vellumbra.World;

/// <summary>What raising a hero costs, and what was spent on it.</summary>
public static partial class GameDefinitions
{
    /// <summary>Gold for the next level, dearer with each breakthrough that it takes to get there. Those made before do not count.</summary>
    public static double GetHeroLevelUpCost(int level, int reincarnations)
    {
        var rules = GameStats.Configuration;
        return rules.HeroCharUpgradeCostMultiplier
            * Math.Pow(level, rules.HeroCharUpgradeCostLevelPower)
            * Math.Pow((level / JobBasedHeroViewModel.LevelsPerReincarnation) + 1, rules.HeroCharUpgradeCostReinPower)
            * (1 - ResearchManager.GetBonus(ResearchType.DecreaseHeroUpgradeCost));
    }

    public static double GetHeroMultiLevelUpCost(int level, int count, int reincarnations) =>
        Enumerable.Range(level, count).Sum(one => GetHeroLevelUpCost(one, reincarnations));

    /// <summary>How many of the next levels the player's gold pays for, and their price.</summary>
    public static (int Levels, double Gold) GetAffordableHeroLevelUps(int level, int maxLevel, int count, int reincarnations)
    {
        var owned = CurrencyManager.Instance.GetCurrencyAmount(CurrencyType.Gold);
        var (levels, gold) = (0, 0.0);
        while (levels < count && level + levels < maxLevel)
        {
            var next = gold + GetHeroLevelUpCost(level + levels, reincarnations);
            if (owned < next)
            {
                break;
            }

            (levels, gold) = (levels + 1, next);
        }

        return (levels, gold);
    }

    /// <summary>Scrolls for the hero's next breakthrough.</summary>
    public static double GetReincarnationCost(JobBasedHeroViewModel hero) => ScrollsFor(hero.ReincarnationCount + 1);

    /// <summary>Scrolls of all breakthroughs that the hero has made.</summary>
    public static double GetTotalReincarnationCost(JobBasedHeroViewModel hero) => Enumerable.Range(1, hero.ReincarnationCount).Sum(ScrollsFor);

    /// <summary>What raises the hero to the next talent.</summary>
    public static List<ClientItemStack> GetTalentUpgradeCost(JobBasedHeroViewModel hero)
    {
        (int Item, double Amount) price = hero.TalentLevel switch
        {
            TalentLevel.Poor => (ItemHelper.SCROLL_ITEM_ID, 100),
            TalentLevel.Mediocre => (ItemHelper.CERTIFICATE_ITEM_ID, 50),
            TalentLevel.Talented => (ItemHelper.GIFTED_SKIP_ITEM_ID, GameStats.Configuration.HeroGiftedEnlightenCost),
            TalentLevel.Gifted => (ItemHelper.BACKGROUND_CHANGE_ITEM_ID, GameStats.Configuration.HeroGeniusEnlightenCost),
            _ => (ItemHelper.BACKGROUND_CHANGE_ITEM_ID, 1000),
        };
        return [ItemHelper.CreateItemStack(price.Item, price.Amount, 1, 0)];
    }

    public static ClientItemStack GetMasteryLevelUpCost(int masteryLevel) =>
        ItemHelper.CreateItemStack(ItemHelper.MASTERY_CERTIFICATE_ITEM_ID, (3 * masteryLevel) - 2, 1, 0);

    /// <summary>Certificates of all promotions in the hero's active job.</summary>
    public static double GetTotalPromotionCost(JobBasedHeroViewModel hero) =>
        Enumerable.Range(1, hero.ActiveJob.JobLevel - 1).Sum(ItemHelper.GetPromotionCost);

    /// <summary>Certificates that promotions cost before there were mastery trees.</summary>
    public static double GetLegacySkillPointRefund(JobBasedHeroViewModel hero) => Enumerable.Range(1, hero.ActiveJob.JobLevel - 1).Sum();

    /// <summary>Skill books in a skill tree from the time before there were mastery trees, which have taken over its nodes.</summary>
    public static double GetLegacyBooksSpentOnSkills(JobBasedHeroViewModel hero) =>
        Spent(hero.ActiveJob.SkillTreeNodeLevels, () => HeroFactory.Instance.GetMasteryTreeTemplate(hero.ActiveJob.Job.Id), (node, level) => SkillTreeHelper.GetMasteryNodeBaseCost(node, level));

    /// <summary>Skill books in the active job's skill tree, times the factor.</summary>
    public static double GetBooksSpentOnSkills(JobBasedHeroViewModel hero, double factor) =>
        factor * Spent(hero.ActiveJob.SkillTreeNodeLevels, hero.GetSkillTree, (node, level) => SkillTreeHelper.GetNodeUpgradeCost(node, level, 1));

    /// <summary>What a reset of the skill tree gives back.</summary>
    public static List<ClientItemStack> GetItemsSpentOnSkills(JobBasedHeroViewModel hero, double factor) =>
        Stacks((ItemHelper.SKILL_BOOK_ITEM_ID, GetBooksSpentOnSkills(hero, factor)));

    /// <summary>Skill books in the mastery tree of one level.</summary>
    public static double GetBooksSpentOnMastery(JobBasedHeroViewModel hero, int masteryLevel) =>
        hero.ActiveJob.MasteryTreeNodeLevelsByMasteryLevel.TryGetValue(masteryLevel, out var levels)
            ? Spent(levels, () => hero.GetMasteryTree(masteryLevel), (node, level) => SkillTreeHelper.GetNodeUpgradeCost(node, level, masteryLevel))
            : 0;

    /// <summary>Skill books in all mastery trees, times the factor. Name it at the call: a mere 1 is a mastery level.</summary>
    public static double GetBooksSpentOnMastery(JobBasedHeroViewModel hero, double factor) =>
        factor * Enumerable.Range(0, SkillTreeHelper.HighestMasteryLevel + 1).Sum(level => GetBooksSpentOnMastery(hero, level));

    /// <summary>Mastery certificates of the levels reached, times the factor.</summary>
    public static double GetMasteryItemsSpent(JobBasedHeroViewModel hero, double factor) =>
        factor * Enumerable.Range(1, hero.ActiveJob.MasteryLevel).Sum(level => GetMasteryLevelUpCost(level).Count);

    /// <summary>What a reset of all mastery trees gives back.</summary>
    public static List<ClientItemStack> GetItemsSpentOnMastery(JobBasedHeroViewModel hero, double factor) => Stacks(
        (ItemHelper.SKILL_BOOK_ITEM_ID, GetBooksSpentOnMastery(hero, factor)),
        (ItemHelper.MASTERY_CERTIFICATE_ITEM_ID, GetMasteryItemsSpent(hero, factor)));

    /// <summary>Whole items; what is below one is left out.</summary>
    internal static List<ClientItemStack> Stacks(params IEnumerable<(int Item, double Amount)> items) =>
        [.. items.Where(item => item.Amount >= 1).Select(item => ItemHelper.CreateItemStack(item.Item, Math.Floor(item.Amount), 1, 0))];

    /// <summary>Whole scrolls, so that what the player sees is what is taken.</summary>
    private static double ScrollsFor(int breakthrough) => Math.Ceiling(Math.Pow(breakthrough, GameStats.Configuration.HeroCharReincCostPower));

    /// <summary>The price of every level bought. Nodes that the tree no longer has cost nothing; without any, the tree is not even drawn.</summary>
    private static double Spent(Dictionary<int, int> levels, Func<SkillTree> tree, Func<ISkillTreeNode, int, double> price)
    {
        if (!levels.Values.Any(level => level > 0))
        {
            return 0;
        }

        var nodes = tree().SkillNodes;
        return levels
            .Where(entry => nodes.ContainsKey(entry.Key))
            .Sum(entry => Enumerable.Range(0, Math.Max(0, entry.Value)).Sum(level => price(nodes[entry.Key], level)));
    }
}
