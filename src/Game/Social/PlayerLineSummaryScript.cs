namespace Vellumbra.Social;

/// <summary>Another player in a list, with a button for what can be done. A tap beside it leads to the player.</summary>
public sealed class PlayerLineSummaryScript : PlayerRow<PlayerLineSummaryScript>
{
    private Action<PlayerInfo>? rowAction;

    public PlayerInfo Player { get; private set; }

    public Button ActionButton { get; set; }

    public Label ActionButtonLabel { get; set; }

    /// <summary>Clears what the row showed before; the rest is chained after it.</summary>
    public PlayerLineSummaryScript Set(PlayerInfo player)
    {
        (Player, rowAction) = (player, null);
        Begin(player.Name);
        UiUtils.CreateAvatarPreview(WidgetPlaceholder, player);
        ActionButton.Object.Active = false;
        return this;
    }

    public PlayerLineSummaryScript WithSlot1(string header, string value) => ShowSlot(Slot1HeaderLabel, Slot1ValueLabel, header, value);

    public PlayerLineSummaryScript WithSlot2(string header, string value) => ShowSlot(Slot2HeaderLabel, Slot2ValueLabel, header, value);

    public PlayerLineSummaryScript WithSlot3(string header, string value) => ShowSlot(Slot3HeaderLabel, Slot3ValueLabel, header, value);

    public PlayerLineSummaryScript WithSlot4(string header, string value) => ShowSlot(Slot4HeaderLabel, Slot4ValueLabel, header, value);

    public PlayerLineSummaryScript WithActionButton(string text, Action<PlayerInfo> action)
    {
        (ActionButtonLabel.Text, rowAction) = (text, action);
        ActionButton.Object.Active = true;
        return this;
    }

    public void ActionButtonClicked() => rowAction?.Invoke(Player);

    public void ShowPlayerDetails() => PlayerDetailsPopupScript.Instance.Show(Player, FormationKey.CLASSIC_PVP_DEFENCE).WithFriendButton();
}
