/*
 * Holds a small, complete set of game tables and runs the table checks on it. The constructor
 * fills the properties with objects that refer to each other by id. A caller may change them, then
 * calls Problems, which writes the tables to a temporary pack, opens it and collects what the
 * checks report. Files turns the objects into text at that moment, so changes have to be made
 * before the call.
 */
using System.IO.Compression;
using System.Runtime.CompilerServices;
using Vellumbra.Checks;
using Vellumbra.Content;

namespace Vellumbra.Tests;

/// <summary>The least content that can be played: what each rule needs, and nothing beyond.</summary>
public sealed class SampleTables
{
    /// <summary>
    /// The place of a type in this list goes into the ids of its items, so the order matters to
    /// anyone who refers to them by number.
    /// </summary>
    private static readonly EquipmentType[] Found = [.. Enum.GetValues<EquipmentType>().Except([EquipmentType.Back, EquipmentType.WeaponThrowing])];

    public SampleTables()
    {
        // Starts from the shipped balance and cuts the two tables that are keyed by world down to
        // world 0, as the sample has a single world.
        Configuration = ModelJson.Read<StatConfiguration>(File.ReadAllText(Path.Combine(Shipped(), "configuration/StatConfiguration.json")))!;
        Configuration.HeroCountRequirementByWorldId = new() { [0] = 1 };
        Configuration.HeroLevelRequirementByWorldId = new() { [0] = 1 };

        // One item for each found type and each of the first five rarities. The id is type × 10 +
        // rarity, so the fourth type in its third rarity is 32. Up to twenty types stay below 200,
        // where the consumables begin.
        Equipment =
        [
            .. Found.SelectMany((type, t) => Enumerable.Range(0, 5).Select(r => new EquipmentItem { Id = (t * 10) + r, Name = "Thing", SpriteName = "thing", EquipmentType = type, Rarity = (Rarity)r })),
            new() { Id = 7235, Name = "Sword", SpriteName = "sword", EquipmentType = EquipmentType.WeaponMelee1H },
        ];
        // Besides runes and buffs, every public field of ItemIds gets an item, so a new constant
        // is covered without a change here. The fields must be constants, or GetRawConstantValue
        // throws. Ids 200 and 201, used by boxes, the dungeon and the shop below, are the first
        // two runes.
        Consumables =
        [
            .. Enumerable.Range(0, 5).Select(r => new RuneItem { Id = 200 + r, SpriteName = "rune", Rarity = (Rarity)r }),
            .. Enumerable.Range(0, 3).Select(r => new BuffItem { Id = 210 + r, SpriteName = "potion", Rarity = (Rarity)r }),
            .. typeof(ItemIds).GetFields().Select((field, i) => Known((int)field.GetRawConstantValue()!, (Rarity)(i % 4))),
        ];
        (Rarity, LootBoxType)[] boxes = [(Rarity.Uncommon, LootBoxType.Misc), (Rarity.Uncommon, LootBoxType.Potions), (Rarity.Rare, LootBoxType.Misc), (Rarity.Epic, LootBoxType.Misc), (Rarity.Legendary, LootBoxType.Rune)];
        // The random boxes take the ids from 220 on, after the buffs at 210 to 212. The others
        // have fixed ids and draw from the runes 200 and 201.
        Gacha =
        [
            .. boxes.Select((box, i) => new RandomLootBoxItem { Id = 220 + i, SpriteName = "box", Rarity = box.Item1, LootBoxType = box.Item2, NumberOfItems = 1, DescriptionOverride = "A box." }),
            .. new[] { 600000, 600001, 600006, 600010, 600013, 600015, 600016, 600017 }
                .Select(id => new SpecificItemsLootBox { Id = id, SpriteName = "box", DescriptionOverride = "A box.", ProbabilityByItemId = new() { [200] = 0.5, [201] = 1 } }),
        ];
        Blueprints = [new() { Id = 900, IsCombineBlueprint = true, ProductionTimeFactor = 3600, ProducedItems = [Stack(ItemIds.SCROLL_ITEM_ID)], RequiredItems = [Stack(ItemIds.GOLD_ITEM_ID, 1000)] }];

        // Both jobs may use a one-handed melee weapon, the type of the sword above. The trees that
        // follow are made from this list, so a job added here gets its own.
        Jobs = [.. new[] { 6, 25 }.Select(id => new JobTypeDefinition
        {
            Id = id, Name = $"Job {id}", StarRating = 1, Speed = 1, JobPowerMultiplier = 1, BaseHealthPercent = 1, BaseDamagePercent = 1, MainAttack = Attack(), SpellSkill = Attack(),
            UsableEquipmentTypes = [EquipmentType.WeaponMelee1H], DefaultEquipment = new(),
        })];
        SkillTrees = [.. Jobs.Select(job => new SkillTree { JobDefinitionId = job.Id, SkillNodes = new() { [1] = new ActiveSkillTreeNode { Id = 1, NodeTier = 1, NumberOfLevels = 3, ActiveSkillModel = Attack() } } })];
        // Three nodes for each job, each raising the stat whose number equals its id.
        // IncrementsByLevel has one entry for each of the four levels.
        MasteryTrees = [.. Jobs.Select(job => new SkillTree { JobDefinitionId = job.Id, SkillNodes = new(Enumerable.Range(0, 3).ToDictionary(id => id, id => (ISkillTreeNode)new StatSkillTreeNode { Id = id, NodeTier = 1, NumberOfLevels = 4, IncrementsByLevel = [1, 2, 3, 4], StatType = (StatType)id })) })];
        // The tile tables, boss tables and dungeon stacks below refer to this creep by its id 1,
        // so the id can't change alone. Its extra skill summons from an empty list.
        Creep = new() { Id = 1, Name = "Rat", MainAttack = Attack(), ActiveSkills = [new SpawnUnitActiveSkillModel { Name = "Call in vain", CreepDefinitionIds = [] }], BaseHealthPercent = 100, BaseDamagePercent = 100, Speed = 1, SpriteScale = 1 };

        // Both level tables of the world are given this one dictionary. Make a second one before
        // changing the levels in just one of them.
        var levels = Enum.GetValues<ZoneMode>().ToDictionary(mode => mode, _ => 2.0);
        // Tiles 1 and 2 are finite stages, the second being the final one, and tile 3 is for
        // survival. Of the twelve zones, 0 to 9 are tile maps, 10 is survival and uses tile 3, and
        // 11 is adaptive. Zone 0 is one tile wide, the others three.
        World = new()
        {
            Name = "Home",
            BaseCreepLevelByMode = levels,
            CreepLevelPerZoneByMode = levels,
            TileDefinitions = [Battle(new FiniteStage { Id = 1 }), Battle(new FiniteStage { Id = 2, TileType = TileType.Final }), Battle(new ZorvaneStage { Id = 3 })],
            BonusTileDefinitions = [new CurrencyBonusStage { Id = 4, GoldReward = 10 }],
            ZoneDefinitions = [.. Enumerable.Range(0, 12).Select(id => new ZoneDefinition
            {
                Id = id, ZoneType = id < 10 ? ZoneType.TileMap : id == 10 ? ZoneType.Survival : ZoneType.AdaptiveTileMap, TilesWidth = id == 0 ? 1 : 3, TilesHeight = 3,
                TileDefinitionIds = id == 10 ? [3] : [1, 2], TileTypeProbabilityTable = new() { [TileType.Common] = 1 },
            })],
        };
        // Level 1 is the one level here: the power offset, the creep stacks and the reward are all
        // keyed by 1 and have to be extended together.
        Dungeon = new()
        {
            Id = 1,
            Name = "Crypt",
            MapName = "Dungeon1",
            ActiveDaysOfWeek = [DayOfWeek.Monday],
            DungeonLevelPowerOffetsByRank = new() { [1] = 1 },
            CreepStacksByLevel = new() { [1] = [new() { CreepNameOverrides = [], CreepId = 1, Count = 1, DesiredCreepPower = 1, HealthMultiplier = 1, DamageMultiplier = 1 }] },
            Rewards = [new() { Rewards = new() { [1] = Stack(200) } }],
        };
        // Each trade gives one item for one gem, with ids counted up from 10000 in the order of
        // this list.
        Trades =
        [
            .. new[] { ItemIds.GOLD_ITEM_ID, ItemIds.SCROLL_ITEM_ID, ItemIds.CERTIFICATE_ITEM_ID, ItemIds.SKILL_BOOK_ITEM_ID, ItemIds.RECRUIT_REFRESH_ITEM_ID, ItemIds.PREMIUM_REFRESH_ITEM_ID }
                .Select((id, i) => new ShopTradeItemDefinition { Id = 10000 + i, GetItems = [Stack(id)], GiveItems = [Stack(ItemIds.GEMS_ITEM_ID)] }),
        ];
    }

