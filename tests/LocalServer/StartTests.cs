using Vellumbra.LocalServer;

namespace Vellumbra.Tests.LocalServer;

/// <summary>The whole game from the loading screen on, with the shipped content and a server of its own.</summary>
public sealed class StartTests : IDisposable
{
    private readonly string folder = Directory.CreateTempSubdirectory("vellumbra-start").FullName;

    public void Dispose() => Directory.Delete(folder, recursive: true);

    [Fact]
    public void A_game_that_was_killed_goes_on_where_it_was_saved()
    {
        string player;
        using (var server = StartServer())
        {
            var first = Start(Task.FromResult(server.Url), () => ManagersInitializer.IsGameReady);
            player = ServerManager.GetPlayerId();
            Assert.Contains("what shall we call you?", OkayDialog.Instance.DialogText.Text);
            CurrencyManager.Instance.AddGold(77);
            for (var i = 0; i < 60 * 31; i++)
            {
                first.Engine.Step();
            }

            Assert.Empty(first.Engine.Failures);

            // No farewell: the objects go, and nothing is saved on the way.
            CurrencyManager.Instance.AddGold(1000);
            ManagersInitializer.Instance.IsInitialized = false;
            first.Dispose();
        }

        using (var server = StartServer())
        {
            using var second = Start(Task.FromResult(server.Url), () => ManagersInitializer.IsGameReady);
            Assert.Equal(player, ServerManager.GetPlayerId());
            Assert.InRange(CurrencyManager.Instance.GetCurrencyAmount(CurrencyType.Gold), 77, 1000);
        }
    }

    [Fact]
    public void Without_a_server_the_player_is_told()
    {
        using var game = Start(Task.FromException<string>(new IOException("The disk is full.")), () => OkayDialog.Instance.IsOpen);
        Assert.Equal("The disk is full.", OkayDialog.Instance.DialogText.Text);
        for (var i = 0; i < 60; i++)
        {
            game.Engine.Step();
        }

        // Time stands still, but the message is in sight.
        Assert.Equal((0, 0), (game.Engine.TimeScale, LoadingScript.Instance.BlackTransition.Alpha));
        OkayDialog.Instance.Close();
        Assert.True(Platform.Current.HasQuit);
    }

    private GameServer StartServer() =>
        GameServer.Start(new ServerOptions { DataFolder = folder, Content = ServerContent.Of(Path.Combine(AppContext.BaseDirectory, ContentPack.FileName)) });

    private GameHost Start(Task<string> serverUrl, Func<bool> isReady)
    {
        var game = new GameHost(ContentPack.Shipped, folder, serverUrl);
        game.Begin();
        ServerFixture.Until(game.Engine, isReady);
        return game;
    }
}
