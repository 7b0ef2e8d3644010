namespace Vellumbra.Server;

/// <summary>What a login yields: the player's records and the definitions that all games share.</summary>
public sealed class LoadedGameData
{
    public required PlayerInfo PlayerInfo { get; set; }

    public required StateSocialData SocialData { get; set; }

    public required StateHeroData HeroData { get; set; }

    public required StateCurrencyData CurrencyData { get; set; }

    public required StateWorkshopData WorkshopData { get; set; }

    public required StateLevelData LevelData { get; set; }

    public required StateLootData LootData { get; set; }

    public required StateAchievementData AchievementData { get; set; }

    public required List<JobTypeDefinition> JobDefinitions { get; set; }

    public required List<SkillTree> MasteryTrees { get; set; }

    public required List<SkillTree> SkillTrees { get; set; }

    public required List<ItemBase> ItemDefinitions { get; set; }

    public required List<Blueprint> Blueprints { get; set; }

    public required OrderedDictionary<int, WorldDefinition> WorldDefinitionsById { get; set; }

    public required List<DungeonDefinition> DungeonDefinitions { get; set; }
}
