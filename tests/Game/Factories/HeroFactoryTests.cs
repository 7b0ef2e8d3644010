/*
 * Checks what HeroFactory and RandomGenerator make by chance: mastery trees, recruits, the game's
 * own opponents and faces. A mastery tree depends on the job's pool of nodes, the mastery level
 * and a seed, so tests of exact results first put in a pool of their own with SetSkillTrees. The
 * others use the shipped jobs and items, and draw often enough for a rare result to show.
 */
namespace Vellumbra.Tests.Factories;

public class HeroFactoryTests : PlayerFixture
{
    private static HeroFactory Factory => HeroFactory.Instance;

    /// <summary>Heroes store what they bought by node id: these nodes must come from this seed for ever.</summary>
    [Fact]
    public void A_stored_seed_gives_the_stored_tree()
    {
        StatType[] pool = [StatType.Health, StatType.Damage, StatType.Armor, StatType.CritRate, StatType.DodgeRate];
        // The expected tree rests on this pool as well as on the seed. Each stat gets its index as
        // its id, and all five nodes claim tier 2.
        Factory.SetSkillTrees(
            [new() { JobDefinitionId = 6, SkillNodes = new(pool.Select((stat, i) => KeyValuePair.Create(i, (ISkillTreeNode)new StatSkillTreeNode { StatType = stat, NodeTier = 2, NumberOfLevels = 5, IncrementsByLevel = [4, 8, 12] }))) }],
            []);
        Chance.Game.State = 1;
        var tree = Factory.GetMasterySkillTree(6, 2, 123);

        // Building a tree must leave the game's own random state alone, or looking at a hero would
        // change later draws.
        Assert.Equal(1ul, Chance.Game.State);
        // The same three arguments give the same object, so whoever changes a tree changes it for
        // all who ask for it.
        Assert.Same(tree, Factory.GetMasterySkillTree(6, 2, 123));
        // Ids and tiers are given out anew: the first three nodes land in tier 1 though the pool
        // says 2, and a stat may return in a later tier.
        Assert.Equal("0:1:Armor 1:1:Damage 2:1:Health 3:2:Armor", string.Join(' ', tree.SkillNodes.Values.Cast<StatSkillTreeNode>().Take(4).Select(node => $"{node.Id}:{node.NodeTier}:{node.StatType}")));
        // The increments are scaled too: 4, 8 and 12 become 6, 12 and 18.
        Assert.Equal([6, 12, 18], Assert.IsType<StatSkillTreeNode>(tree.SkillNodes[0]).IncrementsByLevel);
    }

    [Fact]
    public void Every_tier_can_be_completed_without_a_repeated_stat()
    {
        foreach (var job in Factory.JobDefinitions)
        {
            for (var seed = 0; seed < 20; seed++)
            {
                var nodes = Factory.GetMasterySkillTree(job.Id, 0, seed).SkillNodes.Values.Cast<StatSkillTreeNode>().ToList();
                Assert.Equal(Enumerable.Range(0, nodes.Count), nodes.Select(node => node.Id));
                Assert.All(nodes.GroupBy(node => node.NodeTier), tier =>
                {
                    // The sum must be greater than the points required, not equal to them, so a
                    // player can open the next tier and still leave something out.
                    Assert.True(tier.Sum(node => node.NumberOfLevels) > SkillTreeHelper.PointsRequiredPerTier[tier.Key]);
                    Assert.Distinct(tier.Select(node => node.StatType));
                });
            }
        }
    }

    [Fact]
    public void A_poor_pool_ends_with_a_report()
    {
        // One node with a single level can't fill a tier without repeating its stat. The build
        // must still end, with ten nodes and an error in the log.
        StatSkillTreeNode node = new() { NumberOfLevels = 1, NodeTier = 1, IncrementsByLevel = [1] };
        Factory.SetSkillTrees([new() { JobDefinitionId = 6, SkillNodes = new() { [0] = node } }], []);

        Assert.Equal(10, Factory.GetMasterySkillTree(6, 0, 1).SkillNodes.Count);
        Assert.Contains(Game.Log.Lines, line => line.Level == LogLevel.Error);
    }

    /// <summary>Until then no recruit has them either.</summary>
    [Fact]
    public void Secret_jobs_are_opened_by_a_dungeon_and_by_items()
    {
        const int Shinigami = 28, Sunguard = 29, Necromancer = 30;
        // Rank 3 is one short: the first secret job opens at rank 4, and the other two by their
        // items alone.
        StageManager.Instance.DungeonProgressById[1] = new() { DungeonId = 1, Rank = 3 };
        Assert.Empty(Drawn());

        StageManager.Instance.DungeonProgressById[1].Rank = 4;
        Assert.Equal([Shinigami], Drawn());
        Items.AddItem(5000149, 1, notify: false);
        Assert.Equal([Shinigami, Necromancer], Drawn());
        Items.AddItem(5000148, 1, notify: false);
        Assert.Equal([Shinigami, Sunguard, Necromancer], Drawn());

        // Each call draws 200 new recruits, so a job that is open is hardly ever missed. The ids
        // are sorted because the order of drawing is random.
        static IEnumerable<int> Drawn() =>
            Enumerable.Range(0, 200).Select(_ => Factory.GetNewHero(1, TalentLevel.Poor, "me").ActiveJob.Job.Id).Distinct().Where(job => job >= Shinigami).Order();
    }

    [Fact]
    public void The_games_own_opponents_are_armed_and_placed()
    {
        var heroes = RandomGenerator.GetRandomHeroes(Factory.JobDefinitions, [], 9, 650, 650, 2, 4);
        Assert.Equal(Enumerable.Range(0, 9), heroes.Select(hero => hero.FormationPosition).Order());

        var archer = heroes[0];
        // The job is set before the hero is equipped, because the weapon must suit it: job 1 gets
        // a bow.
        archer.Jobs[0].JobDefinitionId = 1;
        var items = RandomGenerator.RandomlyEquipHero(archer, Items.ItemIndex.Values.OfType<EquipmentItem>(), 100, 40, 50, "ai");
        // Ids count up from the 100 passed in, so eight items end at 107. The weapon comes last
        // and is the one in the right hand.
        Assert.Equal(Enumerable.Range(100, 8), items.Select(item => item.Id));
        Assert.Equal(EquipmentType.WeaponBow, ItemHelper.GetItem<EquipmentItem>(items[^1])!.EquipmentType);
        Assert.Equal(107, archer.Equipment![EquipmentSlot.RightHand]);
    }

    /// <summary>A screen draws again until the face differs, so there must be another one of each.</summary>
    [Fact]
    public void New_heroes_have_faces_that_differ()
    {
        List<CharBodyParts> looks = [.. Enumerable.Range(0, 60).Select(_ => RandomGenerator.GetRandomBodyParts())];

        Assert.All(looks, look => Assert.All([look.Head, look.Ears, look.Body], Assert.NotNull));
        // Head, ears and body need only be there; these four must be there and also vary within
        // sixty draws.
        foreach (var part in (Func<CharBodyParts, string?>[])[look => look.Eyes, look => look.Eyebrows, look => look.Mouth, look => look.Hair])
        {
            Assert.DoesNotContain(null, looks.Select(part));
            Assert.True(looks.DistinctBy(part).Count() > 1);
        }
    }
}
