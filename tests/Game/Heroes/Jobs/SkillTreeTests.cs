/*
 * Drives the skill tree popup by button taps and checks what a hero can learn, what it costs and
 * what the labels say. A test writes levels into the first hero's active job or adds items, shows
 * the popup, taps its way to a page and reads glow, texts, levels and item counts. Other tests
 * skip the tree popup and call SkillTreeHelper, SkillTreeLayout or the single-node popup directly.
 * Levels written by hand go in before Show.
 */
namespace Vellumbra.Tests.Heroes.Jobs;

/// <summary>What a hero learns, by the buttons of its trees.</summary>
public class SkillTreeTests : ScreenFixture
{
    private static HeroSkillTreePopupScript Popup => HeroSkillTreePopupScript.Instance;

    private static HeroJobViewModel Job => FirstHero.ActiveJob;

    private static double Books => Items.GetItemCount(ItemHelper.SKILL_BOOK_ITEM_ID);

    /// <summary>
    /// A lazy query over the grid's present children, so a use after a tap sees the tiles of the
    /// page then open.
    /// </summary>
    private static IEnumerable<SkillTreeNodeScript> Nodes => Popup.SkillTreeGrid.Children.Select(tile => tile.Get<SkillTreeNodeScript>()!);

    /// <summary>Pages are named by their tab; ">" leafs to the next mastery tree. Open nodes glow.</summary>
    [Theory]
    [InlineData(0, 0, "Mastery", "1", "level up 10 more to advance")]
    [InlineData(0, 10, "Mastery", "2", "level up 5 more to advance")]
    [InlineData(0, 0, "Mastery >", "", "Complete Mastery Level 0 to unlock")]
    [InlineData(1, 0, "Mastery >", "", "Complete Mastery Level 1 to unlock")]
    [InlineData(0, 0, "Skills", "1", "unlock mastery level 1 to advance")]
    [InlineData(1, 0, "Skills", "1, 2", "unlock mastery level 2 to advance")]
    [InlineData(6, 0, "Skills", "1, 2, 3, 6, 7", "")]
    public void A_tree_opens_tier_by_tier(int masteryLevel, int points, string page, string openTiers, string text)
    {
        Job.MasteryLevel = masteryLevel;
        // All points go into node 0, which lies in tier 1. With 10 of them tier 1 is finished, so
        // its glow goes out and tier 2 asks for 5 more.
        Job.MasteryTreeNodeLevelsByMasteryLevel[masteryLevel] = new() { [0] = points };
        Popup.Show(FirstHero);
        // The popup opens on the mastery page, so a leading "Mastery" is skipped: "Mastery >"
        // leaves one tap on NextMasteryTree, while "Skills" is tapped as it stands. At mastery
        // level 1 the first page is tree 1, and ">" leads to tree 2.
        foreach (var step in page.Split(' ').Skip(page.StartsWith('M') ? 1 : 0))
        {
            Tap(step == ">" ? "NextMasteryTree" : step);
        }

        Assert.Equal(openTiers, string.Join(", ", Nodes.Where(node => node.ReadyGlow.Active).Select(node => node.Node!.NodeTier).Distinct().Order()));
        Assert.Equal((text, text != ""), (Popup.UnlockLabel.Text, Popup.TierLock.Active));
    }