    /// <summary>
    /// The properties can't be replaced, but their objects can be changed, and what they hold when
    /// Problems is called is what gets checked.
    /// </summary>
    public StatConfiguration Configuration { get; }

    public List<EquipmentItem> Equipment { get; }

    public List<ItemBase> Consumables { get; }

    public List<ItemBase> Gacha { get; }

    public List<Blueprint> Blueprints { get; }

    public List<JobTypeDefinition> Jobs { get; }

    public List<SkillTree> SkillTrees { get; }

    public List<SkillTree> MasteryTrees { get; }

    public CreepDefinition Creep { get; }

    public WorldDefinition World { get; }

    public DungeonDefinition Dungeon { get; }

    public List<ShopTradeItemDefinition> Trades { get; }

    public static ItemStack Stack(int itemId, double count = 1) => new(itemId, count);

    /// <summary>
    /// Makes a new skill for each call, so a test can spoil the attack of one job without spoiling
    /// that of the other or of the creep.
    /// </summary>
    public static ActiveSkillModelBase Attack() => new BasicMeleeActiveSkillModel { Name = "Hit", BaseCoolDown = 1, BaseRange = 1 };

    /// <summary>The pack's problems, as the build would print them. The files given replace those of the sample.</summary>
    public List<string> Problems(params (string File, string? Text)[] files)
    {
        var all = Files().ToDictionary(file => file.File, file => (string?)file.Text);
        foreach (var (file, text) in files)
        {
            // A file with a known name is replaced and one with a new name is added. A null text
            // takes the file out of the pack, as the filter below skips it.
            all[file] = text;
        }

        var path = Path.GetTempFileName();
        try
        {
            // The archive has to be closed before the pack is opened, since a zip file gets its
            // directory when it is disposed.
            using (var archive = new ZipArchive(File.Create(path), ZipArchiveMode.Create))
            {
                // An archive that is being created allows one open entry at a time, so the index
                // is closed before the first table begins. It is empty because the sample has no
                // pictures.
                using (var index = archive.CreateEntry(PictureIndex.EntryName).Open())
                {
                    index.Write(PictureIndex.Write([], []));
                }

                foreach (var (file, text) in all.Where(file => file.Value is not null))
                {
                    using var writer = new StreamWriter(archive.CreateEntry($"tables/{file}").Open());
                    writer.Write(text);
                }
            }

            using var pack = ContentPack.Open(path);
            // Finds the checks by reflection, so a new subclass of TableCheck takes part without
            // being listed. It needs a constructor without parameters and can't be abstract. The
            // list is filled here, while the pack is still open.
            return
            [
                .. typeof(TableCheck).Assembly.GetTypes().Where(type => type.IsSubclassOf(typeof(TableCheck)))
                    .SelectMany(type => ((ICheck)Activator.CreateInstance(type)!).Run(pack)).Select(problem => problem.ToString()),
            ];
        }
        finally
        {
            // The pack is already disposed at this point, as it belongs to the try block. An open
            // file could not be deleted on Windows.
            File.Delete(path);
        }
    }

