/*
 * Checks what leads out of the game and what comes in by letter. Browser takes the place of the
 * platform and keeps each address instead of opening it, so the tests can compare what the player
 * would have seen. The mailbox tests put letters straight into MailboxManager and look at what the
 * dialogs or the list make of them.
 */
namespace Vellumbra.Tests.Social;

public sealed class PageTests : ScreenFixture
{
    [Fact]
    public void The_first_visit_to_a_page_is_rewarded_and_only_safe_addresses_are_opened()
    {
        var browser = new Browser();
        Game.SetOwn<Platform>(browser);
        GameStats.Configuration.DiscordPage = "https://vellumbra.example/tavern";
        FriendsPopupScript.Instance.Show();
        SampleGame.DropQuestions(FriendsPopupScript.Instance);
        Assert.False(FriendsPopupScript.Instance.SocialLinks.TwitterButton.IsActive);
        Tap("DiscordButton");
        Tap("DiscordButton");
        // The second tap opens the page again, as the two addresses below show, but is not paid
        // again.
        Assert.Equal(500, Gems);
        Assert.False(FriendsPopupScript.Instance.SocialLinks.DiscordText.IsActive);
        Assert.Equal(["https://vellumbra.example/tavern", "https://vellumbra.example/tavern"], browser.Pages);

        // The overload that takes a string is inherited from Platform and refuses these before the
        // override in Browser gets a Uri; the https addresses above pass.
        Assert.Throws<ArgumentException>(() => browser.OpenPage("http://vellumbra.example"));
        Assert.Throws<ArgumentException>(() => browser.OpenPage("file:///etc/passwd"));
    }

    [Fact]
    public void Who_must_update_is_led_to_the_new_game()
    {
        var browser = new Browser();
        Game.SetOwn<Platform>(browser);
        GameStats.Configuration.StorePage = "https://vellumbra.example/store";
        UiUtils.ShowUpdateDialog();
        // This later message must not push the update dialog aside, since closing that one is what
        // opens the store and quits.
        UiUtils.ShowLastMessage("Update required.");
        Game.Step();
        Assert.StartsWith("A required update is available.", OkayDialog.Instance.DialogText.Text);
        OkayDialog.Instance.Close();
        Assert.Equal((true, "https://vellumbra.example/store"), (browser.HasQuit, browser.Pages.Single()));
    }

    [Fact]
    public void A_letter_opens_also_with_a_gift_that_the_game_no_longer_has_and_by_a_press_on_its_gems()
    {
        MailboxDialogScript.Instance.Show();
        SampleGame.DropQuestions(MailboxDialogScript.Instance);
        // No item has the id -1, so of the two gifts only the gems get a box, and the opened
        // letter ends with one child in its grid.
        MailboxManager.Instance.Items =
            [new() { AttachedItems = [new() { Item = new() { ItemId = -1 }, Count = 1 }, new() { Item = new() { ItemId = ItemHelper.GEMS_ITEM_ID }, Count = 2 }] }];
        MailboxDialogScript.Instance.ReloadMailbox();
        Game.Step();
        // Presses the gift's box inside the row, which must open the letter just as the row does.
        Tap(MailboxDialogScript.Instance.Grid.Object.GetBelow<ItemDisplayBoxScript>()!.Object);
        Assert.True(MailItemDialog.Instance.IsOpen);
        Assert.Single(MailItemDialog.Instance.AttachedItemsGrid.Object.Children);
    }

    /// <summary>A server that has gone back to a backup gives keys a second time.</summary>
    [Fact]
    public void A_new_letter_with_the_key_of_an_old_one_still_holds_its_gifts()
    {
        var mailbox = MailboxManager.Instance;
        mailbox.Renew([new() { SK = "2", Timestamp = Clock.Now, HasCollectedItems = true }]);
        // The key is the same but the time is a minute later, so Renew must take it for another
        // letter and not carry over HasCollectedItems.
        mailbox.Renew([new() { SK = "2", Timestamp = Clock.Now.AddMinutes(1) }]);
        Assert.False(Assert.Single(mailbox.Items).HasCollectedItems);
    }

    private sealed class Browser : Platform
    {
        public List<string> Pages { get; } = [];

        protected override void OpenPage(Uri page) => Pages.Add(page.AbsoluteUri);
    }
}
