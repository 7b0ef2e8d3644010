/*
 * Shows one unit's health and the cooldown of its manually cast skill. Set binds the unit and
 * listens to its hero's level changes, which renew the icon, name and tooltip, while Frame redraws
 * health and skill. The unit is held through a Ref; once that yields nothing, Frame leaves the
 * last values standing. Reset drops the subscription and the references, and Disabled ends the
 * pulse.
 */
using Vellumbra.Text;

namespace Vellumbra.Unreached;

/// <summary>A hero who is fighting: its health, and how long until the player may cast its skill again.</summary>
public sealed class HeroPortaitScript : Component
{
    private Ref<AIInterface> unit;
    private JobBasedHeroViewModel? hero;
    private SkillViewModel? skill;
    private Tween? pulse;

    public Sprite IconSprite { get; set; }

    public Label NameLabel { get; set; }

    public Label HealthSliderText { get; set; }

    public ProgressBar HealthSlider { get; set; }

    public Button ActiveSkillButton { get; set; }

    public Sprite ActiveSkillIcon { get; set; }

    /// <summary>Covers as much of the skill as its cooldown still lasts.</summary>
    public Sprite ActiveSkillDisableSprite { get; set; }

    public Label ActiveSkillTimerLabel { get; set; }

    public void Set(AIInterface unit)
    {
        // Set may be called again for another unit; without this the former hero would go on
        // calling the handler.
        hero?.LevelChanged -= OnHeroLevelChanged;
        (this.unit, hero) = (new(unit), (JobBasedHeroViewModel)unit.Combatant!);
        // Null when no skill is cast by hand. This must precede the handler call below, whose
        // tooltip reads the skill.
        skill = hero.Skills.Find(one => one.IsManualCast);
        hero.LevelChanged += OnHeroLevelChanged;
        OnHeroLevelChanged();
        ActiveSkillIcon.Picture = skill?.Icon;
        Frame();
    }

    protected override void Frame()
    {
        if (unit.Value is { } ai)
        {
            HealthSliderText.Text = $"{UiUtils.AbbreviateNumber(ai.CurrentHealth)}/{UiUtils.AbbreviateNumber(ai.MaxHealth)}";
            HealthSlider.Value = ai.HealthFraction;
            ShowSkill(ai);
        }
    }

    protected override void Disabled() => StopPulse();

    protected override void Reset()
    {
        hero?.LevelChanged -= OnHeroLevelChanged;
        (unit, hero, skill) = (default, null, null);
    }

    private void OnHeroLevelChanged()
    {
        IconSprite.Picture = hero!.ActiveJob.Job.Icon;
        NameLabel.Text = $"{Markup.Literal(hero.Name)}\nLevel {hero.Level}";
        ActiveSkillIcon.Get<GenericToolTipScript>()!.ToolTip = skill?.GetDescription(hero) ?? "";
    }

    private void ShowSkill(AIInterface ai)
    {
        // The first match wins, so a dead unit reads "Dead" even when its cooldown is over. With 3
        // of 12 seconds left, the text is "3.0s" and the cover 0.25.
        var (text, cover) =
            skill == null ? ("No Skill", 1)
            : ai.IsDead() ? ("Dead", 1)
            : skill.CooldownRemaining <= 0 ? ("Skill\nReady!", 0)
            : ($"{skill.CooldownRemaining:N1}s", skill.CooldownRemaining / skill.BaseCoolDown);
        (ActiveSkillTimerLabel.Text, ActiveSkillDisableSprite.Fill) = (text, cover);
        ActiveSkillButton.CanUse = cover == 0;
        if (ActiveSkillButton.CanUse)
        {
            // Keeps a running tween, since a new one would otherwise start at each redraw.
            pulse ??= Tween.Scale(ActiveSkillButton.Object, new(1.08f), 0.5f).Eased(Ease.InOut).Loop();
        }
        else
        {
            StopPulse();
        }
    }

    private void StopPulse()
    {
        pulse?.Stop();
        pulse = null;
        // The loop can be stopped midway, so the normal size is put back here.
        ActiveSkillButton.Object.LocalScale = Vector2.One;
    }
}