    /// <summary>
    /// Finds the tables relative to this source file, whose path the compiler fills in.
    /// </summary>
    private static string Shipped([CallerFilePath] string here = "") => Path.Combine(Path.GetDirectoryName(here)!, "../../content/tables");

    /// <summary>
    /// The first potion must be a GameSpeedUpItem with its two properties, and the rarity passed in
    /// is not used for it. Every other id becomes a plain item.
    /// </summary>
    private static ItemBase Known(int id, Rarity rarity) => id is ItemIds.POTION_1_ITEM_ID
        ? new GameSpeedUpItem { Id = id, SpriteName = "potion", Properties = new() { ["SpeedModifier"] = 2, ["Duration"] = 5 } }
        : new GenericItem { Id = id, SpriteName = "thing", Rarity = rarity, DescriptionOverride = "A thing." };

    /// <summary>
    /// Fills in what a battle needs and returns the stage in its own type, so it can stand directly
    /// in the list of tiles. Creep 1 is the one unit.
    /// </summary>
    private static T Battle<T>(T stage) where T : BattleStageBase
    {
        (stage.UsableMaps, stage.UnitTable, stage.UnitHealthMultiplier, stage.UnitDamageMultiplier) = (["Cave1"], new() { [1] = 1 }, 1, 1);
        // A finite stage also needs a boss and a number of levels, which the other kinds don't
        // have set here.
        if (stage is FiniteStage finite)
        {
            (finite.BossTable, finite.NumberOfLevels) = (new() { [1] = 1 }, 3);
        }

        return stage;
    }

