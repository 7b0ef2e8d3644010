using Vellumbra.Text;

namespace Vellumbra.Social;

/// <summary>
/// What all players say to each other. Nobody tells the game of new lines: while the chat is open it asks for them, and while it
/// is closed how many there are.
/// </summary>
public sealed class ChatManager : Single<ChatManager>, IManager
{
    private const string GlobalRoomId = "GLOBAL_1";

    /// <summary>What has been said before, for who comes in.</summary>
    private static readonly TimeSpan FirstLook = TimeSpan.FromMinutes(120);

    private readonly List<ChatMessageLine> messages = [];
    private readonly Queue<string> waiting = [];
    private readonly List<string> underWay = [];
    private bool isPausing;
    private DateTime? lastUpdateTime;
    private DateTime lastSeenTime;

    /// <summary>Raised when there are new lines, also the player's own.</summary>
    public event Action? MessagesAdded;

    /// <summary>To try the chat out: says the time whenever it asks for lines.</summary>
    public bool SendTestMessage { get; set; }

    /// <summary>All since the game began.</summary>
    public IReadOnlyList<ChatMessageLine> Messages => messages;

    /// <summary>The player's lines that the server does not have yet.</summary>
    public IEnumerable<string> Unsent => underWay.Concat(waiting);

    /// <summary>What the player is writing. With the unsent lines it is there again when the game had to end.</summary>
    public string Draft
    {
        get;
        set
        {
            field = value;
            KeepUnsent();
        }
    } = "";

    public void StartCountPolling()
    {
        if (GameStats.Configuration.ChatIsEnabled)
        {
            StartRoutine(nameof(CountPollLoop), CountPollLoop());
        }
    }

    public void StopCountPolling() => StopRoutine(nameof(CountPollLoop));

    public void StartActivePolling()
    {
        if (GameStats.Configuration.ChatIsEnabled)
        {
            StartRoutine(nameof(ActivePollLoop), ActivePollLoop());
        }
    }

    public void StopActivePolling() => StopRoutine(nameof(ActivePollLoop));

    /// <summary>Shows the way to the chat, if the player wants one.</summary>
    public static bool UpdateWorldChatButton()
    {
        var (isOn, button) = (GameSettings.Instance.WorldChat == true, UIUpdater.Instance.ChatButton);
        if (button.Active != isOn)
        {
            button.Active = isOn;
            button.GetAbove<Grid>()!.Reposition();
        }

        return isOn;
    }

    /// <summary>Everything said so far counts as seen.</summary>
    public void ClearNewMessageIndicator()
    {
        lastSeenTime = ServerManager.Instance.GetServerNow();
        ShowCount(0);
    }

    /// <summary>Sends the line, or has it wait while there is a pause after another.</summary>
    public void Say(string message)
    {
        waiting.Enqueue(message);
        if (!isPausing)
        {
            StartRoutine(nameof(SendWaiting), SendWaiting());
        }

        KeepUnsent();
        MessagesAdded?.Invoke();
    }

    public void SendChatMessage(string message)
    {
        underWay.Add(message);
        var player = ServerManager.Instance.PlayerInfo;
        ChatMessageLine line = new()
        {
            PlayerId = player.PlayerId,
            PlayerName = player.Name,
            ChatRoomId = GlobalRoomId,
            Message = message,
            Timestamp = ServerManager.Instance.GetServerNow(),
        };
        ServerManager.Instance.SendChatMessage(line, response =>
        {
            underWay.Remove(message);
            KeepUnsent();
            if (response.IsSuccess)
            {
                Add([ModelJson.Read<ChatMessageLine>(response.Content)!]);
            }
            else
            {
                TransientNotifcationPopup.Instance.Show(Markup.Literal($"There was an error sending the message.{response.Content}({response.StatusCode}). {response.Error?.Message}"));
            }
        });
    }

    public void ReportChatMessage(ChatMessageLine line) => YesNoDialog.Instance.Show("Are you sure you want to report this message?", () => Report(line));

    internal void Add(IEnumerable<ChatMessageLine> lines)
    {
        // The server repeats what arrived shortly before, and the player's own line comes twice: as an answer and among the others'.
        foreach (var line in lines.Where(line => !messages.Exists(one => one.PlayerId == line.PlayerId && one.Timestamp == line.Timestamp)))
        {
            // Answers can overtake each other.
            messages.Insert(messages.FindLastIndex(one => one.Timestamp <= line.Timestamp) + 1, line);
        }

        MessagesAdded?.Invoke();
    }

    protected override void Created() => ServerManager.Instance.LoggedIn += Begin;

    protected override void Destroyed() => Engine.One<ServerManager>()?.LoggedIn -= Begin;

    private static void Report(ChatMessageLine line)
    {
        ReportedChatMessage report = new() { MessagePK = line.PK!, MessageSK = line.SK!, ReportingPlayerId = ServerManager.GetPlayerId() };
        ServerManager.Instance.ReportChatMessage(report, response => TransientNotifcationPopup.Instance.Show(
            response.IsSuccess ? "Message reported." : Markup.Literal($"There was an error reporting the message. {response.Content}. {response.Error?.Message}")));
    }

    private static void ShowCount(int count) => UiUtils.ShowBadge(UIUpdater.Instance.NewChatIndicatorLabel, count, upToTen: true);

    private void Begin()
    {
        Draft = GameSettings.Instance.UnsentMessage ?? "";
        if (Engine.One<UIUpdater>() != null)
        {
            ClearNewMessageIndicator();
            StartCountPolling();
        }
    }

    private void KeepUnsent()
    {
        GameSettings.Instance.UnsentMessage = string.Join(' ', [.. Unsent, Draft]);
        GameSettings.Save();
    }

    private IEnumerator<Wait> SendWaiting()
    {
        isPausing = true;
        while (waiting.TryDequeue(out var next))
        {
            SendChatMessage(next);
            yield return Wait.RealSeconds(GameStats.Configuration.ChatSendInterval);
        }

        isPausing = false;
    }

    private IEnumerator<Wait> CountPollLoop()
    {
        while (true)
        {
            var isOn = UpdateWorldChatButton();
            if (isOn)
            {
                var since = lastSeenTime;
                var asking = Task.Run(() => ServerManager.Instance.GetChatMessageCount(GlobalRoomId, since));
                yield return Wait.For(asking);
                ShowCount(asking.Result);
            }

            yield return Wait.Seconds(isOn ? GameStats.Configuration.ChatCountPollingInterval : GameStats.Configuration.ChatActivePollingInterval);
        }
    }

    private IEnumerator<Wait> ActivePollLoop()
    {
        while (true)
        {
            var now = ServerManager.Instance.GetServerNow();
            var since = lastUpdateTime ?? now - FirstLook;
            var asking = Task.Run(() => ServerManager.Instance.GetLatestChatMessageLines(GlobalRoomId, since));
            if (SendTestMessage)
            {
                SendChatMessage($"{now:s}");
            }

            yield return Wait.For(asking);
            if (asking.Result is { Count: > 0 } lines)
            {
                lastUpdateTime = now;
                Add(lines);
            }

            yield return Wait.Seconds(GameStats.Configuration.ChatActivePollingInterval);
        }
    }
}
