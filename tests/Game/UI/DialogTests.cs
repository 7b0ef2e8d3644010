/*
 * Presses keys and buttons on the shared dialogs and checks what their callbacks do and when. The
 * dialogs are single instances that are shown again and again, so much here is about what must not
 * survive from one Show to the next, and about a callback that shows the same dialog anew.
 * Callbacks write to a common log, whose order and content prove which ran and whether the dialog
 * was still open. The later tests read the drawn picture instead, by way of CountShown, to find
 * the focus ring and the key caps.
 */
using Vellumbra.Drawing;

namespace Vellumbra.Tests.UI;

/// <summary>The shared dialogs as the player meets them: the real templates, pressed by their buttons.</summary>
public sealed class DialogTests : ScreenFixture
{
    /// <summary>
    /// xUnit builds the class anew for each test, so the log begins empty.
    /// </summary>
    private readonly List<string> log = [];

    [Fact]
    public void All_dialogs_begin_closed() => Assert.DoesNotContain(
        new[] { OkayDialog.Instance.IsOpen, YesNoDialog.Instance.IsOpen, MultipleChoiceDialog.Instance.IsOpen, InputDialogScript.Instance.IsOpen, EnumSelectDialog.Instance.IsOpen, FullScreenLoadDialog.Instance.IsOpen }, open => open);

    [Fact]
    public void The_message_runs_its_callback_while_it_shows_and_the_question_after_it_has_gone()
    {
        // The second Show replaces the first along with its callback, and it resets a title that
        // was set before it. A title has to be set after Show to last.
        OkayDialog.Instance.Show("first", () => log.Add("lost"));
        OkayDialog.Instance.SetTitle("lost").Show("second", () => log.Add($"okay {OkayDialog.Instance.IsOpen}"));
        Assert.Equal(("second", "Information", "Ok"), (OkayDialog.Instance.DialogText.Text, OkayDialog.Instance.TitleText.Text, OkayDialog.Instance.ButtonText.Text));
        Press(Key.Enter);

        YesNoDialog.Instance.Show("spend?", () => log.Add($"yes {YesNoDialog.Instance.IsOpen}"), () => log.Add("no"));
        Press(Key.Enter);
        // Escape answers no, and that callback asks the next question in the same dialog. It stays
        // open because the first question has closed before its callback runs.
        YesNoDialog.Instance.Show("spend?", () => log.Add("yes"), () => YesNoDialog.Instance.Show("sure?", () => { }, () => log.Add("no")));
        Press(Key.Escape);
        Assert.Equal("sure?", YesNoDialog.Instance.QuestionText.Text);
        Press(Key.Escape);
        Assert.Equal(["okay True", "yes False", "no"], log);
        Assert.False(OkayDialog.Instance.IsOpen || YesNoDialog.Instance.IsOpen);
    }

    /// <summary>It grows as it appears, and a bright rim would flash around what is still smaller than the canvas.</summary>
    [Fact]
    public void A_popup_covers_all_that_lies_behind_it_from_its_first_frame_on()
    {
        // The popups are measured after a single step, while they are still growing, so the shroud
        // must be large enough even at their smallest scale.
        Game.IsShown = true;
        foreach (var popup in (Component[])[OkayDialog.Instance.Show("first"), TutorialDialogScript.Instance.ShowHappy("second", null)])
        {
            Game.Step();
            var shroud = popup.Object.Find("Shroud")!;
            // TransformNormal applies scale without the shift of position, which gives the size as
            // it appears on the canvas.
            var size = Vector2.TransformNormal(shroud.Get<Sprite>()!.Size, shroud.World);
            Assert.True(size is { X: >= Canvas.Width, Y: >= Canvas.Height }, $"{popup.Object.Name}: {size}");
        }
    }

    [Fact]
    public void A_message_from_a_callback_stays()
    {
        // The callback runs while the first message is open, so the closing that belongs to the
        // first press must not take the second message with it.
        OkayDialog.Instance.Show("first", () => OkayDialog.Instance.Show("second"));
        Press(Key.Enter);
        Assert.True(OkayDialog.Instance.IsOpen);
        Press(Key.Enter);

        // The first name is thrown away and the second prompt opens from within the callback. Only
        // the second Enter writes to the log.
        InputDialogScript.Instance.Show("Maren", _ => InputDialogScript.Instance.Show("Linden", log.Add));
        Press(Key.Enter);
        Press(Key.Enter);
        Assert.Equal(["Linden"], log);
        Assert.False(InputDialogScript.Instance.IsOpen);
    }

