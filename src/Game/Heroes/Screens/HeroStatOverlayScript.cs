/*
 * Fills two labels about a hero and remembers him, so that a press can open his details; Set must
 * run before that press.
 */
using Vellumbra.Text;

namespace Vellumbra.Heroes.Screens;

/// <summary>Two lines about a hero in a list of the best.</summary>
public sealed class HeroStatOverlayScript : Component
{
    public Label TopText { get; set; }

    public Label BottomText { get; set; }

    public JobBasedHeroViewModel Hero { get; private set; }

    /// <summary>
    /// Only the top text is made literal; markup in the bottom text stays in force.
    /// </summary>
    public HeroStatOverlayScript Set(JobBasedHeroViewModel hero, string topText, string bottomText)
    {
        Hero = hero;
        (TopText.Text, BottomText.Text) = (Markup.Literal(topText), bottomText);
        return this;
    }

    public void ShowHeroDetails() => HeroDetailsPopup.Instance.Show(Hero).WithOptionSkillButton();
}
