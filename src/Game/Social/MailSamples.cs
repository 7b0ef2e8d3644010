/*
 * Fills the mailbox and the single letter with made-up content, so that both screens can be shown
 * with long, short and missing parts. MailboxSample opens the mailbox and then puts its own
 * letters into the manager; LetterSample takes one from the same list.
 */
namespace Vellumbra.Social;

/// <summary>Letters with much, little and nothing in them.</summary>
internal sealed class MailboxSample() : ScreenSample<MailboxDialogScript>(screen =>
{
    screen.Show();
    /// <summary>
    /// Show has just asked for the real letters, and their answer would replace Items. That is why
    /// this comes before the samples are put in.
    /// </summary>
    SampleGame.DropQuestions(screen);
    MailboxManager.Instance.Items = Letters;
    screen.ReloadMailbox();
})
{
    internal static List<MailboxItem> Letters { get; } =
    [
        Write(0, "Third place in the daily league", [new(ItemHelper.GEMS_ITEM_ID, 240)]),
        Write(2, "A most humble apology for the wind that blew away the signposts of the whole northern road", [new(500_001, 5), new(500_002, 5)]),
        Write(5, "The north road is open again", [], wasRead: true),
        Write(9, "Welcome to Vellumbra", [new(ItemHelper.GEMS_ITEM_ID, 50)], wasRead: true, wasCollected: true),
    ];

    // Times count back from one fixed moment, so the order and the text shown don't depend on the
    // day of the run.
    private static MailboxItem Write(int daysAgo, string subject, List<ItemStack> items, bool wasRead = false, bool wasCollected = false) => new()
    {
        Timestamp = new DateTime(2026, 1, 14, 19, 42, 5, DateTimeKind.Utc).AddDays(-daysAgo),
        Subject = subject,
        Message = "The lanterns are lit, the gate is open, and your first hero is already sharpening a blade. Take these for the road. For a little more, press \"Bonus Code\" on the friends' page and write FIRSTSTEPS.\n\nThe Keeper of the Gate",
        AttachedItems = items,
        HasRead = wasRead,
        HasCollectedItems = wasCollected,
    };
}

/// <summary>
/// Uses the unread letter with the long subject and two gifts. Closing it does nothing more, as no
/// mailbox lies behind it.
/// </summary>
internal sealed class LetterSample() : ScreenSample<MailItemDialog>(screen => screen.Show(MailboxSample.Letters[1], () => { }));