    [Fact]
    public void Books_fill_a_mastery_tree_tier_by_tier_and_a_certificate_opens_the_next()
    {
        var favourite = FirstHero.GetMasteryTree(0).SkillNodes.Values.OfType<StatSkillTreeNode>().First();
        Items.AddItem(ItemHelper.MASTERY_CERTIFICATE_ITEM_ID, 1, notify: false);
        Popup.Show(FirstHero);
        AutoAssign();
        // The first run has 1000 starting books, as the sum further down shows. It must spend some
        // of them, not go below zero, and bring the favourite node to its last level.
        Assert.InRange(Books, 0, 999);
        Assert.Equal(favourite.NumberOfLevels, Job.GetNodeLevel(favourite, 0));

        Items.AddItem(ItemHelper.SKILL_BOOK_ITEM_ID, 1e5, notify: false);
        AutoAssign();
        // Sums the learnt levels per tier. Equality with the required points means that auto
        // assignment stops at a tier's quota.
        var points = FirstHero.GetMasteryTree(0).SkillNodes.Values.GroupBy(node => node.NodeTier, node => Job.GetNodeLevel(node, 0)).ToDictionary(tier => tier.Key, tier => tier.Sum());
        Assert.Equal(SkillTreeHelper.PointsRequiredPerTier, points);
        Assert.Equal(1e5 + 1000 - GameDefinitions.GetBooksSpentOnMastery(FirstHero, 0), Books);

        Tap("MasteryUpgradeButton");
        Tap("Yes");
        Assert.Equal((1, 0, "0/65"), (Job.MasteryLevel, Items.GetItemCount(ItemHelper.MASTERY_CERTIFICATE_ITEM_ID), Popup.MasteryExpText.Text));

        // Walks through the dialogs in the order they appear: the choice of stat, whose button
        // bears the enum name split into words, the confirmation, and the result to close.
        void AutoAssign()
        {
            Tap("Auto Assign");
            Tap(UiUtils.SplitCamelCase($"{favourite.StatType}"));
            Tap("Yes");
            Tap("Close");
        }
    }

    [Theory]
    [InlineData(0, 0, "Active Skill", "Next: One heavy blow for 200% damage.", true)]
    [InlineData(0, 3, "Active Skill", "Current: One heavy blow for 290% damage.", false)]
    [InlineData(7, 1, "Passive Skill", "Level 1: Increase Damage of Auto Attack by 11.00%\nLevel 2: Increase Damage of Auto Attack by 22.00%\nLevel 3: Increase Damage of Auto Attack by 33.00%", true)]
    [InlineData(16, 0, "Enhance Skill", "Level 1: Reduce Cooldown of Not Today to 18.8s", true)]
    public void A_node_tells_what_it_gives(int id, int level, string kind, string text, bool canLevelUp)
    {
        Job.SkillTreeNodeLevels[id] = level;
        // Level 3 of node 0 is its last, so the text has a "Current" line without a "Next", and
        // the button is gone although canLevelUp is passed as true.
        var popup = SkillTreeNodePopup.Instance.Show(FirstHero.GetSkillTree().SkillNodes[id], FirstHero, canLevelUp: true, 0, () => { });
        Assert.Equal((kind, text, canLevelUp), (popup.NameLabel.Text, popup.DescriptionLabel.Text, popup.LevelUpButton.Object.Active));
    }

    [Theory]
    [InlineData("Mastery", 1, "This tier is done.")]
    [InlineData("Mastery", 3, "")]
    [InlineData("Mastery", 4, "First complete the tiers above.")]
    [InlineData("NextMasteryTree", 1, "Opens at mastery level 2.")]
    [InlineData("Skills", 2, "First learn what leads here.")]
    [InlineData("Skills", 3, "Opens at mastery level 2.")]
    public void A_closed_node_tells_what_it_waits_for(string page, int tier, string obstacle)
    {
        Job.MasteryLevel = 1;
        // Tiers 1 and 2 get their required sum on their first node, whatever its own number of
        // levels, because a tier is judged by its total. Tier 1 is then done, tier 3 is open and
        // tier 4 waits.
        Job.MasteryTreeNodeLevelsByMasteryLevel[1] = FirstHero.GetMasteryTree(1).SkillNodes.Values.Where(node => node.NodeTier < 3).GroupBy(node => node.NodeTier)
            .ToDictionary(nodes => nodes.First().Id, nodes => SkillTreeHelper.PointsRequiredPerTier[nodes.Key]);
        Popup.Show(FirstHero);
        Tap(page);
        Tap(Nodes.First(node => node.Node!.NodeTier == tier).Object);
        Assert.Equal((obstacle, obstacle == ""), (SkillTreeNodePopup.Instance.ObstacleLabel.Text, SkillTreeNodePopup.Instance.LevelUpButton.Object.Active));
    }

