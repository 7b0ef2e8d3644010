/*
 * Runs one or two complete games against a real server and lets them chat through the dialog.
 * Lines travel from one game's input box to the server and appear in the other's table, where Said
 * looks for them. The singletons belong to the engine that is current, so with two games it
 * matters whose turn it is. The other tests cover a server that goes away while someone is
 * writing, and answers that arrive out of order.
 */
using Vellumbra.Text;

namespace Vellumbra.Tests.LocalServer;

/// <summary>Two players in the chat, by its real buttons on the real server.</summary>
public sealed class ChatTests : HostFixture
{
    [Fact]
    public void Two_players_talk_and_look_at_each_other()
    {
        using var server = StartServer();
        using var anna = StartVeteran(server.Url, "Anna");
        // Replaced by a clone before it is changed, so that the shared configuration keeps its own
        // interval.
        GameStats.Configuration = DeepCloneHelper.DeepClone(GameStats.Configuration);
        GameStats.Configuration.ChatCountPollingInterval = 1;
        var annasHand = new Hand(anna.Engine);
        annasHand.Tap("ChatButton");
        Say(annasHand, "Has anyone seen my boots?");
        Until(anna, () => Said(1, "Has anyone seen my boots?"));
        annasHand.Press(Key.Escape);

        // On a busy machine the games' clocks differ by seconds.
        Clock.Ahead = TimeSpan.FromSeconds(20);
        using var maren = StartVeteran(server.Url, "Maren");
        var marensHand = new Hand(maren.Engine);
        marensHand.Tap("ChatButton");
        Until(maren, () => Said(1, "Has anyone seen my boots?"));
        marensHand.Tap("ChatLine");
        marensHand.Tap("Report");
        marensHand.Tap("Yes");
        Say(marensHand, "[FF0000]Both of them.");
        // Tags typed by a player must appear as plain text and not colour the line, so the literal
        // form is expected.
        Until(maren, () => Said(2, Markup.Literal("[FF0000]Both of them.")));

        // By itself the game asks once a minute.
        anna.Engine.MakeCurrent();
        // Instance now gives Anna's manager, since her engine was made current again after Maren's
        // had been running.
        ChatManager.Instance.StartCountPolling();
        Until(anna, () => UIUpdater.Instance.NewChatIndicatorLabel.Object.IsActive);
        Assert.Equal("1", UIUpdater.Instance.NewChatIndicatorLabel.Text);
        annasHand.Tap("ChatButton");
        Until(anna, () => Said(2, Markup.Literal("[FF0000]Both of them.")));
        // Row 0 holds Anna's own line and row 1 Maren's, whose details are wanted.
        annasHand.Tap(ChatDialog.Instance.ChatTable.Object.Children[1]);
        annasHand.Tap("Player Details");
        Until(anna, () => PlayerDetailsPopupScript.Instance.FormationScript.Heroes.Count > 0);
        annasHand.Tap("Add Friend");
        Assert.Single(SocialManager.Instance.FriendIds());
    }

    [Fact]
    public void Nothing_that_was_written_is_lost_when_the_server_goes_away()
    {
        // Not tied to a using, because the server has to go away in the middle of the test.
        var server = StartServer();
        using (var game = StartVeteran(server.Url, "Anna"))
        {
            var hand = new Hand(game.Engine);
            hand.Tap("ChatButton");
            Say(hand, "Good evening");
            // The box is empty after the first sending, so this tap must add no line: three are
            // expected below, not four.
            hand.Tap(ChatDialog.Instance.SendButton.Object);
            hand.Write("Is anybody");
            hand.Press(Key.Enter);
            hand.Write("there?");
            hand.Press(Key.Enter);
            // The server may only go once nothing is waiting to be sent; the lines have to come
            // back from it later.
            Until(game, () => Said(3, "there?") && !ChatManager.Instance.Unsent.Any());
            hand.Write("I have lost my");
            server.Dispose();
            Until(game, () => OkayDialog.Instance.IsOpen);
            Assert.Matches("Please restart (to try again|the game)", OkayDialog.Instance.DialogText.Text);

            // Who goes on writing has read nothing yet.
            game.Engine.Input.KeyDown(Key.Enter);
            game.Engine.Step();
            Assert.False(Platform.Current.HasQuit);
            hand.Press(Key.Enter);
            Assert.True(Platform.Current.HasQuit);
        }

        using var next = StartServer();
        // Starts from the same folder as before, so the half-written sentence can come back
        // although it was never sent.
        using var again = Start(Task.FromResult(next.Url), () => ManagersInitializer.IsGameReady, "Anna");
        ChatDialog.Instance.Show();
        Until(again, () => Said(3, "there?"));
        Assert.Equal("I have lost my", ChatDialog.Instance.InputBox.Value);
    }

    [Fact]
    public void Answers_that_overtake_each_other_leave_the_lines_in_order()
    {
        using var server = StartServer();
        using var game = StartVeteran(server.Url, "Anna");
        var lines = Enumerable.Range(1, 3).Select(minute => new ChatMessageLine { PlayerId = "maren", Message = $"{minute}", Timestamp = new DateTime(2026, 1, 14, 0, minute, 0) }).ToList();
        ChatManager.Instance.Add([lines[2]]);
        // The third line arrives again together with the two earlier ones. It must appear once,
        // and at the end: 1, 2, 3.
        ChatManager.Instance.Add(lines);
        Assert.Equal(["1", "2", "3"], ChatManager.Instance.Messages.Select(line => line.Message));
    }

    private static void Say(Hand hand, string words)
    {
        ChatDialog.Instance.InputBox.Value = words;
        hand.Tap("Send");
    }

    /// <summary>
    /// The count is compared first, so an empty table gives false instead of an index error. Only
    /// the end of the row is compared, as other text may precede the words.
    /// </summary>
    private static bool Said(int lines, string last) =>
        ChatDialog.Instance.ChatTable.Object.Children is var rows && rows.Count == lines && rows[^1].Get<ChatTextLineScript>()!.Words.Text.EndsWith(last);
}
