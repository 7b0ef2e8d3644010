using System.Globalization;

namespace Vellumbra.Shop;

/// <summary>What is for sale.</summary>
public partial class ShopManager : Single<ShopManager>, IManager
{
    /// <summary>Offers that open for a while: the first to new players, the others at honour levels 15, 20 and 25.</summary>
    public const int HERO_STARTER_PACK = 1003;
    public const int TIMED_PACK_1_ID = 1000;
    public const int TIMED_PACK_2_ID = 1001;
    public const int TIMED_PACK_3_ID = 1002;

    /// <summary>In the order in which an id is looked up. The daily offers are not among them.</summary>
    private static readonly string[] OfferTables = ["ShopItemDefinitions", "EventShopItemDefinitions", "TimedShopItemDefinitions"];

    private List<ShopItemViewModel> Offers =>
        field ??= OfferTables.SelectMany(AssetBundleManager.GetDownloadedAssetBundle("shop_definitions").ReadList<ShopItemDefinition>).ToClientRecord();

    /// <summary>The offer with this id, as a decimal number.</summary>
    public ShopItemViewModel? GetShopDefinition(string mixedId) =>
        Offers.Find(offer => offer.Id.ToString(CultureInfo.InvariantCulture) == mixedId);
}
