namespace Vellumbra.Heroes.Jobs;

/// <summary>All about one skill of a hero.</summary>
public sealed class SkillViewModelPopupScript : Popup<SkillViewModelPopupScript>
{
    public Sprite Icon { get; set; }

    public Label NameLabel { get; set; }

    public Label SmallDescriptionLabel { get; set; }

    public Label DescriptionLabel { get; set; }

    public SkillViewModelPopupScript Show(SkillViewModel skill, JobBasedHeroViewModel hero, bool isSpell)
    {
        NameLabel.Text = isSpell ? "Spell Skill" : "Active Skill";
        Icon.Picture = skill.Icon;
        SmallDescriptionLabel.Text = UiUtils.GetSummary(skill);
        DescriptionLabel.Text = skill.GetDescription(hero);
        return Open();
    }
}
