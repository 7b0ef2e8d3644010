/*
 * Checks how a hero's levels, jobs, equipment and skills turn into the numbers and attacks it
 * fights with. Many tests write into the active job and then have the hero rebuilt through
 * Refresh, SetJob or BuildSkills, because skills and stats are worked out there and not when a
 * level is written. Others cover progress, such as changing jobs and reaching the level cap, and
 * the loading of an opponent's record.
 */
namespace Vellumbra.Tests.Heroes.Roster;

public class HeroTests : PlayerFixture
{
    [Fact]
    public void Working_out_the_numbers_twice_changes_nothing()
    {
        Wear(FirstHero, EquipmentSlot.RightHand, 7001);
        // Picks a node that shortens the cooldown, because a reduction taken off again on the
        // second pass would show in the numbers. Level 3 reads IncrementsByLevel[2], and the
        // cooldown is the job's base less that one entry.
        var quicker = FirstHero.GetSkillTree().SkillNodes.Values.OfType<AutoAttackSkillTreeNode>().First(node => node.IncrementsByLevel![0].ContainsKey(SkillNodeType.ReduceCooldown));
        FirstHero.ActiveJob.SkillTreeNodeLevels[quicker.Id] = 3;
        FirstHero.Refresh();
        var before = Numbers(FirstHero);
        FirstHero.RecalculateStats();

        Assert.Equal(before, Numbers(FirstHero));
        Assert.Equal(FirstHero.ActiveJob.Job.MainAttack.BaseCoolDown - quicker.IncrementsByLevel![2][SkillNodeType.ReduceCooldown], FirstHero.MainAttack.BaseCoolDown, 3);
    }

    [Fact]
    public void Who_looks_at_a_fighting_hero_does_not_make_it_wait_again()
    {
        FirstHero.MainAttack.CooldownRemaining = 0.2f;
        // Refresh has to carry over the 0.2 still to wait instead of starting again from the full
        // interval.
        FirstHero.Refresh();
        Assert.Equal(0.2f, FirstHero.MainAttack.CooldownRemaining);
    }

    [Fact]
    public void Power_weighs_all_numbers()
    {
        GameStats.Configuration = new()
        {
            StrengthCalculationHealthMultiplier = 0.1,
            StrengthCalculationArmorMultiplier = 0.1,
            StrengthCalculationDamageMultiplier = 1,
            StrengthCalculationDodgeMultiplier = 1,
            StrengthCalculationBlockMultiplier = 0.5,
        };
        var hero = FirstHero;
        (hero.Health, hero.Armor, hero.Damage, hero.BaseAttackCooldown, hero.MainAttack.Range) = (1000, 50, 20, 2, 3);
        (hero.CritChance, hero.CritDamage, hero.Dodge, hero.Block, hero.Vampirism) = (0.5, 1, 0.25, 0.5, 0);

        Assert.Equal(1125, hero.PowerRating);
    }

    [Theory]
    [InlineData(3, 1.3f, 0.5f)]
    [InlineData(4, 1f, 1f)]
    public void Only_the_present_level_of_a_node_counts(int level, float damage, float interval)
    {
        // At level 3 the third entry counts alone: damage is 1 + 0.3 = 1.3, not the 1.6 that all
        // three would add up to, and the interval is 1 - 0.5 = 0.5. The target count has 0.5 taken
        // off and still ends at 1. Level 4 is within NumberOfLevels but has no entry, so the
        // attack keeps its plain values.
        var node = new AutoAttackSkillTreeNode
        {
            Id = 90,
            NumberOfLevels = 5,
            IncrementsByLevel =
            [
                new() { [SkillNodeType.IncreaseDamage] = 0.1f },
                new() { [SkillNodeType.IncreaseDamage] = 0.2f },
                new() { [SkillNodeType.IncreaseDamage] = 0.3f, [SkillNodeType.ReduceCooldown] = 0.5f, [SkillNodeType.IncreaseTargetCount] = -0.5f },
            ],
        };
        HeroFactory.Instance.SetSkillTrees([], [new() { JobDefinitionId = 6, SkillNodes = new() { [90] = node } }]);
        FirstHero.ActiveJob.SkillTreeNodeLevels[90] = level;
        FirstHero.BuildSkills();

        Assert.Equal((damage, interval, 1), (FirstHero.MainAttack.DamagePercentage, FirstHero.MainAttack.CoolDown, FirstHero.MainAttack.NumberOfTargets));
    }

    [Fact]
    public void A_learnt_skill_in_a_slot_is_built_at_its_level()
    {
        Assert.True(DamageAt(2) > DamageAt(1));
    }

    /// <summary>Friends stand behind a shield, and the orb would strike them.</summary>
    [Fact]
    public void Skill_orbs_go_with_blows_and_not_with_shields()
    {
        var (wall, bash) = (0, 5);
        var guard = Hire("Guard").ActiveJob;
        Items.AddItem(Items.ItemIndex.Values.OfType<SkillAugmentOrb>().First().Id, 1, notify: false);
        // The orb just added stands last in the item list, so its id is taken from there.
        guard.MasteryOrbs[2] = Items.PlayerItems[^1].Id;
        (guard.SkillTreeNodeLevels[wall], guard.SkillTreeNodeLevels[bash]) = (1, 1);
        (guard.AssignedSkillIds[0], guard.AssignedSkillIds[1]) = (wall, bash);
        // SetJob builds the skills from levels, slots and orbs, so it comes after all three are
        // set. The skills come out in the order of their slots.
        Heroes.Heroes[^1].SetJob();
        Assert.Equal([("Shield Wall", 0), ("Shield Bash", 1)], Heroes.Heroes[^1].Skills.Select(skill => (skill.Name, skill.OnHitSkillChances.Count)));
    }

