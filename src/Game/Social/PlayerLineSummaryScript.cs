using Vellumbra.Text;

namespace Vellumbra.Social;

/// <summary>Another player in a list, with a button for what can be done. A tap beside it leads to the player.</summary>
public sealed class PlayerLineSummaryScript : Component
{
    private Action<PlayerInfo>? rowAction;

    public PlayerInfo Player { get; private set; }

    public Label NameLabel { get; set; }

    public Widget WidgetPlaceholder { get; set; }

    public Button ActionButton { get; set; }

    public Label ActionButtonLabel { get; set; }

    // Each value hangs below its heading and hides with it.
    public Label Slot1HeaderLabel { get; set; }

    public Label Slot2HeaderLabel { get; set; }

    public Label Slot3HeaderLabel { get; set; }

    public Label Slot4HeaderLabel { get; set; }

    public Label Slot1ValueLabel { get; set; }

    public Label Slot2ValueLabel { get; set; }

    public Label Slot3ValueLabel { get; set; }

    public Label Slot4ValueLabel { get; set; }

    /// <summary>Clears what the row showed before; the rest is chained after it.</summary>
    public PlayerLineSummaryScript Set(PlayerInfo player)
    {
        (Player, rowAction) = (player, null);
        SceneObjectUtils.ClearChildren(WidgetPlaceholder.Object);
        UiUtils.CreateAvatarPreview(WidgetPlaceholder, player);
        NameLabel.Text = Markup.Literal(player.Name);
        ActionButton.Object.Active = false;
        foreach (var header in new[] { Slot1HeaderLabel, Slot2HeaderLabel, Slot3HeaderLabel, Slot4HeaderLabel })
        {
            header.Object.Active = false;
        }

        return this;
    }

    public PlayerLineSummaryScript WithSlot1(string header, string value) => WithSlot(Slot1HeaderLabel, Slot1ValueLabel, header, value);

    public PlayerLineSummaryScript WithSlot2(string header, string value) => WithSlot(Slot2HeaderLabel, Slot2ValueLabel, header, value);

    public PlayerLineSummaryScript WithSlot3(string header, string value) => WithSlot(Slot3HeaderLabel, Slot3ValueLabel, header, value);

    public PlayerLineSummaryScript WithSlot4(string header, string value) => WithSlot(Slot4HeaderLabel, Slot4ValueLabel, header, value);

    public PlayerLineSummaryScript WithActionButton(string text, Action<PlayerInfo> action)
    {
        (ActionButtonLabel.Text, rowAction) = (text, action);
        ActionButton.Object.Active = true;
        return this;
    }

    public void ActionButtonClicked() => rowAction?.Invoke(Player);

    public void ShowPlayerDetails() => PlayerDetailsPopupScript.Instance.Show(Player, FormationKey.CLASSIC_PVP_DEFENCE).WithFriendButton();

    private PlayerLineSummaryScript WithSlot(Label headerLabel, Label valueLabel, string header, string value)
    {
        headerLabel.Object.Active = true;
        (headerLabel.Text, valueLabel.Text) = (header, value);
        return this;
    }
}
