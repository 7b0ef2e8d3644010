/*
 * Checks that an ad pays only those who stay to its end, and how loading is tried again without a
 * connection. A callback raises rewards, and Game.Run lets the time pass that the merchant or the
 * next attempt needs.
 */
namespace Vellumbra.Tests.Shop;

public sealed class AdTests : ScreenFixture
{
    private int rewards;

    [Fact]
    public void Only_who_hears_the_merchant_out_is_rewarded()
    {
        AdManager.Instance.ShowOfflineLootAd(() => rewards++);
        Game.Run(4.5);
        Press(Key.Escape);
        Game.Run(1);
        Assert.Equal((0, false), (rewards, MerchantPopup.Instance.IsOpen));

        // At double speed the run is 10.2, twice the 5.1 that ShopTests use at normal speed.
        Game.TimeScale = 2;
        AdManager.Instance.ShowOfflineLootAd(() => rewards++);
        Game.Run(10.2);
        Assert.Equal((1, false), (rewards, MerchantPopup.Instance.IsOpen));
    }

    [Fact]
    public void Without_a_server_ads_are_asked_for_ever_less_often()
    {
        var platform = new Line();
        Game.SetOwn<Platform>(platform);
        AdManager.Instance.ShowBattleChestAd(() => rewards++);
        Press(Key.Escape);
        AdManager.Instance.ShowBattleChestAd(() => rewards++);
        Assert.StartsWith("Ads were unable to load.", OkayDialog.Instance.DialogText.Text);
        Tap("Ok");
        Assert.Equal("AD_FAILED_LOAD Message internetReachability", platform.Counted[0]);

        // It tries after 20, 60 and 120 seconds.
        Game.Run(61);
        // The connection returns just after the attempt at 60. At 61 + 58 = 119 there is still no
        // ad, and at 121 the third attempt has brought one.
        platform.IsUp = true;
        Game.Run(58);
        Assert.False(AdManager.Instance.HasBattleChestAd);
        Game.Run(2);
        Assert.True(AdManager.Instance.HasBattleChestAd);
        Assert.Equal(0, rewards);
    }

    /// <summary>
    /// The part of a line before the bar names a picture, which the content must have.
    /// </summary>
    [Fact]
    public void The_merchant_has_at_hand_what_he_praises() => Assert.All(
        Game.Content!.Text(MerchantPopup.PatterFile).Split('\n', StringSplitOptions.RemoveEmptyEntries),
        line => Assert.NotNull(Game.Content.FindPicture(line.Split(" | ")[0])));

    private sealed class Line : Platform
    {
        public bool IsUp { get; set; }

        public override bool IsConnected => IsUp;

        public override bool CountsEvents => true;

        public List<string> Counted { get; } = [];

        /// <summary>
        /// Keeps the names of the parameters without their values, so the test can compare one
        /// fixed text.
        /// </summary>
        public override void CountEvent(string name, IReadOnlyList<KeyValuePair<string, object>> parameters) => Counted.Add($"{name} {string.Join(' ', parameters.Select(one => one.Key))}");
    }
}