    [Fact]
    public void A_hero_takes_up_another_job_and_comes_back()
    {
        Wear(FirstHero, EquipmentSlot.LeftHand, 11001);
        FirstHero.LevelUpJob();
        FirstHero.ChangeJob(FindJob("Archer"));
        // The change takes the equipment off and starts the new job at level 1. The old job stays
        // in the model with its level, which is why coming back finds level 2.
        Assert.Equal((1, 0), (FirstHero.ActiveJob.JobLevel, FirstHero.EquippedItems.Count));

        FirstHero.ChangeJob(FindJob("Swordsman"));
        Assert.Equal(2, FirstHero.ActiveJob.JobLevel);
        Assert.Equal([6, 1], FirstHero.GetModel().Jobs.Select(job => job.JobDefinitionId));
    }

    [Fact]
    public void Levels_stop_at_the_cap_that_breakthroughs_raise()
    {
        var told = 0;
        FirstHero.LevelChanged += () => told++;
        FirstHero.AddLevels(49);
        // 49 levels on top of the first have reached the cap of 50, so this one is refused without
        // raising LevelChanged, and told stays at 1.
        FirstHero.AddLevels(1);
        Assert.Equal((50, 50, 1), (FirstHero.Level, FirstHero.MaxLevel, told));

        FirstHero.Reincarnate();
        FirstHero.AddLevels(1);
        Assert.Equal((51, 100, 2), (FirstHero.Level, FirstHero.MaxLevel, told));
        // Counts the levels gained, 49 + 1, without the starting level and the refused one.
        Assert.Equal(50, GameStats.AllTimeStatistics[PlayerStatistic.TotalCharacterLevels]);
    }

    /// <summary>A record that no game could have written must neither freeze nor break this one.</summary>
    [Fact]
    public void An_opponents_impossible_record_is_cut_back()
    {
        Items.CachePlayerItems(new() { PlayerId = "other", Items = [new() { Id = 3, ItemId = 4711 }] });
        Heroes.CacheOpponentHeroes(new()
        {
            PlayerId = "other",
            PlayerHeroes =
            [
                new()
                {
                    Id = 7,
                    Name = "Cheat",
                    CharacterLevel = 10,
                    Jobs =
                    [
                        new()
                        {
                            JobDefinitionId = 6,
                            IsActive = true,
                            JobLevel = 999,
                            MasteryLevel = int.MaxValue,
                            SkillTreeNodeLevels = new() { [0] = 50 },
                            AssignedSkillIds = [0],
                            MasteryTreeSeed = 5,
                            MasteryTreeNodeLevelsByMasteryLevel = new() { [int.MaxValue] = new() { [0] = 5 }, [1] = new() { [0] = 99, [777] = 1 } },
                        },
                        new() { JobDefinitionId = 4711 },
                    ],
                },
                new() { Id = 8, Jobs = [new() { JobDefinitionId = 4711, IsActive = true }] },
            ],
        });
        FormationManager.Instance.SetActiveFormation(
            "other", FormationKey.CLASSIC_PVP_DEFENCE, new() { HeroIdByPosition = new() { [0] = 7, [1] = 8, [2] = 9, [77] = 7 }, RuneIdByPosition = new() { [0] = 3 } });

        Assert.Null(FormationManager.Instance.GetFormationRune("other", 0));
        var heroes = FormationManager.Instance.GetFormationHeroes("other");
        // Hero 9 does not exist and place 77 is dropped although hero 7 does, so two places
        // remain. The unknown job of hero 8 gives way to the starting job.
        Assert.Equal([(0, 7, 6), (1, 8, JobTypeDefinition.StartingJobId)], heroes.Select(place => (place.Key, place.Value.Id, place.Value.ActiveJob.Job.Id)));
        var hero = heroes[0];
        // Job level 999 is cut to the character level of 10, and the mastery level to 6. Walking
        // through mastery levels up to int.MaxValue is what could freeze the game.
        Assert.Equal((10, 6), (hero.ActiveJob.JobLevel, hero.ActiveJob.MasteryLevel));
        // Level 50 of node 0 is cut to the node's last level, so the skill must strike as hard as
        // the first hero's does at that level.
        var levels = HeroFactory.Instance.GetSkillTree(6).SkillNodes[0].NumberOfLevels;
        Assert.Equal(DamageAt(levels), Assert.Single(hero.Skills).DamagePercentage);
    }

    /// <summary>Of the swordsman's first skill.</summary>
    private float DamageAt(int level)
    {
        // Level and slot have to be set before SetJob builds the skills. Assert.Single relies on
        // the other slots being empty. The hero keeps the level, so a later call overwrites it.
        FirstHero.ActiveJob.SkillTreeNodeLevels[0] = level;
        FirstHero.ActiveJob.AssignedSkillIds[1] = 0;
        FirstHero.SetJob();
        return Assert.Single(FirstHero.Skills).DamagePercentage;
    }

    private static (double, double, double, double, double) Numbers(JobBasedHeroViewModel hero) =>
        (hero.Health, hero.Armor, hero.Damage, hero.BaseAttackCooldown, hero.PowerRating);
}
