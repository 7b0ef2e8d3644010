/*
 * Fills one row of the battle history, told from the defender's side, and opens the attacker's
 * details on a tap. Set must come first, because it keeps the attacker that ShowPlayerDetails
 * hands on.
 */
using Vellumbra.Text;

namespace Vellumbra.Pvp;

/// <summary>An attack on the player. A tap leads to the attacker.</summary>
public sealed class BattleHistorySummaryScript : Component
{
    private static readonly Colour LostTitle = Colour.Parse("FF8A66");
    private static readonly Colour DrawnTitle = Colour.Parse("F4E6C8");

    private PlayerInfo attackerInfo;

    public Label TitleLabel { get; set; }

    public Label TimeLabel { get; set; }

    public Label OutcomeLabel { get; set; }

    public Label NameLabel { get; set; }

    public Label PowerLabel { get; set; }

    public Widget Border { get; set; }

    public Widget InnerBG { get; set; }

    /// <summary>
    /// A win leaves the title in the colour it already has, so Set counts on a row whose title is
    /// still as the template made it. Any result but the two victories is shown as a draw.
    /// </summary>
    public void Set(BattleRecord record, PlayerInfo attacker)
    {
        attackerInfo = attacker;
        TimeLabel.Text = $"{record.CreationTime}";
        // A name may hold signs that would otherwise be read as markup.
        NameLabel.Text = Markup.Literal(attacker.Name);
        PowerLabel.Text = $"POWER:{UiUtils.AbbreviateNumber(attacker.Power)}";
        (TitleLabel.Text, TitleLabel.Colour, OutcomeLabel.Text, var colours) = record.WinningPlayer switch
        {
            WinningPlayer.Defender => ("WIN", TitleLabel.Colour, "YOU DEFEATED", MedalColours.Gold),
            WinningPlayer.Attacker => ("LOSE", LostTitle, "YOU LOST TO", MedalColours.Bronze),
            _ => ("DRAW", DrawnTitle, "DREW WITH", MedalColours.Silver),
        };
        (InnerBG.Colour, Border.Colour) = (colours.Light, colours.Border);
    }

    public void ShowPlayerDetails() => PlayerDetailsPopupScript.Instance.Show(attackerInfo, FormationKey.ELO_5V5_PVP_DEFENCE);
}
