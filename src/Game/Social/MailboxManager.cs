namespace Vellumbra.Social;

/// <summary>The player's letters. The server keeps them; how many are new is asked for now and then, the letters themselves when the mailbox opens.</summary>
public sealed class MailboxManager : Single<MailboxManager>, IManager
{
    private const double SecondsBetweenChecks = 300;

    /// <summary>As last fetched, in the server's order. What the player has done with them since is marked on them.</summary>
    public IReadOnlyList<MailboxItem> Items { get; internal set; } = [];

    public void StartCountPolling() => StartRoutine(nameof(CountPollLoop), CountPollLoop());

    /// <summary>Asks the server how many letters are new, as after something that brings one.</summary>
    public void StartIndicatorCheck() => StartRoutine(nameof(CheckForMessagesAndUpdateIndicator), CheckForMessagesAndUpdateIndicator());

    /// <summary>Counts the new ones among the letters that are here.</summary>
    public void RefreshCountIndicator() => ShowCount(Items.Count(mail => mail is { HasRead: false, HasCollectedItems: false, IsDeleted: false }));

    protected override void Created() => ServerManager.Instance.LoggedIn += StartCountPolling;

    protected override void Destroyed() => Engine.One<ServerManager>()?.LoggedIn -= StartCountPolling;

    private static void ShowCount(int count)
    {
        if (Engine.Current.One<UIUpdater>() is { } bars)
        {
            UiUtils.ShowBadge(bars.NewMessageIndicatorLabel, count);
        }
    }

    private IEnumerator<Wait> CountPollLoop()
    {
        while (true)
        {
            StartIndicatorCheck();
            yield return Wait.Seconds(SecondsBetweenChecks);
        }
    }

    private static IEnumerator<Wait> CheckForMessagesAndUpdateIndicator()
    {
        var count = Task.Run(ServerManager.Instance.GetMailboxItemCount);
        yield return Wait.For(count);
        ShowCount(count.Result);
    }
}
