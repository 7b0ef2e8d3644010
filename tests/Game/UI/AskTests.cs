/*
 * Checks how a popup waits for the server: which sign it shows meanwhile, which answers it takes
 * and what it says on failure. Board and Shelf are two bare popups whose Look starts a request and
 * hands the test the source of its answer, so the test decides when and in which order answers
 * arrive. What reaches a popup is collected in its Seen list, and Signs reads both waiting signs
 * at once. Answers come in while the game runs, so a test waits with Until before it looks.
 */
namespace Vellumbra.Tests.UI;

/// <summary>Screens that show what the server says.</summary>
public sealed class AskTests : GameFixture
{
    private readonly Board board;
    private readonly Shelf shelf;

    public AskTests()
    {
        new SceneObject("Root").Add<ServerManager>();
        Game.Canvas.Build("Interface");
        UIUpdater.Instance.TimedOffers.Active = false;
        board = new SceneObject("Board").Add<Board>();
        shelf = new SceneObject("Shelf").Add<Shelf>();
    }

    /// <summary>
    /// Small is the indicator in the menu panel, shown for a request without a text. Large is the
    /// text of the full screen dialog, or null while that is closed.
    /// </summary>
    private static (bool Small, string? Large) Signs =>
        (UIUpdater.Instance.MenuPanelLoadingIndicator.IsActive, FullScreenLoadDialog.Instance.IsOpen ? FullScreenLoadDialog.Instance.LoadingLabel.Text : null);

    [Fact]
    public void The_player_sees_a_sign_until_the_answer_is_there()
    {
        board.Show();
        var answer = board.Look(null);
        Assert.Equal((true, null), Signs);
        answer.SetResult("12 wolves");
        Until(() => board.Seen.Count > 0);
        Assert.Equal((false, null), Signs);

        answer = board.Look("Counting...");
        Assert.Equal((false, "Counting..."), Signs);
        // A null answer counts as a failure, so the failure callback runs and the sign goes as it
        // does after success.
        answer.SetResult(null);
        Until(() => board.Seen.Count > 1);
        Assert.Equal((false, null), Signs);
        Assert.Equal(["12 wolves", "failed"], board.Seen);
    }

    [Fact]
    public void A_screen_that_closes_or_asks_anew_drops_its_answer_and_leaves_the_signs_of_others()
    {
        board.Show();
        shelf.Show();
        var old = board.Look(null);
        var other = shelf.Look(null);
        var latest = board.Look("Counting...");
        // The board has asked again since, so "old" must not reach Seen. The small sign stays on
        // afterwards because the shelf is still waiting.
        old.SetResult("old");
        latest.SetResult("new");
        Until(() => board.Seen.Count > 0);
        Assert.Equal((true, null), Signs);

        old = board.Look("Counting...");
        board.Close();
        Assert.Equal((true, null), Signs);
        board.Show();
        // The board is open again by now, but the request belongs to its earlier opening and is
        // dropped all the same.
        old.SetResult("of a closed screen");
        other.SetResult("6 books");
        Until(() => shelf.Seen.Count > 0);
        Assert.Equal((false, null), Signs);
        Assert.Equal(["new"], board.Seen);
    }

    [Fact]
    public void A_screen_that_a_battle_hides_gets_its_answer_unless_it_opens_and_closes()
    {
        // The board has not been opened yet here, and still it gets the answer to its latest
        // request.
        Assert.False(board.IsOpen);
        var old = board.Look(null);
        board.Look("Saving...").SetResult("saved");
        old.SetResult("old");
        Until(() => board.Seen.Count > 0);
        Assert.Equal(["saved"], board.Seen);
        Assert.Equal((false, null), Signs);

        // This answer never comes. Opening and closing the board is what has to take the sign
        // away.
        board.Look("Loading...");
        board.Show();
        Game.Step();
        board.Close();
        Game.Step();
        Assert.Equal((false, null), Signs);
    }

    [Fact]
    public void Without_a_connection_the_player_is_told()
    {
        Game.SetOwn<Platform>(new Hermitage());
        board.Show();
        board.Look("Counting...");
        // There is no waiting here: without a connection the failure is there as soon as Look
        // returns. Its callback shows a message too, yet the one about the connection must be the
        // one that stands.
        Assert.Equal(["failed"], board.Seen);
        Assert.StartsWith("Multiplayer functionality requires a working internet connection.", OkayDialog.Instance.DialogText.Text);
        Assert.Equal((false, null), Signs);
    }

    [Fact]
    public void Who_has_pressed_for_an_answer_is_told_that_there_is_none()
    {
        board.Show();
        // Called by the test and not by a press, so the missing answer passes in silence. The same
        // call from a button's Click below must bring the message.
        board.Ask();
        Until(() => !Signs.Small);
        Assert.False(OkayDialog.Instance.IsOpen);

        var button = new SceneObject("Button") { Layer = Layers.UI, Position = new(0, 900) }.Add<Button>();
        button.Click = board.Ask;
        new Hand(Game).Tap(button.Object);
        Until(() => OkayDialog.Instance.IsOpen);
        Assert.Equal("The server did not answer. Please try again.", OkayDialog.Instance.DialogText.Text);
    }

    private void Until(Func<bool> isSo) => Hand.Until(Game, isSo);

    private abstract class Reader<T> : Popup<T> where T : Reader<T>
    {
        public List<string> Seen { get; } = [];

        public void Show() => Open();

        public TaskCompletionSource<string?> Look(string? wait)
        {
            // The request blocks on Result until the test sets it, so it has to run off the test's
            // own thread, or Look would not return.
            var answer = new TaskCompletionSource<string?>();
            Ask(() => answer.Task.Result, Seen.Add, wait, () =>
            {
                Seen.Add("failed");
                OkayDialog.Instance.Show("There is nothing to read.");
            });
            return answer;
        }

        /// <summary>
        /// Gives neither a waiting text nor a failure callback, which leaves the null answer to the
        /// popup's default handling.
        /// </summary>
        public void Ask() => Ask(() => (string?)null, Seen.Add);

        /// <summary>A popup begins closed without any help of its own.</summary>
        protected override void Created()
        {
        }
    }

    private sealed class Board : Reader<Board>;

    private sealed class Shelf : Reader<Shelf>;
}
