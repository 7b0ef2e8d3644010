/*
 * Covers what a hero's skill and mastery trees cost, open and give back. The tests write levels,
 * slots and points straight into the active job, call the same methods as the screens, then look
 * at the job, the items and the open dialog. Dialogs are answered through their own methods, since
 * only the interface is built here and no button is pressed.
 */
namespace Vellumbra.Tests.Heroes.Jobs;

/// <summary>What a swordsman learns for books, and forgets.</summary>
public class LearningTests : PlayerFixture
{
    /// <summary>
    /// Ids of nodes in the swordsman's skill tree; the second replaces the first in its slot.
    /// </summary>
    private const int FirstSkill = 0;
    private const int BetterSkill = 3;

    public LearningTests()
    {
        // The dialogs that refusals and questions appear in belong to the interface, so it must
        // stand before any test runs.
        Game.Canvas.Build("Interface");
        Game.Step();
    }

    private static HeroJobViewModel Job => FirstHero.ActiveJob;

    private static double Books => Items.GetItemCount(ItemHelper.SKILL_BOOK_ITEM_ID);

    [Fact]
    public void A_level_is_paid_in_books_until_the_node_is_full()
    {
        var node = FirstHero.GetSkillTree().SkillNodes[FirstSkill];
        var price = SkillTreeHelper.GetNodeUpgradeCost(node, 0, 1);
        // All items are cleared, so the count of books below is exact.
        Items.SetState(Items.ItemIndex.Values, [], null);
        // One book short of the whole node. At a price of 10 and 5 levels, 49 books pay for 4
        // levels and leave 9; 10 more make 19, and the last level leaves 9 again.
        Items.AddItem(ItemHelper.SKILL_BOOK_ITEM_ID, (price * node.NumberOfLevels) - 1, notify: false);
        for (var level = 1; level < node.NumberOfLevels; level++)
        {
            Assert.True(Heroes.LevelUpNode(node, FirstHero, 1));
        }

        Assert.False(Heroes.LevelUpNode(node, FirstHero, 1));
        Assert.Equal("Insufficient Skill Books. Skill Books can be purchased for Gems in the Store.", YesNoDialog.Instance.QuestionText.Text);
        Items.AddItem(ItemHelper.SKILL_BOOK_ITEM_ID, price, notify: false);
        Assert.True(Heroes.LevelUpNode(node, FirstHero, 1));
        Assert.False(Heroes.LevelUpNode(node, FirstHero, 1));
        Assert.Equal((node.NumberOfLevels, price - 1), (Job.SkillTreeNodeLevels[node.Id], Books));
    }

    [Fact]
    public void A_better_skill_takes_the_slot_of_the_one_it_replaces()
    {
        Items.AddItem(ItemHelper.SKILL_BOOK_ITEM_ID, 1e6, notify: false);
        // The old skill counts as learnt and sits in the middle slot. The first slot stays empty,
        // at -1, and the third must keep its 5.
        Job.SkillTreeNodeLevels[FirstSkill] = 1;
        (Job.AssignedSkillIds[1], Job.AssignedSkillIds[2]) = (FirstSkill, 5);

        Assert.True(Heroes.LevelUpNode(FirstHero.GetSkillTree().SkillNodes[BetterSkill], FirstHero, 1));
        Assert.Equal([-1, BetterSkill, 5], Job.AssignedSkillIds);
    }

    /// <summary>Points by tier, from the first on.</summary>
    [Theory]
    [InlineData(1)]
    [InlineData(1, 0)]
    [InlineData(1, 9)]
    [InlineData(2, 10)]
    [InlineData(2, 10, 3)]
    [InlineData(11, 10, 5, 5, 5, 10, 5, 5, 5, 5, 10)]
    public void Each_tier_of_mastery_opens_the_next(int expected, params int[] points)
    {
        // The first number goes to tier 1, the next to tier 2 and so on, each to one node of its
        // tier. Nine points in tier 1 leave the hero there, ten bring him to tier 2, and no
        // numbers at all mean tier 1.
        Job.MasteryTreeNodeLevelsByMasteryLevel[0] = points.Index().ToDictionary(
            tier => FirstHero.GetMasteryTree(0).SkillNodes.Values.First(node => node.NodeTier == tier.Index + 1).Id, tier => tier.Item);

        Assert.Equal(expected, SkillTreeHelper.GetCurrentTier(FirstHero, 0));
    }

