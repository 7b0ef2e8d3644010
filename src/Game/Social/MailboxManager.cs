using System.Net;
using Vellumbra.Text;

namespace Vellumbra.Social;

/// <summary>The player's letters. The server keeps them; how many are new is asked for now and then, the letters themselves when the mailbox opens.</summary>
public sealed class MailboxManager : Single<MailboxManager>, IManager
{
    private const double SecondsBetweenChecks = 300;

    /// <summary>The keys of letters whose gifts the server is being asked for.</summary>
    private readonly HashSet<string?> asking = [];

    /// <summary>None before the first look: what lay here already hasn't just come.</summary>
    private int? newLetters;

    /// <summary>As last fetched, in the server's order. What the player has done with them since is marked on them.</summary>
    public IReadOnlyList<MailboxItem> Items { get; internal set; } = [];

    public void StartCountPolling() => StartRoutine(nameof(CountPollLoop), CountPollLoop());

    /// <summary>Asks the server how many letters are new, as after something that brings one.</summary>
    public void StartIndicatorCheck() => StartRoutine(nameof(CheckForMessagesAndUpdateIndicator), CheckForMessagesAndUpdateIndicator());

    /// <summary>What lies in the letter, as far as the game knows it.</summary>
    public static List<ClientItemStack> GetGifts(MailboxItem mail) => (mail.AttachedItems ?? []).ToClientRecord().FindAll(gift => !ItemHelper.HasNoDefinition(gift.Item));

    public bool IsBeingCollected(MailboxItem mail) => asking.Contains(mail.SK);

    /// <summary>
    /// Gives the player what lies in the letter, when the server has agreed. It agrees only once: so the letter is saved before it is
    /// asked for, and if the game ends before the answer comes, the next one asks again.
    /// </summary>
    /// <param name="answered">Told whether the player has got it.</param>
    public void Collect(MailboxItem mail, Action<bool> answered)
    {
        mail.Server = ServerManager.Instance.ServerNumber;
        var hasAsked = Forget(mail);
        SocialManager.Instance.LettersAskedFor.Add(mail);
        StartRoutine($"collect {mail.SK}", AskFor(mail, hasAsked, answered));
    }

    /// <summary>Counts the new ones among the letters that are here.</summary>
    public void RefreshCountIndicator() => ShowCount(CountNew());

    /// <summary>
    /// Takes the letters as the server has them now. One that was here before stays the same object: the player may be reading it,
    /// or waiting for what lies in it. A server that has gone back to a backup gives keys a second time.
    /// </summary>
    internal void Renew(List<MailboxItem> letters) => Items = letters.ConvertAll(letter =>
    {
        var mail = Items.FirstOrDefault(known => (known.SK, known.Timestamp) == (letter.SK, letter.Timestamp)) ?? letter;
        mail.HasCollectedItems |= letter.HasCollectedItems;
        return mail;
    });

    protected override void Created() => ServerManager.Instance.LoggedIn += Begin;

    protected override void Destroyed() => Engine.One<ServerManager>()?.LoggedIn -= Begin;

    private void Begin()
    {
        StartCountPolling();

        // A friend's server may have gone away before it answered: nobody else can say what has become of its letters.
        foreach (var mail in SocialManager.Instance.LettersAskedFor.FindAll(mail => mail.Server == ServerManager.Instance.ServerNumber))
        {
            StartRoutine($"collect {mail.SK}", AskFor(mail, hasAsked: true, _ => { }));
        }
    }

    /// <param name="hasAsked">Nobody knows what the server has answered then. If it refuses now, it had agreed.</param>
    private IEnumerator<Wait> AskFor(MailboxItem mail, bool hasAsked, Action<bool> answered)
    {
        asking.Add(mail.SK);
        yield return Wait.For(ServerManager.Instance.SaveManagersState());
        ServerManager.Instance.SetMailboxItemCollected(mail, response =>
        {
            asking.Remove(mail.SK);
            if (response.StatusCode == HttpStatusCode.Forbidden)
            {
                // The server has no room to note it now. The player asks again, or the next game does.
                answered(false);
                return;
            }

            Forget(mail);
            mail.HasCollectedItems = hasAsked || response.IsSuccess;
            if (mail.HasCollectedItems)
            {
                LootRewardPopup.Give(GetGifts(mail), "Items Collected", Markup.Literal(mail.Subject ?? ""));
            }

            answered(mail.HasCollectedItems);
        });
    }

    private static bool Forget(MailboxItem mail) => SocialManager.Instance.LettersAskedFor.RemoveAll(one => one.SK == mail.SK && one.Server == mail.Server) > 0;

    private int CountNew() => Items.Count(mail => mail is { HasRead: false, HasCollectedItems: false, IsDeleted: false });

    private void ShowCount(int count)
    {
        if (Engine.One<UIUpdater>() is { } bars)
        {
            UiUtils.ShowBadge(bars.NewMessageIndicatorLabel, count, upToTen: true);
            if (count > newLetters)
            {
                SceneObjectUtils.PlaySound(bars.Object, "letter");
            }
        }

        newLetters = count;
    }

    private IEnumerator<Wait> CountPollLoop()
    {
        while (true)
        {
            StartIndicatorCheck();
            yield return Wait.Seconds(SecondsBetweenChecks);
        }
    }

    private IEnumerator<Wait> CheckForMessagesAndUpdateIndicator()
    {
        while (Engine.One<StageManager>() is { IsPvpRunning: true })
        {
            yield return Wait.Frame;
        }

        // With the letters come the prizes of leagues that have ended. Whatever the player has fought there counts for them.
        yield return Wait.For(Task.WhenAny(ServerManager.Instance.Fights.SendReports()));
        var count = Task.Run(ServerManager.Instance.GetMailboxItemCount);
        yield return Wait.For(count);
        if (count.Result > CountNew() && Engine.One<MailboxDialogScript>() is { IsOpen: true } mailbox)
        {
            mailbox.FetchMailbox();
        }

        ShowCount(count.Result);
    }
}
