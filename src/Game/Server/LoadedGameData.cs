/*
 * Joins one player's records with the game's shared definitions, so that managers can take both
 * from a single object. Login builds it once both have been read, and its Initialize passes it to
 * each manager's LoadRecords. The properties only forward to the two constructor arguments and
 * copy nothing, so a change made through one of them is seen by whoever else reads it.
 */
namespace Vellumbra.Server;

/// <summary>What there is in the game, from its tables.</summary>
public sealed record Definitions(
    List<ItemBase> Items,
    OrderedDictionary<int, WorldDefinition> WorldsById,
    List<JobTypeDefinition> Jobs,
    List<SkillTree> MasteryTrees,
    List<SkillTree> SkillTrees,
    List<Blueprint> Blueprints,
    List<DungeonDefinition> Dungeons);

/// <summary>What a login yields: the player's records, and the definitions that all games share.</summary>
public sealed class LoadedGameData(AggregateStateData records, Definitions definitions)
{
    public PlayerInfo PlayerInfo => records.PlayerInfo;

    public StateSocialData SocialData => records.StateSocialData;

    public StateHeroData HeroData => records.StateHeroData;

    public StateCurrencyData CurrencyData => records.StateCurrencyData;

    public StateWorkshopData WorkshopData => records.StateWorkshopData;

    public StateResearchData ResearchData => records.StateResearchData;

    /// <summary>
    /// Login.Initialize calls MoveTo on this object before the first manager loads, so managers
    /// find it already set to the server number, or to 0 at home.
    /// </summary>
    public StateLevelData LevelData => records.StateLevelData;

    public StateLootData LootData => records.StateLootData;

    public StateAchievementData AchievementData => records.StateAchievementData;

    public List<JobTypeDefinition> JobDefinitions => definitions.Jobs;

    public List<SkillTree> MasteryTrees => definitions.MasteryTrees;

    public List<SkillTree> SkillTrees => definitions.SkillTrees;

    public List<ItemBase> ItemDefinitions => definitions.Items;

    public List<Blueprint> Blueprints => definitions.Blueprints;

    /// <summary>
    /// The indexer takes a world's id, not its position; enumeration follows the order in which
    /// worlds were added.
    /// </summary>
    public OrderedDictionary<int, WorldDefinition> WorldDefinitionsById => definitions.WorldsById;

    public List<DungeonDefinition> DungeonDefinitions => definitions.Dungeons;
}
