/*
 * Turns a hero's view model into scene objects through CharacterAppearanceBuilder, as a body for
 * battle or as a picture on a screen. Both take the look from the hero's body parts, its equipped
 * items and the active job's default equipment; only the battle body needs a body template.
 */
namespace Vellumbra.Factories;

public partial class HeroFactory
{
    /// <summary>The hero's body for battle: place it, then activate it.</summary>
    public static SceneObject BuildHeroBody(JobBasedHeroViewModel hero, string sortingLayer)
    {
        // A missing template throws while the arguments are read, before anything is built.
        var body = CharacterAppearanceBuilder.Build(
            hero.BodyTemplate ?? throw new ContentException($"The content has no body for the job {hero.ActiveJob.Job.Name}."),
            hero.BodyParts,
            hero.ActiveJob.Job.DefaultEquipment,
            hero.EquippedItems,
            sortingLayer,
            hero.HideHelmet,
            hero.HideBack);
        body.Tag = "Hero";
        return body;
    }

    /// <summary>The hero as a picture on a screen.</summary>
    public static SceneObject BuildHeroFigure(
        JobBasedHeroViewModel hero, int depth, bool isPortrait, CharBodyParts? overrideParts, bool hideHelmet, bool applyEquippedItems) =>
        CharacterAppearanceBuilder.BuildUI(
            hero.BodyParts, hero.ActiveJob.Job.DefaultEquipment, hero.EquippedItems, depth, isPortrait, overrideParts, hideHelmet, hero.HideBack, applyEquippedItems);
}