    [Fact]
    public void A_tree_opens_where_the_hero_learns()
    {
        // Tiers 1 to 7 are filled, so the glow lies in tier 8. The test does not scroll, so the
        // popup has to bring that tier into view itself.
        Job.MasteryTreeNodeLevelsByMasteryLevel[0] = FirstHero.GetMasteryTree(0).SkillNodes.Values.Where(node => node.NodeTier < 8).GroupBy(node => node.NodeTier)
            .ToDictionary(nodes => nodes.First().Id, nodes => SkillTreeHelper.PointsRequiredPerTier[nodes.Key]);
        Popup.Show(FirstHero);
        Assert.All(Nodes.Where(node => node.ReadyGlow.Active), node => Assert.True(Popup.ScrollView.Contains(node.Object.Position)));
    }

    [Fact]
    public void Every_level_of_a_skill_tells_what_it_brings()
    {
        foreach (var job in HeroFactory.Instance.JobDefinitionVMs)
        {
            FirstHero.ChangeJob(job);
            // The last level is left out because it has no "Next" line: a node with 3 levels is
            // tried at 1 and 2.
            Assert.All(FirstHero.GetSkillTree().SkillNodes.Values.OfType<ActiveSkillTreeNode>().SelectMany(node => Enumerable.Range(1, node.NumberOfLevels - 1), (node, level) => (node, level)), one =>
            {
                Job.SkillTreeNodeLevels[one.node.Id] = one.level;
                var lines = SkillTreeNodePopup.Instance.Show(one.node, FirstHero, canLevelUp: true, 0, () => { }).DescriptionLabel.Text.Split('\n');
                Assert.NotEqual(lines[0]["Current: ".Length..], lines[1]["Next: ".Length..]);
            });
        }
    }

    [Fact]
    public void Forgotten_skills_can_be_learnt_anew()
    {
        Popup.Show(FirstHero);
        Tap("Skills");
        Assert.False(Popup.ResetButton.CanUse);
        var before = Books;
        Tap(Popup.SkillTreeGrid.Children[0]);
        Tap("Level Up");
        Tap("Level Up");
        Press(Key.Escape);
        Assert.Equal((2, true), (Job.SkillTreeNodeLevels[0], Popup.ResetButton.CanUse));

        Tap("Reset Skills");
        Tap("Yes");
        Tap("Collect");
        // Reads the job and the items back from what was saved, so the reset has to be stored by
        // then.
        Restart();
        Assert.Empty(Job.SkillTreeNodeLevels);
        // The refund falls short of the price by at least one book, and the loss stays within a
        // tenth of the books held before.
        Assert.InRange(Books, before * 0.9, before - 1);
    }

    /// <summary>The page below keeps the player's own hero, too.</summary>
    [Fact]
    public void Trees_of_other_heroes_can_only_be_looked_at()
    {
        Tap("HeroesButton");
        var recruit = Heroes.RefreshRecruitableHeroes(false)[0];
        Popup.Show(recruit);
        Game.Step();
        Assert.Equal((false, false, false), (Popup.AutoAssignButton.Active, Popup.ResetButton.Object.Active, Popup.MasteryUpgradeButton.Object.Active));
        Tap(Popup.SkillTreeGrid.Children[0]);
        Assert.False(SkillTreeNodePopup.Instance.LevelUpButton.Object.Active);
        Press(Key.Escape);
        Press(Key.Escape);
        Assert.Same(FirstHero, HeroDetailsScript.Instance.Hero);
    }

