using System.Runtime.CompilerServices;

namespace Vellumbra.Shop;

/// <summary>What is for sale: all offers that there are, and those of today.</summary>
public partial class ShopManager : Single<ShopManager>, IKeepsRecords
{
    /// <summary>Offers that open for a while: the first to new players, the others at honour levels 15, 20 and 25.</summary>
    public const int HERO_STARTER_PACK = 1003;
    public const int TIMED_PACK_1_ID = 1000;
    public const int TIMED_PACK_2_ID = 1001;
    public const int TIMED_PACK_3_ID = 1002;

    /// <summary>Gold for gems, and the other way round; what an hour's gold is follows the player.</summary>
    public const int GOLD_TRADE_SHOP_ITEM_ID = 10000;
    public const int GEM_TRADE_SHOP_ITEM_ID = 10006;

    /// <summary>Offers of things that serve a player only once, or so often.</summary>
    public static readonly IReadOnlyDictionary<int, int> MaxItems = new Dictionary<int, int> { [20040] = 1, [20041] = 1, [20042] = 1 };

    // They are read when somebody asks: the player's VIP level does, while other managers still load.
    public IReadOnlyList<ShopItemViewModel> DailyItemDefinitions => field ??= Read<ShopItemDefinition>().ToClientRecord();

    public IReadOnlyList<ShopItemViewModel> ShopItemDefinitions => field ??= Read<ShopItemDefinition>().ToClientRecord();

    public IReadOnlyList<ShopItemViewModel> EventShopItemDefinitions => field ??= Read<ShopItemDefinition>().ToClientRecord();

    public IReadOnlyList<ShopItemViewModel> TimedShopItemDefinitions => field ??= Read<ShopItemDefinition>().ToClientRecord();

    public IReadOnlyList<TradeShopItem> TradeItemDefinitions => field ??= Read<ShopTradeItemDefinition>().ToClientRecord();

    public IReadOnlyList<TradeShopItem> PvpItemDefinitions => field ??= Read<ShopTradeItemDefinition>().ToClientRecord();

    public IReadOnlyList<TradeShopItem> EventItemDefinitions => field ??= Read<ShopTradeItemDefinition>().ToClientRecord();

    public IReadOnlyList<TradeShopItem> ChestItemDefinitions => field ??= Read<ShopTradeItemDefinition>().ToClientRecord();

    public bool IsInitialized { get; private set; }

    RecordOrder IKeepsRecords.RecordOrder => RecordOrder.Shop;

    bool IKeepsRecords.IsReady => IsInitialized;

    void IKeepsRecords.LoadRecords(LoadedGameData data) => LoadShopDefinitions();

    /// <summary>Opens the shop to the player who has logged in.</summary>
    public void LoadShopDefinitions()
    {
        RestockIfNewDay();
        IsInitialized = true;
    }

    /// <summary>The offer with this id, as a decimal number. The daily offers are not looked through.</summary>
    public ShopItemViewModel? GetShopDefinition(string mixedId) =>
        ShopItemDefinitions.Concat(EventShopItemDefinitions).Concat(TimedShopItemDefinitions)
            .FirstOrDefault(offer => $"{offer.Id}" == mixedId);

    protected override void Created() => ServerManager.Instance.CaptainLevelRaised += OpenTimedPack;

    protected override void Destroyed() => Engine.One<ServerManager>()?.CaptainLevelRaised -= OpenTimedPack;

    private static IReadOnlyList<T> Read<T>([CallerMemberName] string table = "") => AssetBundleManager.GetDownloadedAssetBundle("shop_definitions").ReadList<T>(table);

    /// <summary>One pack at most, however far the player has risen at once.</summary>
    private static void OpenTimedPack(int before, int level)
    {
        foreach (var (honour, pack) in ((int, int)[])[(15, TIMED_PACK_1_ID), (20, TIMED_PACK_2_ID), (25, TIMED_PACK_3_ID)])
        {
            if (before < honour && level >= honour)
            {
                var time = TimeSpan.FromMinutes(GameStats.Configuration.TimeLimitedPurchaseExpiryMinutes);
                LootManager.Instance.SetActiveLimitedTimePurchase(pack, ServerManager.Instance.GetServerNow() + time);
                return;
            }
        }
    }
}
