/*
 * Reads the JSON tables of a content pack into typed rows, each with the file and place that a
 * Problem about it needs. The constructor does all the reading: One loads a single file, List
 * spreads a file that holds a list into rows, and Each loads the files of a folder that share an
 * ending. Files that fail leave an entry in Unreadable and no rows, so the rest can still be
 * checked. Afterwards the Has methods answer whether an id exists, and Everywhere searches nearly
 * all tables in depth; only the stat configuration is left out.
 */
using System.Collections;
using System.Text.Json;
using Vellumbra.Content;

namespace Vellumbra.Checks;

/// <summary>A record of a table with the place where it stands.</summary>
public sealed record Row<T>(string File, string Place, T Value)
{
    /// <summary>
    /// Binds a reason to this row's file and place. Checks also pass it as a function, to turn
    /// fault texts into problems.
    /// </summary>
    public Problem Problem(string reason) => new(File, Place, reason);
}

/// <summary>
/// The game's tables as the game will read them, but strictly: a member that no record has is a mistake. A folder that does
/// not exist yet is empty here, and nothing is said about it.
/// </summary>
public sealed class Tables
{
    /// <summary>
    /// These are read as EquipmentItem, unlike the other item files. Once the folder holds
    /// anything, each name here must have its file, or One reports it.
    /// </summary>
    public static readonly string[] EquipmentAssets = ["ItemDefinitions", "ItemDefinitions_PvpWeapons", "ItemDefinitions_PvpArmor", "ItemDefinitions_PvpBacks"];
    /// <summary>
    /// Read as ShopItemDefinition, while the names in ShopTradeAssets are read as
    /// ShopTradeItemDefinition from the same folder. A name in the wrong array would be read as the
    /// wrong type.
    /// </summary>
    public static readonly string[] ShopItemAssets = ["DailyItemDefinitions", "ShopItemDefinitions", "EventShopItemDefinitions", "TimedShopItemDefinitions"];
    public static readonly string[] ShopTradeAssets = ["TradeItemDefinitions", "PvpItemDefinitions", "EventItemDefinitions", "ChestItemDefinitions"];

    private readonly ContentPack pack;

    public Tables(ContentPack pack)
    {
        // Must come before the reads below, which all go through this field.
        this.pack = pack;
        Configuration = One<StatConfiguration>("configuration", "StatConfiguration");
        BossModifiers = List<BossModifierDefinition>("configuration", "BossModifierDefinitions", boss => boss.NamePostfix);
        // Row<EquipmentItem> is no Row<ItemBase>, even though the values are related, so those
        // rows are wrapped anew to fit into one list.
        Items =
        [
            .. EquipmentAssets.SelectMany(asset => List<EquipmentItem>("item_definitions", asset, Name)).Select(row => new Row<ItemBase>(row.File, row.Place, row.Value)),
            .. List<ItemBase>("item_definitions", "ItemDefinitions_Consumables", Name),
            .. List<MasteryOrbBase>("item_definitions", "ItemDefinitions_MasteryOrbs", Name).Select(row => new Row<ItemBase>(row.File, row.Place, row.Value)),
            .. List<ItemBase>("item_definitions", "ItemDefinitions_Gacha", Name),
        ];
        TradeBlueprints = List<Blueprint>("item_definitions", "TradeBlueprints", blueprint => $"blueprint {blueprint.Id}");
        // The empty ending takes all JSON files of the folder.
        Jobs = Each<JobTypeDefinition>("job_definitions", "", job => job.Name);
        // Both kinds of tree lie in one folder and only the end of the file name tells them apart.
        MasteryTrees = Each<SkillTree>("job_skill_definitions", "MasteryTree", tree => $"job {tree.JobDefinitionId}");
        SkillTrees = Each<SkillTree>("job_skill_definitions", "SkillTree", tree => $"job {tree.JobDefinitionId}");
        Creeps = Each<CreepDefinition>("creep_definitions", "", creep => creep.Name);
        Worlds = Each<WorldDefinition>("world_definitions", "", world => world.Name);
        Dungeons = Each<DungeonDefinition>("dungeon_definitions", "", dungeon => dungeon.Name);
        ShopItems = [.. ShopItemAssets.SelectMany(asset => List<ShopItemDefinition>("shop_definitions", asset, offer => $"offer {offer.Id}"))];
        ShopTrades = [.. ShopTradeAssets.SelectMany(asset => List<ShopTradeItemDefinition>("shop_definitions", asset, offer => $"offer {offer.Id}"))];
        Server = Each<ServerTables>("server", "Server", _ => "server");
        // The id sets are built from the lists above, so they have to come after them.
        ItemIds = [.. Items.Select(item => item.Value.Id)];
        CreepIds = [.. Creeps.Select(creep => creep.Value.Id)];
        JobIds = [.. Jobs.Select(job => job.Value.Id)];
    }

    /// <summary>Files that cannot be read, or are missing where the game asks for them by name.</summary>
    public List<Problem> Unreadable { get; } = [];

    /// <summary>
    /// Null if the file is missing or could not be read.
    /// </summary>
    public Row<StatConfiguration>? Configuration { get; }

    public IReadOnlyList<Row<BossModifierDefinition>> BossModifiers { get; }

    public IReadOnlyList<Row<ItemBase>> Items { get; }

    public IReadOnlyList<Row<Blueprint>> TradeBlueprints { get; }

    public IReadOnlyList<Row<JobTypeDefinition>> Jobs { get; }

