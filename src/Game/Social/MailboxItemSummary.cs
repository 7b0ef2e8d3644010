/*
 * Draws one letter as a row of the mailbox and opens it when clicked. MailboxDialogScript calls
 * Set for each row; Clicked marks the letter as read and gives MailItemDialog the mailbox's
 * ReloadMailbox, so the list is redrawn when the letter closes.
 */
using Vellumbra.Text;

namespace Vellumbra.Social;

/// <summary>A letter in the mailbox. What is read fades, and so does what was taken out of it.</summary>
public sealed class MailboxItemSummary : Component
{
    public MailboxItem Mail { get; private set; }

    public Sprite BackgroundSprite { get; set; }

    public Widget ItemDisplayIcon { get; set; }

    public ItemDisplayBoxScript ItemDisplayBoxScript { get; set; }

    public Label SubjectLabel { get; set; }

    public Label DateLabel { get; set; }

    public void Set(MailboxItem mail)
    {
        Mail = mail;
        // Only the first gift that the game has a definition for is shown. Without one, the box is
        // hidden.
        var gift = MailboxManager.GetGifts(mail).FirstOrDefault();
        ItemDisplayBoxScript.Object.Active = gift != null;
        if (gift != null)
        {
            ItemDisplayBoxScript.Set(gift.Item, gift.Count);
        }

        SubjectLabel.Text = $"Subject: {Markup.Literal(mail.Subject ?? "")}";
        DateLabel.Text = $"{mail.Timestamp:G}";
        BackgroundSprite.Alpha = mail.HasRead ? 0.5f : 1;
        ItemDisplayIcon.Alpha = mail.HasCollectedItems ? 0.5f : 1;
    }

    public void Clicked()
    {
        if (!Mail.HasRead)
        {
            ServerManager.Instance.SetMailboxItemRead(Mail, null);
            // Marked without waiting for the server's answer, so a second click doesn't report it
            // again.
            Mail.HasRead = true;
        }

        MailItemDialog.Instance.Show(Mail, MailboxDialogScript.Instance.ReloadMailbox);
    }
}
