/*
 * Shows one skill with its icon, kind, summary and description, and can offer a button for it.
 * Show fills the window and hides the button; WithOption, chained after it, stores the handler and
 * brings the button back. ShowOption keeps button and window height in step.
 */
namespace Vellumbra.Heroes.Jobs;

/// <summary>All about one skill of a hero. A caller may add one thing to do with it.</summary>
public sealed class SkillViewModelPopupScript : Popup<SkillViewModelPopupScript>
{
    // Without and with a button at the foot.
    private const float TextHeight = 650;
    private const float FullHeight = 790;

    private SkillViewModel? skill;
    private Action<SkillViewModel>? option;

    public Sprite Icon { get; set; }

    public Label NameLabel { get; set; }

    public Label SmallDescriptionLabel { get; set; }

    public Label DescriptionLabel { get; set; }

    public SceneObject OptionButton { get; set; }

    public Label OptionButtonLabel { get; set; }

    public SkillViewModelPopupScript Show(SkillViewModel skill, JobBasedHeroViewModel hero, bool isSpell)
    {
        NameLabel.Text = isSpell ? "Spell Skill" : "Active Skill";
        Icon.Picture = skill.Icon;
        SmallDescriptionLabel.Text = UiUtils.GetSummary(skill);
        // Described for this hero, so the same skill may read differently for another.
        DescriptionLabel.Text = skill.GetDescription(hero);
        this.skill = skill;
        ShowOption(false);
        return Open();
    }

    /// <summary>
    /// Call it after Show, which would hide the button again.
    /// </summary>
    public SkillViewModelPopupScript WithOption(string label, Action<SkillViewModel> onOption)
    {
        (OptionButtonLabel.Text, option) = (label, onOption);
        ShowOption(true);
        return this;
    }

    public void OptionButtonClicked() => option?.Invoke(skill!);

    private void ShowOption(bool isOffered)
    {
        OptionButton.Active = isOffered;
        // Show comes here before Open, so Window must already exist then. Only the height changes,
        // by 140 between the two states.
        Window!.Size = Window.Size with { Y = isOffered ? FullHeight : TextHeight };
    }
}
