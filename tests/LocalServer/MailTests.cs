/*
 * Drives the mailbox from the player's side: each test starts a server and at least one game, taps
 * and presses keys through a Hand, and compares the crystals and the letters' state with what went
 * before. Until lets a game go on to a condition, since answers arrive later than the tap that
 * asked for them. Where an answer has to be lost or refused, SetBaseUrl sends the game to a
 * StubServer for a while. The tests share OpenWelcome, which needs a mailbox with exactly one
 * letter in it.
 */
using Vellumbra.LocalServer;

namespace Vellumbra.Tests.LocalServer;

/// <summary>Letters from the real server, read by the real buttons.</summary>
public sealed class MailTests : HostFixture
{
    [Fact]
    public void A_letter_gives_what_lies_in_it_once_and_is_then_thrown_away()
    {
        using var server = StartServer();
        using var game = Start(Task.FromResult(server.Url), () => ManagersInitializer.IsGameReady);
        Veteran.Grow(honour: 1);
        var hand = new Hand(game.Engine);
        var badge = UIUpdater.Instance.NewMessageIndicatorLabel;
        Until(game, () => badge.Object.IsActive);
        Assert.Equal("1", badge.Text);

        // Read before the letter is opened, so that the 50 crystals in it can be told from what
        // the player had already.
        var gems = CurrencyManager.Instance.GetCurrencyAmount(CurrencyType.Crystal);
        OpenWelcome();
        hand.Tap("Collect");
        Until(game, () => LootRewardPopup.Instance.IsOpen);
        Assert.Equal(gems + 50, CurrencyManager.Instance.GetCurrencyAmount(CurrencyType.Crystal));
        // One press for each thing that lies open: the loot, the letter and the mailbox. The check
        // below needs the last of them closed as well.
        hand.Press(Key.Escape);
        hand.Press(Key.Escape);
        hand.Press(Key.Escape);
        Assert.Equal((false, false), (badge.Object.IsActive, MailboxDialogScript.Instance.IsOpen));

        // Collecting leaves the letter in the list, for OpenWelcome waits for one row again.
        // Deleting is a step of its own, with a question to confirm, and then the empty label
        // takes the list's place.
        OpenWelcome();
        hand.Tap("Delete");
        hand.Tap("Yes");
        Until(game, () => !MailItemDialog.Instance.IsOpen);
        Assert.Equal((0, true), (MailboxDialogScript.Instance.Grid.Count, MailboxDialogScript.Instance.MailBoxEmptyLabel.Object.IsActive));

        // The class name is needed: inside this local function, the bare name would mean the
        // function itself, which takes no arguments.
        void OpenWelcome() => MailTests.OpenWelcome(game, hand);
    }

    [Fact]
    public void A_game_that_ends_before_the_server_has_answered_gets_the_letter_at_its_next_start()
    {
        using var server = StartServer();
        using var nobody = new StubServer(_ => (0, ""));
        // Declared outside the first game's block, because the games started after it are measured
        // against this amount.
        double gems;
        using (var game = Start(Task.FromResult(server.Url), () => ManagersInitializer.IsGameReady))
        {
            Veteran.Grow(honour: 1);
            gems = CurrencyManager.Instance.GetCurrencyAmount(CurrencyType.Crystal);
            OpenWelcome(game, new Hand(game.Engine));

            // The request arrives, the answer doesn't.
            ServerManager.Instance.ExecuteRequest(HttpMethod.Post, $"mail/collect", MailboxManager.Instance.Items.Single());
            // Comes after the direct request, which went to the real server, and before the
            // button's, which must go to the one that gives no proper answer. So the server has
            // noted the collection while the game doesn't know of it.
            ServerManager.Instance.SetBaseUrl(nobody.Url);
            MailItemDialog.Instance.DeleteCollectButtonClick();
            Until(game, () => nobody.Asked.Contains("POST mail/collect"));

            // What a game leaves that is killed now. No save is under way: its files would be copied at different moments.
            var writing = JsonFileStore.WriteKept();
            // Waits for the write to be complete, so that the loop copies finished files.
            SpinWait.SpinUntil(() => writing.IsCompleted);
            foreach (var file in Directory.GetFiles(FolderOf("player"), "*.json"))
            {
                // Copied while the game still runs. "killed" therefore lacks whatever closing the
                // game adds to "player" at the end of the block.
                File.Copy(file, Path.Combine(FolderOf("killed"), Path.GetFileName(file)));
            }
        }

        // The player's own server has a letter of the same key, which is none of this one's business.
        using var own = GameServer.Start(new ServerOptions { DataFolder = FolderOf("own"), Clock = Clock, Content = ServerContent.OfPack() });
        // Four starts in this order: the killed game at the wrong server gets 0 and must not
        // forget its open request; at the right one it gets 50. The properly closed game gets its
        // 50 too, and a second start still finds gems + 50, not gems + 100.
        foreach (var (player, next, more) in ((string, GameServer, int)[])[("killed", own, 0), ("killed", server, 50), ("player", server, 50), ("player", server, 50)])
        {
            using var game = Start(Task.FromResult(next.Url), () => ManagersInitializer.IsGameReady, player);
            var letter = ServerManager.Instance.GetMailboxItems()!.Single();
            Until(game, () => !MailboxManager.Instance.IsBeingCollected(letter));
            // Both halves depend on the row: with 0 more the letter must still be uncollected,
            // with 50 more it must be marked as collected.
            Assert.Equal((gems + more, more > 0), (CurrencyManager.Instance.GetCurrencyAmount(CurrencyType.Crystal), letter.HasCollectedItems));
        }
    }

