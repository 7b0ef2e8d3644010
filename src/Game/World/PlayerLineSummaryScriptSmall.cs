/*
 * Fills one line of a ranking list with a player's rank, name, captain level and power, and opens
 * his details on a tap. Set has to run before ShowPlayerDetails, since it stores the player that
 * the popup is given. It returns the line itself, so that WithWaves can be chained to add the one
 * figure that Set leaves alone.
 */
using Vellumbra.Text;

namespace Vellumbra.World;

/// <summary>A player in a survival ranking, in one line. A tap leads to him.</summary>
public sealed class PlayerLineSummaryScriptSmall : Component
{
    private static readonly Colour Band = Colour.Parse("3D3478");
    private static readonly Colour OwnBand = Colour.Parse("B8691A");

    private PlayerInfo player;

    public Label RankLabel { get; set; }

    public Label NameLabel { get; set; }

    public Label WavesLabel { get; set; }

    public Label HonourLabel { get; set; }

    public Label PowerLabel { get; set; }

    public Sprite RowBackground { get; set; }

    /// <param name="showBackground">A band behind every second player. That of the player himself shows always.</param>
    public PlayerLineSummaryScriptSmall Set(PlayerInfo player, int rank, bool showBackground)
    {
        this.player = player;
        (RankLabel.Text, NameLabel.Text) = ($"{rank}", Markup.Literal(player.Name));
        (HonourLabel.Text, PowerLabel.Text) = ($"{player.CaptainLevel}", UiUtils.AbbreviateNumber(player.Power, 2));
        // The player's own line overrides showBackground: with false it still gets a band, in
        // OwnBand instead of Band.
        var isOwn = player.PlayerId == ServerManager.GetPlayerId();
        RowBackground.Object.Active = showBackground || isOwn;
        RowBackground.Colour = isOwn ? OwnBand : Band;
        return this;
    }

    public PlayerLineSummaryScriptSmall WithWaves(int waves)
    {
        WavesLabel.Text = $"{waves}";
        return this;
    }

    public void ShowPlayerDetails() => PlayerDetailsPopupScript.Instance.Show(player, FormationKey.CLASSIC_PVP_DEFENCE).WithFriendButton();
}
