/*
 * Writes a player's rank, name and shortened power into three labels; the caller works out the
 * rank, and 1 is shown as "1.".
 */
using Vellumbra.Text;

namespace Vellumbra.Unreached;

/// <summary>A player's place in a ranking, in one line.</summary>
public sealed class PlayerRankingWidgetScript : Component
{
    public Label RankingLabel { get; set; }

    public Label NameLabel { get; set; }

    public Label PowerLabel { get; set; }

    public void Set(PlayerInfo player, int ranking) =>
        (RankingLabel.Text, NameLabel.Text, PowerLabel.Text) = ($"{ranking}.", Markup.Literal(player.Name), UiUtils.AbbreviateNumber(player.Power));
}