    /// <summary>
    /// Names each table as the checks look for it, relative to the tables folder. These names are
    /// also the keys by which Problems replaces a file, so a misspelt one there adds a file
    /// instead.
    /// </summary>
    private IEnumerable<(string File, string Text)> Files()
    {
        yield return ("configuration/StatConfiguration.json", ModelJson.Write(Configuration));
        yield return ("configuration/BossModifierDefinitions.json", ModelJson.Write(new[] { new BossModifierDefinition { NamePostfix = "the Plain" } }));
        yield return ("configuration/bad-words.txt", "word");
        yield return ("item_definitions/ItemDefinitions.json", ModelJson.Write(Equipment));
        yield return ("item_definitions/ItemDefinitions_PvpWeapons.json", "[]");
        yield return ("item_definitions/ItemDefinitions_PvpArmor.json", "[]");
        yield return ("item_definitions/ItemDefinitions_PvpBacks.json", "[]");
        yield return ("item_definitions/ItemDefinitions_Consumables.json", ModelJson.Write(Consumables));
        // Written as plain JSON, not through ModelJson, with just an id and a sprite.
        yield return ("item_definitions/ItemDefinitions_MasteryOrbs.json", """[{"Id":300,"SpriteName":"orb"}]""");
        yield return ("item_definitions/ItemDefinitions_Gacha.json", ModelJson.Write(Gacha));
        yield return ("item_definitions/TradeBlueprints.json", ModelJson.Write(Blueprints));
        foreach (var job in Jobs)
        {
            yield return ($"job_definitions/{job.Id}.json", ModelJson.Write(job));
        }

        foreach (var tree in SkillTrees)
        {
            // The file name carries the job's id, so a tree with a changed JobDefinitionId also
            // moves to another file.
            yield return ($"job_skill_definitions/{tree.JobDefinitionId}SkillTree.json", ModelJson.Write(tree));
        }

        foreach (var tree in MasteryTrees)
        {
            yield return ($"job_skill_definitions/{tree.JobDefinitionId}MasteryTree.json", ModelJson.Write(tree));
        }

        yield return ("creep_definitions/Rat.json", ModelJson.Write(Creep));
        yield return ("world_definitions/Home.json", ModelJson.Write(World));
        yield return ("dungeon_definitions/Crypt.json", ModelJson.Write(Dungeon));
        yield return ("shop_definitions/TradeItemDefinitions.json", ModelJson.Write(Trades));
        // Six daily offers, each with the rune 200.
        yield return ("shop_definitions/DailyItemDefinitions.json", ModelJson.Write(Enumerable.Range(1, 6).Select(id => new ShopItemDefinition { Id = id, Items = [Stack(200)] }).ToList()));
        // These tables are written as empty lists rather than left out, so the pack has the files
        // but no entries in them.
        foreach (var empty in new[] { "ShopItemDefinitions", "EventShopItemDefinitions", "TimedShopItemDefinitions", "PvpItemDefinitions", "EventItemDefinitions", "ChestItemDefinitions" })
        {
            yield return ($"shop_definitions/{empty}.json", "[]");
        }
    }
}
