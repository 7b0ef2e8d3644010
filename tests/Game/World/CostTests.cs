/*
 * Checks what heroes cost to raise and what they give back when they retire. The tests set a few
 * numbers in GameStats.Configuration and on FirstHero, then compare the sums from GameDefinitions
 * and GameStats with results worked out by hand. Spending is not logged anywhere in these tests:
 * it is derived from the hero's present levels, so setting those levels is enough to make a hero
 * that has cost something.
 */
namespace Vellumbra.Tests.World;

public class CostTests : PlayerFixture
{
    private static StatConfiguration Rules => GameStats.Configuration;

    [Fact]
    public void Levels_grow_dearer_with_each_breakthrough_they_take()
    {
        (Rules.HeroCharUpgradeCostMultiplier, Rules.HeroCharUpgradeCostLevelPower, Rules.HeroCharUpgradeCostReinPower) = (10, 1, 2);
        // The results fit 10 × level × (1 + level / 50)², with the division rounded down: level 49
        // costs 490, level 50 costs 500 × 4 = 2000 and level 100 costs 1000 × 9 = 9000.
        Assert.Equal([10, 490, 2000, 9000], new[] { 1, 49, 50, 100 }.Select(level => GameDefinitions.GetHeroLevelUpCost(level, 0)));
        // Two levels from 49 on cross the breakthrough: 490 + 2000 = 2490.
        Assert.Equal((0, 2490), (GameDefinitions.GetHeroMultiLevelUpCost(49, 0, 0), GameDefinitions.GetHeroMultiLevelUpCost(49, 2, 0)));
    }

    /// <summary>Levels 1, 2 and 3 cost 10, 20 and 30.</summary>
    [Theory]
    [InlineData(9, 50, 10, 0, 0)]
    [InlineData(30, 50, 10, 2, 30)]
    [InlineData(59, 50, 10, 2, 30)]
    [InlineData(999, 2, 10, 1, 10)]
    [InlineData(999, 50, 3, 3, 60)]
    public void Gold_pays_for_whole_levels_up_to_the_cap(double gold, int cap, int count, int levels, double price)
    {
        (Rules.HeroCharUpgradeCostMultiplier, Rules.HeroCharUpgradeCostLevelPower) = (10, 1);
        // 30 gold pays exactly for 10 + 20, while 59 is one short of the 60 for three levels. With
        // a cap of 2, a hero at level 1 can rise only once, whatever the gold.
        CurrencyManager.Instance.AddGold(gold);
        Assert.Equal((levels, price), GameDefinitions.GetAffordableHeroLevelUps(1, cap, count, 0));
    }

    [Theory]
    [InlineData(TalentLevel.Poor, ItemHelper.SCROLL_ITEM_ID, 100)]
    [InlineData(TalentLevel.Mediocre, ItemHelper.CERTIFICATE_ITEM_ID, 50)]
    [InlineData(TalentLevel.Talented, 500114, 10)]
    [InlineData(TalentLevel.Gifted, 500115, 20)]
    [InlineData(TalentLevel.Genius, 500115, 1000)]
    public void Each_talent_has_its_own_price(TalentLevel talent, int item, double amount)
    {
        FirstHero.TalentLevel = talent;
        Assert.Equal((item, amount), Listed(GameDefinitions.GetTalentUpgradeCost(FirstHero)).Single());
    }

