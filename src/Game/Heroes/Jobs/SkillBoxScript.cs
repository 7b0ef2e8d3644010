/*
 * Fills one box with an icon, a short text for it, a name and a description, and hands presses on
 * to the caller. Each public setter ends in Show, which writes the sprites and labels. Skills and
 * slots first store the skill and the handler that Clicked will use; job unlocks go through
 * ShowUnlock, which clears both and sets how dim the box is.
 */
namespace Vellumbra.Heroes.Jobs;

/// <summary>A skill, what a job grants, or a skill slot. Some boxes have no room for words.</summary>
public sealed class SkillBoxScript : Component
{
    private static readonly Colour Highlight = Colour.Parse("47BA69");
    private static readonly Colour Plain = Colour.Parse("FFD166");

    /// <summary>
    /// Null in an empty, open or locked slot and in an unlock box.
    /// </summary>
    private SkillViewModel? skill;
    private Action<SkillViewModel?>? click;

    public Sprite ShroudSprite { get; set; }

    public Sprite IconSprite2D { get; set; }

    public Label IconLabel { get; set; }

    public Label? NameLabel { get; set; }

    public Label? DescriptionLabel { get; set; }

    public void Set(SkillViewModel skill, ICombatant owner, Action<SkillViewModel?>? onClick, bool highlighted)
    {
        (this.skill, click) = (skill, onClick);
        Show(skill.Icon, "", skill.Name, skill.GetDescription(owner), highlighted);
    }

    /// <summary>A skill that the hero has learnt, as the hero has it.</summary>
    public void SetFromSkillNode(int nodeId, JobBasedHeroViewModel hero, Action<SkillViewModel?>? onClick, bool highlighted)
    {
        // The lookup covers the active job only, so an id from another job's tree ends in this
        // exception.
        var node = hero.GetActiveSkillNode(nodeId) ?? throw new ArgumentException($"{hero.ActiveJob.Job.Name} has no skill {nodeId}.", nameof(nodeId));
        // GetActiveSkillModel works on a copy with the hero's improvements in it, and throws when
        // the job has no level stored for the node.
        Set(UnitFactory.Build(SkillTreeHelper.GetActiveSkillModel(hero, node)), hero, onClick, highlighted);
    }

    /// <summary>A skill that a job grants from the level on; dim below it.</summary>
    public void Set(SkillViewModel skill, int unlockLevel, int currentLevel, ICombatant owner) =>
        ShowUnlock(skill.Icon, skill.Name, skill.GetDescription(owner), unlockLevel, currentLevel);

    public void Set(StatJobUnlock unlock, int unlockLevel, Picture? icon, int currentLevel) =>
        ShowUnlock(icon, "Stat Bonus", unlock.Description, unlockLevel, currentLevel);

    public void Set(UnitJobUnlock unlock, int unlockLevel, Picture? icon, int currentLevel, BasicUnitModel unit) =>
        ShowUnlock(icon, "Extra Unit", unlock.GetDescription(unit), unlockLevel, currentLevel);

    public void SetEmpty(Action<SkillViewModel?>? onClick) => SetEmpty(onClick, null, "N/A");

    /// <summary>An open slot, with what to do about it.</summary>
    public void SetPlaceholder(Action<SkillViewModel?>? onClick, string text) => SetEmpty(onClick, "g-plus", text);

    public void SetLocked(Action<SkillViewModel?>? onClick, int requiredRank) => SetEmpty(onClick, "i-lock", $"Req:\nRank {requiredRank}");

    /// <summary>
    /// An empty slot passes null, so a handler given to SetEmpty, SetPlaceholder or SetLocked must
    /// accept it.
    /// </summary>
    public void Clicked() => click?.Invoke(skill);

    private void SetEmpty(Action<SkillViewModel?>? onClick, string? icon, string text)
    {
        (skill, click) = (null, onClick);
        // Without an icon name there is no lookup, and the picture of an earlier use is cleared.
        Show(icon == null ? null : Engine.Content?.FindPicture(icon), "", "Empty", text, highlighted: false);
    }

    private void ShowUnlock(Picture? icon, string name, string description, int unlockLevel, int currentLevel)
    {
        (skill, click) = (null, null);
        Show(icon, $"Lv {unlockLevel}", name, description, highlighted: false);
        // The unlock level itself counts as reached: for an unlock at 5, level 4 gives half alpha
        // and level 5 full.
        Object.Get<Widget>()!.Alpha = currentLevel < unlockLevel ? 0.5f : 1;
    }

    private void Show(Picture? icon, string iconText, string name, string description, bool highlighted)
    {
        ShroudSprite.Colour = highlighted ? Highlight : Plain;
        IconSprite2D.Picture = icon;
        IconLabel.Text = iconText;
        NameLabel?.Text = name;
        DescriptionLabel?.Text = description;
        // Reads the handler just stored, so callers must set click before Show; a box without one
        // takes no presses.
        Get<Button>()!.TakesPresses = click != null;
    }
}
