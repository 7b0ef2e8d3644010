/*
 * Checks that the validator behind SampleTables.Problems accepts a smallest valid set of game
 * tables and reports each kind of mistake. Each test builds a fresh SampleTables, so no change
 * leaks from one case into the next. Mistakes pairs a fragment of the expected message with an
 * action that spoils the tables. A Theory runs each pair, changing the objects first and asking
 * for the problems afterwards. The last test leaves the objects alone and hands Problems a
 * replacement text for one table, which covers reading rather than content.
 */
namespace Vellumbra.Tests;

/// <summary>
/// The unspoilt sample has to stay free of problems. Only then does a message in one of the other
/// tests come from the mistake that was made there.
/// </summary>
public class TableCheckTests
{
    /// <summary>
    /// The rows depend on the layout of SampleTables: Jobs[1] must be job 25, the last Gacha entry
    /// must be a SpecificItemsLootBox, and Trades[3] must exist. Reordering the sample breaks them.
    /// Where a mistake takes two changes, a tuple assignment makes both in one expression. For the
    /// loop of requirements, a new node 2 requires 1 while node 1 is made to require 2, so
    /// following either leads back to its start.
    /// </summary>
    public static TheoryData<string, Action<SampleTables>> Mistakes => new()
    {
        { "configuration/StatConfiguration.json : error : StatConfiguration: MaxCreepsPerLevel", tables => tables.Configuration.MaxCreepsPerLevel = 0 },
        { "there is no item 12345", tables => tables.Configuration.ItemIdsInMiscChests.Add(12345) },
        { "item 200 needs an ItemBaseLevel", tables => tables.Trades[3].GetItems.Add(new() { Item = new() { ItemId = 200 }, Count = 1 }) },
        { "there is no Epic Chest", tables => tables.Equipment.RemoveAll(item => item is { EquipmentType: EquipmentType.Chest, Rarity: Rarity.Epic }) },
        { "there is no Rare rune", tables => tables.Consumables.RemoveAll(item => item is RuneItem { Rarity: Rarity.Rare }) },
        { "item 5000019: it must be there", tables => tables.Consumables.RemoveAll(item => item.Id == 5000019) },
        { "there is no icon ''", tables => tables.Equipment[0].SpriteName = "" },
        { "the id 200 belongs to item 200", tables => tables.Equipment[0].Id = 200 },
        { "no rule knows the property STATBONUS_LUCK", tables => tables.Equipment[0].Properties = new() { ["STATBONUS_LUCK"] = 1 } },
        { "the chances of a box must ascend to 1", tables => ((SpecificItemsLootBox)tables.Gacha[^1]).ProbabilityByItemId[201] = 0.9 },
        { "an item has a blueprint with this id already", tables => tables.Blueprints.Add(new() { Id = 7235, RequiredItems = [], ProducedItems = [SampleTables.Stack(200)] }) },
        { "it must take amounts of materials, at level 1", tables => tables.Blueprints[0].RequiredItems.Add(SampleTables.Stack(7235)) },
        { "must make a scroll", tables => tables.Blueprints[0].RequiredItems.Add(SampleTables.Stack(5000004, 501)) },
        { "it needs a SpellSkill", tables => tables.Jobs[1].SpellSkill = null! },
        { "job 25: it must exist", tables => tables.Jobs.RemoveAt(1) },
        { "there must be one MasteryTree for job 25", tables => tables.MasteryTrees.RemoveAt(1) },
        { "the skill it improves does not exist", tables => tables.SkillTrees[0].SkillNodes[2] = new ActiveSkillUpdateNode { Id = 2, NodeTier = 1, NumberOfLevels = 1, ActiveSkillNodeId = 9 } },
        { "what it requires leads back to it", tables => (tables.SkillTrees[0].SkillNodes[2], ((SkillTreeNode)tables.SkillTrees[0].SkillNodes[1]).RequiredNodeIds) = (new StatSkillTreeNode { Id = 2, NodeTier = 1, NumberOfLevels = 1, IncrementsByLevel = [1], RequiredNodeIds = [1] }, [2]) },
        { "a node that it excludes does not exclude it", tables => tables.SkillTrees[0].SkillNodes[2] = new ActiveSkillTreeNode { Id = 2, NodeTier = 1, NumberOfLevels = 1, ActiveSkillModel = SampleTables.Attack(), MutuallyExclusiveNodeIds = [1] } },
        { "fewer increments than the skill it improves has levels", tables => tables.SkillTrees[0].SkillNodes[2] = new ActiveSkillUpdateNode { Id = 2, NodeTier = 1, NumberOfLevels = 1, ActiveSkillNodeId = 1, IncrementsByLevel = [[]] } },
        { "a skill excludes only skills", tables => (((SkillTreeNode)tables.SkillTrees[0].SkillNodes[1]).MutuallyExclusiveNodeIds, tables.SkillTrees[0].SkillNodes[2]) = ([2], new StatSkillTreeNode { Id = 2, NodeTier = 1, NumberOfLevels = 1, IncrementsByLevel = [1], MutuallyExclusiveNodeIds = [1] }) },
        { "only a mastery raises stats", tables => tables.SkillTrees[0].SkillNodes[2] = new StatSkillTreeNode { Id = 2, NodeTier = 1, NumberOfLevels = 1, IncrementsByLevel = [1] } },
        { "a tier draws 3 different stats", tables => ((StatSkillTreeNode)tables.MasteryTrees[0].SkillNodes[2]).NumberOfLevels = 2 },
        { "resets return 0.9 of the items", tables => tables.Configuration.HeroSkillResetRecoveryRate = 1 },
        { "Rat: it needs a MainAttack", tables => tables.Creep.MainAttack = null! },
        { "skill 'Burn': TickTimeSeconds", tables => tables.Creep.MainAttack.OnHitEffect = new DotActiveSkillModel { Name = "Burn", TotalTime = 1 } },
        { "one of its creeps does not exist", tables => tables.Creep.ActiveSkills!.Add(new SpawnUnitActiveSkillModel { CreepDefinitionIds = [1, 99] }) },
        { "their ids must be 0, 1, 2", tables => tables.World.Id = 1 },
        { "exactly one of its stages", tables => tables.World.TileDefinitions[0].TileType = TileType.Final },
        { "zone 3: one of its stages does not exist", tables => tables.World.ZoneDefinitions[3].TileDefinitionIds.Add(77) },
        { "must pay no gems", tables => ((CurrencyBonusStage)tables.World.BonusTileDefinitions![0]).GemReward = 1 },
        { "two bosses of a kind share their level", tables => (((FiniteStage)tables.World.TileDefinitions[0]).BossTable[1], tables.World.BaseCreepLevelByMode[ZoneMode.Horde]) = (2, 1) },
        { "Crypt: it opens on no day", tables => tables.Dungeon.ActiveDaysOfWeek = [] },
        { "exactly one offer must give item 5000027 first", tables => tables.Trades[3].GetItems.Insert(0, SampleTables.Stack(200)) },
        { "a rank or a rating in the league", tables => tables.Trades[3].EloRankingTableId = "5v5" },
        { "the id 3 belongs to offer 3", tables => tables.Trades[1].Id = 3 },
    };