    [Fact]
    public void A_hero_knows_what_has_been_spent_on_it()
    {
        Assert.Equal((1, 0), (GameDefinitions.GetReincarnationCost(FirstHero), GameDefinitions.GetTotalReincarnationCost(FirstHero)));
        Assert.Empty(GameDefinitions.GetItemsSpentOnSkills(FirstHero, 1));
        Assert.Empty(GameDefinitions.GetItemsSpentOnMastery(FirstHero, 1));

        // With a power of 2, three reincarnations cost 1 + 4 + 9 = 14 in total.
        Rules.HeroCharReincCostPower = 2;
        var (job, skill) = (FirstHero.ActiveJob, FirstHero.GetSkillTree().SkillNodes.Values.First(node => node.NodeTier == 2));
        // The node needs more than one level because two of them are marked as learned below.
        var mastery = FirstHero.GetMasteryTree(1).SkillNodes.Values.First(node => node is { NodeTier: 2, NumberOfLevels: > 1 });
        (FirstHero.ReincarnationCount, job.JobLevel, job.MasteryLevel) = (3, 4, 3);

        // What the tree no longer has was paid for, but nobody knows what.
        (job.SkillTreeNodeLevels[skill.Id], job.SkillTreeNodeLevels[999]) = (2, 5);
        job.MasteryTreeNodeLevelsByMasteryLevel[1] = new() { [mastery.Id] = 2 };

        Assert.Equal((14, 30, 6), (GameDefinitions.GetTotalReincarnationCost(FirstHero), GameDefinitions.GetTotalPromotionCost(FirstHero), GameDefinitions.GetLegacySkillPointRefund(FirstHero)));
        // The second argument is the share to be returned, so 800 books are half of 1600. The five
        // levels of node 999 add nothing.
        Assert.Equal([(ItemHelper.SKILL_BOOK_ITEM_ID, 800)], Listed(GameDefinitions.GetItemsSpentOnSkills(FirstHero, 0.5)));
        // Two learned levels cost the multiplier twice, plus a part that shrinks with the node's
        // number of levels. For a node of 3 levels that part is 3 × 14 = 42.
        var books = (2 * Rules.HeroMasteryUpgradeCostMultiplier) + ((6 - mastery.NumberOfLevels) * (6 + 8));
        // Here the second argument is the mastery level whose tree is counted, not a share as in
        // GetItemsSpentOnMastery. Nothing was learned in the tree of level 2.
        Assert.Equal((books, 0), (GameDefinitions.GetBooksSpentOnMastery(FirstHero, 1), GameDefinitions.GetBooksSpentOnMastery(FirstHero, 2)));
        Assert.Equal([(ItemHelper.SKILL_BOOK_ITEM_ID, books), (ItemHelper.MASTERY_CERTIFICATE_ITEM_ID, 12)], Listed(GameDefinitions.GetItemsSpentOnMastery(FirstHero, 1)));
        // Shares that come to less than one whole item are left out instead of listed with a count
        // of zero.
        Assert.Empty(GameDefinitions.GetItemsSpentOnMastery(FirstHero, 0.001));
    }

    [Fact]
    public void A_retired_hero_returns_a_part_of_it_and_a_gift()
    {
        FirstHero.TalentLevel = TalentLevel.Poor;
        // A hero that has cost nothing still returns 500 books and a certificate.
        Assert.Equal([(ItemHelper.SKILL_BOOK_ITEM_ID, 500), (ItemHelper.CERTIFICATE_ITEM_ID, 1)], Listed(GameStats.GetRetireWorth(FirstHero, excludeTalentTokens: false)));

        (FirstHero.TalentLevel, FirstHero.ReincarnationCount, FirstHero.ActiveJob.MasteryLevel) = (TalentLevel.Genius, 1, 3);
        Rules.HeroRetireScrollMultiplier = 1;
        List<(int, double)> worth =
        [
            (ItemHelper.SCROLL_ITEM_ID, 1), (ItemHelper.SKILL_BOOK_ITEM_ID, 4500), (ItemHelper.CERTIFICATE_ITEM_ID, 17), (ItemHelper.MASTERY_CERTIFICATE_ITEM_ID, 6),
        ];
        Assert.Equal(worth, Listed(GameStats.GetRetireWorth(FirstHero, excludeTalentTokens: true)));
        // The talent token comes last, after an otherwise unchanged list. The comparison depends
        // on this order.
        Assert.Equal([.. worth, (500115, 1)], Listed(GameStats.GetRetireWorth(FirstHero, excludeTalentTokens: false)));
    }

    /// <summary>
    /// Turns stacks into pairs that compare by value, and keeps their order.
    /// </summary>
    private static IEnumerable<(int Item, double Amount)> Listed(List<ClientItemStack> stacks) => stacks.Select(stack => (stack.Item.ItemId, stack.Count));
}
