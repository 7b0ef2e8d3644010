/*
 * Checks that records holding things this game has no definition for survive being loaded, played
 * with and saved. The constructor builds such records and logs in with them. The tests then look
 * at two sides: the managers, where the unknown is left out, and the files read through Saved,
 * where it must still stand beside what the player has changed. Merge is also tried directly on
 * three short JSON texts.
 */
namespace Vellumbra.Tests.Server;

/// <summary>The player comes from a friend who has a newer version.</summary>
public class LeftBehindTests : ScreenFixture
{
    private const int Blade = 7235;
    private const int Orb = 1_100_051;
    /// <summary>
    /// One id for everything unknown: an item, a job, a skill, a skill node, a blueprint and a
    /// purchase. It must stay undefined in the shipped tables, or these tests lose their meaning.
    /// </summary>
    private const int Newer = 4711;
    private const int Archer = 1;

    public LeftBehindTests()
    {
        Player.HeroFormations = new() { [FormationKey.PVE_1] = new() { HeroIdByPosition = new() { [0] = 1, [4] = 7 }, HeroIdsOfActiveSpells = [7, 1], RuneIdByPosition = [] } };
        Player.PremiumPurchases = new() { [$"{Newer}"] = 2 };
        // Hero 1 has a known and an unknown job and wears the unknown item 5 on his head. Hero 7
        // and the recruit know only the unknown job.
        StateHeroData heroes = new()
        {
            PlayerId = "me",
            HeroIdsOfActiveSpells = [],
            RecruitableHeroes = [Hero(8, [], Job(Newer, isActive: true))],
            PlayerHeroes =
            [
                Hero(1, new() { [EquipmentSlot.RightHand] = 3, [EquipmentSlot.Head] = 5, [EquipmentSlot.LeftHand] = 2 }, Job(6, isActive: true), Job(Newer, isActive: false)),
                Hero(7, new() { [EquipmentSlot.RightHand] = 4 }, Job(Newer, isActive: true)),
            ],
        };
        StateLootData loot = new()
        {
            PlayerId = "me",
            EquippedRunes = [],
            OfflineLootPerMinute = [],
            Items = [Item(2, Blade), Item(3, Blade), Item(4, Blade), Item(6, Orb), Item(9, Orb), Item(5, Newer)],
            StackableItems = [new(ItemHelper.SKILL_RESET_ITEM_ID, 1), new(Newer, 3)],
        };
        // Both pieces of work are unknown to the game: one by its blueprint, the other because it
        // upgrades item 5.
        StateWorkshopData workshops = new()
        {
            PlayerId = "me",
            BlueprintStacks = [new() { BlueprintId = Newer, Count = 2 }],
            Workshops = [new() { Id = 1, WorkQueue = [new BlueprintProductionItem { BlueprintId = Newer, NumberToProduce = 1 }, new ItemUpgradeProductionItem { UpgradableItemId = 5, NumberToProduce = 1 }] }],
        };
        OfflineGame.LogIn(new() { PlayerInfo = Player, StateHeroData = heroes, StateLootData = loot, StateWorkshopData = workshops });
    }

    [Fact]
    public void What_the_game_does_not_know_is_not_here()
    {
        // The unknown item on the head is left out, and the blade recorded for the left hand is
        // not worn either.
        Assert.Equal([EquipmentSlot.RightHand], FirstHero.EquippedItems.Keys);
        // The record says 900, but the game plays the blade at 150.
        Assert.Equal((2, 150, 0), (Heroes.Heroes.Count, FirstHero.EquippedItems[EquipmentSlot.RightHand].ItemUpgradeLevel, Workshops.Workshops[0].WorkQueue.Count));
        Assert.Empty(Player.PremiumPurchases!);
        // Of the six recorded items, 3 and 4 are worn, 5 is unknown and 9 sits in the unknown job.
        // The blade 2 and the orb 6 are left.
        Assert.Equal([2, 6], Items.GetPlayerItems(false).Select(item => item.Id));
        Items.AddItem(Blade, 1);
        // New ids follow the highest recorded ones, 9 for items and 7 for heroes.
        Assert.Equal((10, 8), (Items.PlayerItems[^1].Id, Heroes.NextHeroId));
    }

