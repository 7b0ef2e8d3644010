/*
 * Shows a player's name and power above a grid of hero icons. Callers pass either view models or
 * plain hero models, which the first Set turns into view models before it calls the second.
 */
using Vellumbra.Text;

namespace Vellumbra.Unreached;

/// <summary>A player and his heroes, for any screen that has room for them.</summary>
public sealed class PlayerSummaryPanelScript : Component
{
    public PlayerInfo PlayerInfo { get; private set; }

    public Label PlayerNameLabel { get; set; }

    public Label PowerLabel { get; set; }

    public Grid HeroIconGrid { get; set; }

    public Template HeroIconPrefab { get; set; }

    /// <summary>
    /// Select is lazy, so each hero is built only when the grid goes through the sequence.
    /// </summary>
    public void Set(PlayerInfo player, IEnumerable<JobBasedHeroModel> heroes) =>
        Set(player, heroes.Select(hero => HeroFactory.Instance.Build(hero, player.PlayerId)));

    public void Set(PlayerInfo player, IEnumerable<JobBasedHeroViewModel> heroes)
    {
        PlayerInfo = player;
        PlayerNameLabel.Text = Markup.Literal(player.Name);
        PowerLabel.Text = $"Power {UiUtils.AbbreviateNumber(player.Power)}";
        HeroIconGrid.Fill(heroes, HeroIconPrefab, (HeroSmallIconScript icon, JobBasedHeroViewModel hero) => icon.Set(hero));
    }
}
