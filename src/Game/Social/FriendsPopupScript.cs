/*
 * Lists the player's friends and holds the dialogs for adding one, naming a referrer, redeeming a
 * code and sharing a referral link. Show opens the popup, empties it and calls ReloadFriends,
 * which fetches the friends' records and passes them to RefreshFriends for drawing. Adding a
 * friend or setting a referrer looks the typed name up on the server first and then reloads the
 * list. A click on a row leads to the friend's details, from where ChallengeFriend and StartDuel
 * begin a duel.
 */
using Vellumbra.Text;

namespace Vellumbra.Social;

/// <summary>The player's friends, who can be fought for fun, and all that has to do with inviting them.</summary>
public sealed class FriendsPopupScript : Popup<FriendsPopupScript>
{
    private const int MostFriends = 50;

    /// <summary>
    /// A friend whose record was updated less than this long ago is shown as online.
    /// </summary>
    private static readonly TimeSpan Online = TimeSpan.FromMinutes(120);

    public SocialLinksScript SocialLinks { get; set; }

    public Label FriendsCountLabel { get; set; }

    public ScrollView ScrollView { get; set; }

    public Grid FriendsGrid { get; set; }

    public Template PlayerLinePrefab { get; set; }

    public SceneObject EmptyLabel { get; set; }

    public Grid ButtonGrid { get; set; }

    public SceneObject EnterReferrerButton { get; set; }

    public void Show()
    {
        // Has to come before ReloadFriends, which does nothing unless IsOpen is true.
        Open();
        SocialLinks.Refresh();
        ShowReferrerButton();
        // Rows, count and the notice for an empty list are cleared, so nothing from an earlier
        // visit is left standing while the server is asked.
        FriendsGrid.Clear();
        FriendsCountLabel.Text = "";
        EmptyLabel.Active = false;
        ReloadFriends();
    }

    /// <summary>Does nothing while they aren't seen.</summary>
    public void ReloadFriends()
    {
        if (IsOpen)
        {
            ScrollView.ResetPosition();
            AskToShow(() => ServerManager.Instance.GetPlayerInfo(SocialManager.Instance.FindFriends()), RefreshFriends);
        }
    }

    public void AddFriend() => InputDialogScript.Instance.Show("", AddFriendByName).SetPlaceholder("Friend name").ShowCancelButton();

    public void EnterReferral() => InputDialogScript.Instance.Show("", SetReferrerByName).SetTitle("Enter Referral").SetPlaceholder("Referrer name").ShowCancelButton();

    public void EnterBonusCode() => InputDialogScript.Instance.Show("", RedeemBonusCode).SetTitle("Enter Bonus Code").SetPlaceholder("Bonus code").ShowCancelButton();

    /// <summary>
    /// The dialog is built only when the link arrives. If the link is null or blank, an apology
    /// stands in its place in the text and the copy and share buttons are disabled, while the bonus
    /// details can still be opened.
    /// </summary>
    public void ReferAFriend() => UiUtils.GetReferralLink(link =>
    {
        var isThere = !string.IsNullOrWhiteSpace(link);
        var url = isThere ? link! : "Unable to obtain referral link. Please try again later.";
        MultipleChoiceDialog.Instance
            .Show($"""
                The referred player starts the game with a Gifted hero named {Markup.Literal(ServerManager.Instance.PlayerInfo.Name)} and you both get 500 bonus gems!

                Further bonuses are awarded to both players upon the new player reaching level 15! (See Bonus Details)

                New players must install the game using the following link:
                {url}

                *Referrer can also be set in the previous dialog, before a player reaches level 15.
                """)
            .SetTitle("Refer-a-Friend")
            .AddButton("Copy Link", isThere, closeOnClick: false, () => UiUtils.ShareTextOnly(url))
            .AddButton("Share Link", isThere, closeOnClick: false, () => UiUtils.ShareTextOnly($"Join Vellumbra using my link and get a Gifted hero! {url}"))
            .AddButton("Bonus Details", enabled: true, closeOnClick: false, ShowBonus)
            .AddCloseButton("Close");
    });

    public void ShowHallOfFame()
    {
        Close();
        HallOfFamePopup.Instance.Show();
    }

    /// <summary>
    /// Puts the most recently updated friends on top. An empty list is a normal result: the count
    /// then reads 0/50 and EmptyLabel appears.
    /// </summary>
    internal void RefreshFriends(List<PlayerInfo> friends)
    {
        FriendsGrid.Fill(friends.OrderByDescending(friend => friend.LastUpdated), PlayerLinePrefab, (LineItemSummaryScript row, PlayerInfo friend) => Set(row, friend));
        FriendsCountLabel.Text = $"{friends.Count}/{MostFriends}";
        EmptyLabel.Active = friends.Count == 0;
    }

