/*
 * Shows a player's formation with its summed strength, and offers up to two actions on him. Both
 * Show methods reset the popup with BeginToLoad, then fetch the opponent's data unless the player
 * is looking at himself; ShowHeroes stores the answer and RefreshUI draws it, while ShowFailure
 * ends the loading with a message. The reset also drops the actions, so WithFriendButton and
 * WithFightButton have to be called after Show. A click goes through CloseAnd, which passes the
 * shown player to the chosen action.
 */
using Vellumbra.Text;

namespace Vellumbra.Social;

/// <summary>Another player: who stands where in one of his formations, and how strong they are together. He can become a friend here.</summary>
public sealed class PlayerDetailsPopupScript : Popup<PlayerDetailsPopupScript>
{
    private PlayerInfo player;
    private FormationKey formationKey;
    private Action<PlayerInfo>? friendAction;
    private Action<PlayerInfo>? fightAction;

    public Label PlayerNameLabel { get; set; }

    public Label HonourLabel { get; set; }

    public FormationDisplayScript FormationScript { get; set; }

    public SceneObject LoadingPanel { get; set; }

    public SceneObject NobodyLabel { get; set; }

    public Label TotalPowerLabel { get; set; }

    public Label HealthLabel { get; set; }

    public Label DamageLabel { get; set; }

    public Label ArmorLabel { get; set; }

    public Label CharLevelsLabel { get; set; }

    public Table ButtonGrid { get; set; }

    public Button FriendButton { get; set; }

    public Label FriendButtonLabel { get; set; }

    public Button FightButton { get; set; }

    /// <summary>
    /// Name and honour appear at once, since the caller has them; only the heroes are waited for.
    /// The order matters: BeginToLoad empties the honour label that SetPlayer fills.
    /// </summary>
    public PlayerDetailsPopupScript Show(PlayerInfo playerInfo, FormationKey key)
    {
        BeginToLoad();
        SetPlayer(playerInfo, key);
        if (playerInfo.PlayerId == ServerManager.GetPlayerId())
        {
            RefreshUI();
        }
        else
        {
            Ask(() => RankingService.GetOpponentData(playerInfo.PlayerId), ShowHeroes, failed: ShowFailure);
        }

        return this;
    }

    /// <summary>For a player of whom only the id is known, as in the chat. Has the friend button, too, as soon as he is found.</summary>
    public void Show(string playerId)
    {
        if (playerId == ServerManager.GetPlayerId())
        {
            Show(ServerManager.Instance.PlayerInfo, FormationKey.CLASSIC_PVP_DEFENCE).WithFriendButton();
            return;
        }

        BeginToLoad();
        PlayerNameLabel.Text = "";
        // Both lookups must succeed for a Visit to exist; if either finds nothing, the result is
        // null. The player field is set only with the answer, which is why the friend button comes
        // in that callback and not right after the call.
        Ask(
            () => ServerManager.Instance.GetPlayerInfo([playerId]).FirstOrDefault() is { } found && RankingService.GetOpponentData(playerId) is { } data
                ? new Visit(found, data)
                : null,
            visit =>
            {
                SetPlayer(visit.Player, FormationKey.CLASSIC_PVP_DEFENCE);
                WithFriendButton();
                ShowHeroes(visit.Data);
            },
            failed: ShowFailure);
    }

    /// <summary>
    /// Needs the player field, so SetPlayer must have run. The label and the action are chosen
    /// together from the friend list as it is now, so that the button does what it says.
    /// </summary>
    public PlayerDetailsPopupScript WithFriendButton()
    {
        var isFriend = SocialManager.Instance.FriendIds().Contains(player.PlayerId);
        (friendAction, FriendButtonLabel.Text) = isFriend ? ((Action<PlayerInfo>)RemoveFriend, "Remove Friend") : (AddFriend, "Add Friend");
        // Gold marks the one suggested action: adding a stranger when there is no fight on offer.
        // WithFightButton takes the gold away as well, so the two can be chained in either order
        // with the same result.
        UiUtils.SetGolden(FriendButton, FriendButtonLabel, !isFriend && fightAction == null && player.PlayerId != ServerManager.GetPlayerId());
        FriendButton.Object.Active = true;
        ButtonGrid.Reposition();
        return this;
    }