    public IReadOnlyList<Row<SkillTree>> MasteryTrees { get; }

    public IReadOnlyList<Row<SkillTree>> SkillTrees { get; }

    public IReadOnlyList<Row<CreepDefinition>> Creeps { get; }

    public IReadOnlyList<Row<WorldDefinition>> Worlds { get; }

    public IReadOnlyList<Row<DungeonDefinition>> Dungeons { get; }

    public IReadOnlyList<Row<ShopItemDefinition>> ShopItems { get; }

    public IReadOnlyList<Row<ShopTradeItemDefinition>> ShopTrades { get; }

    /// <summary>What the game server gives away.</summary>
    public IReadOnlyList<Row<ServerTables>> Server { get; }

    private HashSet<int> ItemIds { get; }

    private HashSet<int> CreepIds { get; }

    private HashSet<int> JobIds { get; }

    /// <summary>Also true as long as there are no items at all.</summary>
    public bool HasItem(int id) => ItemIds.Count == 0 || ItemIds.Contains(id);

    /// <summary>
    /// Like HasItem, true while there are no creeps, so that a missing table doesn't turn each
    /// reference to it into a problem.
    /// </summary>
    public bool HasCreep(int id) => CreepIds.Count == 0 || CreepIds.Contains(id);

    public bool HasJob(int id) => JobIds.Count == 0 || JobIds.Contains(id);

    /// <summary>Every record of one kind, anywhere in the tables, however deep.</summary>
    public IEnumerable<Row<T>> Everywhere<T>() where T : class =>
        ((IEnumerable<Row<object>>)[
            .. Plain(BossModifiers), .. Plain(Items), .. Plain(TradeBlueprints), .. Plain(Jobs), .. Plain(MasteryTrees), .. Plain(SkillTrees), .. Plain(Creeps),
            .. Plain(Worlds), .. Plain(Dungeons), .. Plain(ShopItems), .. Plain(ShopTrades), .. Plain(Server),
        ]).SelectMany(row => Below<T>(row.Value).Select(found => new Row<T>(row.File, row.Place, found)));

    /// <summary>
    /// Brings rows of different types to one type, so that Everywhere can join them.
    /// </summary>
    private static IEnumerable<Row<object>> Plain<T>(IReadOnlyList<Row<T>> rows) where T : class =>
        rows.Select(row => new Row<object>(row.File, row.Place, row.Value));

    /// <summary>
    /// Walks down from a value by recursion and gives back each T it meets, the value itself before
    /// what lies inside it.
    /// </summary>
    private static IEnumerable<T> Below<T>(object? value) where T : class
    {
        // Text has to stop here, or it would be walked as a list of characters. Numbers, enums and
        // other structs end the walk too.
        if (value is null or string || value.GetType().IsValueType)
        {
            return [];
        }

        // Dictionaries must come before other lists: as a plain list they would yield key-value
        // pairs, which are structs, and the walk would end there. Their keys are not visited. Of
        // other objects only properties with a setter are followed, which leaves out computed
        // ones.
        var inside = value switch
        {
            IDictionary map => map.Values.Cast<object?>(),
            IEnumerable list => list.Cast<object?>(),
            _ => value.GetType().GetProperties().Where(property => property.CanWrite).Select(property => property.GetValue(value)),
        };
        return (value is T found ? [found] : Array.Empty<T>()).Concat(inside.SelectMany(Below<T>));
    }

    private static string Name(ItemBase item) => $"item {item.Id}, {item.Name}";

    /// <summary>
    /// Gives null without a word if the whole folder is empty, but adds to Unreadable if the folder
    /// has files and this one is missing or malformed.
    /// </summary>
    private Row<T>? One<T>(string bundle, string asset) where T : class
    {
        var file = $"tables/{bundle}/{asset}.json";
        if (pack.Names($"tables/{bundle}/").Count == 0)
        {
            return null;
        }

        if (!pack.Has(file))
        {
            Unreadable.Add(new(file, "file", "the game asks for it; without anything to say, write []"));
            return null;
        }

        try
        {
            return ModelJson.ReadStrictly<T>(pack.Text(file), file) is { } value ? new(file, asset, value) : null;
        }
        catch (JsonException error)
        {
            // The message has to consist of the file, two more characters, the place, a colon with
            // a blank, and the reason. The limit of 2 keeps further colons within the reason.
            var told = error.Message.Split(": ", 2);
            Unreadable.Add(new(file, told[0][(file.Length + 2)..], told[1]));
            return null;
        }
    }

    /// <summary>
    /// A file that One could not give becomes an empty list, so no caller needs a null test.
    /// </summary>
    private List<Row<T>> List<T>(string bundle, string asset, Func<T, string> place) =>
        One<List<T>>(bundle, asset) is { } table ? [.. table.Value.Select(value => new Row<T>(table.File, place(value), value))] : [];

    /// <summary>
    /// One names a row after its asset; here the place is replaced by one made from the record
    /// itself. Files that fail are dropped, as One has reported them already.
    /// </summary>
    private List<Row<T>> Each<T>(string bundle, string ending, Func<T, string> place) where T : class =>
    [
        .. from file in pack.Names($"tables/{bundle}/")
           where file.EndsWith(ending + ".json", StringComparison.Ordinal)
           let row = One<T>(bundle, Path.GetFileNameWithoutExtension(file))
           where row is not null
           select row with { Place = place(row.Value) },
    ];
}