    private static void ShowBonus() => LootRewardPopup.Instance
        .ShowItems(
            Invitations.Bonus.ToClientRecord(), null, "Referral Bonus", $"Awarded when referred player reaches level {Invitations.LevelOfBonus}", showOwnedCount: false)
        .WithPanelDepth(3150);

    private static string DescribeLastSeen(PlayerInfo friend)
    {
        // The age is measured against the server's time. At 119 minutes the friend is "Online"; at
        // exactly 120 the comparison fails and the rounded duration is shown instead.
        var ago = ServerManager.Instance.GetServerNow() - friend.LastUpdated;
        return ago < Online ? "Online" : UiUtils.RoundDuration(ago);
    }

    private static void RedeemBonusCode(string code) => ServerManager.Instance.RedeemBonusCode(code, response =>
    {
        // A refusal shows the server's own text, made literal so that nothing in it is read as
        // markup. The check for new letters runs after either answer.
        TransientNotifcationPopup.Instance.Show(response.IsSuccess ? "Success! Please check your mailbox." : Markup.Literal(response.Content));
        MailboxManager.Instance.StartIndicatorCheck();
    });

    private void Set(LineItemSummaryScript row, PlayerInfo friend)
    {
        // A friend without statistics gets an empty set, so the zones fall back to their default
        // value instead of failing on null.
        var statistics = friend.AllTimeStatistics ?? [];
        row.Set(friend.Name).SetAvatar(friend)
            .SetSlot1("HON", $"{friend.CaptainLevel}")
            .SetSlot2("PWR", UiUtils.AbbreviateNumber(friend.Power))
            .SetSlot3("ZONES", UiUtils.AbbreviateNumber(statistics.GetValueOrDefault(PlayerStatistic.ZonesCompleted)))
            .SetSlot4("W/L", RankingRows.DescribeFights(friend))
            .SetSlot5("ON", DescribeLastSeen(friend))
            .SetClickAction(() => PlayerDetailsPopupScript.Instance.Show(friend, FormationKey.CLASSIC_PVP_DEFENCE).WithFriendButton().WithFightButton(ChallengeFriend));
    }

    /// <summary>
    /// Runs when the popup opens and again after a referrer is set, since either may change the
    /// answer. The grid is laid out anew because a button may have appeared or gone.
    /// </summary>
    private void ShowReferrerButton()
    {
        EnterReferrerButton.Active = SocialManager.Instance.CanEnterReferrer();
        ButtonGrid.Reposition();
    }

    /// <summary>
    /// A name without an id is passed on as an empty string. SocialManager decides whether the
    /// friend is added, and the list is fetched again only if it says so.
    /// </summary>
    private void AddFriendByName(string name) => Ask(
        () => ServerManager.Instance.GetPlayerIdFromName(name) ?? "",
        id =>
        {
            if (SocialManager.Instance.AddFriend(id))
            {
                ReloadFriends();
            }
        },
        "Loading...");

    /// <summary>
    /// Resolves the name to an id and the id to a player record in one request. A name without an
    /// id gives an empty list, so it ends in the same "not found" message as an id without a
    /// record. The player's own record is turned away before SetReferrer is reached.
    /// </summary>
    private void SetReferrerByName(string name) => Ask(
        () => ServerManager.Instance.GetPlayerIdFromName(name) is { } id ? ServerManager.Instance.GetPlayerInfo([id]) : [],
        found =>
        {
            if (found.Count == 0)
            {
                OkayDialog.Instance.Show($"Player with name {name} was not found.");
            }
            else if (found[0].PlayerId == ServerManager.GetPlayerId())
            {
                OkayDialog.Instance.Show("You cannot refer yourself!");
            }
            else
            {
                SocialManager.Instance.SetReferrer(found[0]);
                ShowReferrerButton();
                ReloadFriends();
            }
        },
        "Loading...");

    /// <summary>
    /// Refuses early, before the player sets up a fight that couldn't start. StartDuel runs only
    /// when BattleSetup calls back.
    /// </summary>
    private void ChallengeFriend(PlayerInfo friend)
    {
        if (StageManager.Instance.IsBattleRunning())
        {
            OkayDialog.Instance.Show("You cannot duel while in another battle.");
        }
        else
        {
            BattleSetup.Show(friend, PvPMode.Duel, () => StartDuel(friend));
        }
    }

    private void StartDuel(PlayerInfo friend)
    {
        // Checked a second time because a battle may have begun while the setup was on screen. The
        // popup stays open in that case, as Close is reached only after the duel has begun.
        if (StageManager.Instance.IsBattleRunning())
        {
            OkayDialog.Instance.Show("You are already in a battle. Please complete the current battle and try again.");
            return;
        }

        BattleSetup.Begin(friend, PvPMode.Duel, null);
        Close();
    }
}
