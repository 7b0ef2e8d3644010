namespace Vellumbra.Tests.Core;

public class BundleTests
{
    [Theory]
    [InlineData("1.3", "1.2.9", true)]
    [InlineData("1.2", "1.2.5", false)]
    [InlineData("1.25", "2.0", true)]
    [InlineData("", "1.0.0", false)]
    public void Versions_are_compared_by_their_common_parts(string required, string current, bool isNewer) => Assert.Equal(isNewer, AssetBundleManager.IsNewer(required, current));
}