    [Fact]
    public void Forgotten_skills_return_nine_tenths_of_their_books()
    {
        Job.SkillTreeNodeLevels[FirstSkill] = 2;
        Job.AssignedSkillIds[0] = FirstSkill;
        // Both are read before the reset, which clears the levels that the sum is worked out from.
        // The sum is asked for in full, and the nine tenths are taken below.
        var (spent, before) = (GameDefinitions.GetBooksSpentOnSkills(FirstHero, 1.0), Books);
        Heroes.ResetHeroSkillTree(FirstHero);

        Assert.Equal((0, before + (spent * 0.9)), (FirstHero.Skills.Count, Books));
        // The slots are emptied too, or the hero would carry a skill he no longer knows.
        Assert.Equal([-1, -1, -1], Job.AssignedSkillIds);
    }

    [Fact]
    public void Other_mastery_trees_are_offered_for_an_item_and_taken_only_with_a_yes()
    {
        var seed = Job.MasteryTreeSeed;
        Job.MasteryTreeNodeLevelsByMasteryLevel[0][0] = 1;
        (Job.MasteryLevel, Job.MasteryOrbs[0]) = (2, 77);
        Heroes.ResetHeroMasteryTrees(FirstHero, null, null);
        // A no must leave seed, level and items alone, so the same call can be made again and
        // answered with yes.
        YesNoDialog.Instance.NoClicked();
        Assert.Equal((seed, 2, 4), (Job.MasteryTreeSeed, Job.MasteryLevel, Items.GetItemCount(ItemHelper.SKILL_RESET_ITEM_ID)));

        Heroes.ResetHeroMasteryTrees(FirstHero, null, null);
        YesNoDialog.Instance.YesClicked();
        Assert.NotEqual(seed, Job.MasteryTreeSeed);
        // Level, orbs and points belonged to the old trees and go with them.
        Assert.Equal((0, 0, 0), (Job.MasteryLevel, Job.MasteryOrbs.Count, Job.AllocatedSkillPoints));
        Assert.Equal(4, Items.GetItemCount(ItemHelper.MASTERY_CERTIFICATE_ITEM_ID));
    }

    [Fact]
    public void Skill_trees_of_old_saves_are_paid_back_once()
    {
        var old = RandomGenerator.CreateDefaultHeroes(null)[0];
        // Such a save keeps levels under ids of the mastery template. The node must have at least
        // four levels to hold the 4 set here.
        var node = HeroFactory.Instance.GetMasteryTreeTemplate(old.Jobs[0].JobDefinitionId).SkillNodes.Values.First(one => one.NumberOfLevels > 3);
        (old.Jobs[0].JobLevel, old.Jobs[0].SkillTreeNodeLevels) = (4, new() { [node.Id] = 4 });
        // Each level has its own price, so the refund is the sum for levels 0 to 3.
        var price = Enumerable.Range(0, 4).Sum(level => SkillTreeHelper.GetMasteryNodeBaseCost(node, level));
        var before = Books;
        OfflineGame.LogIn(new() { PlayerInfo = Player, StateHeroData = new() { PlayerId = "me", PlayerHeroes = [old], HeroIdsOfActiveSpells = [] } });
        Assert.Equal("All items used on hero skills have been returned to you.", LootRewardPopup.Instance.InfoLabel.Text);

        Restart();
        // Checked only after a restart: a second refund would make the books more than one price
        // above the count before.
        Assert.Equal((before + price, 6, 1, 0), (Books, Items.GetItemCount(ItemHelper.CERTIFICATE_ITEM_ID), Job.JobLevel, Job.SkillTreeNodeLevels.Count));
    }
}
