namespace Vellumbra.Tests.LocalServer;

/// <summary>Other players, met by the real buttons on the real server.</summary>
public sealed class FriendTests : HostFixture
{
    [Fact]
    public void A_player_of_a_ranking_shows_his_heroes_and_becomes_a_friend()
    {
        using var server = StartServer();
        using var game = Start(Task.FromResult(server.Url), () => ManagersInitializer.IsGameReady);
        Veteran.Grow(honour: 1);
        var hand = new Hand(game.Engine);
        var details = PlayerDetailsPopupScript.Instance;
        HallOfFamePopup.Instance.Show();
        ServerFixture.Until(game.Engine, () => HallOfFamePopup.Instance.Grid.Count == 10 && !FullScreenLoadDialog.Instance.IsOpen);
        foreach (var (button, friends) in ((string, int)[])[("Add Friend", 1), ("Remove Friend", 0)])
        {
            hand.Tap(HallOfFamePopup.Instance.Grid.Object.Children[0]);
            ServerFixture.Until(game.Engine, () => details.FormationScript.Heroes.Count > 0);
            hand.Tap(button);
            Assert.Equal((friends, false), (SocialManager.Instance.FriendIds().Count, details.IsOpen));
        }
    }
}