    [Fact]
    public void Nothing_takes_the_place_of_the_message_that_ends_the_game()
    {
        UiUtils.ShowTerminalConnectionDialog();
        Game.Step();
        // Text, title and button text are all refused once the terminal message is up. The clock
        // stands still, and Enter quits the game.
        OkayDialog.Instance.Show("Formation saved.").SetTitle("Lost").SetButtonText("Lost");
        Assert.StartsWith("There was an error contacting the server.", OkayDialog.Instance.DialogText.Text);
        Assert.Equal(("Error", "Ok", 0), (OkayDialog.Instance.TitleText.Text, OkayDialog.Instance.ButtonText.Text, Game.TimeScale));
        Press(Key.Enter);
        Assert.True(Platform.Current.HasQuit);
    }

    [Fact]
    public void Reused_choice_buttons_do_only_what_they_were_last_given()
    {
        var dialog = MultipleChoiceDialog.Instance;
        dialog.Show("one").AddButton("a", () => log.Add("a")).AddButton("b", enabled: true, closeOnClick: false, () => log.Add("b")).AddButton("c", enabled: false, closeOnClick: true, () => log.Add("c"));
        // "b" does not close on a click, so the dialog is still there for the disabled third
        // button, which does nothing. "a" then closes it.
        Tap("b");
        Tap(dialog.ButtonGrid.Object.Children[2]);
        Tap("a");
        Assert.False(dialog.IsOpen);

        // Two buttons follow three, so the third must be gone and "d" must not run what "a" was
        // given. It logs False because the dialog closes before the callback runs.
        dialog.Show("two").AddButton("d", () => log.Add($"d {dialog.IsOpen}")).AddCloseButton("e");
        Assert.Equal(["d", "e"], dialog.ButtonGrid.Object.GetAllBelow<Label>().Select(label => label.Text));
        Tap("d");
        dialog.Show("three").AddCloseButton("f");
        Press(Key.Escape);
        Assert.Equal(["b", "a", "d False"], log);
        Assert.False(dialog.IsOpen);
    }

    [Fact]
    public void A_name_may_have_the_letters_of_any_language_that_can_be_seen()
    {
        InputDialogScript.Instance.Show("Søren", log.Add).SetLetterInput();
        Press(Key.Enter);
        InputDialogScript.Instance.Show("Søren", log.Add).SetLetterInput();
        // Typing replaces the name that was filled in. The spaces, the 7, 王 and ي are dropped,
        // which leaves "Zoë".
        Game.Input.Text("Zoë 7 王ي");
        // Three letters are below the minimum of four, so Enter is refused with a message. That is
        // closed, and "Æ" makes the fourth letter, so "ZoëÆ" is accepted.
        Press(Key.Enter);
        OkayDialog.Instance.Close();
        Game.Input.Text("Æ");
        Tap("Accept");
        Assert.Equal(["Søren", "ZoëÆ"], log);
    }

    /// <summary>
    /// The length is checked even when the validator finds nothing, and a blank problem counts as
    /// none. Where accepted is null, the input stays open and the log empty.
    /// </summary>
    [Theory]
    [InlineData("Al", null, "Must be at least 4 characters.", null)]
    [InlineData("Alwin", "taken", "taken", null)]
    [InlineData("Alwin", " ", null, "Alwin")]
    public void An_input_is_handed_over_only_when_nothing_is_wrong_with_it(string text, string? problem, string? message, string? accepted)
    {
        InputDialogScript.Instance.Show(text, log.Add).SetValidator(_ => problem);
        Press(Key.Enter);
        Assert.Equal(accepted == null, InputDialogScript.Instance.IsOpen);
        Assert.Equal(accepted == null ? [] : [accepted], log);
        Assert.Equal(message != null, OkayDialog.Instance.IsOpen);
        Assert.Equal(message ?? "", message == null ? "" : OkayDialog.Instance.DialogText.Text);
    }

