namespace Vellumbra.Server;

/// <summary>The tables that say what there is in the game. They are read once and shared by all games of the process.</summary>
public partial class ServerManager
{
    /// <summary>The balance, the words that no name may be, and what makes bosses special.</summary>
    public static void LoadConfiguration()
    {
        var tables = AssetBundleManager.GetDownloadedAssetBundle("configuration");
        GameExtensions.BadWords = GameExtensions.ParseBadWords(tables.Text("bad-words"));
        var balance = tables.Read<StatConfiguration>("StatConfiguration");
        if (balance.Problems().ToList() is { Count: > 0 } problems)
        {
            throw new ContentException($"The game cannot be played with this StatConfiguration. {string.Join(' ', problems)}");
        }

        GameStats.Configuration = balance;
        RandomGenerator.BossModifiers = tables.Read<List<BossModifierDefinition>>("BossModifierDefinitions");
    }

    public static List<ItemBase> LoadItemDefinitions()
    {
        var tables = AssetBundleManager.GetDownloadedAssetBundle("item_definitions");
        return
        [
            .. Checks.Tables.EquipmentAssets.SelectMany(tables.ReadList<EquipmentItem>),
            .. tables.ReadList<ItemBase>("ItemDefinitions_Consumables"),
            .. tables.ReadList<MasteryOrbBase>("ItemDefinitions_MasteryOrbs"),
            .. tables.ReadList<ItemBase>("ItemDefinitions_Gacha"),
        ];
    }

    public static List<JobTypeDefinition> LoadJobDefinitions() =>
        AssetBundleManager.GetDownloadedAssetBundle("job_definitions").ReadAll<JobTypeDefinition>();

    public static (List<SkillTree> MasteryTrees, List<SkillTree> SkillTrees) LoadSkillTrees()
    {
        var tables = AssetBundleManager.GetDownloadedAssetBundle("job_skill_definitions");
        return (tables.ReadAll<SkillTree>("MasteryTree"), tables.ReadAll<SkillTree>("SkillTree"));
    }

    /// <summary>What the workshop can make: every piece of equipment, rune and orb, and what the table of recipes adds.</summary>
    public static List<Blueprint> LoadTradeBlueprints(IReadOnlyCollection<ItemBase> items) =>
    [
        .. items.OfType<EquipmentItem>().Concat<ItemBase>(items.OfType<RuneItem>()).Concat(items.OfType<MasteryOrbBase>()).Select(item => new Blueprint
        {
            Id = item.Id,
            RequiredItems = Crafting.ExchangeYield(item),
            ProducedItems = [new(item.Id, 1)],
            ProductionTimeFactor = Crafting.ProductionSeconds(item.Rarity),
        }),
        .. AssetBundleManager.GetDownloadedAssetBundle("item_definitions").ReadList<Blueprint>("TradeBlueprints"),
    ];

    /// <summary>Writes all mastery orbs to a local file, in the form of their table.</summary>
    public static void GenerateMasteryOrbs() => JsonFileStore.Save(MasteryOrbs.MakeAll(), "generatedOrbs");

    /// <summary>Reads the tables beside each other: the player waits for them.</summary>
    public static Definitions ReadDefinitions()
    {
        var items = Task.Run(LoadItemDefinitions);
        var worlds = Task.Run(GameDefinitions.LoadWorldDefinitions);
        var jobs = Task.Run(LoadJobDefinitions);
        var trees = Task.Run(LoadSkillTrees);
        var dungeons = Task.Run(GameDefinitions.LoadDungeonDefinitions);
        var creeps = Task.Run(UnitFactory.ReadCreeps);
        creeps.Wait();
        return new Definitions(
            items.Result, new(worlds.Result.Select(world => KeyValuePair.Create(world.Id, world))), jobs.Result,
            trees.Result.MasteryTrees, trees.Result.SkillTrees, LoadTradeBlueprints(items.Result), dungeons.Result);
    }
}
