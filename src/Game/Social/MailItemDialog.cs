/*
 * Shows one letter with its gifts and a single button that collects them or, once they are
 * collected, deletes the letter. Show fills the dialog and remembers what to run on closing;
 * DeleteCollectButtonClick then picks the path by HasCollectedItems. Both paths block the button
 * through SetWaiting until an answer comes. The dialog can be closed and used for another letter
 * in the meantime, so the answers check which letter is shown before they touch the screen.
 */
using Vellumbra.Text;

namespace Vellumbra.Social;

/// <summary>
/// A letter. Its one button first takes out what lies in it and then throws it away; the server has to agree to either before
/// anything changes here.
/// </summary>
public sealed class MailItemDialog : Popup<MailItemDialog>
{
    private Action? closeAction;

    public MailboxItem? Mail { get; private set; }

    public Label SubjectLabel { get; set; }

    public Label TimestampLabel { get; set; }

    public ScrollView BodyScrollView { get; set; }

    public Label BodyLabel { get; set; }

    public Widget AttachedItemsPanel { get; set; }

    public Grid AttachedItemsGrid { get; set; }

    public Template ItemDisplayBoxPrefab { get; set; }

    public Button DeleteCollectButton { get; set; }

    public Label DeleteCollectButtonLabel { get; set; }

    public SceneObject LoadingPanel { get; set; }

    /// <param name="closeAction">Runs whenever the letter is closed.</param>
    public void Show(MailboxItem mail, Action closeAction)
    {
        // A second call while a letter is open is ignored, so that letter and its close action
        // stay in place.
        if (IsOpen)
        {
            return;
        }

        (Mail, this.closeAction) = (mail, closeAction);
        SubjectLabel.Text = $"Subject: {Markup.Literal(mail.Subject ?? "")}";
        BodyLabel.Text = Markup.Literal(mail.Message ?? "");
        TimestampLabel.Text = $"{mail.Timestamp:G}";
        BodyScrollView.ResetPosition();
        AttachedItemsGrid.Fill(MailboxManager.GetGifts(mail), ItemDisplayBoxPrefab, (ItemDisplayBoxScript box, ClientItemStack stack) => box.Set(stack.Item, stack.Count));
        ShowCollected(mail.HasCollectedItems);
        // A letter closed and reopened while its gifts are still being asked for goes on waiting,
        // so they can't be asked for twice from here.
        SetWaiting(MailboxManager.Instance.IsBeingCollected(mail));
        Open();
    }

    public override void Close()
    {
        Hide();
        closeAction?.Invoke();
    }

    public void DeleteCollectButtonClick()
    {
        if (Mail!.HasCollectedItems)
        {
            ConfirmDelete(Mail);
        }
        else
        {
            CollectItems(Mail);
        }
    }

    private void CollectItems(MailboxItem mail)
    {
        SetWaiting(true);
        MailboxManager.Instance.Collect(mail, isCollected =>
        {
            if (!isCollected)
            {
                OkayDialog.Instance.Show("There was an error collecting the items. Please try again.");
            }

            // The player may be reading another letter by now, or the same one anew.
            if (Mail!.SK == mail.SK)
            {
                // Mail may be a different object with the same key, and the manager marks only the
                // one it was given. Without this line the reopened letter would keep its old mark.
                Mail.HasCollectedItems = isCollected;
                ShowCollected(isCollected);
                SetWaiting(false);
            }
        });
    }

    private void ConfirmDelete(MailboxItem mail)
    {
        // The button stays blocked while the question is open; answering no releases it.
        SetWaiting(true);
        YesNoDialog.Instance.Show("Confirm Delete?", () => DeleteMail(mail), () => SetWaiting(false));
    }

    private void DeleteMail(MailboxItem mail) => ServerManager.Instance.SetMailboxItemDeleted(mail, response =>
    {
        // The mark follows the server's answer, and MailboxDialogScript leaves marked letters out
        // when it fills its list.
        mail.IsDeleted = response.IsSuccess;
        if (!response.IsSuccess)
        {
            OkayDialog.Instance.Show("There was an error deleting. Please try again.");
        }

        // Another letter may be on screen by now, and its button must not be released by this
        // answer.
        if (Mail == mail)
        {
            SetWaiting(false);
            // Close also runs closeAction, so it is skipped if the player has already closed the
            // letter.
            if (mail.IsDeleted && IsOpen)
            {
                Close();
            }
        }
    });

    private void ShowCollected(bool isCollected)
    {
        DeleteCollectButtonLabel.Text = isCollected ? "Delete" : "Collect";
        UiUtils.SetGolden(DeleteCollectButton, DeleteCollectButtonLabel, !isCollected);
        AttachedItemsPanel.Alpha = isCollected ? 0.5f : 1;
    }

    private void SetWaiting(bool isWaiting)
    {
        LoadingPanel.Active = isWaiting;
        DeleteCollectButton.CanUse = !isWaiting;
    }
}