    /// <summary>
    /// The collection is compared as a whole, so a failure here prints the messages that the sample
    /// wrongly raised.
    /// </summary>
    [Fact]
    public void The_least_content_has_no_problems() => Assert.Empty(new SampleTables().Problems());

    /// <summary>
    /// Discovery enumeration is off because the rows hold delegates, which the test runner cannot
    /// serialize into separate cases; the rows are therefore enumerated when the test runs. A
    /// fragment anywhere in any message is enough, since one mistake may break several rules at
    /// once, as removing an item does when other tables refer to it.
    /// </summary>
    [Theory]
    [MemberData(nameof(Mistakes), DisableDiscoveryEnumeration = true)]
    public void A_table_that_would_stop_the_game_is_refused_with_its_place(string problem, Action<SampleTables> mistake)
    {
        // The mistake must come before Problems is called, because the check reads the tables as
        // they are at that moment.
        var tables = new SampleTables();
        mistake(tables);
        Assert.Contains(tables.Problems(), text => text.Contains(problem));
    }

    /// <summary>
    /// The file is named by its path below content/tables, and the text stands in for its content:
    /// an unknown property, an array cut off after its bracket, and null for a file that is absent.
    /// StartsWith ties the message to its beginning, so path, severity, line and JSON path must all
    /// come in this order, while the reader's own wording may follow.
    /// </summary>
    [Theory]
    [InlineData("""[{"Id":1,"Nmae":"Sword"}]""", "line 1, $[0].Nmae: The JSON property 'Nmae'")]
    [InlineData("[", "line 1, $[0]: ")]
    [InlineData(null, "file: the game asks for it")]
    public void A_table_that_cannot_be_read_is_named_with_line_and_member(string? text, string problem) =>
        Assert.Contains(new SampleTables().Problems(("item_definitions/ItemDefinitions.json", text)), told => told.StartsWith("content/tables/item_definitions/ItemDefinitions.json : error : " + problem));
}
