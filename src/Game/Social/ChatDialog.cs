/*
 * Shows the chat's lines and takes what the player writes; ChatManager keeps the lines, the draft
 * and the queue for sending. Show and Close are a pair: one changes from counting new lines to
 * fetching them and listens for MessagesAdded, the other undoes both. Each time that event comes,
 * ShowLines fills the table anew.
 */
namespace Vellumbra.Social;

/// <summary>What all players say to each other, the newest at the bottom.</summary>
public sealed class ChatDialog : Popup<ChatDialog>
{
    private const int MostLines = 100;

    public SocialLinksScript SocialLinks { get; set; }

    public TextInput InputBox { get; set; }

    public ScrollView ChatScrollView { get; set; }

    public Table ChatTable { get; set; }

    public Template ChatTextLinePrefab { get; set; }

    public SceneObject EmptyLabel { get; set; }

    public Button SendButton { get; set; }

    public void Show()
    {
        // A second call while open would subscribe ShowNewLines twice and put the draft into the
        // box again.
        if (IsOpen)
        {
            return;
        }

        InputBox.Value = ChatManager.Instance.Draft;
        SocialLinks.Refresh();
        Open();
        Engine.Input.Focus = InputBox;
        ShowLines(isAtEnd: true);
        var chat = ChatManager.Instance;
        chat.StopCountPolling();
        chat.ClearNewMessageIndicator();
        chat.MessagesAdded += ShowNewLines;
        chat.StartActivePolling();
        // The button may still be off from a line sent before the dialog was closed; a new pause
        // makes sure that it comes back.
        if (!SendButton.CanUse)
        {
            StartRoutine(nameof(ReenableSend), ReenableSend());
        }
    }

    public override void Close()
    {
        if (IsOpen)
        {
            var chat = ChatManager.Instance;
            chat.MessagesAdded -= ShowNewLines;
            chat.StopActivePolling();
            chat.ClearNewMessageIndicator();
            chat.StartCountPolling();
            // Closing drops what was being written. Lines already handed to Say are kept.
            chat.Draft = "";
        }

        Hide();
    }

    /// <summary>Between two lines the button pauses. Whoever writes on and presses Enter needn't care.</summary>
    public void SendChatMessage()
    {
        if (!string.IsNullOrWhiteSpace(InputBox.Value))
        {
            // The button's state is not asked for, as Enter comes here too; during a pause the
            // manager queues the line.
            ChatManager.Instance.Say(InputBox.Value);
            InputBox.Value = "";
            InputBox.Select();
            SendButton.CanUse = false;
            StartRoutine(nameof(ReenableSend), ReenableSend());
        }
        else
        {
            SendButton.Refuse();
        }
    }

    /// <summary>
    /// Each change goes to the manager, whose setter saves it at once.
    /// </summary>
    protected override void Created() => (InputBox.Submit, InputBox.Change) = (SendChatMessage, text => ChatManager.Instance.Draft = text);

    /// <summary>Whatever else the player has pressed here, he writes on.</summary>
    protected override void Frame() => Engine.Input.Focus ??= InputBox;

    /// <summary>
    /// Has to be read before the new lines are filled in, which moves the end.
    /// </summary>
    private void ShowNewLines() => ShowLines(ChatScrollView.IsAtEnd);

    /// <summary>Who has scrolled up to read stays there.</summary>
    private void ShowLines(bool isAtEnd)
    {
        var (chat, name) = (ChatManager.Instance, ServerManager.Instance.PlayerInfo.Name);
        List<ChatMessageLine> unsent = [.. chat.Unsent.Select(words => new ChatMessageLine { PlayerName = name, Message = words })];
        // Unsent lines take their room from the hundred: with 3 of them, the latest 97 others are
        // shown. They stand last, as they have no place among the server's lines yet.
        List<ChatMessageLine> lines = [.. chat.Messages.TakeLast(MostLines - unsent.Count), .. unsent];
        // An unsent line gets no menu, as the server has nothing yet that could be reported.
        ChatTable.Fill(lines, ChatTextLinePrefab, (ChatTextLineScript row, ChatMessageLine line) => row.Set(line, unsent.Contains(line) ? null : () => ShowMenu(line)));
        EmptyLabel.Active = lines.Count == 0;
        if (isAtEnd)
        {
            ChatTable.Show<ChatMessageLine>(line => line == lines[^1]);
        }
    }

    private void ShowMenu(ChatMessageLine line) => MultipleChoiceDialog.Instance
        .Show(ChatTextLineScript.Describe(line))
        .SetTitle("Message Details")
        .AddButton("Report", () => ChatManager.Instance.ReportChatMessage(line))
        .AddButton("Player Details", () =>
        {
            // Closing first also returns the manager to counting while the details are open.
            Close();
            PlayerDetailsPopupScript.Instance.Show(line.PlayerId);
        })
        .AddCloseButton("Cancel");

    private IEnumerator<Wait> ReenableSend()
    {
        // The same interval that ChatManager leaves between two lines, so the button returns about
        // when the next could go out.
        yield return Wait.RealSeconds(GameStats.Configuration.ChatSendInterval);
        SendButton.CanUse = true;
    }
}