    [Fact]
    public void A_letter_comes_into_the_open_mailbox()
    {
        using var server = StartServer();
        using var game = StartVeteran(server.Url, "Anna");
        var hand = new Hand(game.Engine);
        var badge = UIUpdater.Instance.NewMessageIndicatorLabel;
        Until(game, () => badge.Text == "1");
        OpenWelcome(game, hand);

        // The code that the letter names is for everybody.
        ServerManager.Instance.RedeemBonusCode("FIRSTSTEPS", _ => MailboxManager.Instance.StartIndicatorCheck());
        // The list grows from one row to two while the first letter lies open above it.
        Until(game, () => MailboxDialogScript.Instance.Grid.Count == 2);

        // The first letter is still open: what is taken out of it no longer lies in the list.
        hand.Tap("Collect");
        Until(game, () => LootRewardPopup.Instance.IsOpen);
        hand.Press(Key.Escape);
        hand.Press(Key.Escape);
        // The new letter stands first and is untouched; the welcome letter has moved to second
        // place and is the collected one.
        Assert.Equal([false, true], MailboxManager.Instance.Items.Select(mail => mail.HasCollectedItems));
        hand.Press(Key.Escape);
        // Two letters lie in the box, but the badge says 1: the collected one no longer counts.
        Assert.Equal(("1", true), (badge.Text, badge.Object.IsActive));
    }

    [Fact]
    public void A_letter_that_the_server_had_no_room_to_note_can_be_asked_for_again()
    {
        using var server = StartServer();
        using var game = StartVeteran(server.Url, "Anna");
        var hand = new Hand(game.Engine);
        var gems = CurrencyManager.Instance.GetCurrencyAmount(CurrencyType.Crystal);
        OpenWelcome(game, hand);
        // Refuses whatever it is asked with a 403, so the collection fails with an answer and not
        // with silence.
        using (var full = new StubServer(_ => (403, "There is no room left on the disk.")))
        {
            ServerManager.Instance.SetBaseUrl(full.Url);
            hand.Tap("Collect");
            Until(game, () => OkayDialog.Instance.IsOpen);
            // Set back before the block disposes of the refusing server, so that the second
            // attempt reaches the real one.
            ServerManager.Instance.SetBaseUrl(server.Url);
        }

        // Two presses close the message and the letter but leave the list open, whose row is
        // tapped next. Opening the letter anew must offer Collect again.
        hand.Press(Key.Escape);
        hand.Press(Key.Escape);
        hand.Tap("MailRow");
        Assert.Equal(gems, CurrencyManager.Instance.GetCurrencyAmount(CurrencyType.Crystal));
        hand.Tap("Collect");
        Until(game, () => LootRewardPopup.Instance.IsOpen);
        Assert.Equal(gems + 50, CurrencyManager.Instance.GetCurrencyAmount(CurrencyType.Crystal));
    }

    /// <summary>
    /// Leaves the letter open on the screen. It waits for a count of exactly 1, so it can't be used
    /// once a second letter has come.
    /// </summary>
    private static void OpenWelcome(GameHost game, Hand hand)
    {
        hand.Tap("MailButton");
        UntilAnswered(game, () => MailboxDialogScript.Instance.Grid.Count == 1);
        hand.Tap("MailRow");
    }
}