    /// <summary>Nor would it with one more node, wherever that is.</summary>
    [Fact]
    public void No_node_of_any_tree_covers_another()
    {
        foreach (var job in HeroFactory.Instance.JobDefinitions)
        {
            var tree = HeroFactory.Instance.GetSkillTree(job.Id);
            AssertApart(tree, 1);
            // The leading null stands for an extra node without a parent. It gets tier 0 + 1 = 1
            // and no required ids, while a node under a tier 4 parent gets tier 5.
            foreach (var above in tree.SkillNodes.Values.Prepend(null))
            {
                var more = new ActiveSkillTreeNode { Id = -1, NodeTier = (above?.NodeTier ?? 0) + 1, RequiredNodeIds = above == null ? null : [above.Id] };
                // The dictionary is copied, so the extra node does not stay in the tree for the
                // next round. With it, nodes may come as close as 0.75, where the plain tree keeps
                // a distance of 1.
                AssertApart(new() { SkillNodes = new(tree.SkillNodes) { [more.Id] = more } }, 0.75f);
            }
        }

        static void AssertApart(SkillTree tree, float distance)
        {
            var columns = SkillTreeLayout.InStrands(tree);
            Assert.All(columns.Values, column => Assert.InRange(column, -2.65f, 2.65f));
            foreach (var tier in tree.SkillNodes.Values.GroupBy(node => node.NodeTier, node => columns[node.Id]))
            {
                // In sorted order it is enough to compare neighbours: places -1, 0 and 1 give the
                // pairs (-1, 0) and (0, 1). A tier with one node yields no pair.
                var places = tier.Order().ToList();
                Assert.All(places.Zip(places.Skip(1)), pair => Assert.True(pair.Second - pair.First >= distance, $"tier {tier.Key}: {string.Join(' ', places)}"));
            }
        }
    }

    [Fact]
    public void Five_points_in_a_tier_show_the_next()
    {
        var tree = FirstHero.GetMasteryTree(0);
        var second = tree.SkillNodes.Values.First(node => node.NodeTier == 2);
        // The popup asks for ten points in tier 1, yet five already make tier 2 count as unlocked.
        // Four in tier 2 are one too few for tier 3.
        Job.MasteryTreeNodeLevelsByMasteryLevel[0] = new() { [0] = 5, [second.Id] = 4 };
        Assert.Equal([1, 2], SkillTreeHelper.GetUnlockedTiers(tree, FirstHero, 0).Where(tier => tier.Value).Select(tier => tier.Key));
    }

    [Fact]
    public void Nodes_that_change_places_keep_what_they_give()
    {
        var tree = DeepCloneHelper.DeepClone(FirstHero.GetMasteryTree(0));
        var (first, last) = (tree.SkillNodes.Values.First(), tree.SkillNodes.Values.Last());
        var (firstPlace, lastPlace) = ((first.Id, first.NodeTier), (last.Id, last.NodeTier));
        SkillTreeHelper.SwapNodes(tree, first.Id, last.Id);
        Assert.Equal((lastPlace, firstPlace), ((first.Id, first.NodeTier), (last.Id, last.NodeTier)));
        // The dictionary keys have to move with the ids, or a lookup by id would return the wrong
        // node.
        Assert.Equal([last, first], [tree.SkillNodes[firstPlace.Id], tree.SkillNodes[lastPlace.Id]]);
    }

    [Fact]
    public void A_hero_can_have_learnt_everything()
    {
        SkillTreeHelper.MaxOutSkillTrees(FirstHero);
        Assert.Equal((6, 11), (Job.MasteryLevel, SkillTreeHelper.GetCurrentTier(FirstHero, 6)));
        Assert.All(FirstHero.GetSkillTree().SkillNodes.Values, node => Assert.Equal(node.NumberOfLevels, Job.GetNodeLevel(node, 0)));
        FirstHero.Refresh();
        // Learning a skill does not put it in a slot: -1 marks an empty one, and Refresh has to
        // cope with three of them.
        Assert.Equal([-1, -1, -1], Job.AssignedSkillIds);
    }

    [Fact]
    public void Whoever_shows_a_skill_may_offer_something_to_do_with_it()
    {
        var spell = UnitFactory.Build(Job.Job.SpellSkill);
        SkillViewModel? chosen = null;
        SkillViewModelPopupScript.Instance.Show(spell, FirstHero, isSpell: true).WithOption("Praise", skill => chosen = skill);
        Tap("Praise");
        Assert.Same(spell, chosen);
        // The popup is reused, so an option from an earlier Show must not linger when the next
        // caller offers none.
        Assert.False(SkillViewModelPopupScript.Instance.Show(spell, FirstHero, isSpell: true).OptionButton.Active);
    }
}