    [Fact]
    public void Ticked_values_are_read_after_the_list_has_closed()
    {
        var dialog = EnumSelectDialog.Instance;
        HashSet<Rarity> chosen = [];
        // The set given last takes values out: with Epic in it, only Common comes back from the
        // two on offer.
        dialog.Show([Rarity.Common, Rarity.Epic], () => chosen = dialog.GetCheckedOptions<Rarity>(), new HashSet<Rarity> { Rarity.Epic });
        Press(Key.Enter);
        Assert.Equal([Rarity.Common], chosen);

        // Null offers all values of the enum. Escape hands over the ticks just as Enter does
        // above.
        dialog.Show<Rarity>(null, () => chosen = dialog.GetCheckedOptions<Rarity>());
        Tap("All");
        Press(Key.Escape);
        Assert.Equal(Enum.GetValues<Rarity>(), chosen.Order());
    }

    [Fact]
    public void The_ring_around_what_Enter_presses_never_lies_across_a_popup()
    {
        YesNoDialog.Instance.Show("spend?", () => { });
        Press(Key.Tab);
        Assert.True(IsRingShown());
        // The question below keeps its focus while the message covers it, so the ring comes back
        // once Enter has closed the message.
        OkayDialog.Instance.Show("There is nothing to spend.");
        Assert.False(IsRingShown());
        Press(Key.Enter);
        Assert.True(IsRingShown());
    }

    [Fact]
    public void Enter_presses_where_its_cap_or_the_ring_is()
    {
        YesNoDialog.Instance.Show("first?", () => log.Add("yes"), () => log.Add("no"));
        Press(Key.Tab);
        var caps = CountShown("key");
        // The second Tab brings the ring to "no", and one key cap fewer is drawn, since Enter no
        // longer presses the button that wore it.
        Press(Key.Tab);
        Assert.Equal(caps - 1, CountShown("key"));
        Press(Key.Enter);
        // A new question forgets the ring of the last one, so a plain Enter means yes again.
        YesNoDialog.Instance.Show("second?", () => log.Add("yes"), () => log.Add("no"));
        Press(Key.Enter);
        Assert.Equal(["no", "yes"], log);

        YesNoDialog.Instance.Show("third?", () => log.Add("yes"), () => log.Add("no"));
        Press(Key.Tab);
        Press(Key.Left);
        // The button within the ring is disabled. Enter must then do nothing, and must not fall
        // back on yes, which would close the dialog.
        YesNoDialog.Instance.SetButtonsEnabled(positive: true, negative: false);
        Press(Key.Enter);
        Assert.True(YesNoDialog.Instance.IsOpen);
    }

    [Fact]
    public void No_hint_hangs_in_the_black_between_two_battles()
    {
        Press(Key.Tab);
        Assert.True(IsRingShown());
        ScreenTransitionScript.Instance.BlackSprite.Alpha = 1;
        Assert.False(IsRingShown());
    }

    [Fact]
    public void Notifications_go_one_by_one_and_close_their_gaps()
    {
        // A duration of 0 still shows the notice for a moment: it is there after one step and gone
        // after 1.1 seconds. "long" then moves up into the top place and leaves within the next
        // 2.1 seconds.
        TransientNotifcationPopup.Instance.Show("short", 0, () => log.Add("gone")).Show("long", 2);
        var grid = TransientNotifcationPopup.Instance.NotificationsGrid.Object;
        Game.Step();
        Assert.Equal([true, true], grid.Children.Select(one => one.IsActive));
        var top = grid.Children[0].LocalPosition;
        Game.Run(1.1);
        Assert.Equal("long", Assert.Single(grid.GetAllBelow<Label>()).Text);
        Assert.Equal(top, grid.Children[0].LocalPosition);
        Game.Run(2.1);
        Assert.Empty(grid.Children);
        Assert.Equal(["gone"], log);
    }

    /// <summary>Whether there is one around what Enter presses.</summary>
    private bool IsRingShown() => CountShown("focus") > 0;

    /// <summary>
    /// Draws the canvas into a fresh list and counts the commands that take their source from the
    /// picture's page and position. The size is not compared, so a command that draws only a part
    /// from that same corner counts too.
    /// </summary>
    private int CountShown(string picture)
    {
        var (wanted, list) = (Game.Content!.FindPicture(picture)!, new DrawList());
        Game.Canvas.Draw(list);
        return list.Commands.ToArray().Count(one => (one.Page, one.Source.X, one.Source.Y) == (wanted.Page, wanted.Source.X, wanted.Source.Y));
    }
}