    [Fact]
    public void Only_what_the_player_does_changes_his_records()
    {
        Heroes.ResetHeroSkillTree(FirstHero);
        FormationManager.Instance.GetFormationHeroes("me")[0].ActiveJob.MasteryOrbs[0] = 6;
        Assert.True(Heroes.HireHero(HeroFactory.Instance.GetNewHero(0, TalentLevel.Mediocre, "me"), fromRecruitables: false));
        // Single works because the orb 6 has just been set into a job, which leaves only the blade
        // 2 unworn.
        Heroes.Heroes[2].EquippedItems[EquipmentSlot.RightHand] = Items.GetPlayerItems(false).Single();
        var recruit = Heroes.RefreshRecruitableHeroes(premium: false)[0];
        // Four records are kept apart, so each has to be saved before the checks read them.
        Heroes.SaveState();
        LootManager.Instance.SaveState();
        Workshops.SaveState();
        ServerManager.Instance.SavePlayerInfo(localOnly: true);

        // The unknown recruit was not on offer, so refreshing the offers must not remove him.
        Assert.Equal(["Hero 8", recruit.Name], Saved<StateHeroData>().RecruitableHeroes!.Select(hero => hero.Name));
        var heroes = Saved<StateHeroData>().PlayerHeroes.ToDictionary(hero => hero.Id);
        Assert.Equal([1, 7, 8], heroes.Keys.Order());
        // Item 5 is still on the head. Blade 2 has left this hero and is recorded with the new
        // hero 8.
        Assert.Equal([(EquipmentSlot.Head, 5), (EquipmentSlot.RightHand, 3)], heroes[1].Equipment!.Select(worn => (worn.Key, worn.Value)).Order());
        Assert.Equal((4, 2), (heroes[7].Equipment![EquipmentSlot.RightHand], heroes[8].Equipment![EquipmentSlot.RightHand]));
        var job = heroes[1].Jobs[0];
        // The reset is written as a difference. The game held node 0 at its highest level and
        // brought it to zero, so that many levels come off the recorded 900: a node of 5 levels
        // would leave 895.
        Assert.Equal((3, 900 - HeroFactory.Instance.GetSkillTree(6).SkillNodes[0].NumberOfLevels, 2), (job.SkillTreeNodeLevels![Newer], job.SkillTreeNodeLevels[0], heroes[1].Jobs.Count));
        // The reset cleared the known skill in the first place, and the unknown one in the second
        // stays.
        Assert.Equal([-1, Newer, -1, 6], [.. job.AssignedSkillIds!, job.MasteryOrbs![0]]);

        var (loot, workshop) = (Saved<StateLootData>(), Saved<StateWorkshopData>());
        // No item was upgraded, so 900 stays in the record although the game played with 150.
        Assert.Equal([(2, 900), (3, 900), (4, 900), (5, 900), (6, 900), (9, 900)], loot.Items.Select(item => (item.Id, item.ItemUpgradeLevel)).Order());
        Assert.Equal((3, 2, 2), (loot.StackableItems!.Single(stack => stack.Item.ItemId == Newer).Count, workshop.BlueprintStacks.Single().Count, workshop.Workshops.Single().WorkQueue.Count));
        Assert.Equal(2, Saved<PlayerInfo>().PremiumPurchases![$"{Newer}"]);
    }

    /// <summary>The second hero knows no other job. Here he begins with the first.</summary>
    [Theory]
    [InlineData(false, Newer)]
    [InlineData(true, Archer)]
    public void At_home_a_hero_follows_his_own_job_unless_he_has_changed_it(bool changes, int followed)
    {
        // This is hero 7. His only recorded job is unknown, so the game gives him the starting
        // job.
        var hero = Heroes.Heroes[1];
        Assert.Equal(JobTypeDefinition.StartingJobId, hero.ActiveJob.Job.Id);
        hero.LevelUpJob();
        if (changes)
        {
            hero.ChangeJob(HeroFactory.Instance.GetJob(Archer));
        }

        Heroes.SaveState();
        var jobs = Saved<StateHeroData>().PlayerHeroes[1].Jobs;
        Assert.Equal(followed, jobs.Single(job => job.IsActive).JobDefinitionId);
        Assert.Equal(2, jobs.Single(job => job.JobDefinitionId == JobTypeDefinition.StartingJobId).JobLevel);
    }

    /// <summary>
    /// The lock stands only in the first text, and the step from the second to the third does not
    /// touch it, so it is kept. Both items have the Id 2, so they must be told apart by ItemId too,
    /// or the lock could land on item 9.
    /// </summary>
    [Fact]
    public void Different_items_with_one_id_are_kept_apart() => Assert.Equal(
        """{"Items":[{"Id":2,"ItemId":9},{"Id":2,"ItemId":1,"IsLocked":true}]}""",
        RecordMerge.Merge("""{"Items":[{"Id":2,"ItemId":1,"IsLocked":true}]}""", """{"Items":[{"Id":2,"ItemId":1}]}""", """{"Items":[{"Id":2,"ItemId":9},{"Id":2,"ItemId":1}]}"""));

    private static T Saved<T>() where T : class => JsonFileStore.Load<T>("me", decipher: true)!;

    private static UpgradableItem Item(int id, int kind) => new() { Id = id, ItemId = kind, ItemBaseLevel = 1, ItemUpgradeLevel = 900 };

    /// <summary>
    /// Holds one known and one unknown skill node, and likewise one known and one unknown skill.
    /// The orb 9 is set only in the unknown job.
    /// </summary>
    private static JobStats Job(int id, bool isActive) => new()
    {
        JobDefinitionId = id,
        JobLevel = 1,
        IsActive = isActive,
        SkillTreeNodeLevels = new() { [0] = 900, [Newer] = 3 },
        AssignedSkillIds = [0, Newer, -1],
        MasteryTreeNodeLevelsByMasteryLevel = [],
        MasteryOrbs = id == Newer ? new() { [0] = 9 } : [],
    };

    private static JobBasedHeroModel Hero(int id, Dictionary<EquipmentSlot, int> worn, params List<JobStats> jobs) =>
        new() { Id = id, Name = $"Hero {id}", CharacterLevel = 1, BodyParts = new(), Jobs = jobs, Equipment = worn };
}
