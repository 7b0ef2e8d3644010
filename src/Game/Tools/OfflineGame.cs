namespace Vellumbra.Tools;

/// <summary>A game without a window, a server or a login: simulated battles, samples of screens and tests begin with it.</summary>
public static class OfflineGame
{
    /// <summary>Makes the managers that the present game does not have yet, and gives them the shipped tables.</summary>
    public static void Start()
    {
        ManagersInitializer.AddManagers(new SceneObject("Managers"));
        ServerManager.LoadConfiguration();
        var (masteryTrees, skillTrees) = ServerManager.LoadSkillTrees();
        HeroFactory.Instance.SetSkillTrees(masteryTrees, skillTrees);
        HeroFactory.Instance.SetJobDefinitions(ServerManager.LoadJobDefinitions());
        ItemManager.Instance.SetState(ServerManager.LoadItemDefinitions(), [], []);
    }

    /// <summary>Gives the managers these records; a new player's where there are none.</summary>
    public static void LogIn(
        PlayerInfo player, StateHeroData? heroes = null, StateLootData? loot = null, StateCurrencyData? currencies = null, StateWorkshopData? workshops = null,
        StateAchievementData? achievements = null)
    {
        ServerManager.Instance.SetPlayerInfo(player);
        SocialManager.Instance.SetState(new() { PlayerId = player.PlayerId });
        loot ??= new() { PlayerId = player.PlayerId, Items = [], EquippedRunes = [], OfflineLootPerMinute = [] };
        ItemManager.Instance.SetState(ItemManager.Instance.ItemIndex.Values, loot.Items, loot.StackableItems);
        CurrencyManager.Instance.SetState(currencies ?? new() { PlayerId = player.PlayerId, GoldConversionMultiplier = 1, GemConversionMultiplier = 1 });
        LootManager.Instance.SetState(loot);
        RuneManager.Instance.SetState(loot);
        HeroManager.Instance.SetState(heroes ?? new() { PlayerId = player.PlayerId, PlayerHeroes = RandomGenerator.CreateDefaultHeroes(null), HeroIdsOfActiveSpells = [0] });
        WorkshopManager.Instance.SetState(
            workshops ?? new() { PlayerId = player.PlayerId, BlueprintStacks = [], Workshops = [] }, ServerManager.LoadTradeBlueprints([.. ItemManager.Instance.ItemIndex.Values]));
        ShopManager.Instance.LoadShopDefinitions();
        AchievementManager.Instance.SetState(achievements ?? new() { PlayerId = player.PlayerId });
    }
}
