namespace Vellumbra.Social;

/// <summary>The player's letters, the newest first.</summary>
public sealed class MailboxDialogScript : Popup<MailboxDialogScript>
{
    public Label MailBoxEmptyLabel { get; set; }

    public ScrollView ScrollView { get; set; }

    public Grid Grid { get; set; }

    public Template MailboxItemSummaryPrefab { get; set; }

    public void Show()
    {
        if (IsOpen)
        {
            return;
        }

        Open();
        Grid.Clear();
        ScrollView.ResetPosition();
        MailBoxEmptyLabel.Object.Active = false;
        FetchMailbox("Loading...");
    }

    /// <summary>Asks the server for the letters.</summary>
    /// <param name="wait">What the wait screen says meanwhile, if there is one.</param>
    public void FetchMailbox(string? wait = null) => Ask(
        ServerManager.Instance.GetMailboxItems,
        letters =>
        {
            MailboxManager.Instance.Renew(letters);
            ReloadMailbox();
        },
        wait,
        failed: ReloadMailbox);

    /// <summary>Shows the letters as they are now, without asking the server.</summary>
    public void ReloadMailbox()
    {
        Grid.Fill(
            MailboxManager.Instance.Items.Where(mail => !mail.IsDeleted).OrderByDescending(mail => mail.Timestamp),
            MailboxItemSummaryPrefab,
            (MailboxItemSummary row, MailboxItem mail) => row.Set(mail));
        MailBoxEmptyLabel.Object.Active = Grid.Count == 0;
    }

    public override void Close()
    {
        Hide();
        MailboxManager.Instance.RefreshCountIndicator();
    }
}
