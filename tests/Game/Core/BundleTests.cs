/*
 * Checks how bundle versions are compared, and that the table checks cover the same items and shop
 * lists as the game reads.
 */
namespace Vellumbra.Tests.Core;

public class BundleTests
{
    /// <summary>
    /// "1.2" and "1.2.5" agree in both common parts, so the extra 5 doesn't count.
    /// </summary>
    [Theory]
    [InlineData("1.3", "1.2.9", true)]
    [InlineData("1.2", "1.2.5", false)]
    [InlineData("1.25", "2.0", true)]
    [InlineData("", "1.0.0", false)]
    public void Versions_are_compared_by_their_common_parts(string required, string current, bool isNewer) => Assert.Equal(isNewer, AssetBundleManager.IsNewer(required, current));

    /// <summary>Or a mistake in a host's table would stop the games that join.</summary>
    [Fact]
    public void Whatever_the_game_reads_has_been_checked()
    {
        using var game = new Engine { Content = ContentPack.Shipped };
        var tables = new Checks.Tables(ContentPack.Shipped);
        Assert.Equal(ServerManager.LoadItemDefinitions().Select(item => item.Id), tables.Items.Select(row => row.Value.Id));
        // Lists are found by their names' ending, so a new one fails here until the checks name
        // it.
        Assert.Equal(
            typeof(ShopManager).GetProperties().Select(one => one.Name).Where(name => name.EndsWith("ItemDefinitions")), [.. Checks.Tables.ShopItemAssets, .. Checks.Tables.ShopTradeAssets]);
    }
}
