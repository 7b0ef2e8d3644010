/*
 * Renames a player through the dialogs against a running server: two names are turned down, the
 * third is accepted, and the price is taken at the last confirmation.
 */
namespace Vellumbra.Tests.LocalServer;

public sealed class ProfileTests : HostFixture
{
    [Fact]
    public void A_new_name_costs_gems_and_must_be_free()
    {
        using var server = StartServer();
        using var game = StartVeteran(server.Url, "Anna");
        var hand = new Hand(game.Engine);
        var gems = CurrencyManager.Instance.GetCurrencyAmount(CurrencyType.Crystal);
        // The server must know Anna before her name can count as taken. The lookup blocks, so it
        // runs on another thread.
        Until(game, () => Task.Run(() => ServerManager.Instance.GetPlayerIdFromName("ANNA")).Result != null);
        hand.Tap("CaptainIcon");
        hand.Tap("Rename");
        hand.Tap("Yes");
        // An empty answer means that no message comes but the question whether to go on. 25
        // characters are one too many, 24 just fit.
        foreach (var (name, answer) in ((string, string)[])[(new('a', 25), "Must be at most 24 characters."), ("Anna", "Name already in use."), (new('a', 24), "")])
        {
            InputDialogScript.Instance.InputBox.Value = name;
            hand.Tap("Accept");
            Until(game, () => OkayDialog.Instance.IsOpen || YesNoDialog.Instance.IsOpen);
            Assert.Equal(answer, OkayDialog.Instance.IsOpen ? OkayDialog.Instance.DialogText.Text : "");
            OkayDialog.Instance.Close();
        }

        Assert.Equal(gems, CurrencyManager.Instance.GetCurrencyAmount(CurrencyType.Crystal));
        hand.Tap("Yes");
        Assert.Equal(gems - 500, CurrencyManager.Instance.GetCurrencyAmount(CurrencyType.Crystal));
        // Typed in small letters, found in capitals.
        Until(game, () => Task.Run(() => ServerManager.Instance.GetPlayerIdFromName(new('A', 24))).Result == ServerManager.GetPlayerId());
    }
}
