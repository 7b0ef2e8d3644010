namespace Vellumbra.Social;

/// <summary>Another player, his heroes and what he has done.</summary>
[Soon]
public static class PlayerDetailsPopupScript
{
    /// <param name="formation">The one that is shown first.</param>
    public static void Show(PlayerInfo player, FormationKey formation) =>
        TransientNotifcationPopup.Instance.ShowSoon($"{Text.Markup.Literal(player.Name)} receives no visitors yet.");
}
