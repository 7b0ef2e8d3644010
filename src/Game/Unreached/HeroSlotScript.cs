/*
 * Copies a hero's figures into labels and lists its skills by name. Nothing here listens to the
 * hero, so SetHero must be called again for a later change to show.
 */
using Vellumbra.Text;

namespace Vellumbra.Unreached;

/// <summary>A hero in a list: its numbers, and the skills that it takes into battle.</summary>
public sealed class HeroSlotScript : Component
{
    public Label NameLabel { get; set; }

    public Label DamageLabel { get; set; }

    public Label HealthLabel { get; set; }

    public Label ArmorLabel { get; set; }

    public Sprite AvatarIcon { get; set; }

    public Grid StarGrid { get; set; }

    public Template StarPrefab { get; set; }

    public Grid ActiveSkillGrid { get; set; }

    /// <summary>Of each skill's name.</summary>
    public Template LevelLabel { get; set; }

    public void SetHero(JobBasedHeroViewModel hero)
    {
        NameLabel.Text = Markup.Literal(hero.Name);
        DamageLabel.Text = UiUtils.AbbreviateNumber(hero.Damage);
        HealthLabel.Text = UiUtils.AbbreviateNumber(hero.Health);
        // Written in full, without the shortening that damage and health get.
        ArmorLabel.Text = $"{hero.Armor}";
        // The icon and the stars belong to the active job, so they depend on which job the hero
        // has active.
        AvatarIcon.Picture = hero.ActiveJob.Job.Icon;
        UiUtils.ShowStars(StarGrid, StarPrefab, hero.ActiveJob.Job.StarRating);
        ActiveSkillGrid.Fill(hero.Skills, LevelLabel, (Label label, SkillViewModel skill) => label.Text = skill.Name);
    }
}
