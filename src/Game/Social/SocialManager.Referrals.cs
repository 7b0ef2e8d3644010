using System.Web;
using Vellumbra.Text;

namespace Vellumbra.Social;

/// <summary>
/// Who invited whom. A new player gets a gifted hero with the name of whoever invited him, and both get gifts by mail: when he
/// comes, and when he has come far.
/// </summary>
public sealed partial class SocialManager
{
    /// <summary>The id in the invitation that the game was started with.</summary>
    public string? ReferrerFromLink { get; private set; }

    /// <summary>Who invited the player.</summary>
    public PlayerInfo? ReferrerInfo { get; private set; }

    public ReferralState ReferralState => record.ReferralState;

    public void OnDynamicLinkReceived(Uri link)
    {
        ReferrerFromLink = HttpUtility.ParseQueryString(link.Query)["ref"];
        MainThreadLog.Debug($"Received dynamic link {link}");
        MainThreadLog.Debug($"Received dynamic link query {link.Query}");
        MainThreadLog.Debug($"Referrer {ReferrerFromLink}");
    }

    /// <summary>Asks the server.</summary>
    public void LoadReferrer(string? playerId) =>
        ReferrerInfo = string.IsNullOrWhiteSpace(playerId) ? null : ServerManager.Instance.GetPlayerInfo([playerId]).FirstOrDefault();

    /// <summary>New players may say later who has invited them.</summary>
    public bool CanEnterReferrer() =>
        Player.CaptainLevel < Invitations.LevelOfBonus && string.IsNullOrWhiteSpace(Player.ReferrerPlayerId) && ReferralState == ReferralState.NotSet;

    public void SetReferrer(PlayerInfo referrer)
    {
        if (CanEnterReferrer())
        {
            Accept(referrer);
            OkayDialog.Instance.Show("Referrer successfully set.");
        }
    }

    /// <summary>
    /// For who has a name. Somebody may follow an invitation who has looked at the game before, or plays on another server than his
    /// friend.
    /// </summary>
    public void AnswerInvitation()
    {
        ReportReferral();
        if (ReferrerFromLink is { Length: > 0 } host && host != Player.PlayerId && host != Player.ReferrerPlayerId && !FriendIds().Contains(host))
        {
            StartRoutine(nameof(AnswerInvitation), Answer());
        }

        IEnumerator<Wait> Answer()
        {
            var asking = Task.Run(() => ServerManager.Instance.GetPlayerInfo([ReferrerFromLink]));
            yield return Wait.For(asking);
            if (!asking.IsCompletedSuccessfully)
            {
                yield break;
            }

            if (asking.Result.FirstOrDefault() is not { } friend)
            {
                OkayDialog.Instance.Show("Nobody here has sent the invitation that you follow. Your friend must be playing on another server.");
            }
            else if (CanEnterReferrer())
            {
                Accept(friend);
                OkayDialog.Instance.Show($"{Markup.Literal(friend.Name)} has invited you: you are friends now, and a hero of that name has joined you. More comes by mail.");
            }
            else
            {
                SetFriends([.. FriendIds(), friend.PlayerId]);
                OkayDialog.Instance.Show($"{Markup.Literal(friend.Name)} has invited you and is among your friends now. To have you there as well, your friend adds {Markup.Literal(Player.Name)}.");
            }
        }
    }

    /// <summary>Invites others with a picture of what the player sees.</summary>
    public void ShareSceenshot() => UiUtils.Invite("#vellumbra");

    protected override void Created() => ServerManager.Instance.CaptainLevelRaised += ReportLevel;

    protected override void Destroyed() => Engine.One<ServerManager>()?.CaptainLevelRaised -= ReportLevel;

    private void Accept(PlayerInfo referrer)
    {
        (ReferrerInfo, Player.ReferrerPlayerId) = (referrer, referrer.PlayerId);
        HeroManager.Instance.HireHero(HeroFactory.Instance.Build(RandomGenerator.CreateDefaultHeroes(referrer).Single()), fromRecruitables: false);

        // This saves all.
        SetFriends([.. FriendIds(), referrer.PlayerId]);
        ReportReferral();
    }

    private void ReportLevel(int before, int now) => ReportReferral();

    /// <summary>
    /// The server gives nothing before it knows the player's name and honour. What it doesn't confirm is reported again at the next
    /// honour level or start.
    /// </summary>
    private void ReportReferral()
    {
        var server = ServerManager.Instance;
        if (ReferrerInfo == null || server.IsGuest)
        {
            return;
        }

        if (ReferralState == ReferralState.NotSet)
        {
            server.SyncSaveStateToServer(() => server.SetReferralStarted(response => Advance(response, ReferralState.Started)));
        }
        else if (ReferralState == ReferralState.Started && Player.CaptainLevel >= Invitations.LevelOfBonus)
        {
            server.SyncSaveStateToServer(() => server.SetReferralActivated(response => Advance(response, ReferralState.Activated)));
        }
    }

    private void Advance(ServerResponse response, ReferralState state)
    {
        if (!response.IsSuccess)
        {
            Log.Error($"Error {(state == ReferralState.Started ? "starting" : "activating")} referral: {response.StatusCode} - {response.Content}");
            return;
        }

        record.ReferralState = state;
        SaveTimer.Ask();
        if (state == ReferralState.Activated)
        {
            ServerManager.Instance.SyncSaveStateToServer();
        }

        MailboxManager.Instance.StartIndicatorCheck();
        AnalyticsEvents.CustomEvent($"Referral{state}");
        ReportReferral();
    }
}