    /// <summary>The fight can begin as soon as the heroes are seen.</summary>
    public PlayerDetailsPopupScript WithFightButton(Action<PlayerInfo> action)
    {
        fightAction = action;
        UiUtils.SetGolden(FriendButton, FriendButtonLabel, isGolden: false);
        FightButton.Object.Active = true;
        ButtonGrid.Reposition();
        return this;
    }

    public void FriendButtonClicked() => CloseAnd(friendAction);

    public void FightButtonClicked() => CloseAnd(fightAction);

    private static void AddFriend(PlayerInfo friend)
    {
        // Success is announced only if the friend was really added; otherwise this stays silent
        // and the friends list is not reloaded.
        if (SocialManager.Instance.AddFriend(friend.PlayerId))
        {
            TellFriendsChanged(friend, "added to friends");
        }
    }

    private static void RemoveFriend(PlayerInfo friend)
    {
        SocialManager.Instance.RemoveFriend(friend.PlayerId);
        TellFriendsChanged(friend, "removed from friends");
    }

    private static void TellFriendsChanged(PlayerInfo friend, string change)
    {
        TransientNotifcationPopup.Instance.Show($"{Markup.Literal(friend.Name)} {change}");
        FriendsPopupScript.Instance.ReloadFriends();
    }

    private void BeginToLoad()
    {
        (friendAction, fightAction) = (null, null);
        // The fight button is both hidden and disabled here. WithFightButton shows it, but only
        // RefreshUI enables it, and only for a formation with at least one hero, so it stays
        // unusable while loading or after a failure.
        FriendButton.Object.Active = FightButton.Object.Active = FightButton.CanUse = false;
        FormationScript.Clear();
        foreach (var label in new[] { HonourLabel, TotalPowerLabel, HealthLabel, DamageLabel, ArmorLabel, CharLevelsLabel })
        {
            label.Text = "";
        }

        (LoadingPanel.Active, NobodyLabel.Active) = (true, false);
        Open();
    }

    private void SetPlayer(PlayerInfo playerInfo, FormationKey key)
    {
        (player, formationKey) = (playerInfo, key);
        (PlayerNameLabel.Text, HonourLabel.Text) = (Markup.Literal(playerInfo.Name), $"Honour Level {playerInfo.CaptainLevel}");
    }

    private void ShowHeroes(OpponentData data)
    {
        // RefreshUI gets no data passed to it: the answer reaches the formation through this
        // cache, so it has to be stored first.
        RankingService.CacheOpponentData(data);
        RefreshUI();
    }

    private void ShowFailure()
    {
        LoadingPanel.Active = false;
        HonourLabel.Text = "This player can't be shown now. Please try again later.";
    }

    private void RefreshUI()
    {
        // The totals are summed over the heroes that the display returns, so they belong to the
        // formation on screen. An empty formation gives sums of 0 and brings up NobodyLabel.
        var heroes = FormationScript.Set(formationKey, editable: false, player).Heroes;
        TotalPowerLabel.Text = UiUtils.AbbreviateNumber(heroes.Sum(hero => hero.PowerRating), 1);
        HealthLabel.Text = UiUtils.AbbreviateNumber(heroes.Sum(hero => hero.Health));
        DamageLabel.Text = UiUtils.AbbreviateNumber(heroes.Sum(hero => hero.Damage));
        ArmorLabel.Text = UiUtils.AbbreviateNumber(heroes.Sum(hero => hero.Armor));
        CharLevelsLabel.Text = UiUtils.AbbreviateNumber(heroes.Sum(hero => hero.Level));
        (LoadingPanel.Active, NobodyLabel.Active, FightButton.CanUse) = (false, heroes.Count == 0, heroes.Count > 0);
    }

    /// <summary>What the action opens must not lie behind this.</summary>
    private void CloseAnd(Action<PlayerInfo>? action)
    {
        Close();
        action?.Invoke(player);
    }

    private sealed record Visit(PlayerInfo Player, OpponentData Data);
}
