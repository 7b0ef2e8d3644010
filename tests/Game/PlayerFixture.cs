namespace Vellumbra.Tests;

/// <summary>A game of its own with the shipped tables and a player who has just begun: one hero, nothing worn.</summary>
public abstract class PlayerFixture : IDisposable
{
    protected PlayerFixture()
    {
        Game.Wall = Clock;
        var managers = new SceneObject("Managers");
        managers.Add<PrefabFactory>();
        managers.Add<SFXCollection>();
        managers.Add<ServerManager>();
        managers.Add<StageManager>();
        managers.Add<HeroFactory>();
        managers.Add<UnitFactory>();
        managers.Add<ItemManager>();
        managers.Add<CurrencyManager>();
        managers.Add<LootManager>();
        managers.Add<RuneManager>();
        managers.Add<HeroManager>();

        var tables = AssetBundleManager.GetDownloadedAssetBundle("configuration");
        GameStats.Configuration = DeepCloneHelper.DeepClone(tables.Read<StatConfiguration>("StatConfiguration"));
        RandomGenerator.BossModifiers = tables.Read<List<BossModifierDefinition>>("BossModifierDefinitions");
        var trees = AssetBundleManager.GetDownloadedAssetBundle("job_skill_definitions");
        HeroFactory.Instance.SetSkillTrees(trees.ReadAll<SkillTree>("MasteryTree"), trees.ReadAll<SkillTree>("SkillTree"));
        HeroFactory.Instance.SetJobDefinitions(AssetBundleManager.GetDownloadedAssetBundle("job_definitions").ReadAll<JobTypeDefinition>());
        Start(new() { PlayerId = "me", Name = "Me", CaptainLevel = 1, CreationTime = Clock.Now });
    }

    protected Engine Game { get; } = new() { Content = ContentPack.Shipped };

    protected Clock Clock { get; } = new();

    protected static HeroManager Heroes => HeroManager.Instance;

    protected static ItemManager Items => ItemManager.Instance;

    protected static JobBasedHeroViewModel FirstHero => Heroes.Heroes[0];

    protected static PlayerInfo Player => ServerManager.Instance.PlayerInfo;

    public void Dispose()
    {
        Game.Dispose();
        Assert.Empty(Game.Failures);
        GC.SuppressFinalize(this);
    }

    /// <summary>Logs in with these records; a new account's where there are none.</summary>
    protected static void Start(PlayerInfo player, StateHeroData? heroes = null, StateLootData? loot = null, StateCurrencyData? currencies = null)
    {
        ServerManager.Instance.SetPlayerInfo(player);
        loot ??= new() { PlayerId = player.PlayerId, Items = [], EquippedRunes = [], OfflineLootPerMinute = [] };
        Items.SetState(Definitions, loot.Items, loot.StackableItems);
        CurrencyManager.Instance.SetState(currencies ?? new() { PlayerId = player.PlayerId, GoldConversionMultiplier = 1, GemConversionMultiplier = 1 });
        LootManager.Instance.SetState(loot);
        RuneManager.Instance.SetState(loot);
        Heroes.SetState(heroes ?? new() { PlayerId = player.PlayerId, PlayerHeroes = RandomGenerator.CreateDefaultHeroes(null), HeroIdsOfActiveSpells = [0] });
    }

    /// <summary>Saves, and logs in with what was saved.</summary>
    protected static void Restart()
    {
        CurrencyManager.Instance.SaveState(true);
        LootManager.Instance.SaveState(true);
        Heroes.SaveState(true);
        Start(Saved<PlayerInfo>(), Saved<StateHeroData>(), Saved<StateLootData>(), Saved<StateCurrencyData>());
    }

    /// <summary>Gives the player an item and has the hero wear it.</summary>
    protected static OwnedItem Wear(JobBasedHeroViewModel hero, EquipmentSlot slot, int itemId)
    {
        Items.AddItem(itemId, 1, 1, 0, false);
        hero.EquippedItems[slot] = Items.PlayerItems[^1];
        hero.Refresh();
        return hero.EquippedItems[slot];
    }

    private static T Saved<T>() where T : class => JsonFileStore.Load<T>("me", decipher: true)!;

    private static IEnumerable<ItemBase> Definitions
    {
        get
        {
            var tables = AssetBundleManager.GetDownloadedAssetBundle("item_definitions");
            return [.. tables.Read<EquipmentItem[]>("ItemDefinitions"), .. tables.Read<ItemBase[]>("ItemDefinitions_Consumables"), .. tables.Read<MasteryOrbBase[]>("ItemDefinitions_MasteryOrbs")];
        }
    }
}

/// <summary>A wall clock that a test sets.</summary>
public sealed class Clock : TimeProvider
{
    public DateTime Now { get; set; } = new(2030, 3, 4, 12, 0, 0, DateTimeKind.Utc);

    public override DateTimeOffset GetUtcNow() => Now;
}
