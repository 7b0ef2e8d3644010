/*
 * Joins, leaves and founds guilds by tapping through the guild popup, then checks what the popup
 * and the server hold. Open leads each test from the main screen to the popup, and UntilAnswered
 * separates a tap from the look at its result. The counts waited for, 6 guilds and 4 members, are
 * those of the server's own guilds with the player in or out.
 */
namespace Vellumbra.Tests.LocalServer;

/// <summary>Guilds, by their real buttons on the real server.</summary>
public sealed class GuildTests : HostFixture
{
    private static GuildPopupScript Guilds => GuildPopupScript.Instance;

    [Fact]
    public void A_player_joins_a_guild_leaves_it_and_founds_one()
    {
        using var server = StartServer();
        using var game = StartVeteran(server.Url, "Anna");
        var hand = Open(game);
        UntilAnswered(game, () => Guilds.GuildTable.Count == 6);
        // This guild asks for more power than the player has, so its row can be chosen but not
        // applied to.
        hand.Tap("GuildRow", Guilds.GuildTable.Show<GuildInformation>(guild => guild.GuildSettings!.MinimumPower > 1e6)!);
        Assert.False(Guilds.ApplyButton.CanUse);

        // What the server refuses to store keeps nobody out.
        GameStats.SetStatisticMax(PlayerStatistic.CreepsKilled, double.PositiveInfinity);
        hand.Tap("GuildRow", Guilds.GuildTable.Show<GuildInformation>(guild => guild.GuildName == "Knights of Round Cheese")!);
        hand.Tap("Join");
        hand.Tap("Yes");
        UntilAnswered(game, () => Guilds.GuildMemberList.Count == 4);
        hand.Tap("Leave");
        hand.Tap("Yes");
        UntilAnswered(game, () => Guilds.GuildTable.Count == 6);

        hand.Tap("Create a Guild");
        hand.Tap("Change Name");
        InputDialogScript.Instance.InputBox.Value = "Bootmakers";
        hand.Tap("Accept");
        hand.Tap("NextButton");
        hand.Tap("Create");
        UntilAnswered(game, () => !CreateGuildPopupScript.Instance.IsOpen);
        Assert.True(GuildInfoHolder.IsInGuild);
    }

    [Fact]
    public void A_server_that_goes_away_leaves_a_player_in_his_guild()
    {
        // Is disposed by hand below, between the tap on Leave and the confirmation.
        var server = StartServer();
        using (var game = StartVeteran(server.Url, "Anna"))
        {
            var hand = Open(game);
            UntilAnswered(game, () => Guilds.GuildTable.Count == 6);
            hand.Tap("Join");
            hand.Tap("Yes");
            UntilAnswered(game, () => Guilds.GuildMemberList.Count == 4);
            hand.Tap("Leave");
            game.Engine.Run(1);

            // At once: the game may notice by itself that nobody answers, and say so.
            server.Dispose();
            hand.Tap("Yes");
            UntilAnswered(game, () => OkayDialog.Instance.IsOpen);
        }

        // Uses the same data folder, so it knows the membership that the lost request failed to
        // end.
        using var next = StartServer();
        using var again = Start(Task.FromResult(next.Url), () => ManagersInitializer.IsGameReady, "Anna");
        Guilds.Show();
        // Four members again means that the player is still counted among them.
        UntilAnswered(again, () => Guilds.GuildMemberList.Count == 4);
    }

    private static Hand Open(GameHost game)
    {
        var hand = new Hand(game.Engine);
        hand.Tap("More");
        hand.Tap("GuildButton");
        return hand;
    }
}
