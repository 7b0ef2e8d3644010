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
        Ask(
            ServerManager.Instance.GetMailboxItems,
            items =>
            {
                MailboxManager.Instance.Items = items;
                ReloadMailbox();
            },
            "Loading...",
            failed: ReloadMailbox);
    }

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
