namespace Vellumbra.Tests;

/// <summary>All games of a process share the shipped tables. This class runs when all others have ended.</summary>
[CollectionDefinition(nameof(SharedTableTests), DisableParallelization = true)]
[Collection(nameof(SharedTableTests))]
public class SharedTableTests
{
    /// <summary>What changes one, in the game or in a test, changes other tests by luck. It has to take a copy first.</summary>
    [Fact]
    public void No_test_has_changed_a_table()
    {
        using var untouched = ContentPack.Open(Path.Combine(AppContext.BaseDirectory, ContentPack.FileName));
        foreach (var (expected, actual) in Tables(untouched).Zip(Tables(ContentPack.Shipped)))
        {
            Assert.Equal(expected, actual);
        }
    }

    private static List<string> Tables(ContentPack pack)
    {
        using var game = new Engine { Content = pack };
        ServerManager.LoadConfiguration();
        var shop = AssetBundleManager.GetDownloadedAssetBundle("shop_definitions");
        object[] tables =
        [
            GameStats.Configuration, RandomGenerator.BossModifiers, UnitFactory.ReadCreeps(), ServerManager.ReadDefinitions(),
            .. Checks.Tables.ShopItemAssets.Select(shop.ReadList<ShopItemDefinition>),
            .. Checks.Tables.ShopTradeAssets.Select(shop.ReadList<ShopTradeItemDefinition>),
        ];
        return [.. tables.Select(table => ModelJson.Write(table))];
    }
}
