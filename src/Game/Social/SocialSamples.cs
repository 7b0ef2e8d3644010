namespace Vellumbra.Social;

/// <summary>Another player with the sample's own heroes.</summary>
internal sealed class PlayerDetailsSample : ScreenSample<PlayerDetailsPopupScript>
{
    protected override void Open(PlayerDetailsPopupScript screen)
    {
        SampleFormations.Fill();
        var own = ServerManager.Instance.PlayerInfo;
        screen.Show(own, FormationKey.PVE_1).WithFriendButton().WithFightButton(_ => { });
    }
}
