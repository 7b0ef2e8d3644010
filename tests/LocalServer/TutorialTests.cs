/*
 * Lets a veteran whose tutorial 10 is open again follow the guiding hand from the PvP menu, until
 * it has nothing more to tap and a PvP battle runs, and then compares the tapped names, order
 * included.
 */
namespace Vellumbra.Tests.LocalServer;

public sealed class TutorialTests : HostFixture
{
    [Fact]
    public void A_player_is_led_into_his_first_league_and_against_its_easiest_opponent()
    {
        using var server = StartServer();
        using var game = StartVeteran(server.Url, "Maren");
        ServerManager.Instance.PlayerInfo.CompletedTutorialIds!.Remove(10);
        UIUpdater.Instance.CloseTabs();
        PvPMenuPanelScript.Instance.Show(OpponentSelectionPanelScript.Instance.Object);

        var (hand, tapped) = (new Hand(game.Engine), new List<string>());
        Until(game, () => !hand.Follow(tapped) && StageManager.Instance.IsPvpRunning);
        Assert.Equal(["PvpButton", "PvpDailyButton", "PvpFindOpponentButton", "ActionButton", "BattleSetupToBattleButton"], tapped);
    }
}
