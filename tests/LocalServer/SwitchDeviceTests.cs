/*
 * Checks that switching the device stores the game before it exits, by starting it again for the
 * same player and comparing name and gold.
 */
namespace Vellumbra.Tests.LocalServer;

public sealed class SwitchDeviceTests : HostFixture
{
    [Fact]
    public void Who_leaves_a_device_finds_the_game_as_he_left_it()
    {
        using var server = StartServer();
        double gold;
        using (var game = StartVeteran(server.Url, "Anna"))
        {
            // The game needs a platform with a user id here, and it must be in place before
            // SwitchDevice is called.
            game.Engine.SetOwn<Platform>(new Phone());
            SocialManager.Instance.SwitchDevice();
            Until(game, () => OkayDialog.Instance.IsOpen);
            Assert.StartsWith("The game will now exit", OkayDialog.Instance.DialogText.Text);
            // Read after the farewell message, so that it is the amount the player left with.
            gold = CurrencyManager.Instance.GetCurrencyAmount(CurrencyType.Gold);
        }

        using var again = Start(Task.FromResult(server.Url), () => ManagersInitializer.IsGameReady, "Anna");
        Assert.Equal(("ANNA", gold), (ServerManager.Instance.PlayerInfo.Name, CurrencyManager.Instance.GetCurrencyAmount(CurrencyType.Gold)));
    }

    private sealed class Phone : Platform
    {
        public override string UserId => "user";
    }
}
